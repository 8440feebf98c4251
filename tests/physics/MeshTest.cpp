/*
 * Checks colliders whose shape comes from a model: what rays report on them, how players and
 * crates move over them, and how a box takes its size from a model. The fixture puts a yard into
 * the world before each case, so it is there even where a case adds its own floor.
 */
#include "tests/physics/PhysicsTest.h"

#include "engine/render/Model.h"

// Uses colliders that are made from the models in content/models/shapes.txt beside this file.
class MeshTest : public PhysicsTest {
protected:
	MeshTest() {
		// The folder is set before the first model is named, so that the name can be found there.
		world.contentFolder = PROJECT "/tests/physics/content";
		yard = NewObject("Yard");
		yard->Add<MeshCollider>()->model.name = "yard";
	}
	Ref<SceneObject> yard;
};

TEST_F(MeshTest, TellsTheTextureCoordinate) {
	const auto coordinateAt = [](float x) { return CastRay({x, 5, -4}, {0, -1, 0}, 10).textureCoordinate; };
	const Vec2 left = coordinateAt(-4), middle = coordinateAt(1), right = coordinateAt(6);
	EXPECT_GT((right - left).Length(), 0.1f);
	// x = 1 lies halfway between -4 and 6, so a coordinate blended across the surface must be the
	// mean of the outer two. That of the nearest corner would fail.
	EXPECT_LT((middle - (left + right) * 0.5f).Length(), 0.001f);
	EXPECT_FALSE(CastRay({10.1f, 5, 0}, {0, -1, 0}, 10));
}

TEST_F(MeshTest, CarriesWalkersAndThings) {
	const Ref<CharacterMotor> player = NewObject("Player")->Add<CharacterMotor>();
	const Ref<RigidBody> crate = MakeCrate({-5, 1, -3});
	player->Walk({0, 0, 1});
	for (int i = 0; i < 85; i++) {
		RunSteps(1);
		EXPECT_NEAR(player->Velocity().z, 4.5f, 0.01f) << i; // the player isn't slowed down by edges between triangles
		EXPECT_TRUE(player->IsOnGround());
	}
	player->Walk({});
	RunSeconds(1);
	EXPECT_NEAR(player->Object()->Position().y, 0.6f, 0.005f);
	EXPECT_NEAR(crate->Object()->Position().y, 0.25f, 0.01f);
	// The yard is a surface at height 0 here: a ball of radius 0.2 reaches it from 0.1 but not
	// from 0.3.
	EXPECT_TRUE(FindColliders({3, 0.1f, 0}, 0.2f).size() == 1 && FindColliders({3, 0.3f, 0}, 0.2f).empty());
}

TEST_F(MeshTest, ABoxWithoutASizeIsAsLargeAsTheModel) {
	const Ref<SceneObject> crate = NewObject("Crate");
	crate->SetPosition({2, 0, 0});
	crate->SetLocalScale({2, 1, 1});
	crate->Add<Model>()->model.name = "crate";
	crate->Add<BoxCollider>()->size = {};
	const Collider::Bounds bounds = crate->Find<Collider>()->WorldBounds();
	// The scale doubles the model's width of 0.6 to 1.2 around x = 2. Along z the box reaches from
	// -0.3 to 0.5, so it takes over the model's offset as well as its size.
	EXPECT_LT(Distance(bounds.low, {1.4f, 0, -0.3f}), 0.002f);
	EXPECT_LT(Distance(bounds.high, {2.6f, 0.4f, 0.5f}), 0.002f);
}

TEST_F(MeshTest, ThrownThingsStayOnAThinFloor) {
	NewObject("Shop")->Add<MeshCollider>()->model.name = "floor";
	for (const float tilt : {0.f, 15.f, 30.f, 45.f, 60.f}) {
		const Ref<SceneObject> crate = MakeBox("Crate", {0, 1, 0}, {0.5f, 0.2f, 0.35f});
		crate->SetRotation(Quat::FromAngles({tilt, 0, 0}));
		crate->Add<RigidBody>()->mass = 8;
		RunSteps(1);
		crate->Find<RigidBody>()->SetVelocity({0, -4, 6});
		RunSeconds(3);
		// The yard lies below too, and a crate that fell through could come to rest there, lying
		// flat at about 0.1. Hence the height is tested.
		EXPECT_GT(crate->Position().y, 0.2f) << tilt;
		Destroy(crate);
	}
}
