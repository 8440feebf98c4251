/*
 * Loads the farm's land and checks that people and animals can move on it, that day and night
 * follow the clock, and that the view stays still in a tight corner. The LandTest fixture starts
 * the systems, loads the scene and finds the player's motor; its helpers collect goals and steer
 * the motor along the paths of the navigation. Time passes only through RunFrames, so every
 * duration is a number of frames times their length. The last test builds its own small scene on
 * PhysicsTest instead.
 */
#include "engine/Rooms.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Collider.h"
#include "engine/render/Look.h"
#include "game/developer/NavMeshUtils.h"
#include "game/farm/scenery/WanderScript.h"
#include "game/player/controls/Charactercontroller.h"
#include "game/shell/EnvironmentManager.h"
#include "game/shell/app/GameController.h"
#include "tests/physics/PhysicsTest.h"

#include <algorithm>
#include <cmath>

// The farm's land with a player who walks about on it.
class LandTest : public WorldTest {
protected:
	LandTest() {
		StartTweens(world);
		StartPhysics(world);
		StartNavigation(world);
		StartAnimation(world);
		GoToScene("Land");
		RunFrames(3);
		// Several characters may have a motor, so the tag decides. If more than one matched, the
		// last one found would win.
		for (const Ref<CharacterMotor>& motor : world.scene->FindAllBelow<CharacterMotor>())
			if (motor->Object()->tag == "Player")
				walker = motor;
		OpenPens(*world.scene);
	}
	// Ends the navigation before the physics, the reverse of the order in which they were started.
	~LandTest() override {
		EndNavigation();
		EndPhysics();
	}

	// Makes all pens look bought and clean, so that the player can walk in.
	static void OpenPens(const SceneObject& below) {
		for (const Ref<SceneObject>& child : below.Children()) {
			if (child->name == "lockBoard" || child->name == "trash")
				child->Deactivate();
			OpenPens(*child);
		}
	}

	// Collects the places that the game sends people and animals to: objects on the ground without behaviours and children.
	static void GatherPlaces(const SceneObject& below, std::vector<Ref<SceneObject>>& places) {
		for (const Ref<SceneObject>& child : below.Children()) {
			const Vec3 at = child->Position();
			// The door of the house counts at whatever height it lies, but it must still be within
			// the limits of x and z.
			const bool isOnFarm = std::abs(at.x) < 57 && at.z > -47.5f && at.z < 48 && ((at.y >= 0 && at.y < 0.2f) || child->name == "house.door");
			if (child->ChildCount() == 0 && child->BehaviourCount() == 0 && isOnFarm)
				places.push_back(child);
			// Goes deeper whether or not the child itself was taken, since places are often nested
			// below objects that don't qualify.
			GatherPlaces(*child, places);
		}
	}

	// Ignores height, so a place slightly above or below the player's feet still counts as
	// reached.
	float Gap(Vec3 place) const {
		const Vec3 at = walker->Object()->Position();
		return std::hypot(at.x - place.x, at.z - place.z);
	}

	// Walks along the path of the navigation. Returns how many metres from the place the player ends.
	float WalkTo(Vec3 place) {
		// Without a way the loop does nothing and the result is the present distance, which
		// callers see as a failure.
		for (const Vec3& corner : FindWay(walker->Object()->Position(), place))
			for (float patience = 1 + Gap(corner) / 4; Gap(corner) > 0.1f && patience > 0; patience -= 0.04f) {
				const Vec3 way = corner - walker->Object()->Position();
				// Slows down within the last 0.2 m, for example to half speed at 0.1 m, so that
				// the player doesn't run past the corner and circle around it.
				walker->Walk(Vec3{way.x, 0, way.z}.Normalized() * std::min(1.0f, Gap(corner) * 5));
				// The frame length must match the 0.04 that is taken off the patience above.
				RunFrames(1, 0.04);
			}
		// The motor keeps walking in the last direction until it is told otherwise.
		walker->Walk({});
		return Gap(place);
	}

	Ref<CharacterMotor> walker;
};

TEST_F(LandTest, EveryPlaceCanBeWalkedTo) {
	std::vector<Ref<SceneObject>> places;
	GatherPlaces(*world.scene, places);
	// Guards against a filter that finds hardly anything, with which the loop below would pass
	// without testing much.
	EXPECT_GT(places.size(), 300u);

	while (!places.empty()) {
		// Going to the nearest place each time keeps the walks short. Each walk starts where the
		// last one ended, so one trap can make several places fail.
		const auto nearest = std::ranges::min_element(places, {}, [&](const Ref<SceneObject>& place) { return Gap(place->Position()); });
		// Copies the reference first, because erasing makes the iterator invalid.
		const Ref<SceneObject> place = *nearest;
		places.erase(nearest);
		EXPECT_LT(WalkTo(place->Position()), 0.3f) << place->name << " below " << place->Parent()->name << ", " << place->Position().x << ' ' << place->Position().z << ", ended at "
			<< walker->Object()->Position().x << ' ' << walker->Object()->Position().y << ' ' << walker->Object()->Position().z;
	}
}

TEST_F(LandTest, AnimalsFindTheirWaysThroughTheirPens) {
	const std::pair<const char*, const char*> pens[] = {{"hens", "Bird"}, {"ducks", "Bird"}, {"turkeys", "Bird"}, {"ostriches", "Beast"}, {"cows", "Beast"}, {"goats", "Beast"}};
	for (const auto& [name, kind] : pens) {
		const Ref<SceneObject> pen = world.scene->Child("Land")->Child(name);
		std::vector<Ref<SceneObject>> goals = pen->Child("walkPoints")->Children();
		if (const Ref<SceneObject> stations = pen->Child("stations"))
			for (const Ref<SceneObject>& station : stations->Children())
				goals.push_back(station->Child("animal"));
		for (const Ref<SceneObject>& goal : goals) {
			// Starts half a metre beside the first walk point, so that even the first goal needs a
			// short way.
			const std::vector<Vec3> way = FindWay(goals[0]->Position() + Vec3{0.5f, 0, 0}, goal->Position(), kind);
			ASSERT_FALSE(way.empty()) << goal->name;
			// A way that isn't empty could still stop short of the goal, so its end is compared as
			// well.
			EXPECT_LT(Distance(way.back(), goal->Position()), 0.3f) << goal->name << " of the " << name;
		}
	}
}

TEST_F(LandTest, ThePlayerFindsBackFromAnywhere) {
	for (int i = 0; i < 100; i++) {
		const Vec3 from{RandomFloat(-57, 57), 0, RandomFloat(-47, 48)};
		Vec3 begin;
		// Skips random points with no walkable ground within 3 m, such as those inside a building.
		if (!FindNavPoint(from, 3, begin))
			continue;
		walker->Teleport(begin);
		const float direction = RandomFloat(0, 360);
		walker->Walk(Quat::FromAngles({0, direction, 0}).Forward());
		// Walks blindly for 5 seconds, into whatever stands there, to end in corners that no
		// planned path would visit.
		RunFrames(50, 0.1);
		const Vec3 end = walker->Object()->Position();
		EXPECT_LT(WalkTo({0, 0, 30}), 0.3f) << "from " << begin.x << ' ' << begin.z << " at " << direction << " degrees to " << end.x << ' ' << end.y << ' ' << end.z;
	}
}

TEST_F(LandTest, WildAnimalsStrollAroundTheirHomes) {
	struct Animal {
		Ref<WanderScript> animal;
		Vec3 home;
		float farthest = 0;
		int idleFrames = 0;
	};
	std::vector<Animal> animals;
	for (const Ref<WanderScript>& animal : world.scene->FindAllBelow<WanderScript>())
		animals.push_back({animal, animal->Object()->Position()});
	ASSERT_EQ(animals.size(), 10u);

	// With 0.05 s a frame this makes 150 seconds.
	constexpr int frames = 3000;
	for (int i = 0; i < frames; i++) {
		RunFrames(1, 0.05);
		for (Animal& one : animals) {
			one.farthest = std::max(one.farthest, Distance(one.animal->Object()->Position(), one.home));
			one.idleFrames += one.animal->IsIdle();
		}
	}
	for (const Animal& one : animals) {
		EXPECT_GT(one.farthest, 0.5f) << one.animal->Object()->name;
		EXPECT_LT(one.farthest, one.animal->maxDistance + 1) << one.animal->Object()->name;
		// Both sides must agree: an animal with an idle animation rests for more than 300 of the
		// 3000 frames, and one without doesn't.
		EXPECT_EQ(one.idleFrames > frames / 10, !one.animal->idleAnimation.empty()) << one.animal->Object()->name;
	}
}

TEST_F(LandTest, RandomPointsInAPenAreInsideItAndOnTheGround) {
	const Ref<Collider> pen = world.scene->Child("Land/hens/triggerArea")->Find<Collider>();
	for (int i = 0; i < 50; i++) {
		Vec3 point;
		ASSERT_TRUE(NavMeshUtils::TryGetRandomPointInPen(pen, point, 50, 2));
		EXPECT_TRUE(NavMeshUtils::IsInsideCollider(point, *pen));
		EXPECT_LT(point.y, 0.1f);
	}

	const Ref<SceneObject> sky = NewObject("Sky");
	sky->SetPosition({0, 30, 0});
	// Starts with other values than zero, to show that a failed search clears the point instead of
	// leaving the old one.
	Vec3 point{1, 2, 3};
	EXPECT_FALSE(NavMeshUtils::TryGetRandomPointInPen(sky->Add<BoxCollider>(), point, 50, 2));
	EXPECT_EQ(point, Vec3());
}

TEST_F(LandTest, NightFallsForTheLastThirdOfTheDay) {
	const Ref<SceneObject> hub = NewObject("Hub");
	hub->Deactivate(); // only holds the clock, without starting the game
	GameController::instance = hub->Add<GameController>();
	const Shared<GameData> clock = GameController::instance->gameData = New<GameData>();
	GameController::instance->dayCycleMinutes = 1;
	clock->currentTime = 0;
	const auto isNight = [&] {
		const auto light = [&](int i) { return EnvironmentManager::instance->lightingData[std::size_t(i)].look->Object()->IsActive(); };
		// Exactly one of the two lights may be on at a time, which is checked at every question.
		EXPECT_NE(light(0), light(1));
		return light(1);
	};

	// The clock must stand still until the cycle is started.
	RunFrames(10);
	EXPECT_EQ(clock->currentTime, 0);
	EnvironmentManager::instance->StartEnvironmentCycle();
	// The day lasts 60 seconds, or 600 of these frames. Night has to begin between frames 395 and
	// 405, around two thirds, and to end between 595 and 605 together with the change of the day.
	RunFrames(395);
	EXPECT_FALSE(isNight());
	RunFrames(10);
	EXPECT_TRUE(isNight());
	RunFrames(190);
	EXPECT_TRUE(isNight());
	EXPECT_EQ(clock->currentDay, 1);
	RunFrames(10);
	EXPECT_FALSE(isNight());
	EXPECT_EQ(clock->currentDay, 2);
	EXPECT_LT(clock->currentTime, 1);

	GameController::instance->dayCycleMinutes = 4;
	EnvironmentManager::instance->StartEnvironmentCycle();
	// A day now has 240 seconds, so night lasts from 160 to 240. Both moments of dusk lie 14
	// seconds before a change: 160 - 14 = 146 and 240 - 14 = 226.
	const std::pair<float, const char*> looks[] = {{100, "day"}, {146, "dusk"}, {165, "night"}, {226, "dusk"}};
	for (const auto& [time, name] : looks) {
		clock->currentTime = time;
		RunFrames(1);
		const Ref<Look> shown = EnvironmentManager::instance->Find<Look>(), expected = EnvironmentManager::instance->Object()->Child(name)->Find<Look>();
		// Compares a single colour channel with some tolerance, since the shown look may still be
		// blending.
		EXPECT_LT(std::abs(shown->skyLow.r - expected->skyLow.r), 0.03f) << time;
	}
}

// Seen from the corner between a pen's fence and the board before it, now the one and now the other lies ahead.
TEST_F(PhysicsTest, TheViewIsStillBetweenAFenceAndItsBoard) {
	MakeFloor();
	MakeBox("Fence", {0, 0.6f, 7}, {5.62f, 1.2f, 0.16f});
	MakeBox("Board", {2.35f, 0.75f, 7.3f}, {0.9f, 1.5f, 0.15f});
	const Ref<SceneObject> player = NewObject("Player");
	const Ref<CharacterMotor> motor = player->Add<CharacterMotor>();
	const Ref<Charactercontroller> controls = player->Add<Charactercontroller>();
	controls->CameraFollowPoint = NewObject("View");
	controls->Move({0, 1});
	for (const double frame : {1 / 60., 1 / 25.})
		for (const float angle : {200.f, 205.f, 210.f, 215.f}) {
			controls->LookAlong(Quat::FromAngles({0, angle, 0}));
			const Vec3 way = player->Rotation().Forward();
			// Starts one metre behind the corner, so that walking forwards leads straight into it
			// from every angle.
			motor->Teleport(Vec3{3, 0, 7.6f} - way);
			// Two seconds let the player arrive and settle before the steps are measured.
			RunFrames(int(2 / frame), frame);
			Vec3 last;
			for (int i = 0; i < 20; i++) {
				const Vec3 place = player->Position();
				RunFrames(1, frame);
				const Vec3 step = player->Position() - place;
				// A negative product means that a step goes back against the one before, which is
				// seen as trembling. Standing still or sliding steadily in one direction passes.
				ASSERT_GT(Dot(step, last), -0.000001f) << "looking at " << angle << " degrees, frames of " << frame << " s";
				last = step;
			}
		}
}
