/*
 * Keeps two depth maps seen from the sun: `kept` holds the resting things, and `whole`, which
 * Texture() hands out, adds the moving ones. MoveTo() must come before the drawing of a frame,
 * since it can outdate the entire map. Then the outdated rectangle is drawn into `kept`, and
 * BeginMoving() copies to `whole` only the part where the two differ.
 */
#include "engine/render/drawing/Shadows.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

static constexpr float ahead = 17; // metres from the camera to the middle of the map
static constexpr float step = 8;   // metres; the map follows the camera in steps of this size
static constexpr float depth = 45; // metres from the middle, measured along the sun's direction; things farther away throw no shadow

Shadows::Shadows(int size) : kept(Sheet::MakeDepthMap(size)), whole(Sheet::MakeDepthMap(size)) {
	for (const Sheet* canvas : {&kept, &whole}) {
		canvas->Use();
		glClear(GL_DEPTH_BUFFER_BIT);
	}
}

Shadows::~Shadows() {
	kept.End();
	whole.End();
}

void Shadows::Rectangle::Add(const Rectangle& other) {
	left = std::min(left, other.left);
	bottom = std::min(bottom, other.bottom);
	right = std::max(right, other.right);
	top = std::max(top, other.top);
}

void Shadows::MoveTo(glm::vec3 eye, glm::vec3 forward, glm::vec3 sun) {
	const glm::vec3 level = glm::vec3(forward.x, 0, forward.z), wanted = eye + (length(level) > 1e-3f ? normalize(level) * ahead : level);
	const glm::vec3 gap = abs(wanted - middle);
	// The middle is rounded to 4 m across the ground but moves only at a gap of 8 m, so small
	// steps to and fro don't redraw the map.
	if (std::max(gap.x, std::max(gap.y, gap.z)) < step && distance(sun, sunNow) < 0.02f)
		return;
	middle = glm::vec3(glm::round(wanted / (step / 2)) * (step / 2));
	middle.y = glm::round(eye.y / step) * step;
	sunNow = sun;
	const glm::vec3 slant = sun / std::max(sun.y, lowestSun);
	// For a sun whose z is twice its x, this is 1.41: the shadow of an upright edge, which runs
	// along (1, 2), becomes (1.41, 1.41) in the map.
	const float stretch = std::sqrt(std::clamp(std::abs(sun.z) / std::max(std::abs(sun.x), 1e-3f), 0.5f, 2.f));
	const glm::vec4 across(1, -slant.x, 0, 0), along(0, slant.z, -1, 0);
	const glm::mat4 rows(across * stretch / reach, along / stretch / reach, glm::vec4(-sun, 0) / depth, glm::vec4(0, 0, 0, 1));
	camera = transpose(rows) * translate(glm::mat4(1), -middle);
	OutdateAll();
}

float Shadows::Texel() const { return 2 * reach / float(kept.width); }

Shadows::Rectangle Shadows::RoomOf(glm::vec3 centre, float radius) const {
	const glm::mat4 rows = transpose(camera);
	const glm::vec2 at = (glm::vec2(camera * glm::vec4(centre, 1)) * 0.5f + 0.5f) * float(kept.width);
	// The length of a row tells how far a ball of 1 m reaches along that axis, slant included.
	const glm::vec2 wide = glm::vec2(length(glm::vec3(rows[0])), length(glm::vec3(rows[1]))) * (radius * float(kept.width) / 2) + 2.f;
	const Rectangle all = All();
	return {std::max(int(at.x - wide.x), all.left), std::max(int(at.y - wide.y), all.bottom), std::min(int(at.x + wide.x), all.right), std::min(int(at.y + wide.y), all.top)};
}

void Shadows::Begin(const Sheet& canvas, const Rectangle& rectangle) {
	canvas.Use();
	glEnable(GL_SCISSOR_TEST);
	// An empty rectangle can have left 1 << 20 and right 0, and OpenGL rejects negative sizes.
	glScissor(rectangle.left, rectangle.bottom, std::max(rectangle.right - rectangle.left, 0), std::max(rectangle.top - rectangle.bottom, 0));
	glEnable(GL_POLYGON_OFFSET_FILL);
	glPolygonOffset(3.75f, 3);
}

void Shadows::BeginKept() {
	Begin(kept, outdated);
	glClear(GL_DEPTH_BUFFER_BIT);
}

void Shadows::EndKept() {
	// `whole` still lacks what was just drawn, so the rectangle must join `covered` before it is
	// emptied.
	covered.Add(outdated);
	outdated = {};
	glDisable(GL_POLYGON_OFFSET_FILL);
	glDisable(GL_SCISSOR_TEST);
}

void Shadows::BeginMoving(const Rectangle& room) {
	if (!covered.IsEmpty()) {
		// Blits obey the scissor test too, so it must be off by now; EndKept() and EndMoving() see
		// to that.
		glBindFramebuffer(GL_READ_FRAMEBUFFER, kept.frame);
		glBindFramebuffer(GL_DRAW_FRAMEBUFFER, whole.frame);
		glBlitFramebuffer(covered.left, covered.bottom, covered.right, covered.top, covered.left, covered.bottom, covered.right, covered.top, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
	}
	covered = room;
	Begin(whole, room);
}

void Shadows::EndMoving() {
	glDisable(GL_POLYGON_OFFSET_FILL);
	glDisable(GL_SCISSOR_TEST);
}
