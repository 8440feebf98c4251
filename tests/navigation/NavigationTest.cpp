/*
 * Checks how agents find their way over the ground, arrive, and keep out of each other's way. A
 * test puts boxes on a field, adds a surface that computes the walkable ground from them, and then
 * sends agents off or asks for ways directly. Boxes have to be there before the surface takes its
 * first look, or Build must be called again; obstacles carve the finished ground instead. Movement
 * is tested at 60 frames a second, and the crowd tests watch the distances between agents on the
 * way.
 */
#include "tests/WorldTest.h"

#include "engine/Rooms.h"
#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "tests/physics/TriggerTest.h"

#include <chrono>
#include <cmath>
#include <filesystem>
#include <unistd.h>

REGISTER(ZoneListener)

// A field of 40 x 40 metres. Tests put walls on it, and agents.
class NavigationTest : public WorldTest {
protected:
	// Computed ground is saved in the data folder, so each test uses a folder of its own and
	// empties it first. Otherwise ground left by an earlier process with the same number could be
	// loaded. The box is 1 m thick with its centre at -0.5, so the field lies at height 0.
	NavigationTest() {
		SetDataFolder((std::filesystem::temp_directory_path() / ("navigation-test-" + std::to_string(getpid()))).string());
		DeleteFolder(DataFolder());
		StartPhysics(world);
		StartNavigation(world);
		AddBox({0, -0.5f, 0}, {40, 1, 40});
	}
	// Ends things in the reverse order of the constructor, navigation before the physics it was
	// started on.
	~NavigationTest() override {
		EndNavigation();
		EndPhysics();
		DeleteFolder(DataFolder());
	}

	// Takes the centre, not the foot: a wall 2 m high stands on the field when its centre is at
	// height 1.
	static Ref<SceneObject> AddBox(Vec3 centre, Vec3 size, float turn = 0) {
		const Ref<SceneObject> object = NewObject("Box");
		object->SetPosition(centre);
		object->SetRotation(Quat::FromAngles({0, turn, 0}));
		object->Add<BoxCollider>()->size = size;
		return object;
	}
	// With no kinds given, agents and searches work without naming one.
	Ref<NavSurface> AddSurface(std::vector<NavKind> kinds = {}) {
		const Ref<NavSurface> surface = NewObject("Surface")->Add<NavSurface>();
		surface->size = {40, 20, 40};
		surface->kinds = std::move(kinds);
		return surface;
	}
	static Ref<NavAgent> AddAgent(Vec3 position) {
		const Ref<SceneObject> object = NewObject("Agent");
		object->SetPosition(position);
		return object->Add<NavAgent>();
	}
	// Rounds to the nearest whole frame, because a product such as 0.1 * 60 may fall just short of
	// it and a plain cast would then lose a frame.
	void Walk(double seconds) { RunFrames(int(std::lround(seconds * 60)), 1 / 60.0); }
	// Returns the limit, or slightly more, if the agent doesn't arrive in time. An agent without a
	// destination hasn't arrived either, so it uses up the whole time.
	double WalkUntilArrived(const Ref<NavAgent>& agent, double most = 60) {
		double seconds = 0;
		for (; seconds < most && !agent->HasArrived(); seconds += 1 / 60.0)
			RunFrames(1, 1 / 60.0);
		return seconds;
	}
};

// ---- the agent and its destination

TEST_F(NavigationTest, AnAgentStandsOnTheGroundAtOnce) {
	AddBox({10, 0.1f, 0}, {6, 0.2f, 6});
	AddSurface();
	RunFrames(1);
	// The field ends at z = 20, but the ground for agents keeps about 0.3 m away from the edge, so
	// an agent put at 20.1 is moved to 19.7.
	struct { const char* what; Vec3 put, stands; } cases[] = {
		{"a little above", {0, 0.4f, 0}, {0, 0, 0}},
		{"on a low platform", {10, 0.1f, 0}, {10, 0.2f, 0}},
		{"just off the edge", {0, 0, 20.1f}, {0, 0, 19.7f}},
	};
	for (const auto& [what, put, stands] : cases) {
		const Ref<NavAgent> agent = AddAgent(put);
		EXPECT_TRUE(agent->IsOnMesh()) << what;
		EXPECT_LT(Distance(agent->Object()->Position(), stands), 0.12f) << what;
		EXPECT_FLOAT_EQ(agent->Object()->Position().y, stands.y) << what;
	}
	// Twenty metres beyond the edge there is no ground near enough: the agent refuses to go and
	// stays exactly where it was put.
	const Ref<NavAgent> lost = AddAgent({0, 0, 40});
	EXPECT_FALSE(lost->IsOnMesh());
	EXPECT_FALSE(lost->GoTo({0, 0, 60}));
	EXPECT_EQ(lost->Object()->Position(), Vec3(0, 0, 40));
	lost->Object()->SetPosition({0, 0, 5}); // code puts it back on the ground
	// No frame has run since the object was moved, so the question itself has to notice the new
	// place.
	EXPECT_TRUE(lost->IsOnMesh());
}

TEST_F(NavigationTest, ASurfaceServesAgentsThatWokeBeforeIt) {
	const Ref<NavAgent> agent = AddAgent({-5, 0, 0});
	AddSurface();
	EXPECT_TRUE(agent->GoTo({5, 0, 0})); // within the frame, before the surface's own first call
	EXPECT_TRUE(agent->IsOnMesh());
	WalkUntilArrived(agent);
	EXPECT_LT(Distance(agent->Object()->Position(), {5, 0, 0}), 0.1f);
}

TEST_F(NavigationTest, AnAgentHasArrivedOnlyAtItsPoint) {
	// Reaches from z = -10 to 10, so the way from x = -5 to x = 5 leads around one of its ends.
	AddBox({0, 1, 0}, {0.2f, 2, 20});
	// An island behind a wall that is closed all round.
	for (const Vec3 side : {Vec3{1, 0, 0}, Vec3{-1, 0, 0}, Vec3{0, 0, 1}, Vec3{0, 0, -1}})
		AddBox(Vec3{12, 1, 12} + side * 2, side.x == 0 ? Vec3{4.2f, 2, 0.2f} : Vec3{0.2f, 2, 4.2f});
	AddSurface();
	RunFrames(1);
	// The fourth goal lies 0.2 m off the field, and the agent counts as arrived at the nearest
	// ground. The last lies inside the closed walls: the path is partial, and the agent ends
	// outside them, at most 2.6 m from the goal, without having arrived.
	struct { const char* what; Vec3 goal; float stoppingDistance; bool arrives; Vec3 end; float precision; } cases[] = {
		{"around the wall", {5, 0, 0}, 0.05f, true, {5, 0, 0}, 0.06f},
		{"to the millimetre", {5, 0, 3}, 0, true, {5, 0, 3}, 0.011f},
		{"stops in time", {-9, 0, 0}, 0.5f, true, {-9, 0, 0}, 0.51f},
		{"slightly off the ground", {-9, 0, 20.2f}, 0.05f, true, {-9, 0, 19.7f}, 0.2f},
		{"out of reach", {12, 0, 12}, 0.05f, false, {12, 0, 12}, 2.6f},
	};
	for (const auto& [what, goal, stoppingDistance, arrives, end, precision] : cases) {
		const Ref<NavAgent> agent = AddAgent({-5, 0, 0});
		agent->stoppingDistance = stoppingDistance;
		ASSERT_TRUE(agent->GoTo(goal)) << what;
		EXPECT_FALSE(agent->HasArrived()) << what;
		// No way is shorter than the straight line. The half metre allows for goals that are moved
		// onto the ground.
		EXPECT_GE(agent->RemainingDistance(), Distance({-5, 0, 0}, end) - 0.5f) << what;
		EXPECT_EQ(agent->IsPathPartial(), !arrives) << what;
		WalkUntilArrived(agent, 30);
		EXPECT_EQ(agent->HasArrived(), arrives) << what;
		EXPECT_LE(Distance(agent->Object()->Position(), end), precision) << what;
		EXPECT_EQ(agent->RemainingDistance() > stoppingDistance + 0.02f, !arrives) << what;

		const Vec3 rest = agent->Object()->Position();
		const Quat facing = agent->Object()->Rotation();
		// Compared exactly, for the one that can't arrive as well: an agent at the end of its way
		// may neither creep nor turn.
		Walk(2);
		EXPECT_EQ(agent->Object()->Position(), rest) << what << ": it doesn't hold still";
		EXPECT_EQ(agent->Object()->Rotation(), facing) << what << ": it doesn't hold still";
		// All cases start from the same point, so the old agent has to be gone before the next one
		// is made.
		Destroy(agent->Object());
		RunFrames(1);
	}
}

TEST_F(NavigationTest, TurnsBeforeItWalks) {
	AddSurface();
	RunFrames(1);
	const Ref<NavAgent> agent = AddAgent({0, 0, 0});
	agent->turnsFirst = true;
	// Half a turn at 90 degrees a second takes 2 seconds. After one it looks sideways, so the z of
	// its direction is near 0, and it must not have moved yet.
	agent->turningSpeed = 90;
	ASSERT_TRUE(agent->GoTo({0, 0, -5})); // right behind it
	Walk(1);
	EXPECT_EQ(Vec3(), agent->Velocity()) << "it walks backwards";
	EXPECT_LT(agent->Object()->Rotation().Forward().z, 0.1f);
	WalkUntilArrived(agent);
	EXPECT_LT(Distance(agent->Object()->Position(), {0, 0, -5}), 0.1f);
	EXPECT_LT(agent->Object()->Rotation().Forward().z, -0.99f);
}

TEST_F(NavigationTest, WalksAlongTheBorderOfTwoTiles) {
	// Counted from the edge of the surface: -20 + 3 * 6.4 = -0.8. Both boxes end 0.4 m short of
	// that.
	const float border = -20 + 3 * 6.4f; // the corners of the space around both boxes lie exactly on it
	AddBox({border - 2.4f, 1, 0}, {4, 2, 2});
	AddBox({border - 2.4f, 1, 9}, {4, 2, 2});
	AddSurface();
	RunFrames(1);
	const Ref<NavAgent> agent = AddAgent({border - 2, 0, -2});
	agent->GoTo({border - 2, 0, 12});
	// The straight line is 14 m and the way around the boxes a little longer. At about 2 m/s, 9
	// seconds leave hardly any room for a detour or for hesitating at the border.
	EXPECT_LT(WalkUntilArrived(agent, 20), 9);
}

TEST_F(NavigationTest, TheSameDestinationAgainChangesNothing) {
	AddBox({0, 1, 0}, {0.2f, 2, 20});
	AddSurface();
	RunFrames(1);
	const Ref<NavAgent> told = AddAgent({-5, 0, 0});
	told->GoTo({5, 0, 0});
	const double once = WalkUntilArrived(told);
	told->Teleport({-5, 0, 0});
	double often = 0;
	// The second run has to begin like the first, at the same place and without a destination.
	told->Forget();
	// The order comes before the first question, and is given again in every frame. If each order
	// began the way anew, this run would take longer than the one with a single order.
	do {
		told->GoTo({5, 0, 0});
		RunFrames(1, 1 / 60.0);
		often += 1 / 60.0;
	} while (!told->HasArrived() && often < 60);
	EXPECT_NEAR(once, often, 0.1);
	// 23.2 m is about the length of the way around the end of the wall.
	EXPECT_NEAR(once, 23.2 / told->speed, 0.5);
}

TEST_F(NavigationTest, AStoppedOrDisabledAgentStaysWhereItIsPut) {
	AddSurface();
	RunFrames(1);
	const Ref<NavAgent> agent = AddAgent({0, 0, 0});
	const Ref<SceneObject> object = agent->Object();
	agent->GoTo({10, 0, 0});
	Walk(1);
	EXPECT_NEAR(object->Position().x, 2, 0.2);

	// Being stopped is a pause: the place is held exactly, but the destination is kept, and the
	// agent goes on when the flag is cleared.
	agent->isStopped = true;
	const Vec3 stopped = object->Position();
	Walk(1);
	EXPECT_EQ(object->Position(), stopped);
	EXPECT_TRUE(agent->HasDestination());
	agent->isStopped = false;

	object->SetPosition({0, 0, 5}); // it goes on from there
	Walk(1);
	EXPECT_NEAR(Distance(object->Position(), {0, 0, 5}), 2, 0.2);

	// A disabled agent leaves its object alone, even in the air. Enable puts it on the ground at
	// once, without a frame, and the old destination is gone.
	agent->Disable();
	object->SetPosition({3, 1.5f, 3});
	Walk(1);
	EXPECT_EQ(object->Position(), Vec3(3, 1.5f, 3));
	agent->Enable();
	EXPECT_EQ(object->Position().y, 0);
	EXPECT_FALSE(agent->HasDestination());
}

TEST_F(NavigationTest, GoesUpstairsAndDownASlope) {
	// Each step is a block that stands on the field, with its centre at half its height. The last
	// is 12 * 0.25 = 3 m high.
	for (int i = 1; i <= 12; i++) // 0.25 m each, up to 3 m
		AddBox({float(i) * 0.35f, float(i) * 0.125f, 0}, {0.35f, float(i) * 0.25f, 2});
	// The top lies at 2.9 + 0.1 = 3, level with the last step, and the underside at 2.8.
	AddBox({7, 2.9f, 0}, {5.3f, 0.2f, 2}); // a floor with room below it
	// Tilted by 30 degrees, 6.03 m of slope come down by 6.03 * 0.5, about 3 m, which joins the
	// upper floor to the field.
	const Ref<SceneObject> slope = AddBox({12.15f, 1.4f, 0}, {6.03f, 0.2f, 2});
	slope->SetRotation(Quat::FromAngles({0, 0, -30}));
	AddSurface();
	RunFrames(1);
	const Ref<NavAgent> agent = AddAgent({-3, 0, 0}), below = AddAgent({8, 0, 5});
	// Both goals have the same x and z. Only the height tells which floor is meant.
	EXPECT_TRUE(agent->GoTo({7, 3, 0}));
	EXPECT_TRUE(below->GoTo({7, 0, 0}));
	float last = 0, highestStep = 0;
	for (int i = 0; i < 600; i++) {
		RunFrames(1, 1 / 60.0);
		const float height = agent->Object()->Position().y;
		// A step is 0.25 m high, so with a limit of 0.05 in a frame the height has to change
		// gradually.
		highestStep = std::max(highestStep, std::abs(height - last));
		last = height;
	}
	EXPECT_LT(Distance(agent->Object()->Position(), {7, 3, 0}), 0.1f);
	EXPECT_LT(Distance(below->Object()->Position(), {7, 0, 0}), 0.1f);
	EXPECT_LT(highestStep, 0.05f) << "it jumps from step to step";

	agent->GoTo({18, 0, 0});
	EXPECT_FALSE(agent->IsPathPartial());
	// Straight ahead and down the slope it is between 11 and 12 m. The way back down the stairs
	// would be much longer.
	EXPECT_LT(agent->RemainingDistance(), 13);
	WalkUntilArrived(agent);
	EXPECT_LT(Distance(agent->Object()->Position(), {18, 0, 0}), 0.1f);
}

TEST_F(NavigationTest, AnAgentWinsOverPhysics) {
	AddSurface();
	RunFrames(1);
	const Ref<NavAgent> agent = AddAgent({0, 0, 0});
	agent->Object()->Add<CapsuleCollider>()->centre = {0, 1, 0};
	agent->Object()->Add<RigidBody>();
	AddBox({3, 0.5f, 0}, {1, 1, 1})->Add<RigidBody>()->mass = 500; // in its way, but no part of the ground
	agent->GoTo({10, 0, 0});
	for (int i = 0; i < 120; i++) {
		RunFrames(1, 1 / 60.0);
		// Gravity acts on the body too, but while the agent is enabled, it decides the height.
		ASSERT_NEAR(agent->Object()->Position().y, 0, 0.001);
	}
	// 120 frames at about 2 m/s give 4 m, so the heavy box between 2.5 and 3.5 hasn't slowed the
	// agent at all.
	EXPECT_NEAR(agent->Object()->Position().x, 4, 0.2);

	agent->Disable(); // from now on, physics moves it
	agent->Object()->SetPosition({0, 5, 0});
	Walk(0.5);
	EXPECT_LT(agent->Object()->Position().y, 4.5f);
	agent->Object()->SetPosition({0, 4, 0});
	agent->Enable(); // still in the air: first it falls
	// At ordinary gravity a fall of 4 m takes about 0.9 seconds, so it has landed before it gets
	// its order.
	Walk(1.5);
	agent->GoTo({10, 0, 0});
	WalkUntilArrived(agent);
	EXPECT_LT(Distance(agent->Object()->Position(), {10, 0, 0}), 0.1f);
}

TEST_F(NavigationTest, TriggersNoticeAWalkingAgent) {
	AddSurface();
	const Ref<SceneObject> gate = NewObject("Gate");
	gate->SetPosition({3, 1, 0});
	gate->Add<BoxCollider>()->size = {1, 2, 1};
	gate->Find<Collider>()->isTrigger = true;
	const Ref<ZoneListener> listener = gate->Add<ZoneListener>();
	RunFrames(1);
	const Ref<NavAgent> agent = AddAgent({0, 0, 0});
	agent->Object()->Add<CapsuleCollider>()->centre = {0, 1, 0};
	agent->GoTo({6, 0, 0});
	WalkUntilArrived(agent);
	const std::string heard = listener->Hear();
	// The text begins with a + and ends with a -, one sign before each name. Just one + means that
	// the agent didn't drop out of the gate and enter it again on its way.
	EXPECT_TRUE(heard.starts_with("+Agent.Agent") && heard.ends_with(".Agent-Agent")) << heard;
	EXPECT_EQ(std::count(heard.begin(), heard.end(), '+'), 1);
}

// ---- the walkable ground

TEST_F(NavigationTest, KindsHaveTheirOwnGround) {
	AddBox({0, 1, -10.4f}, {0.2f, 2, 19.2f}); // leaves a gap of 1.2 m at z = 0
	AddBox({0, 1, 10.2f}, {0.2f, 2, 19.2f});
	AddBox({0, 1.5f, 0}, {0.2f, 1, 2}); // makes the gap only 1 m high
	// The hen is small enough both ways. The cow is low enough with 0.9 m but needs 2 * 0.8 = 1.6
	// m of width, more than the gap from z = -0.8 to 0.6 has. The person keeps the default size
	// and doesn't pass either.
	AddSurface({{.name = "Person"}, {.name = "Hen", .radius = 0.2f, .height = 0.5f}, {.name = "Cow", .radius = 0.8f, .height = 0.9f}});
	RunFrames(1);
	EXPECT_EQ(NavKindNames(), (std::vector<std::string>{"Person", "Hen", "Cow"}));
	for (const auto& [kind, passes] : std::map<std::string, bool>{{"Person", false}, {"Hen", true}, {"Cow", false}}) {
		const Ref<NavAgent> agent = AddAgent({-5, 0, 0});
		agent->kind = kind;
		agent->GoTo({5, 0, 0});
		EXPECT_EQ(agent->IsPathPartial(), !passes) << kind;
	}
	Vec3 found;
	// A kind that no surface has finds nothing, and its name goes into the log.
	EXPECT_FALSE(FindNavPoint({0, 0, 0}, 1, found, "Ostrich"));
	EXPECT_TRUE(WasLogged("Ostrich"));
}

TEST_F(NavigationTest, FindsTheNearestPoint) {
	AddBox({0, 1, 0}, {4, 2, 4});
	AddSurface();
	RunFrames(1);
	// The box covers x from -2 to 2, and the ground begins about 0.35 m beside it. From 1.5 that
	// is 0.85 m away, too far for a radius of 0.5 but not for 1. Height counts as well: 3 m above
	// the field is out of reach for a radius of 2. Where nothing is found, the point is expected
	// to be zero.
	struct { Vec3 near; float radius; bool isFound; Vec3 found; } cases[] = {
		{{8, 0, 8}, 0.5f, true, {8, 0, 8}},
		{{8, 0.3f, 8}, 0.5f, true, {8, 0, 8}},
		{{8, 3, 8}, 2, false, {}},
		{{1.5f, 0, 0}, 0.5f, false, {}},
		{{1.5f, 0, 0}, 1, true, {2.35f, 0, 0}},
	};
	for (const auto& [near, radius, isFound, expected] : cases) {
		Vec3 found;
		EXPECT_EQ(FindNavPoint(near, radius, found), isFound) << near.x << " " << near.y;
		EXPECT_LT(Distance(found, expected), 0.12f) << near.x << " " << near.y;
	}
}

// Adds up the pieces between neighbouring corners; a way with fewer than two corners has length 0.
static float Length(const std::vector<Vec3>& way) {
	float length = 0;
	for (std::size_t i = 1; i < way.size(); i++)
		length += Distance(way[i - 1], way[i]);
	return length;
}

TEST_F(NavigationTest, ObstaclesCarveWhenSwitchedOn) {
	AddSurface();
	RunFrames(1);
	const Vec3 from{-5, 0, 0}, to{5, 0, 0};
	// On open ground a way consists of its two ends and nothing else. The last check of this test
	// compares with that again, to show that carving leaves no trace.
	EXPECT_EQ(FindWay(from, to), (std::vector<Vec3>{from, to}));

	const Ref<NavAgent> caught = AddAgent({0, 0, 1}), walker = AddAgent(from);
	walker->GoTo(to);
	std::vector<Ref<NavObstacle>> row; // a wall of ten, all in one frame
	// The centres lie 2 m apart, from z = -9 to 9. Every second one is turned by 90 degrees with
	// its width and depth swapped, so each covers 2 m along z and the row is closed from -10 to
	// 10. This tests that carving follows the rotation.
	for (int i = 0; i < 10; i++) {
		const Ref<SceneObject> object = NewObject("Coop");
		object->SetPosition({0, 0.5f, float(i) * 2 - 9});
		object->SetRotation(Quat::FromAngles({0, i % 2 ? 90.0f : 0.0f, 0}));
		row.push_back(object->Add<NavObstacle>());
		row.back()->size = i % 2 ? Vec3{2, 1, 1} : Vec3{1, 1, 2};
	}
	RunFrames(1, 1 / 60.0);
	// One frame has to be enough to carve all ten. The way now leads around an end of the row.
	EXPECT_NEAR(Length(FindWay(from, to)), 23.8, 0.7);
	Walk(2);
	// The agent stood at z = 1, where the sixth obstacle appeared. Half the wall's width plus the
	// 0.3 m that the ground keeps away from edges makes 0.8, so it must have got out.
	EXPECT_GT(std::abs(caught->Object()->Position().x), 0.8f) << "it still stands inside";
	EXPECT_TRUE(caught->GoTo(from));
	EXPECT_FALSE(caught->IsPathPartial());
	WalkUntilArrived(walker);
	EXPECT_LT(Distance(walker->Object()->Position(), to), 0.1f);

	// Number 5 stands at z = 5 * 2 - 9 = 1 and covers 0 to 2, right beside the straight line. If
	// it lets persons through, the way shrinks from about 24 m to less than 11; letting only
	// beasts through doesn't help a person.
	for (const std::string kind : {"Person", "Beast"}) { // those who ask for the way are persons
		row[5]->letsThrough = kind;
		RunFrames(1, 1 / 60.0);
		EXPECT_EQ(Length(FindWay(from, to)) < 11, kind == "Person");
	}
	row[5]->Disable(); // opens the wall like a gate
	RunFrames(1, 1 / 60.0);
	EXPECT_LT(Length(FindWay(from, to)), 11);
	row[5]->Enable();
	row[5]->Object()->SetPosition({0, 0.5f, 15}); // moves this part of the wall away
	RunFrames(2, 1 / 60.0);
	EXPECT_LT(Length(FindWay(from, to)), 11);
	Vec3 found;
	// The hole has moved along with the obstacle. It reaches at least 0.5 m from its centre, so a
	// search within 0.3 finds no ground.
	EXPECT_FALSE(FindNavPoint({0, 0, 15}, 0.3f, found));
	for (const Ref<NavObstacle>& obstacle : row)
		Destroy(obstacle->Object());
	RunFrames(2, 1 / 60.0);
	EXPECT_EQ(FindWay(from, to), (std::vector<Vec3>{from, to}));
}

TEST_F(NavigationTest, TheGroundIsSavedAndComputedAgainWhereItChanged) {
	// Each box is turned 20 degrees further than the one before, which gives the ground many
	// different corners to compare.
	for (int i = 0; i < 8; i++)
		AddBox({float(i) * 4 - 15, 1, 5}, {1, 2, 3}, float(i) * 20);
	// Puts the corners of ten ways across the field into one list. Grounds that give exactly the
	// same list are taken to be equal.
	const auto waysOf = [&] {
		std::vector<Vec3> ways;
		for (int i = 0; i < 10; i++)
			for (const Vec3 corner : FindWay({-18, 0, float(i)}, {18, 0, 9 - float(i)}))
				ways.push_back(corner);
		return ways;
	};
	Ref<NavSurface> surface = AddSurface();
	RunFrames(1);
	const std::vector<Vec3> made = waysOf();
	// Throws, and so fails the test, if nothing was saved. The folder was emptied at the start, so
	// the file comes from this surface.
	const std::string path = DataFolder() + "/navigation/" + FilesIn(DataFolder() + "/navigation").at(0);
	std::string kept;
	ASSERT_TRUE(ReadFile(path, kept));

	const auto openAgain = [&] {
		Remove(surface);
		RunFrames(1);
		// Without a surface there must be no way at all. Otherwise the next one could seem to work
		// with ground that had stayed in memory.
		EXPECT_TRUE(FindWay({-18, 0, 0}, {18, 0, 0}).empty());
		surface = AddSurface();
		RunFrames(1);
	};
	openAgain();
	EXPECT_EQ(waysOf(), made);
	// The file is cut in half, altered by four letters in its middle, and replaced by a single
	// letter. Each time the ground has to come out as before. The replacing works on a copy, so
	// kept stays whole for the other cases.
	for (const std::string& damaged : {kept.substr(0, kept.size() / 2), std::string(kept).replace(kept.size() / 2, 4, "oops"), std::string("x")}) {
		WriteFile(path, damaged);
		openAgain();
		EXPECT_EQ(waysOf(), made);
	}

	AddBox({0, 1, -5}, {30, 2, 0.2f});
	// The wall came after the surface, so the ground is computed again by hand. The straight line
	// is 6 m, but the ends of the wall are 15 m to either side, which makes the way about 30.
	surface->Build();
	EXPECT_GT(Length(FindWay({0, 0, -8}, {0, 0, -2})), 25);
}

// ---- many agents

class CrowdTest : public NavigationTest {
protected:
	// Sends all agents to their points, and returns the seconds until all have arrived. Expects each within 10 cm of its point.
	double WalkAll(const std::vector<Ref<NavAgent>>& agents, const std::vector<Vec3>& goals) {
		for (std::size_t i = 0; i < agents.size(); i++)
			EXPECT_TRUE(agents[i]->GoTo(goals[i]));
		double seconds = 0;
		// Waits for one agent after the other, but all of them walk meanwhile, as each frame moves
		// the whole world. One that has arrived by its turn adds nothing, so the sum is the time
		// until the last arrives.
		for (const Ref<NavAgent>& agent : agents)
			seconds += WalkUntilArrived(agent);
		for (std::size_t i = 0; i < agents.size(); i++)
			EXPECT_LT(Distance(agents[i]->Object()->Position(), goals[i]), 0.1f) << "agent " << i;
		return seconds;
	}
};

TEST_F(CrowdTest, EveryoneArrives) {
	AddBox({0, 1, -10.5f}, {0.2f, 2, 20}); // a doorway of 1 m
	AddBox({0, 1, 10.5f}, {0.2f, 2, 20});
	AddSurface();
	RunFrames(1);
	std::vector<Ref<NavAgent>> agents;
	std::vector<Vec3> left, right, queue, circle, opposite, oneExit;
	// Dividing by 4 in whole numbers gives the row and the remainder gives the place in it, so
	// each block is 4 wide and 6 deep. Odd agents start on the left and even ones on the right.
	for (int i = 0; i < 24; i++) {
		left.push_back({-4 - float(i / 4), 0, float(i % 4) - 2});
		right.push_back({4 + float(i / 4), 0, 2 - float(i % 4)});
		queue.push_back({float(i) * 0.7f + 1, 0, 8});
		// 0.2618 radians are 15 degrees, and 24 of them make a full ring.
		const float turn = float(i) * 0.2618f;
		circle.push_back({10 + 5 * std::cos(turn), 0, 5 * std::sin(turn)});
		opposite.push_back({10 - 5 * std::cos(turn), 0, -5 * std::sin(turn)});
		// All 24 get the same point, and WalkAll expects each within 10 cm of it, so they must be
		// able to share the place in the end.
		oneExit.push_back({18, 0, -18});
		agents.push_back(AddAgent(i % 2 ? left.back() : right.back()));
	}
	std::vector<Vec3> otherSide;
	for (std::size_t i = 0; i < agents.size(); i++)
		otherSide.push_back(i % 2 ? right[i] : left[i]);
	// The order matters, because each case starts where the one before ended: the agents have to
	// stand in the ring before they can cross it.
	struct { const char* what; const std::vector<Vec3>& goals; double most; } cases[] = {
		{"through the doorway, from both sides", otherSide, 25},
		{"into a queue", queue, 25},
		{"into a ring", circle, 25},
		{"right across the ring", opposite, 15},
		{"all to the same exit", oneExit, 25},
	};
	for (const auto& [what, goals, most] : cases) {
		SCOPED_TRACE(what);
		EXPECT_LT(WalkAll(agents, goals), most);
	}
}

TEST_F(CrowdTest, TwoPeoplePassEachOther) {
	AddSurface();
	RunFrames(1);
	for (const float aside : {0.0f, 0.2f, 0.5f})
		for (const bool isStanding : {false, true}) {
			const Ref<NavAgent> one = AddAgent({-5, 0, 0}), other = AddAgent({isStanding ? 0.0f : 5.0f, 0, aside});
			one->GoTo({5, 0, 0});
			if (!isStanding)
				other->GoTo({-5, 0, aside});
			float nearest = 10;
			// Six seconds: the 10 m take about 5 at the usual speed, which leaves one for stepping
			// aside.
			for (int i = 0; i < 360; i++) {
				RunFrames(1, 1 / 60.0);
				nearest = std::min(nearest, Distance(one->Object()->Position(), other->Object()->Position()));
			}
			EXPECT_GT(nearest, 0.6f) << aside;
			EXPECT_TRUE(one->HasArrived()) << aside;
			// The standing one never got a destination, so it doesn't count as arrived.
			EXPECT_EQ(other->HasArrived(), !isStanding);
			Destroy(one->Object());
			Destroy(other->Object());
			RunFrames(1);
		}
}

TEST_F(CrowdTest, PeopleWhoStartAtOnePointSeparate) {
	AddBox({0, 1, 0}, {4, 2, 4});
	AddSurface();
	RunFrames(1);
	std::vector<Ref<NavAgent>> agents;
	for (int i = 0; i < 3; i++) {
		// All three stand at exactly the same point, so their places give no direction in which to
		// push them apart.
		agents.push_back(AddAgent({-6, 0, -1}));
		ASSERT_TRUE(agents.back()->GoTo({6, 0, -1 + float(i)}));
	}
	// After two seconds each pair must be apart, and not only at the end, where the goals keep
	// them apart anyway.
	Walk(2);
	for (const auto& [one, other] : {std::pair{0, 1}, {0, 2}, {1, 2}})
		EXPECT_GT(Distance(agents[std::size_t(one)]->Object()->Position(), agents[std::size_t(other)]->Object()->Position()), 0.4f) << one << " and " << other;
	Walk(8);
	for (const Ref<NavAgent>& agent : agents)
		EXPECT_TRUE(agent->HasArrived()) << agent->RemainingDistance();
}

TEST_F(CrowdTest, PeopleDontShiverWhileTheyPassEachOther) {
	constexpr float slight = 1; // degrees in a frame
	AddSurface();
	RunFrames(1);
	const Ref<NavAgent> one = AddAgent({-5, 0, 0}), other = AddAgent({5, 0, 0.1f});
	one->GoTo({5, 0, 0});
	other->GoTo({-5, 0, 0.1f});
	// Leaves out the start, when the agents turn from their first direction towards their goals.
	Walk(0.5);
	float angle = one->Object()->Rotation().ToAngles().y, turn = 0;
	for (int i = 0; i < 300; i++) {
		RunFrames(1, 1 / 60.0);
		const float angleBefore = std::exchange(angle, one->Object()->Rotation().ToAngles().y);
		// Brings the difference between two angles into the range from -180 to 180: from 359 to 1
		// degree is a turn of 2, not of -358.
		const float turnBefore = std::exchange(turn, std::remainder(angle - angleBefore, 360.f));
		// Shivering means turning one way and then back in the very next frame, by more than a
		// degree both times. A small correction after a large turn is allowed, which is why the
		// smaller of the two counts.
		EXPECT_FALSE(turn * turnBefore < 0 && std::min(std::abs(turn), std::abs(turnBefore)) > slight) << "frame " << i;
	}
}

// Such as the player, who is moved by the controls.
TEST_F(CrowdTest, AgentsWalkAroundAWideAgentMovedByOtherCode) {
	AddSurface();
	RunFrames(1);
	const Ref<NavAgent> one = AddAgent({-5, 0, 0}), led = AddAgent({0, 0, 3});
	led->isLed = true;
	led->girth = 0.8f;
	// The led agent is put 0.2 m above the ground after isLed is set, and the last check wants it
	// at that height still: navigation may neither pull it down nor push it aside.
	led->Object()->SetPosition({0, 0.2f, 0});
	one->GoTo({5, 0, 0});
	float nearest = 10;
	for (int i = 0; i < 400; i++) {
		RunFrames(1, 1 / 60.0);
		nearest = std::min(nearest, Distance(one->Object()->Position(), led->Object()->Position()));
	}
	// More than the 0.6 m that two ordinary agents keep, because the led one has a larger girth.
	EXPECT_GT(nearest, 0.9f);
	EXPECT_TRUE(one->HasArrived());
	EXPECT_EQ(led->Object()->Position(), Vec3(0, 0.2f, 0));
}

TEST_F(CrowdTest, TheSameStepsGiveTheSameRun) {
	AddBox({0, 1, 3}, {0.2f, 2, 10});
	AddSurface();
	RunFrames(1);
	const auto run = [&] {
		std::vector<Ref<NavAgent>> agents;
		for (int i = 0; i < 30; i++) {
			agents.push_back(AddAgent({float(i % 6) - 9, 0, float(i / 6)}));
			agents.back()->GoTo({9 - float(i / 6), 0, float(i % 6)});
		}
		Walk(6);
		std::vector<Vec3> places;
		for (const Ref<NavAgent>& agent : agents) {
			places.push_back(agent->Object()->Position());
			Destroy(agent->Object());
		}
		// Lets the destroyed agents go, so that the second run starts on an empty field like the
		// first.
		RunFrames(1);
		return places;
	};
	const std::vector<Vec3> first = run();
	// Compared exactly. Avoiding others may therefore depend neither on real time nor on anything
	// left over from the first run.
	EXPECT_EQ(run(), first);
}
