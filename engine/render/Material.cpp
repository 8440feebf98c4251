#include "engine/render/Material.h"

#include "engine/core/Json.h"
#include "engine/core/Register.h"
#include "engine/core/World.h"
#include "engine/render/Surfaces.h"

#include <algorithm>
#include <fstream>
#include <memory>
#include <sstream>

// ---- what ends with its owner

template<class T>
static Ref<T> KeepWith(Ref<SceneObject> owner, T* thing) {
	struct Kept {
		Ref<SceneObject> owner;
		std::unique_ptr<T> thing;
	};
	static std::vector<Kept> all;
	std::erase_if(all, [](const Kept& kept) { return !kept.owner; });
	all.push_back({owner, std::unique_ptr<T>(thing)});
	return thing;
}

// ---- textures

static unsigned ToByte(float value) { return unsigned(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); }

static unsigned ToPixel(Colour colour) {
	return ToByte(colour.r) | ToByte(colour.g) << 8 | ToByte(colour.b) << 16 | ToByte(colour.a) << 24;
}

Ref<Texture> Texture::Make(int width, int height, Colour fill, Ref<SceneObject> owner) {
	Texture* const texture = new Texture(std::max(width, 1), std::max(height, 1));
	std::ranges::fill(texture->pixels, ToPixel(fill));
	return KeepWith(owner, texture);
}

Texture::~Texture() { Surfaces::Forget(handle); }

Colour Texture::Pixel(int x, int y) const {
	if (x < 0 || y < 0 || x >= width || y >= height)
		return {0, 0, 0, 0};
	const unsigned pixel = pixels[std::size_t(y) * std::size_t(width) + std::size_t(x)];
	const auto part = [&](int shift) { return float(pixel >> shift & 255) / 255; };
	return {part(0), part(8), part(16), part(24)};
}

void Texture::SetPixel(int x, int y, Colour colour) {
	if (x >= 0 && y >= 0 && x < width && y < height)
		pixels[std::size_t(y) * std::size_t(width) + std::size_t(x)] = ToPixel(colour);
}

// ---- materials

namespace {

struct MaterialReader : JsonReader {
	const std::string file = "Materials.json";
	std::map<std::string, std::unique_ptr<Material>> materials;

	MaterialReader() {
		std::ifstream stream(World::Current().contentFolder + "/" + file);
		std::stringstream text;
		text << stream.rdbuf();
		try {
			if (!stream)
				throw std::runtime_error("can't be read");
			const Json all = ParseJson(text.str());
			for (const auto& [name, json] : all.items()) {
				Material& material = *(materials[name] = std::make_unique<Material>());
				material.name = name;
				ReadFields(json, &material, FieldsOf<Material>(), name);
			}
		} catch (const std::exception& failure) {
			LogError("{0}: {1}", file, failure.what());
		}
	}
	void OnFault(const std::string& path, const std::string& fault) override { LogError("{0}: {1}: {2}", file, path, fault); }
	void OnUnknown(const std::string& path) override { OnFault(path, "there is no such field"); }
	void OnReference(const std::string& path, const std::string&, void*, const Type&) override { OnUnknown(path); }
};

}

Ref<Material> Material::Named(const std::string& name) {
	static std::map<std::string, MaterialReader> folders; // one, but for tests
	const auto& known = folders[World::Current().contentFolder].materials;
	const auto found = known.find(name);
	return found == known.end() ? nullptr : found->second.get();
}

bool MaterialName::Exists(const std::string& name) { return bool(Material::Named(name)); }

Ref<Material> Material::Copy(Ref<Material> original) {
	Material* const copy = new Material;
	if (original)
		copy->TakeFrom(*original);
	return KeepWith(Scene(), copy);
}

void Material::TakeFrom(const Material& other) {
	name = other.name;
	colour = other.colour;
	emission = other.emission;
	gloss = other.gloss;
	isCovering = other.isCovering;
	numbers = other.numbers;
	texture = other.texture;
}

float Material::Number(const std::string& input) const {
	const auto found = numbers.find(input);
	return found == numbers.end() ? 0 : found->second;
}
