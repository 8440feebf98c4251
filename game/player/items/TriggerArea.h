#pragma once
#include "engine/physics/Collider.h"
#include "game/player/items/ObjectRelavance.h"

enum class AreaType { Trolley, StorageRoom, Pen, CustomerMarket };

// A space that belongs to something: a pen, the market, the trolley's bed. Items notice which one they are in, and its
// owner hears when the player walks in and out.
class TriggerArea : public Behaviour, public TriggerListener {
public:
	int FIELD(areaId) = 0;
	AreaType FIELD(triggerAreaType) = AreaType::Pen;
	ObjectRelavance FIELD(relatedTo) = ObjectRelavance::Pen;

	bool isTriggerExit = false, isPlayerInside = false;

	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerStay(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override;

protected:
	virtual void UpdateAround(bool /*isInside*/) {} // tells the owner that the player walks in or out

private:
	void Pass(bool isEntering);
};
