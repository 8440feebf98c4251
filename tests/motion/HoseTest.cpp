/*
 * Checks how a hose lies between a machine and a gun that is carried about. The fixture makes the
 * hose and its two ends; the tests move the gun, let the hose settle and then look at its points.
 * Frames last 0.03 seconds here.
 */
#include "tests/WorldTest.h"

#include "engine/Rooms.h"
#include "engine/render/Hose.h"
#include "engine/render/Model.h"

#include <cmath>

class HoseTest : public WorldTest {
protected:
	HoseTest() {
		StartPhysics(world);
		StartAnimation(world);
		hose = NewObject("hose")->Add<Hose>();
		hose->from = NewObject("machine");
		hose->from->SetPosition({-3, 1, 0});
		hose->to = NewObject("gun");
		hose->to->SetPosition({-2, 1.2f, 0});
	}
	~HoseTest() override { EndPhysics(); }

	// Carries the gun around the middle: from one angle to another in degrees, at this distance in metres.
	void Walk(float fromAngle, float toAngle, float distance) {
		// Angles beyond 360 count on, so 300 to 1080 means more than two rounds. Even that walk
		// moves the gun only 6.5 degrees in a frame, about 0.3 m at a distance of 2.6.
		for (int step = 0; step <= 120; step++) {
			const float angle = std::lerp(fromAngle, toAngle, float(step) / 120) * 0.0174533f;
			hose->to->SetPosition({std::cos(angle) * distance, 1.2f, std::sin(angle) * distance});
			RunFrames(1, 0.03);
		}
		// The gun stands still for 1.8 seconds so that the hose can come to rest before it is
		// measured.
		RunFrames(60, 0.03);
	}
	float Length() const {
		float length = 0;
		// Written with i + 1, since size() - 1 would wrap around to a huge number for a hose
		// without points.
		for (std::size_t i = 0; i + 1 < hose->Points().size(); i++)
			length += Distance(hose->Points()[i], hose->Points()[i + 1]);
		return length;
	}

	Ref<Hose> hose;
};

TEST_F(HoseTest, AHoseLiesOnTheFloorBetweenItsEnds) {
	RunFrames(60, 0.03);
	const std::vector<Vec3>& points = hose->Points();
	// 46 points make 45 pieces, 0.2 m each for a hose of 9 m.
	ASSERT_EQ(points.size(), 46u);
	EXPECT_EQ(points.front(), hose->from->Position());
	EXPECT_EQ(points.back(), hose->to->Position());
	EXPECT_NEAR(Length(), 9, 0.5f);
	int onFloor = 0;
	for (const Vec3& point : points) {
		EXPECT_GE(point.y, 0);
		onFloor += point.y < 0.05f;
	}
	EXPECT_GT(onFloor, 10);
}

TEST_F(HoseTest, AHoseGoesAroundACarAndSlidesOverItWhenTooShort) {
	const Ref<SceneObject> car = NewObject("car");
	const Ref<Model> model = car->Add<Model>();
	model->model.name = "carTown";
	hose->around = car;
	const Vec3 low = model->BoundsLow(), high = model->BoundsHigh();
	// A point above the roof doesn't count as inside, so a hose that lies across the car passes.
	const auto inside = [&] {
		int count = 0;
		for (const Vec3& point : hose->Points())
			count += point.x > low.x && point.x < high.x && point.z > low.z && point.z < high.z && point.y < high.y;
		return count;
	};
	Walk(180, 300, 2.6f);
	EXPECT_EQ(inside(), 0);
	EXPECT_NEAR(Length(), 9, 0.5f);
	// More than two rounds of this circle are about 35 m, far too much for a hose of 9 that may
	// stretch by a fifth at most.
	Walk(300, 1080, 2.6f); // twice around
	EXPECT_EQ(inside(), 0);
	EXPECT_LT(Length(), 9 * 1.2f); // it slid over the roof
	Walk(1080, 1260, 2.6f); // back to the machine
	for (const Vec3& point : hose->Points())
		EXPECT_LT(point.y, 1.21f); // it no longer lies on the roof
}

TEST_F(HoseTest, AHoseOnAReelIsHardlyLongerThanNeeded) {
	hose->reelsIn = true;
	// The second distance begins with the hose reeled in for the first, so it must also let out
	// more when the gun moves away.
	for (const float distance : {1.f, 4.f}) {
		hose->to->SetPosition(hose->from->Position() + Vec3{distance, 0, 0});
		RunFrames(90, 0.03);
		EXPECT_GT(Length(), distance);
		EXPECT_LT(Length(), distance + 1);
	}
}
