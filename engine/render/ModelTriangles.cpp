/*
 * Hands out the triangles and bounds of a resting model in the engine's own types. Points are
 * multiplied by the model's size. An unknown model gives false and, from ModelTriangles(), empty
 * points and corners.
 */
#include "engine/render/ModelTriangles.h"

#include "engine/render/Matrix.h"
#include "engine/render/model/Models.h"
#include "engine/render/model/Unwrap.h"

bool ModelTriangles(const std::string& model, std::vector<Vec3>& points, std::vector<int>& corners, std::vector<Vec2>* textureCoordinates) {
	points.clear();
	corners.clear();
	const LoadedModel* const found = FindModel(model);
	if (!found)
		return false;
	const ModelMesh& mesh = found->Mesh(Detail::Far);
	if (!textureCoordinates) {
		// Without texture coordinates, triangles go on sharing their points.
		for (const ModelVertex& vertex : mesh.vertices)
			points.push_back(FromGlm(vertex.position * found->size));
		corners.assign(mesh.indices.begin(), mesh.indices.end());
		return true;
	}
	textureCoordinates->clear();
	const Bounds& bounds = found->Mesh().bounds; // the detailed mesh has the bounds that the shaders use
	// The coordinates depend on the normal of the triangle, so each corner gets a point of its
	// own: 12 triangles give 36 points.
	for (size_t t = 0; t < mesh.indices.size(); t += 3) {
		glm::vec3 at[3];
		for (size_t k = 0; k < 3; k++)
			at[k] = mesh.vertices[mesh.indices[t + k]].position * found->size;
		const glm::vec3 normal = cross(at[1] - at[0], at[2] - at[0]);
		for (const glm::vec3 point : at) {
			// The lower limit avoids a division by zero for a model that is flat along an axis.
			const glm::vec2 place = Unwrap((point - bounds.low) / max(bounds.Size(), glm::vec3(1e-4f)), normal);
			corners.push_back(int(points.size()));
			points.push_back(FromGlm(point));
			textureCoordinates->push_back({place.x, place.y});
		}
	}
	return true;
}

bool ModelBounds(const std::string& model, Vec3& low, Vec3& high) {
	const LoadedModel* const found = FindModel(model);
	if (!found)
		return false;
	const Bounds& bounds = found->Mesh().bounds;
	low = FromGlm(bounds.low);
	high = FromGlm(bounds.high);
	return true;
}
