/*
 * Checks that simpler versions of a mesh keep what counts from afar: flat faces, roundness,
 * thickness and the order of layers. The tests describe a model by hand, turn it into triangles
 * with BuildMesh and give it to Simplify with a list of allowed errors. Nothing is drawn; the
 * expectations count triangles and measure the vertices of the levels that come back.
 */
#include "engine/render/model/Simplify.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <span>

static ModelMesh Build(ModelShape shape, glm::vec3 size) {
	ModelPart part;
	part.shape = shape;
	part.size = size;
	ModelText text;
	text.joints.emplace_back();
	text.parts.push_back(part);
	return BuildMesh(text);
}

TEST(Simplify, ABoxLosesItsBevelsAndKeepsItsFaces) {
	const ModelMesh mesh = Build(ModelShape::Box, {1, 2, 1});
	const std::vector<SimplerMesh> levels = Simplify(mesh, {0.1f});
	ASSERT_EQ(levels.size(), 1u);
	const ModelMesh& simple = levels[0].mesh;
	// Six faces of two triangles each, so nothing of the bevels is left.
	EXPECT_EQ(simple.TriangleCount(), 12u);
	for (std::size_t t = 0; t < simple.indices.size(); t += 3) {
		const ModelVertex* corners[3];
		for (std::size_t k = 0; k < 3; k++)
			corners[k] = &simple.vertices[simple.indices[t + k]];
		// The order of the corners decides where this normal points, so a triangle turned inside
		// out fails too. The stored normals are bytes up to 127. A dot product of 0.9 allows about
		// 26 degrees; a normal averaged over three faces would reach only 0.58.
		const glm::vec3 face = normalize(cross(corners[1]->position - corners[0]->position, corners[2]->position - corners[0]->position));
		for (const ModelVertex* corner : corners)
			EXPECT_GT(dot(face, glm::vec3(corner->normal[0], corner->normal[1], corner->normal[2]) / 127.f), 0.9f);
	}
}

TEST(Simplify, ABallStaysRoundWithinTheAllowedError) {
	const ModelMesh mesh = Build(ModelShape::Ball, glm::vec3(2));
	// Each level has to be smaller than the one before. If no level came back, this would keep the
	// full count and fail the last check.
	std::size_t before = mesh.TriangleCount();
	for (const SimplerMesh& level : Simplify(mesh, {0.03f, 0.1f, 0.3f})) {
		EXPECT_LT(level.mesh.TriangleCount(), before);
		before = level.mesh.TriangleCount();
		// A size of 2 is a radius of 1. Even the coarsest level keeps its vertices on the ball.
		for (const ModelVertex& vertex : level.mesh.vertices)
			EXPECT_NEAR(length(vertex.position), 1, 1e-3f);
	}
	EXPECT_LT(before, mesh.TriangleCount() / 2);
}

// The ends of bars are often hidden inside other parts and left out of the mesh.
TEST(Simplify, AThinBarStaysThickAlsoWithoutItsEnds) {
	ModelMesh bar = Build(ModelShape::Box, {0.1f, 2, 0.1f});
	// A triangle is at the end if its three corners lie above 0.9, close to the top at 1.
	const auto isAtEnd = [&](std::size_t triangle) {
		return std::ranges::all_of(std::span(bar.indices).subspan(triangle, 3), [&](unsigned corner) { return bar.vertices[corner].position.y > 0.9f; });
	};
	ModelMesh open = bar;
	open.indices.clear();
	for (std::size_t t = 0; t < bar.indices.size(); t += 3)
		if (!isAtEnd(t))
			open.indices.insert(open.indices.end(), &bar.indices[t], &bar.indices[t] + 3);
	ASSERT_LT(open.TriangleCount(), bar.TriangleCount());
	// The last entry marks the end of the indices and has to shrink with them, or it would point
	// past the list.
	open.slotStarts.back() = unsigned(open.indices.size());
	for (const ModelMesh& mesh : {bar, open}) {
		// The allowed error is three times the thickness of the bar, so by that alone the bar
		// could collapse to a line. At least half the thickness has to survive.
		const std::vector<SimplerMesh> levels = Simplify(mesh, {0.3f});
		ASSERT_EQ(levels.size(), 1u);
		Bounds bounds;
		for (const ModelVertex& vertex : levels[0].mesh.vertices)
			bounds.Add(vertex.position);
		EXPECT_GT(bounds.Size().x, 0.05f);
		EXPECT_GT(bounds.Size().z, 0.05f);
		EXPECT_GT(bounds.Size().y, 1.5f);
	}
}

// Otherwise the board would show through the plate from afar. The second plate is wider than its board.
TEST(Simplify, AThinPlateStaysAboveItsBoard) {
	for (const float width : {1.25f, 2.7f}) {
		ModelText text;
		text.joints.emplace_back();
		// The board's front is at 0.16 / 2 = 0.08 and the plate's at 0.075 + 0.025 = 0.1. The 0.02
		// between them is less than either allowed error.
		for (const glm::vec3 size : {glm::vec3(2.5f, 1.5f, 0.16f), glm::vec3(width, 0.66f, 0.05f)}) {
			ModelPart part;
			part.size = size;
			part.colour = glm::vec3(text.parts.size()); // a black board with a white plate
			part.toModel = Placed({0, 0, text.parts.empty() ? 0 : 0.075f}, {});
			part.toPart = inverse(part.toModel);
			text.parts.push_back(part);
		}
		const std::vector<SimplerMesh> levels = Simplify(BuildMesh(text), {0.03f, 0.1f});
		ASSERT_FALSE(levels.empty());
		for (const SimplerMesh& level : levels) {
			int corners = 0;
			// Picks the plate's front: its colour isn't black, and its normals point along z. The
			// count of corners below ensures that the plate is still there at all.
			for (const ModelVertex& vertex : level.mesh.vertices)
				if (vertex.colour[0] && vertex.normal[2] > 100) {
					EXPECT_GT(vertex.position.z, 0.08f) << width << " " << level.error;
					corners++;
				}
			EXPECT_GE(corners, 4);
		}
	}
}

// Otherwise roads and the sea, which are drawn as sheets, would be gone in the distance.
TEST(Simplify, ASheetWithoutThicknessKeepsItsOutline) {
	ModelPart part;
	part.shape = ModelShape::Cut;
	part.size = glm::vec3(0);
	part.bevel = 0;
	// The point {1, 0} lies on the straight side from {0, 0} to {2, 0}. With it each face would
	// need three triangles, without it two.
	part.outline = {{0, 0}, {1, 0}, {2, 0}, {2, 1}, {0, 1}};
	ModelText text;
	text.joints.emplace_back();
	text.parts.push_back(part);
	const std::vector<SimplerMesh> levels = Simplify(BuildMesh(text), {0.1f});
	ASSERT_EQ(levels.size(), 1u);
	EXPECT_EQ(levels[0].mesh.TriangleCount(), 4u); // two for each face, without the corner on the straight side
}
