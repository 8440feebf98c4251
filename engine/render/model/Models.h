#pragma once
#include "engine/render/model/Simplify.h"

#include <memory>
#include <mutex>

// A model of content/models with its meshes. It exists until the program ends, so pointers to it stay valid.
class LoadedModel : public ModelText {
public:
	explicit LoadedModel(ModelText text) : ModelText(std::move(text)) {}

	// Returns the mesh, which is built at the first call. If there is a model called <name>Far, its mesh is the one for Detail::Far.
	// Can be called from any thread.
	const ModelMesh& Mesh(Detail detail = Detail::Near) const;
	// Returns ever simpler versions of the near mesh. Can be called from any thread.
	const std::vector<SimplerMesh>& SimplerMeshes() const;
	const LoadedModel* Far() const { return far; } // the model called <name>Far, or nullptr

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

const LoadedModel* FindModel(const std::string& name); // nullptr: there is none. Call it from the main thread only.

// Builds the meshes of all models on other threads, so that the game needn't wait for them later.
void BuildMeshesInBackground();
