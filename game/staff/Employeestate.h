#pragma once

// Names the things that a worker does, such as serving. Saves hold the number.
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
