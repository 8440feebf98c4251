#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

#include <future>

struct GroundPath {
	float FIELD(width) = 1.5f;
	std::vector<Vec2> FIELD(points); // x, z
};

enum class GroundKind { Dirt, Straw };

struct GroundArea {
	GroundKind FIELD(kind);
	Vec2 FIELD(low);
	Vec2 FIELD(high);
};

// Plants and stones strewn over a rectangle, but not on paths. They can't be touched.
struct GroundScatter {
	ModelName FIELD(model);
	int FIELD(count) = 10;
	Vec2 FIELD(low);
	Vec2 FIELD(high);
	float FIELD(smallest) = 0.8f;
	float FIELD(largest) = 1.2f;
	int FIELD(seed) = 0;
};

// The land that a scene stands on: a painting with grass, paths, straw and dark earth around all that stands
// still on it, tufts and flowers near the player, hills and fields around. Flat within `flat`, at a height of 0.
class Ground : public Behaviour {
public:
	Vec2 FIELD(flat){21, 21}; // half its size; the scene's 0,0 is its middle
	float FIELD(paintedReach) = 27;   // how far from the middle the fine picture goes
	int FIELD(pixels) = 3072;         // its width
	float FIELD(tufts) = 8;           // for each square metre
	std::vector<GroundPath> FIELD(paths);
	std::vector<GroundArea> FIELD(areas);
	std::vector<GroundScatter> FIELD(scattered);

	Colour FIELD(grassA){0.502f, 0.714f, 0.267f};
	Colour FIELD(grassB){0.608f, 0.788f, 0.302f};
	Colour FIELD(grassC){0.753f, 0.839f, 0.361f};
	Colour FIELD(fieldA){0.89f, 0.776f, 0.353f};
	Colour FIELD(fieldB){0.725f, 0.812f, 0.353f};
	Colour FIELD(fieldC){0.788f, 0.604f, 0.369f};
	Colour FIELD(hedge){0.31f, 0.545f, 0.231f};
	Colour FIELD(dirtA){0.851f, 0.682f, 0.455f};
	Colour FIELD(dirtB){0.788f, 0.592f, 0.369f};
	Colour FIELD(strawA){0.941f, 0.808f, 0.455f};
	Colour FIELD(strawB){0.851f, 0.663f, 0.302f};
	Colour FIELD(flowerA){1, 0.973f, 0.933f};
	Colour FIELD(flowerB){0.961f, 0.545f, 0.659f};
	Colour FIELD(flowerC){1, 0.824f, 0.247f};

	std::shared_future<void> painting; // other threads read these fields until it is done

	float Outside(float x, float z) const; // metres outside the flat middle
	float Height(float x, float z) const;
	void OnEnabled() override;
	void OnDisabled() override;
};
