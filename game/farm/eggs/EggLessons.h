#pragma once

// Tells code what lessons allow with eggs, crates and the sell machine, and tells lessons what the player does with them.
namespace EggLessons {

bool MayTakeCrate(); // this and the next two tell the player why they refuse
bool MayTakeEgg();
bool MayUseMachine();
int MostHurriedEggs(); // returns how many eggs of a game may have come early by now; hens stop hurrying at this number

void OnCratePicked(bool isFull);
void OnEggPicked();
void OnEggInCrate();
void OnCrateFull();
void OnCrateInMachine();
bool OnEggsSold(); // returns whether this completed a lesson

}
