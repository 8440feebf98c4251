#pragma once
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/ItemPickandPlace.h"

class Employee;
class Hose;

enum class ToolPlace { Rest, Player, Worker, Car };

// A tool at the end of a hose: a pump's nozzle, the gun of the car wash. It hangs on the object above it, and gets back there
// whatever becomes of it: thrown, carried too far, left in a car. The player or a worker has it, never both.
class HosedTool : public ItemPickandPlace, public InteractableObjects {
public:
	std::string FIELD(takeText); // "Tap To Pick Washer Gun"
	std::string FIELD(tooFarText);
	float FIELD(ropeLength) = 9; // from its rest
	Ref<Hose> FIELD(hose);
	// What sits on the joints of its model, such as the hose's end. In the player's hand, that is the model of his hands.
	Ref<SceneObject> FIELD(fittings);
	Ref<SceneObject> FIELD(hoseEnd);

	ToolPlace toolPlace = ToolPlace::Rest;

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	void ThrowPickedObjects() override { HangBack(); }

	bool TakeByPlayer(); // tells him why not
	bool TakeBy(Ref<Employee> worker, Ref<SceneObject> hand); // false: somebody has it, or will
	void PutInto(Ref<SceneObject> car);                       // or into a part of it
	void HangBack();                                          // from wherever it is

	// A worker takes it for his job before he sets out: `reserved.Take(gun)`.
	bool TryReserve(int owner);
	void ReleaseReservation() { reservedBy = 0; }
	bool IsReserved() const { return reservedBy != 0; }

protected:
	virtual bool MayTake() { return true; } // tells the player why not
	virtual void OnMoved() {}               // toolPlace is another one

private:
	void MoveTo(ToolPlace newPlace);

	Ref<SceneObject> rest;
	int reservedBy = 0; // the owner of the Reservations
};

// The stand, hook or pump on which a tool hangs. A tap takes it, and the next one hangs it back.
class HosedToolRest : public Behaviour, public InteractableObjects {
public:
	Ref<HosedTool> FIELD(tool);
	std::string FIELD(placeText);     // while the player holds the tool
	std::string FIELD(otherText);     // while he holds something else
	std::string FIELD(otherToolText); // what he hears when he taps with that

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
};
