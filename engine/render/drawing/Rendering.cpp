#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/render/Pictures.h"
#include "engine/render/drawing/Renderer.h"

// Starts the renderer and calls it once in each frame.

static std::unique_ptr<Renderer> renderer;

void StartRendering(World& world, int width, int height) {
	ResizePicture(width, height);
	renderer = std::make_unique<Renderer>();
	world.Join(World::Phase::Drawing, [] {
		if (renderer)
			renderer->Draw();
	});
}

void ResizePicture(int width, int height) {
	Scenery::Current().width = std::max(width, 1);
	Scenery::Current().height = std::max(height, 1);
	if (renderer)
		renderer->Resize();
}

void EndRendering() { renderer.reset(); }

// Returns whether the next frame is drawn. If not, its pieces and triangles needn't be kept, since they are shown in that frame only.
static bool IsPictureComing() { return renderer && World::Current().isDrawn; }

void ShowPieces(const std::string& model, const std::vector<Piece>& pieces) {
	if (IsPictureComing())
		renderer->pieces.push_back({model, pieces});
}

void ShowTriangles(const std::vector<Vec3>& corners, Colour colour) {
	if (IsPictureComing())
		renderer->triangles.push_back({corners, colour});
}

void DrawInWorld(void (*draw)(const float* toPicture)) { Renderer::drawInWorld = draw; }

void DrawPicturesNow() {
	if (renderer)
		while (renderer->pictures.DrawWanted(*renderer) || renderer->largePictures.DrawWanted(*renderer))
			;
}

Picture FindPicture(const std::string& sprite, float pixels) {
	if (!renderer)
		return {};
	return (pixels > float(renderer->pictures.cell) ? renderer->largePictures : renderer->pictures).Find(sprite);
}
