/*
 * Runs tweens frame by frame in a small world and checks where objects and values stand in
 * between. A frame lasts 0.1 seconds here, so durations translate into counted frames. Drawer
 * records what reaches its callbacks: the values and the number of ends. The curves are tested
 * apart, without a world.
 */
#include "tests/WorldTest.h"

#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/core/Tween.h"

class Drawer : public Behaviour {
public:
	std::vector<float> values;
	int ends = 0;
	void Note(float value) { values.push_back(value); }
	void Count() { ends++; }
};
REGISTER(Drawer)

class TweenTest : public WorldTest {
protected:
	TweenTest() : drawer(NewObject("Drawer")->Add<Drawer>()) { StartTweens(world); }
	Ref<Drawer> drawer;
};

TEST_F(TweenTest, MovesWithTheGamesTime) {
	const Ref<SceneObject> shelf = NewObject("Shelf"), egg = NewObject("Egg", shelf);
	shelf->SetPosition({10, 0, 0});
	// The target is in world space: the egg starts at the shelf's {10, 0, 0}, and two of four
	// frames lead to {5, 0, 2}.
	const Tween tween = MoveTo(egg, {0, 0, 4}, 0.4f).Then({drawer, &Drawer::Count});
	ScaleTo(egg, {2, 2, 2}, 0.2f).After(0.2f);
	TurnLocal(egg, Quat::FromAngles({0, 90, 0}), 0.2f).InRealTime();
	RunFrames(2);
	EXPECT_LT(Distance(egg->Position(), {5, 0, 2}), 1e-4f);
	EXPECT_EQ(egg->LocalScale(), (Vec3{1, 1, 1}));
	// While the game's time rests, the move has to wait, but the turn in real time goes on to its
	// end.
	SetTimeScale(0);
	RunFrames(5);
	EXPECT_LT(Distance(egg->Position(), {5, 0, 2}), 1e-4f);
	EXPECT_EQ(egg->LocalRotation(), Quat::FromAngles({0, 90, 0}));
	SetTimeScale(1);
	EXPECT_TRUE(tween.IsRunning());
	RunFrames(2);
	EXPECT_FALSE(tween.IsRunning());
	EXPECT_LT(Distance(egg->Position(), {0, 0, 4}), 1e-5f);
	EXPECT_EQ(egg->LocalScale(), (Vec3{2, 2, 2}));
	RunFrames(2);
	EXPECT_EQ(drawer->ends, 1);
}

TEST_F(TweenTest, GoesBackAndForthAndEndsWithItsObject) {
	const Ref<SceneObject> lamp = NewObject("Lamp");
	// Three runs of two frames each give 5, 10, then back 5, 0, then 5, 10. The end is counted
	// once, after the last run.
	Change(lamp, 0, 10, 0.2f, {drawer, &Drawer::Note}).Loop(3, true).Then({drawer, &Drawer::Count});
	RunFrames(8);
	ASSERT_EQ(drawer->values.size(), 6u);
	const float expected[] = {5, 10, 5, 0, 5, 10};
	for (int i = 0; i < 6; i++)
		EXPECT_NEAR(drawer->values[i], expected[i], 0.001f);
	EXPECT_EQ(drawer->ends, 1);

	Change(lamp, 0, 1, 1, {drawer, &Drawer::Note}).Then({drawer, &Drawer::Count});
	const Tween stopped = Change(drawer->Object(), 0, 1, 1, {drawer, &Drawer::Note});
	// This callback stops one tween and starts another while tweens are being advanced, so that
	// must be allowed at any point of a frame. The new tween leaves 4 as the last value.
	Change(drawer->Object(), 0, 1, 0.1f, {drawer, [&] {
		stopped.Stop();
		Change(drawer->Object(), 3, 4, 0.1f, {drawer, &Drawer::Note});
	}});
	drawer->values.clear();
	RunFrames(1);
	// The lamp's tween ends with it, without calling Then, so ends stays 1.
	Destroy(lamp);
	RunFrames(1);
	const std::size_t before = drawer->values.size();
	RunFrames(20);
	EXPECT_EQ(drawer->values.size(), before);
	EXPECT_EQ(drawer->values.back(), 4);
	EXPECT_EQ(drawer->ends, 1);
}

TEST(EaseTest, EveryCurveLeadsFromBeginningToEnd) {
	// Relies on OutBounce being the last Ease and on values without gaps from 0.
	for (int i = 0; i <= int(Ease::OutBounce); i++) {
		const Ease ease = Ease(i);
		EXPECT_NEAR(Eased(ease, 0), 0, 1e-5f) << ToText(ease);
		EXPECT_NEAR(Eased(ease, 1), 1, 1e-5f) << ToText(ease);
		float last = 0;
		for (float t = 0; t <= 1; t += 0.001f) { // the curve has no jumps
			EXPECT_NEAR(Eased(ease, t), last, 0.02f) << ToText(ease) << " at " << t;
			last = Eased(ease, t);
		}
	}
	EXPECT_LT(Eased(Ease::InQuad, 0.4f), 0.2f);
	EXPECT_GT(Eased(Ease::OutQuad, 0.4f), 0.6f);
	EXPECT_GT(Eased(Ease::OutBack, 0.8f), 1);
	EXPECT_LT(Eased(Ease::InBack, 0.2f), 0);
}
