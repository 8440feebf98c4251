#pragma once

// What a worker does; saved as its number.
enum class Employeestate {
	MovingToWorkPlace,
	Waiting, // for something to do
	Serving,
	MovingToRestingPlace,
	Rest,
	Leaving,
	SwitchingAgentSurface,
	WaitingForWorkPlaceToUnlock,
	WaitingForTutorial,
	Idle,
};
