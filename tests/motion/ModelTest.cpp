/*
 * Checks how lines of text become models: their triangles, their moving joints, and the points
 * that physics gets. Read writes a text into a folder of its own and parses it; from there it goes
 * to BuildMesh for shapes, or to ChangesAt and PlaceJoints for clips. Other tests read the models
 * of the game instead. Lines that can't be used are logged, so the log kept by the base fixture
 * tells whether a text was taken without complaint.
 */
#include "tests/WorldTest.h"

#include "engine/render/ModelTriangles.h"
#include "engine/render/model/ModelMesh.h"
#include "engine/render/model/ModelPose.h"

#include <filesystem>
#include <unistd.h>
#include <fstream>

namespace {

class ModelTest : public WorldTest {
protected:
	// Does nothing for a test that never called Read, as removing a missing folder is no error.
	~ModelTest() override { std::filesystem::remove_all(folder); }

	ModelText Read(const std::string& lines) {
		std::filesystem::create_directories(folder);
		// The lines in front give the tests something to refer to: the colour red, the part stick
		// and the model post. The tested lines come last and so belong to the model thing. The
		// stream is a temporary that closes at the end of the statement, so the file is complete
		// when ReadModels opens it.
		std::ofstream(folder + "/test.txt") << "color red #FF0000\npart stick\nbox size=.2,1,.2 bev=0 at=0,.5,0 col=red\nmodel post piece\nread stick\nmodel thing noao\n" << lines;
		return ReadModels(folder).at("thing");
	}
	// The number of the process keeps test programs that run at the same time out of each other's
	// folder.
	const std::string folder = std::filesystem::temp_directory_path() / ("models-of-a-test-" + std::to_string(getpid()));
};

std::string ToText(const Bounds& bounds) {
	std::string text;
	// Rounding can give -0, which would be printed with its sign. Adding 0 turns it into a plain
	// 0, so the texts can be compared.
	for (const glm::vec3 v : {bounds.low, bounds.high})
		text += Format("{0},{1},{2} ", std::round(v.x * 100) / 100 + 0.f, std::round(v.y * 100) / 100 + 0.f, std::round(v.z * 100) / 100 + 0.f);
	return text;
}

}

TEST_F(ModelTest, ShapesStandWhereTheirTextSays) {
	// A plain box has 12 triangles, so the counts tell how many boxes there are. With rep=3,0,0,2
	// three of them stand 2 apart along z: they reach from -0.5 to 4.5 and have 36 triangles. In
	// the last case the outline of 8 corners has 2 * 6 triangles on its faces and 8 * 2 around its
	// edge; the bar adds 12 less the 4 of its hidden ends, which makes 36.
	const struct {
		const char* lines;
		const char* bounds;
		size_t triangles;
	} cases[] = {
		{"box size=2,1,1 bev=0", "-1,-0.5,-0.5 1,0.5,0.5 ", 12},
		{"box size=2,1,1", "-1,-0.5,-0.5 1,0.5,0.5 ", 44}, // with its usual bevel
		{"box size=2,1,1 bev=0 rot=0,90,0 at=0,.5,0", "-0.5,0,-1 0.5,1,1 ", 12},
		{"box size=1 bev=0 at=1,0,0 rep=3,0,0,2", "0.5,-0.5,-0.5 1.5,0.5,4.5 ", 36},
		{"box size=1 bev=0 at=2,0,0 mirror", "-2.5,-0.5,-0.5 2.5,0.5,0.5 ", 24},
		{"box size=.2,1,.2 bev=0 at=1,0,0 ring=4", "-1.1,-0.5,-1.1 1.1,0.5,1.1 ", 48},
		{"box size=.2,.2,1 bev=0 at=1,0,0 ring=4 ringz", "-1.1,-1.1,-0.5 1.1,1.1,0.5 ", 48},
		{"cone r=.5 h=2 bev=0 seg=4", "-0.5,0,-0.5 0.5,2,0.5 ", 16},
		{"cut pts=0,0,1,0,1,1,0,1 size=0,0,.2 bev=0", "0,0,-0.1 1,1,0.1 ", 12},
		{"cut pts=0,0,1,0,1,1,0,1 size=0,0,.2 bev=0 boards=2", "0,0,-0.1 1,1,0.1 ", 24},
		{"cut pts=0,0,1,0,1,1,0,1 size=0,0,0 bev=0", "0,0,0 1,1,0 ", 4}, // a sheet has no sides
		{"read stick", "-0.1,0,-0.1 0.1,1,0.1 ", 12},
		{"use post at=1,0,0 scale=2", "0.8,0,-0.2 1.2,2,0.2 ", 12},
		{"joint a at=0,1,0\njoint b on=a at=0,1,0 rot=0,0,90\nread stick", "-1,1.9,-0.1 0,2.1,0.1 ", 12},
		{"joint a at=1,0,0\nbox size=.2 bev=0 at=1,0,0\njoint b at=-1,0,0 copy=a", "-2.1,-0.1,-0.1 2.1,0.1,0.1 ", 24},
		{"box size=.5 bev=0\nbox size=2 bev=0", "-1,-1,-1 1,1,1 ", 12}, // the small box is hidden and left out
		{"cut pts=0,0,4,0,4,3,3,3,3,1,1,1,1,3,0,3 size=0,0,1 bev=0\nbox size=3,.5,.5 bev=0 at=2,2,0", "0,0,-0.5 4,3,0.5 ", 36}, // only the bar's ends are hidden
	};
	for (const auto& [lines, bounds, triangles] : cases) {
		const ModelMesh mesh = BuildMesh(Read(lines));
		EXPECT_EQ(ToText(mesh.bounds), bounds) << lines;
		EXPECT_EQ(mesh.TriangleCount(), triangles) << lines;
	}
	// Outside the loop, lines is the fixture's log again; inside, the name stands for the text of
	// the case.
	EXPECT_TRUE(lines.empty());
}

TEST_F(ModelTest, BallsMeltIntoOneSkinWithCrispPatches) {
	const ModelMesh mesh = BuildMesh(Read("ball size=1 blend=.3\nball size=1 at=.6,0,0 blend=.3\nball size=.4 at=0,.5,0 patch col=red"));
	std::map<std::pair<unsigned, unsigned>, int> edges; // how many triangles each edge belongs to; a closed skin has two for each
	// Numbers the places rather than the vertices. Where the colour changes, several vertices may
	// share one place, and the edge between them must still count as one.
	std::map<std::tuple<float, float, float>, unsigned> places;
	int red = 0;
	for (size_t t = 0; t < mesh.indices.size(); t += 3) {
		unsigned corners[3];
		for (size_t k = 0; k < 3; k++) {
			const ModelVertex& vertex = mesh.vertices[mesh.indices[t + k]];
			// The size is taken before the insertion, so new places get 0, 1, 2 and so on. For a
			// known place emplace changes nothing and gives back the old number.
			corners[k] = places.emplace(std::tuple(vertex.position.x, vertex.position.y, vertex.position.z), unsigned(places.size())).first->second;
			// The colour red has no green in it. This counts corners, not triangles, which is why
			// it is compared with the number of indices below.
			red += vertex.colour[1] == 0;
		}
		// Two neighbours run along their common edge in opposite directions, so the smaller number
		// goes first to give both the same key.
		for (int k = 0; k < 3; k++)
			edges[std::minmax({corners[k], corners[(k + 1) % 3]})]++;
	}
	for (const auto& [edge, count] : edges)
		ASSERT_EQ(count, 2);
	EXPECT_GT(red, 10);
	EXPECT_LT(red, int(mesh.indices.size()) / 4);
	// Two balls of size 1 whose centres are 0.6 apart: 0.5 + 0.6 + 0.5 = 1.6.
	EXPECT_NEAR(mesh.bounds.Size().x, 1.6f, 0.03f);
}

TEST_F(ModelTest, WrongLinesAreLoggedAndLeftOut) {
	const struct {
		const char* lines;
		const char* fault;
	} cases[] = {
		{"bocks size=1", "unknown word bocks"},
		{"box col=rouge", "no colour rouge"},
		{"use thing", "no model thing"}, // a model can't use itself
		{"read wheel", "no part wheel"},
		{"joint a on=b", "no joint b"},
		{"clip open 1\nkey root rw 0,0", "wrong key of root"},
		{"clip open 0", "takes no time"},
		{"lathe r=1", "without an outline"},
	};
	for (const auto& [text, fault] : cases) {
		// Empties the log, so that a message from an earlier case can't pass for this one.
		lines.clear();
		BuildMesh(Read(text));
		EXPECT_TRUE(WasLogged("Model thing") && WasLogged(fault)) << text;
	}
}

TEST_F(ModelTest, ClipsTurnMoveAndSizeJoints) {
	// At rest the arm is at height 1 and the hand 1 beside it, at (1, 1, 0). The times of keys are
	// parts of the clip: .5 in a clip of 2 seconds is second 1.
	const ModelText model = Read(
		"joint arm at=0,1,0\njoint hand on=arm at=1,0,0\n"
		"clip wave 2\nkey arm rz 0,0 .5,90 1,0\n"
		"clip grow 1 once done=1 pace=2\nkey hand px 0,0 1,2\nkey arm sx 0, 1,1\n"
		"clip crooked 1\nkey arm rz 0,45\nkey arm rz 0,45"); // several keys for one joint add up
	// wave loops, so second 3 looks like second 1, with the arm at 90 degrees and the hand above
	// it. grow plays once and holds its end: the hand is 1 + 2 = 3 from the arm, whose size is 1 +
	// 1 = 2, so x is 6. A clip that isn't found leaves the rest pose.
	const struct {
		const char* clip;
		float seconds;
		glm::vec3 hand;
	} cases[] = {
		{"wave", 0, {1, 1, 0}}, {"wave", 1, {0, 2, 0}}, {"wave", 3, {0, 2, 0}}, {"wave", 4, {1, 1, 0}},
		{"grow", 0, {1, 1, 0}}, {"grow", 1, {6, 1, 0}}, {"grow", 9, {6, 1, 0}}, {"crooked", 0.3f, {0, 2, 0}}, {"none", 1, {1, 1, 0}},
	};
	const int hand = model.FindJoint("hand");
	const auto handAt = [&](const std::vector<JointChange>& changes) {
		// PlaceJoints gives the movement away from rest, so the rest matrix is applied first.
		// Matrices of glm are stored by columns, and column 3 holds the position.
		return glm::vec3((PlaceJoints(model, changes)[std::size_t(hand)] * model.joints[std::size_t(hand)].rest)[3]);
	};
	for (const auto& [clip, seconds, expected] : cases)
		EXPECT_LT(distance(handAt(ChangesAt(model, model.FindClip(clip), seconds)), expected), 1e-4f) << clip << " " << seconds;

	std::vector<JointChange> half = ChangesAt(model, nullptr, 0);
	Blend(half, ChangesAt(model, model.FindClip("wave"), 1), 0.5f);
	// Half of 90 degrees is 45, so the hand moves on a circle and stays 1 away from the arm.
	// Blending the two places in a straight line would bring it nearer.
	EXPECT_LT(distance(handAt(half), glm::vec3(std::sqrt(0.5f), 1 + std::sqrt(0.5f), 0)), 1e-4f);
	EXPECT_EQ(model.FindClip("grow")->events, (std::vector<std::pair<float, std::string>>{{1, "done"}}));
	EXPECT_EQ(model.FindClip("grow")->pace, 2);
}

TEST_F(ModelTest, EveryModelOfTheGameIsWhole) {
	const std::map<std::string, ModelText> models = ReadModels(PROJECT "/content/models");
	EXPECT_GT(models.size(), 600u);
	for (const std::string& line : lines)
		ADD_FAILURE() << line;
	for (const auto& [name, model] : models) {
		for (const HeldModel& held : model.held)
			EXPECT_TRUE(models.contains(held.model)) << name << " holds " << held.model;
		for (const ModelPart& part : model.parts)
			ASSERT_LT(part.joint, 20) << name << ": more joints with shapes than a picture can move";
	}
}

TEST_F(ModelTest, PhysicsGetsTrianglesWithPlacesOnThePicture) {
	std::vector<Vec3> points;
	std::vector<int> corners;
	std::vector<Vec2> places;
	Vec3 low, high;
	EXPECT_FALSE(ModelTriangles("noSuchModel", points, corners));
	EXPECT_FALSE(ModelBounds("noSuchModel", low, high));
	ASSERT_TRUE(ModelBounds("guestCarSport", low, high));
	ASSERT_TRUE(ModelTriangles("guestCarSport", points, corners, &places));
	ASSERT_EQ(places.size(), points.size());
	int left = 0, right = 0; // the two sides of a car lie in different parts of its picture
	for (size_t i = 0; i < corners.size(); i += 3) {
		const Vec2 place = places[size_t(corners[i])];
		EXPECT_TRUE(place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1);
		// Looks only at the left third of the picture, where the upper half and the lower half are
		// counted apart. If both sides of the car shared one place, one of the counts would stay
		// at 0.
		if (place.x < 1 / 3.f)
			(place.y < 0.5f ? left : right)++;
	}
	EXPECT_GT(left, 20);
	EXPECT_GT(right, 20);
}
