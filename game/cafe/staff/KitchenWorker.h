#pragma once
#include "game/staff/Employee.h"

class ItemPickandPlace;

// Works between the cafe's machines and its counter, and carries trays. His trade says what he does, as one routine; it ends
// with his duty, and what he carries falls.
class KitchenWorker : public Employee {
public:
	std::string FIELD(employeeName);
	Ref<SceneObject> FIELD(trayPickupPoint); // in his hands

	void OnHoverItems() override { ShowName(employeeName, ""); }
	void OnDutyEnded() override;

protected:
	enum Work { Idle, Walks, WalksWithTray, PicksUp, PutsDown, Cooks, StartsMachine }; // as the animators call it

	Routine WalkToPlace(Ref<SceneObject> point, Work way);
	Routine PickUp(Ref<ItemPickandPlace> tray);
	void EndWork();
};
