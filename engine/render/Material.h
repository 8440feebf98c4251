#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

#include <map>

// A picture whose pixels the game can read and write. 0,0 is the upper left one.
class Texture : public Living {
public:
	static Ref<Texture> Make(int width, int height, Colour fill = {}, Ref<SceneObject> owner = Scene()); // the texture ends with its owner
	~Texture();
	int Width() const { return width; }
	int Height() const { return height; }
	Colour Pixel(int x, int y) const; // transparent outside the picture
	void SetPixel(int x, int y, Colour colour); // does nothing outside the picture
	void Upload() { isChanged = true; } // call after SetPixel(), so that the next frame shows the changes

private:
	friend class Surfaces;
	Texture(int width, int height) : width(width), height(height), pixels(std::size_t(width) * std::size_t(height)) {}
	int width, height;
	std::vector<unsigned> pixels; // red in the lowest byte
	unsigned handle = 0;          // its OpenGL texture; 0: none yet
	bool isChanged = true;
};

// The look of a surface. content/Materials.json defines the materials that have a name.
//
// A texture is laid around the model like paper around a box, see model/Unwrap.h. Rays that hit a MeshCollider return the same
// coordinates. If `numbers` contains "dirt", the texture isn't a picture but a mask: mud covers the model where the mask is green, as
// thickly as the number says. "highlight", 0 to 1, shows that mud in a bright colour, and "flash" brightens the whole model.
class Material : public Living {
public:
	std::string name;
	Colour FIELD(colour);                // multiplied with the model's own colours; alpha below 1: see-through
	Colour FIELD(emission){0, 0, 0, 1};
	float FIELD(gloss) = 0;
	bool FIELD(isCovering) = false;      // `colour` replaces the model's own colours
	std::map<std::string, float> FIELD(numbers);
	Ref<Texture> texture;

	static Ref<Material> Named(const std::string& name); // none: there is no material of this name
	static Ref<Material> Copy(Ref<Material> original);   // the copy ends with the scene
	float Number(const std::string& input) const; // 0 if it isn't set
	void TakeFrom(const Material& other);
};
