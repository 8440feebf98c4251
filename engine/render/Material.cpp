/*
 * Makes, reads and owns textures and materials. Named materials are read once for each content
 * folder and shared by all who ask for them, while Make() and Copy() create things that KeepWith()
 * holds for an owner. Callers get a Ref and never delete anything themselves.
 */
#include "engine/render/Material.h"

#include "engine/core/Content.h"
#include "engine/core/Register.h"
#include "engine/core/World.h"
#include "engine/render/drawing/Surfaces.h"

#include <algorithm>
#include <memory>

// ---- textures and materials that end with their owner

template<class T>
static Ref<T> KeepWith(Ref<SceneObject> owner, T* thing) {
	struct Kept {
		Ref<SceneObject> owner;
		std::unique_ptr<T> thing;
	};
	// One list for each type T. Things whose owner is gone are deleted at the next call for the
	// same T, not at the moment when the owner ends.
	static std::vector<Kept> all;
	std::erase_if(all, [](const Kept& kept) { return !kept.owner; });
	all.push_back({owner, std::unique_ptr<T>(thing)});
	return thing;
}

// ---- textures

static unsigned ToByte(float value) { return unsigned(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); }

static unsigned ToPixel(Colour colour) {
	// Opaque red, {1, 0, 0, 1}, becomes 255 | 255 << 24, which is 0xFF0000FF. ToByte() rounds, so
	// 0.5 becomes 128.
	return ToByte(colour.r) | ToByte(colour.g) << 8 | ToByte(colour.b) << 16 | ToByte(colour.a) << 24;
}

Ref<Texture> Texture::Make(int width, int height, Colour fill, Ref<SceneObject> owner) {
	// Sizes below 1 become 1, so there is at least one pixel.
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

using Materials = std::map<std::string, std::unique_ptr<Material>>;

static Materials ReadMaterials() {
	Materials materials;
	ReadNamedThings("Materials.json", FieldsOf<Material>(), [&](const std::string& name) {
		Material& material = *(materials[name] = std::make_unique<Material>());
		material.name = name;
		return &material;
	});
	return materials;
}

Ref<Material> Material::Named(const std::string& name) {
	static std::map<std::string, Materials> folders; // by content folder, since tests use several
	const auto [folder, isNew] = folders.try_emplace(World::Current().contentFolder);
	// Only the first question for a folder reads its file; later changes to the file aren't
	// noticed.
	if (isNew)
		folder->second = ReadMaterials();
	const auto found = folder->second.find(name);
	return found == folder->second.end() ? nullptr : found->second.get();
}

bool MaterialName::Exists(const std::string& name) { return bool(Material::Named(name)); }

Ref<Material> Material::Copy(Ref<Material> original) {
	Material* const copy = new Material;
	// Without an original, the copy keeps the default values.
	if (original)
		copy->TakeFrom(*original);
	return KeepWith(Scene(), copy);
}

// A new field of Material must be added here, or copies get its default. The texture is shared:
// pixels set through a copy also change for the original.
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
