#pragma once

// Tells code what lessons allow with eggs, crates and the sell machine, and tells lessons what the player does with them.
namespace EggLessons {

bool MayTakeCrate(); // this and the next two tell the player why they refuse
bool MayTakeEgg();
bool MayUseMachine();
int MostHurriedEggs(); // returns how many early eggs hens may lay in the whole game; depends on how far the lessons have come

void OnCratePicked();
void OnEggPicked();
void OnEggInCrate();
void OnCrateInMachine();
bool OnEggsSold(); // returns whether this completed a lesson

}
