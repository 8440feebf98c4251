/*
 * Checks which parts a customer's repair order asks for, and the text that describes it, with a
 * gun of three parts that each test gets anew.
 */
#include "game/gunshop/repair/GunRepairOrder.h"
#include "tests/WorldTest.h"

#include <set>

class RepairOrderTest : public WorldTest {
protected:
	RepairOrderTest() {
		gun.gunName = "Star Blaster";
		for (const GunPartType type : {GunPartType::Grip, GunPartType::Magazine, GunPartType::Scope})
			gun.gunsPart.emplace_back().partType = type;
	}
	Gun gun;
};

TEST_F(RepairOrderTest, TheFirstOrderIsForTheFirstPart) {
	const Shared<CustomerRepairOrder> order = New<CustomerRepairOrder>();
	order->RepairDamagedParts(gun, true);
	EXPECT_EQ(order->needsToRepairGunParts, std::vector{GunPartType::Grip});
	EXPECT_EQ(order->orderDescription, "Customer ordered repair for <color=red>Star Blaster</color>.\nRepair <color=red>Damaged Parts</color>: <color=red>Grip</color>");
}

TEST_F(RepairOrderTest, LaterOrdersAreForOneOrMoreRandomParts) {
	std::set<std::vector<GunPartType>> seen;
	for (int i = 0; i < 300; i++) {
		const Shared<CustomerRepairOrder> order = New<CustomerRepairOrder>();
		// False asks for a random choice instead of the first part.
		order->RepairDamagedParts(gun, false);
		ASSERT_FALSE(order->needsToRepairGunParts.empty());
		EXPECT_FALSE(order->orderDescription.ends_with(", ")) << order->orderDescription;
		seen.insert(order->needsToRepairGunParts);
	}
	// Each part is in or out, which gives 8 choices, or 7 without the empty one. The same parts in
	// another order would count as a further choice, so the order must stay fixed.
	EXPECT_EQ(seen.size(), 7u); // all combinations of the three parts
}
