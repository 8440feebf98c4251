#include "tests/WorldTest.h"

#include "engine/Rooms.h"
#include "engine/physics/Collider.h"
#include "engine/render/DirtMask.h"
#include "engine/render/Model.h"

#include <cmath>

TEST_F(WorldTest, AJetCleansOnlyWhatItHits) {
	StartPhysics(world);
	StartAnimation(world);
	const Ref<SceneObject> car = NewObject("car");
	car->SetPosition({4, 0, 2});
	car->SetRotation(Quat::FromAngles({0, 30, 0}));
	car->Add<Model>()->model.name = "carFamily";
	car->Add<MeshCollider>();
	const Ref<DirtMask> dirt = car->Add<DirtMask>();
	dirt->Soil();
	RunFrames(30);
	EXPECT_EQ(dirt->Cleaned(), 0);

	const Vec3 middle = car->Position() + Vec3{0, 0.8f, 0};
	dirt->Wash(middle + Vec3{0, 0, 4}, Quat::Facing({0, 0, 1}), Quat::Facing({0.1f, 0, 1})); // the jet points away from the car
	EXPECT_EQ(dirt->Cleaned(), 0);

	// Washes the car from eight places around it, with the jet swung from side to side.
	for (int place = 0; place < 8; place++) {
		const Vec3 away = Quat::FromAngles({0, float(place) * 45, 0}).Forward();
		const Vec3 nozzle = middle + away * 3.6f + Vec3{0, place % 2 ? 0 : 0.8f, 0};
		const Quat aim = Quat::Facing(middle - nozzle);
		for (float height = -25; height <= 25; height += 5)
			dirt->Wash(nozzle, aim * Quat::FromAngles({height, -45, 0}), aim * Quat::FromAngles({height, 45, 0}));
		EXPECT_TRUE(place > 0 || dirt->Cleaned() < 0.5f);
	}
	EXPECT_GT(dirt->Cleaned(), 0.85f);
	dirt->Finish();
	EXPECT_EQ(dirt->Cleaned(), 1);

	const Ref<Texture> mask = car->Find<Model>()->SharedMaterial()->texture;
	ASSERT_TRUE(mask);
	Destroy(car);
	RunFrames(1);
	Texture::Make(1, 1); // making a texture deletes those whose owner was destroyed
	EXPECT_FALSE(mask);
	EndPhysics();
}
