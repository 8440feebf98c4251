#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class CafeCustomer;

struct CafeFurnitureProperty {
	Ref<SceneObject> FIELD(sittingPoint);
	Ref<SceneObject> FIELD(trayPoint);
	Ref<CafeCustomer> guest; // none: the chair is free
};

// A table of the cafe with its chairs. It can't be moved while a guest sits there or is on the way.
class CafeFurniture : public BusinessFurniture {
public:
	std::vector<CafeFurnitureProperty> FIELD(cafeFurnitureProperties);

	int GetFreeSpaceAtTable(Ref<CafeCustomer> guest); // reserves a chair and returns its index; -1: none is free
	void ResetTablePoint(int place) { cafeFurnitureProperties.at(std::size_t(place)).guest = none; }

	void OnHoverItems() override;

protected:
	std::string WhyBusy() const override;
};
