#pragma once
#include "engine/render/model/Simplify.h"

#include <memory>
#include <mutex>

// A model of content/models, with its meshes. It stays where it is until the program ends.
class LoadedModel : public ModelText {
public:
	explicit LoadedModel(ModelText text) : ModelText(std::move(text)) {}

	// Built at the first request; any thread may ask. A model called <name>Far stands in for the distance.
	const ModelMesh& Mesh(Detail detail = Detail::Near) const;
	// The near mesh with fewer and fewer triangles. Any thread may ask.
	const std::vector<SimplerMesh>& SimplerMeshes() const;
	const LoadedModel* Far() const { return far; } // its stand-in, or nullptr

private:
	friend class Models;
	struct Made {
		std::once_flag once;
		ModelMesh mesh;
	};
	mutable Made made[2];
	mutable std::once_flag onceSimpler;
	mutable std::vector<SimplerMesh> simpler;
	const LoadedModel* far = nullptr;
};

const LoadedModel* FindModel(const std::string& name); // none: nullptr. For the main thread.

// All models of the game, so that nothing waits for them later.
void BuildMeshesInBackground();
