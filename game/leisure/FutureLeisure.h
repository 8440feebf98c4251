/*
 * Gives callers four managers whose operations do nothing: the set-up routines finish at once when
 * awaited, and the calls that enable laundrymen or receptionists return without changing anything.
 */
#pragma once
#include "game/FutureManager.h"

// Gym and laundry, as other rooms call them.

class GymManager : public FutureManager<GymManager> {
public:
	Routine InitializeGymData() { co_return; }
};
class LaundaryManager : public FutureManager<LaundaryManager> {
public:
	Routine InitializeLaundaryData() { co_return; }
};
class LaundrymanManager : public FutureManager<LaundrymanManager> {
public:
	void EnableAllLaundrymanUponRequiredLevelReached() {}
	void EnableLaundrymanRV() {}
};
class LaundryReceptionistManager : public FutureManager<LaundryReceptionistManager> {
public:
	void EnableAllLaundryReceptionistUponRequiredLevelReached() {}
	void EnableLaundryReceptionistRV() {}
};
