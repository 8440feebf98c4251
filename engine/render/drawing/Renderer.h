#pragma once
#include "engine/render/CameraMatrix.h"
#include "engine/render/Frame.h"
#include "engine/render/Scenery.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/DrawnGround.h"
#include "engine/render/drawing/PlaceLight.h"
#include "engine/render/drawing/Shadows.h"
#include "engine/render/drawing/SoftSpots.h"
#include "engine/render/drawing/WidgetPictures.h"

#include <memory>

// Draws the scene as the current camera sees it, in this order: shadows; hands and solid things, the nearest first; ground; sky;
// see-through things; outlines. Then it copies the picture to the screen and smooths jagged edges.
class Renderer {
public:
	Renderer();
	~Renderer();
	static inline bool isPlain = false; // for comparisons in tests: draws every mesh in full detail and all shadows anew in each frame

	void Draw();
	void Resize() { canvas.End(); }

	// `pieces` and `triangles` are drawn in the next frame only; add them again in each frame.
	struct PlainTriangles {
		std::vector<Vec3> corners;
		Colour colour;
	};
	std::vector<std::pair<std::string, std::vector<Piece>>> pieces;
	std::vector<PlainTriangles> triangles;
	static inline void (*drawInWorld)(const float* toPicture) = nullptr;

	// Draws a single model into the current canvas, lit from the upper left.
	void DrawAlone(const DrawnModel& model, const glm::mat4& toView, const glm::mat4& toPicture);
	DrawnModels models;
	WidgetPictures pictures{128}, largePictures{256};

private:
	struct Programs;
	struct FrameValues;
	struct View;
	using Thing = Scenery::Thing;

	// A model at its place in the world. Without `joints`, it stands as it was built.
	struct Placed {
		const DrawnModel& drawn;
		glm::mat4 world;
		std::vector<glm::mat4> joints;
	};

	void PrepareCanvas();
	bool PrepareScene();
	void SetFrame(const FrameValues& values);
	void UpdateThings();
	void Update(Thing& thing);

	void Light(View& view) const;
	FrameValues HandLight(const View& view) const;
	void DrawShadows(const View& view);
	void CastShadow(const Thing& thing);

	void Gather(const View& view);
	void LightThing(const Thing& thing, float least, DrawList::Item& item) const;
	void GatherThing(const View& view, const Thing& thing);
	void GatherPlants(const View& view);
	void GatherShade(const Thing& thing, float distance, float opacity);
	void GatherLamps(const View& view);
	void GatherPieces(const View& view);
	void GatherClouds(const View& view);
	void Show(const View& view, const Placed& placed, DrawList::Item item, const Model* model, DrawList& list);
	static void Place(const Placed& placed, const DrawList::Item& item, DrawList& list);

	void DrawNothing();
	void DrawSolid(const View& view, bool withHands);
	void DrawLand(const View& view);
	void DrawSpots();
	void DrawSeeThrough(const View& view);
	void DrawThings(DrawList& list);
	void DrawGhosts(DrawList& some);
	void DrawTriangles();
	void DrawOutlines(const View& view);
	void DrawSky(const View& view);
	void ShowCanvas();

	std::unique_ptr<Programs> programs;
	std::unique_ptr<Shadows> shadows;
	std::unique_ptr<DrawnGround> ground;
	Sheet canvas;
	int quality = -1;
	DrawList solid, hands, ghosts, heldGhosts, outlined, casters;
	PlaceLight placeLight;
	SoftSpots spots, groundLight; // shades and halos; the lamps' light on the ground
	GLuint frameBuffer = 0, plainArray = 0, plainBuffer = 0, emptyArray = 0;
};
