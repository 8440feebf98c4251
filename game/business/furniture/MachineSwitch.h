#pragma once
#include "engine/core/Behaviour.h"
#include "game/business/furniture/Reservable.h"
#include "game/player/interaction/InteractableObjects.h"

// What a MachineSwitch starts.
class SwitchedMachine {
public:
	virtual ~SwitchedMachine() = default;
	virtual std::string CheckStart() const = 0; // what is missing, or ""
	virtual void StartMachine() = 0;            // when it is done it switches the lever off
};

// A lever that starts a machine and stays on as long as that runs. The player pulls it, or a worker who has reserved it.
class MachineSwitch : public Behaviour, public InteractableObjects, public Reservable {
public:
	std::string FIELD(hoverText) = "Control Switch!";
	std::string FIELD(occupiedText) = "Already in Use!"; // by a worker
	Ref<SceneObject> FIELD(machine);

	bool leverState = false;

	void OnHoverItems() override;
	void OnInteract() override;

	bool Pull(); // false: the machine can't start
	void SwitchOff() { Show(false); }

private:
	void Show(bool on);
};
