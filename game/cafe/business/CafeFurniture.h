#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class CafeCustomer;

struct CafeFurnitureProperty {
	Ref<SceneObject> FIELD(sittingPoint);
	Ref<SceneObject> FIELD(trayPoint);
	Ref<CafeCustomer> guest; // free again when he gets up, or is gone
};

// A table of the cafe with its chairs. While somebody comes or sits there, nobody can move it.
class CafeFurniture : public BusinessFurniture {
public:
	std::vector<CafeFurnitureProperty> FIELD(cafeFurnitureProperties);

	int GetFreeSpaceAtTable(Ref<CafeCustomer> guest); // and keeps it for him; -1: none
	void ResetTablePoint(int place) { cafeFurnitureProperties.at(std::size_t(place)).guest = none; }

	void OnHoverItems() override;

protected:
	std::string WhyBusy() const override;
};
