#include "tests/WorldTest.h"

#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"

class EffectsTest : public WorldTest {
protected:
	EffectsTest() { StartAnimation(world); }
};

TEST_F(EffectsTest, ParticlesEndByThemselves) {
	const Ref<Particles> dust = NewObject("Dust")->Add<Particles>();
	dust->model.name = "particleDust";
	dust->seconds = 0.5f;
	dust->life = 1;
	EXPECT_FALSE(dust->IsPlaying());
	dust->Play();
	RunFrames(13);
	EXPECT_TRUE(dust->IsPlaying()); // the last pieces are on their way
	RunFrames(4);
	EXPECT_FALSE(dust->IsPlaying());

	dust->loops = true;
	dust->Play();
	RunFrames(50);
	EXPECT_TRUE(dust->IsPlaying());
	dust->Stop();
	EXPECT_TRUE(dust->IsPlaying());
	dust->Clear();
	EXPECT_FALSE(dust->IsPlaying());
	dust->Burst(3);
	EXPECT_TRUE(dust->IsPlaying());
	RunFrames(11);
	EXPECT_FALSE(dust->IsPlaying());
}

TEST_F(EffectsTest, ThingsStayOnTheirJoint) {
	const Ref<SceneObject> worker = NewObject("Worker"), crate = NewObject("Crate", worker);
	worker->Add<Model>()->model.name = "workerPoultry";
	const Ref<ClipPlayer> player = worker->Add<ClipPlayer>();
	crate->Add<JointFollower>()->joint = "box";
	player->Play("carry", 0);
	for (int i = 0; i < 5; i++) {
		worker->SetPosition({float(i), 0, 0}); // without lagging behind
		RunFrames(1);
		Pose joint;
		ASSERT_TRUE(worker->Find<Model>()->FindJoint("box", joint));
		EXPECT_LT(Distance(crate->Position(), joint.position), 1e-3f);
		EXPECT_NEAR(crate->Position().x, float(i), 0.3f);
	}
}
