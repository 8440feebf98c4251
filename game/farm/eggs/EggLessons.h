#pragma once

// Answers what lessons allow with eggs, crates and the sell machine, and reports to lessons what the player does with them.
namespace EggLessons {

bool MayTakeCrate(); // this and the next two tell the player why they refuse
bool MayTakeEgg();
bool MayUseMachine();
bool IsFirstCrateAwaited(); // hens lay more often then
bool IsFirstEggAwaited();   // a hen lays sooner then
bool AreOver();             // no lesson gives crates any more

void OnCratePicked(bool isFull);
void OnEggPicked();
void OnEggInCrate();
void OnCrateFull();
void OnCrateInMachine();
bool OnEggsSold(); // true: this completed a lesson

}
