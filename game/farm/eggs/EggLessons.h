#pragma once

// What lessons allow and hear of eggs and of all into which they are put.
namespace EggLessons {

bool MayTakeCrate(); // these tell the player why not
bool MayTakeEgg();
bool MayUseMachine();
bool IsFirstCrateAwaited(); // then hens hurry,
bool IsFirstEggAwaited();   // and one lays at once
bool AreOver();             // none brings any more crates

void OnCratePicked(bool isFull);
void OnEggPicked();
void OnEggInCrate();
void OnCrateFull();
void OnCrateInMachine();
bool OnEggsSold(); // true when it was a lesson

}
