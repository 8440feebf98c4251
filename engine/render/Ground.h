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

// Plants and stones strewn at random over a rectangle, but not on paths or where something stands. They are only drawn and stop nobody.
struct GroundScatter {
	ModelName FIELD(model);
	int FIELD(count) = 10;
	Vec2 FIELD(low);
	Vec2 FIELD(high);
	float FIELD(smallest) = 0.8f; // scale of the model
	float FIELD(largest) = 1.2f;
	int FIELD(seed) = 0;
};

// The land of a scene: a painted picture of grass, paths and straw, darker around everything that stands on it; grass tufts and flowers
// near the player; hills and fields in the distance. Within `flat`, the land is level at a height of 0.
class Ground : public Behaviour {
public:
	Vec2 FIELD(flat){21, 21}; // metres; half the size of the level part, whose middle is the scene's 0,0
	float FIELD(paintedReach) = 27;   // metres from the middle to the edge of the detailed picture
	int FIELD(pixels) = 3072;         // width of the detailed picture
	float FIELD(tufts) = 8;           // on each square metre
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

	std::shared_future<void> painting; // until it is ready, other threads read the fields above

	float Outside(float x, float z) const; // metres from the level part; 0: inside
	float Height(float x, float z) const;
	void OnEnabled() override;
	void OnDisabled() override;
};
