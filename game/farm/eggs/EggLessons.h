#pragma once

// Tells code what lessons allow with eggs, crates and the sell machine, and tells lessons what the player does with them.
namespace EggLessons {

bool MayTakeCrate(); // this and the next two tell the player why they refuse
bool MayTakeEgg();
bool MayUseMachine();
bool IsFirstCrateAwaited(); // returns whether lessons wait for a first full crate; hens lay more often then
bool IsFirstEggAwaited();   // returns whether lessons wait for an egg; a hen lays sooner then

void OnCratePicked(bool isFull);
void OnEggPicked();
void OnEggInCrate();
void OnCrateFull();
void OnCrateInMachine();
bool OnEggsSold(); // returns whether this completed a lesson

}
