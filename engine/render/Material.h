#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

#include <map>

// Pixels that the game can read and write; 0,0 is the upper left.
class Texture : public Living {
public:
	static Ref<Texture> Make(int width, int height, Colour fill = {}, Ref<SceneObject> owner = Scene()); // ends with its owner
	~Texture();
	int Width() const { return width; }
	int Height() const { return height; }
	Colour Pixel(int x, int y) const; // clear outside
	void SetPixel(int x, int y, Colour colour); // nothing outside
	void Upload() { isChanged = true; } // shows what was set

private:
	friend class Surfaces;
	Texture(int width, int height) : width(width), height(height), pixels(std::size_t(width) * std::size_t(height)) {}
	int width, height;
	std::vector<unsigned> pixels; // red in the lowest byte
	unsigned handle = 0;          // on the graphics card
	bool isChanged = true;
};

// How a surface looks. Named ones are defined in content/Materials.json.
//
// A texture is laid around the model like paper around a box (model/Unwrap.h); rays on a MeshCollider tell the
// same coordinates. With a number "dirt" the texture is no picture but a mask: mud covers the model where it is
// green, as thickly as the number says. "highlight", 0 to 1, shows that mud in a bright colour, and "flash"
// brightens the whole model.
class Material : public Living {
public:
	std::string name;
	Colour FIELD(colour);                // times the model's own colours; less than opaque: a ghost
	Colour FIELD(emission){0, 0, 0, 1};
	float FIELD(gloss) = 0;
	bool FIELD(isCovering) = false;      // its colour stands in place of the model's own
	std::map<std::string, float> FIELD(numbers);
	Ref<Texture> texture;

	static Ref<Material> Named(const std::string& name); // none when there is no such one
	static Ref<Material> Copy(Ref<Material> original);   // ends with the scene
	float Number(const std::string& input) const; // 0 when it isn't set
	void TakeFrom(const Material& other);
};
