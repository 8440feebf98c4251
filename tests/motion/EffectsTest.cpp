/*
 * Checks particles, and things that are attached to the joints of a model. Particles start with
 * Play, Burst or Restart and fly for a number of frames, while a listener counts the drops for
 * each object that was hit. The tests of joints play a clip, read the joint after a frame and
 * compare it with the place or rotation of the child that follows it. Physics and animation are
 * started by the fixture, and physics is ended again after each test.
 */
#include "tests/WorldTest.h"

#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"

#include <algorithm>
#include <map>

// Counts the drops that hit its object, or that its object sprays.
class Wet : public Behaviour, public ParticleListener {
public:
	// The key is the object that was hit, so a listener on the sprayer can tell its targets apart.
	// Reading a key that is missing adds it with 0.
	std::map<Ref<SceneObject>, int> drops;
	Vec3 last;
	void OnParticlesHit(Ref<SceneObject> hit, const std::vector<Vec3>& points) override {
		drops[hit] += int(points.size());
		// Taking the last point requires that at least one was passed.
		last = points.back();
	}
};
REGISTER(Wet)

class EffectsTest : public WorldTest {
protected:
	EffectsTest() {
		StartPhysics(world);
		StartAnimation(world);
	}
	~EffectsTest() override { EndPhysics(); }
};

TEST_F(EffectsTest, ParticlesEndByThemselves) {
	const Ref<Particles> dust = NewObject("Dust")->Add<Particles>();
	dust->model.name = "particleDust";
	// Particles come out for 0.5 seconds and each lives for 1, so the last is gone after about
	// 1.5: at 1.3 it still plays, at 1.7 it is over.
	dust->seconds = 0.5f;
	dust->life = 1;
	EXPECT_FALSE(dust->IsPlaying());
	dust->Play();
	RunFrames(13);
	EXPECT_TRUE(dust->IsPlaying()); // the last particles are still flying
	RunFrames(4);
	EXPECT_FALSE(dust->IsPlaying());

	dust->loops = true;
	dust->Play();
	RunFrames(50);
	EXPECT_TRUE(dust->IsPlaying());
	// Stop only ends the supply, and what is in the air flies on. Clear removes that as well.
	dust->Stop();
	EXPECT_TRUE(dust->IsPlaying());
	dust->Clear();
	EXPECT_FALSE(dust->IsPlaying());
	dust->Burst(3);
	EXPECT_TRUE(dust->IsPlaying());
	RunFrames(11);
	EXPECT_FALSE(dust->IsPlaying());
}

TEST_F(EffectsTest, ParticlesMoveWithTheirObjectOrStayWhereTheyWere) {
	const Ref<SceneObject> car = NewObject("Car"), wall = NewObject("Wall");
	wall->SetPosition({100, 0, 5});
	wall->Add<BoxCollider>()->size = {4, 4, 1};
	const Ref<Wet> wet = wall->Add<Wet>();
	const Ref<Particles> water = NewObject("Hose", car)->Add<Particles>(); // attached
	water->speed = 10;
	water->spread = 0;
	water->gravity = 0;
	water->hitsThings = true;
	for (const bool staysInWorld : {true, false}) {
		water->staysInWorld = staysInWorld;
		car->SetPosition({});
		// The burst leaves while the car stands at 0, and then the car jumps to the wall. Drops
		// that stay in the world fly on at x = 0 and miss it; the others come along with the car
		// and all five hit.
		water->Burst(5);
		RunFrames(1);
		car->SetPosition({100, 0, 0});
		RunFrames(12);
		EXPECT_EQ(wet->drops[wall], staysInWorld ? 0 : 5);
	}
	car->SetPosition({});
	// The loop ends with staysInWorld false and a count of 5. At a rate of 0 only the burst comes
	// out, so each real start adds 3: 8 after the first Play, still 8 after the second, 11 after
	// Restart.
	water->burst = 3;
	water->rate = 0;
	water->Play();
	RunFrames(1);
	car->SetPosition({100, 0, 0});
	water->Play(); // changes nothing, since it plays already
	RunFrames(9);
	EXPECT_EQ(wet->drops[wall], 8);
	water->Restart();
	RunFrames(9);
	EXPECT_EQ(wet->drops[wall], 11);
}

TEST_F(EffectsTest, ThingsStayOnTheirJoint) {
	const Ref<SceneObject> worker = NewObject("Worker"), crate = NewObject("Crate", worker);
	worker->Add<Model>()->model.name = "workerPoultry";
	const Ref<ClipPlayer> player = worker->Add<ClipPlayer>();
	crate->Add<JointFollower>()->joint = "box";
	player->Play("carry", 0);
	for (int i = 0; i < 5; i++) {
		worker->SetPosition({float(i), 0, 0}); // the crate must not lag behind
		RunFrames(1);
		Pose joint;
		ASSERT_TRUE(worker->Find<Model>()->FindJoint("box", joint));
		// The worker moves a metre in each frame, so a crate placed by the frame before would be
		// that far off.
		EXPECT_LT(Distance(crate->Position(), joint.position), 1e-3f);
		EXPECT_NEAR(crate->Position().x, float(i), 0.3f);
	}
}

TEST_F(EffectsTest, ABagHangsDownFromASwingingHand) {
	const Ref<SceneObject> shopper = NewObject("Shopper"), bag = NewObject("Bag", shopper);
	// Turned by 90 degrees, the shopper faces along x, and the bag has to face the same way.
	shopper->SetRotation(Quat::FromAngles({0, 90, 0}));
	shopper->Add<Model>()->model.name = "customerWoman";
	shopper->Add<ClipPlayer>()->Play("walk", 0);
	const Ref<JointFollower> follower = bag->Add<JointFollower>();
	follower->joint = "handL";
	follower->hangs = true;
	float farthest = 0; // how far the hand has turned
	for (int i = 0; i < 9; i++) {
		RunFrames(1);
		Pose hand;
		ASSERT_TRUE(shopper->Find<Model>()->FindJoint("handL", hand));
		// The distance between the hand's up and the world's up is 0 for a hand that isn't tilted;
		// 0.5 means a tilt of about 29 degrees.
		farthest = std::max(farthest, Distance(hand.rotation * Vec3{0, 1, 0}, {0, 1, 0}));
		EXPECT_LT(Distance(bag->Rotation() * Vec3{0, 1, 0}, {0, 1, 0}), 1e-3f);
		EXPECT_LT(Distance(bag->Rotation().Forward(), {1, 0, 0}), 1e-3f);
	}
	// Without a hand that really swings, the checks of the bag would prove nothing.
	EXPECT_GT(farthest, 0.5f);
}

TEST_F(EffectsTest, WaterHitsWhatIsInItsWay) {
	const Ref<SceneObject> player = NewObject("Player"), gun = NewObject("Gun", player), car = NewObject("Car");
	player->Add<BoxCollider>()->size = {1, 1, 1}; // the water passes through the player, who carries the gun
	car->SetPosition({0, 0, 4});
	car->Add<BoxCollider>()->size = {2, 2, 2};
	const Ref<Wet> wetCar = car->Add<Wet>(), sprayer = gun->Add<Wet>();
	const Ref<Particles> water = gun->Add<Particles>();
	water->model.name = "particleDrop";
	water->speed = 10;
	water->spread = 2;
	water->gravity = 0;
	water->hitsThings = true;
	water->Burst(20);
	RunFrames(12);
	EXPECT_EQ(wetCar->drops[car], 20);
	EXPECT_EQ(sprayer->drops[car], 20);
	// Neither the player nor the gun may have become a key, so the car is the only thing hit.
	EXPECT_EQ(sprayer->drops.size(), 1u);
	// The near side of the car lies at 4 - 2 / 2 = 3.
	EXPECT_NEAR(wetCar->last.z, 3, 0.01f);
	EXPECT_FALSE(water->IsPlaying());
}
