#pragma once
#include "game/business/furniture/Reservable.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/ItemPickandPlace.h"

class Hose;

enum class ToolPlace { Rest, Player, Worker, Car };

// A tool at the end of a hose: a pump's nozzle, the gun of the car wash. It hangs on its parent object, and
// returns there when the player carries it too far. The player or a worker has it, never both.
class HosedTool : public ItemPickandPlace, public InteractableObjects, public Reservable {
public:
	std::string FIELD(takeText); // such as "Tap To Pick Washer Gun"
	std::string FIELD(tooFarText);
	float FIELD(ropeLength) = 9; // metres from its stand; beyond them, the tool returns
	Ref<Hose> FIELD(hose);
	// Parts on the joints of the tool's model, such as the hose's end. While the player holds the tool, they sit on the model of his hands.
	Ref<SceneObject> FIELD(fittings);
	Ref<SceneObject> FIELD(hoseEnd);

	ToolPlace toolPlace = ToolPlace::Rest;

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void ThrowPickedObjects() override { HangBack(); }
	bool IsWorkingTool() const override { return true; }

	bool TakeByPlayer(); // returns whether the player has it now; if not, may tell him why
	void TakeByWorker(Ref<SceneObject> hand); // call it for a worker who has reserved the tool
	void PutInto(Ref<SceneObject> car);       // car: the car, or a part of it such as the filler
	void HangBack();                          // lets the tool glide back to its stand

protected:
	bool IsInUse() const override { return toolPlace == ToolPlace::Player || IsGliding(); }
	virtual bool CanBeTaken() { return true; } // returns whether the player may take the tool; if not, may tell him why
	virtual void OnMoved() {}                  // called when toolPlace has changed

private:
	void MoveTo(ToolPlace newPlace);

	Ref<SceneObject> rest;
};

// The stand, hook or pump on which a tool hangs. A tap takes it, and the next one hangs it back.
class HosedToolRest : public Behaviour, public InteractableObjects {
public:
	Ref<HosedTool> FIELD(tool);
	std::string FIELD(placeText);     // shown while the player holds the tool
	std::string FIELD(otherText);     // shown while the player holds something else
	std::string FIELD(emptyText);     // shown to empty hands while the tool is elsewhere
	std::string FIELD(otherToolText); // answers a tap while the player holds something else, or while the tool is in a car
	std::string FIELD(workerText);    // answers a tap while a worker has the tool

	void OnHoverItems() override;
	void OnInteract() override;
};
