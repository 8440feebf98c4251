#include "engine/render/model/Models.h"

#include "engine/core/Asset.h"
#include "engine/core/World.h"

#include <atomic>
#include <numbers>
#include <thread>

static constexpr float finestError = 0.002f, coarsestError = 0.13f; // errors of simpler meshes, as a share of the model's longest side

class Models {
public:
	static Models& Current() {
		static std::map<std::string, Models> folders; // by content folder, since tests use several
		const std::string& folder = World::Current().contentFolder;
		const auto [models, isNew] = folders.try_emplace(folder);
		if (isNew)
			models->second.Load(folder + "/models");
		return models->second;
	}

	const LoadedModel* Find(const std::string& name) const {
		const auto found = models.find(name);
		return found == models.end() ? nullptr : &found->second;
	}

	void BuildAll() {
		if (!builders.empty())
			return;
		for (const auto& [name, model] : models)
			unbuilt.push_back(&model);
		for (int i = 0; i < 2; i++) // only two threads, since the game needs the other cores
			builders.emplace_back([this](std::stop_token stop) {
				for (size_t k; !stop.stop_requested() && (k = next++) < unbuilt.size();)
					unbuilt[k]->SimplerMeshes();
			});
	}

private:
	void Load(const std::string& folder) {
		for (auto& [name, text] : ReadModels(folder))
			models.try_emplace(name, std::move(text));
		for (auto& [name, model] : models)
			model.far = Find(name + "Far");
	}

	std::map<std::string, LoadedModel> models;
	std::vector<const LoadedModel*> unbuilt;
	std::atomic<size_t> next = 0;
	std::vector<std::jthread> builders; // the last member, so that the threads end before the models
};

const ModelMesh& LoadedModel::Mesh(Detail detail) const {
	if (detail == Detail::Far && far)
		return far->Mesh();
	Made& wanted = made[int(detail)];
	std::call_once(wanted.once, [&] { wanted.mesh = BuildMesh(*this, detail); });
	return wanted.mesh;
}

const std::vector<SimplerMesh>& LoadedModel::SimplerMeshes() const {
	std::call_once(onceSimpler, [&] {
		Bounds resting;
		for (const ModelVertex& vertex : Mesh().vertices)
			resting.Add(vertex.position);
		const glm::vec3 size = resting.Size();
		const float largest = std::max(size.x, std::max(size.y, size.z));
		std::vector<float> errors;
		for (float share = finestError; share < coarsestError; share *= std::numbers::sqrt2_v<float>)
			errors.push_back(share * largest);
		simpler = Simplify(Mesh(), errors);
	});
	return simpler;
}

const LoadedModel* FindModel(const std::string& name) {
	return Models::Current().Find(name);
}

void BuildMeshesInBackground() {
	Models::Current().BuildAll();
}

bool ModelName::Exists(const std::string& name) {
	return FindModel(name) != nullptr;
}
