/*
 * Holds the data of repair orders and chooses what is broken. A part's record lies in one of two
 * lists of its order, still to be repaired or already repaired, and FindPart searches both.
 * RepairDamagedParts fills the list of parts and the customer's text together, so that they name
 * the same parts.
 */
#include "game/gunshop/repair/GunRepairOrder.h"

#include "engine/core/Lists.h"
#include "engine/core/Random.h"
#include "engine/core/Register.h"

#include <algorithm>

REGISTER(GunPartSaveableData)
REGISTER(OrderSaveableData)
REGISTER(CustomersGunSaveableData)
REGISTER(PlayerGunPart)
REGISTER(PlayerGunPartSaveableData)
REGISTER(RepairGunsRelatedData)
REGISTER(CustomerRepairOrder)

static constexpr float partIsBroken = 0.6f; // probability

void GunPartSaveableData::SetKey(const ItemKey& key) {
	gunPartMainCatId = int(key.category);
	gunPartSubCatId = key.subCategory;
	gunPartItemId = key.item;
}

Shared<GunPartSaveableData> OrderSaveableData::FindPart(GunPartType type) const {
	for (const std::vector<Shared<GunPartSaveableData>>* parts : {&gunPartSaveableData, &gunPartSaveableDataRef})
		for (const Shared<GunPartSaveableData>& part : *parts)
			if (part->gunPartType == int(type))
				return part;
	return none;
}

Shared<OrderSaveableData> CustomersGunSaveableData::GetGunById(unsigned long id) const {
	for (const Shared<OrderSaveableData>& order : orderSaveableData)
		if (order->orderUniqueId == id)
			return order;
	return none;
}

void CustomersGunSaveableData::RemoveGunById(unsigned long id) {
	// For an unknown id GetGunById returns none, which equals no stored order, so nothing is
	// removed.
	std::erase(orderSaveableData, GetGunById(id));
}

// Chooses the parts that are broken: in the first order the gun's first part, later at random, and at least one.
void CustomerRepairOrder::RepairDamagedParts(const Gun& gun, bool isFirstOrder) {
	const auto inRed = [](const std::string& text) { return "<color=red>" + text + "</color>"; };
	orderDescription = "Customer ordered repair for " + inRed(gun.gunName) + ".\nRepair " + inRed("Damaged Parts") + ": ";
	for (const SpecificGunPart& part : gun.gunsPart) {
		// Each part breaks with probability 0.6, so a gun of three parts would stay whole in 0.4 *
		// 0.4 * 0.4, about 6 percent of orders.
		if (!isFirstOrder && RandomFloat(0, 1) >= partIsBroken)
			continue;
		orderDescription += (needsToRepairGunParts.empty() ? "" : ", ") + inRed(ToText(part.partType));
		needsToRepairGunParts.push_back(part.partType);
		if (isFirstOrder)
			return;
	}
	if (needsToRepairGunParts.empty()) {
		// Reached when chance spared each part. The gun needs at least one part to choose from.
		const GunPartType type = AnyOf(gun.gunsPart).partType;
		orderDescription += inRed(ToText(type)) + " part";
		needsToRepairGunParts.push_back(type);
	}
}
