#pragma once

// What lessons allow and hear of eggs and of all into which they are put.
namespace EggLessons {

bool MayTakeCrate(); // these tell the player why not
bool MayTakeEgg();
bool MayUseMachine();
bool IsFirstCrateAwaited(); // then hens hurry

void OnCratePicked();
void OnEggPicked();
void OnEggInCrate();
void OnCrateInMachine();
bool OnEggsSold(); // true when it was a lesson

}
