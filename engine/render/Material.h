#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

#include <map>

// Pixels that the game can read and write; 0,0 is the upper left.
class Texture : public Living {
public:
	static Ref<Texture> Make(int width, int height, Colour fill = {}); // ends with the scene
	int Width() const { return width; }
	int Height() const { return height; }
	Colour Pixel(int x, int y) const;
	void SetPixel(int x, int y, Colour colour);
	void Upload(); // shows what was set

private:
	friend class Renderer;
	friend class Textures;
	int width = 0, height = 0;
	std::vector<unsigned> pixels;
	unsigned handle = 0;
	bool isChanged = true;
};

// How a surface looks. Named ones are defined in content/Materials.json.
class Material : public Living {
public:
	std::string name;
	Colour colour;           // times the model's own colours
	Colour emission{0, 0, 0, 1};
	float gloss = 0;
	bool isCovering = false; // its colour stands in place of the model's own
	Ref<Texture> texture;
	std::map<std::string, float> numbers; // inputs by name, such as "dirt"

	static Ref<Material> Named(const std::string& name); // none when there is no such one
	static Ref<Material> Copy(Ref<Material> original);   // ends with the scene
};
