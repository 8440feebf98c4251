#pragma once
#include "engine/core/Behaviour.h"
#include "game/business/furniture/Reservable.h"
#include "game/player/interaction/InteractableObjects.h"

// A machine that a MachineSwitch starts.
class SwitchedMachine {
public:
	virtual ~SwitchedMachine() = default;
	virtual std::string CheckStart() const = 0; // why it can't start, or ""
	virtual void StartMachine() = 0;            // the machine has to call SwitchOff() when it is done
};

// A lever or a button that starts a machine, and stays on while the machine runs. The player uses it, or a worker who has reserved it.
class MachineSwitch : public Behaviour, public InteractableObjects, public Reservable {
public:
	std::string FIELD(hoverText) = "Control Switch!";
	std::string FIELD(occupiedText) = "Already in Use!"; // said while a worker has reserved it
	Ref<SceneObject> FIELD(machine);

	bool leverState = false;

	void OnHoverItems() override;
	void OnInteract() override;

	bool Pull(); // false: the machine can't start
	void SwitchOff() { Show(false); }

private:
	void Show(bool on);
};
