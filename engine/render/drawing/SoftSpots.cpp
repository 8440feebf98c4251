/*
 * Collects spots of shade and light and draws each as one instance of a strip with four corners.
 * The spots stay in the list after Draw(), until Clear() is called.
 */
#include "engine/render/drawing/SoftSpots.h"

#include <algorithm>

using glm::vec3;
using glm::vec4;

static constexpr float shadeStrength = 0.55f;
static constexpr vec4 shade = vec4(0.10f, 0.08f, 0.12f, 1) * shadeStrength;
static constexpr vec4 lampLight(1, 0.72f, 0.42f, 0); // alpha 0: only adds light

SoftSpots::SoftSpots() {
	glGenVertexArrays(1, &array);
	glBindVertexArray(array);
	glGenBuffers(1, &buffer);
	glBindBuffer(GL_ARRAY_BUFFER, buffer);
	// These attributes advance once per spot, not per corner. They follow the order of the fields
	// in Spot, so the two must change together.
	for (GLuint k = 0; k < 4; k++) {
		glEnableVertexAttribArray(k);
		glVertexAttribDivisor(k, 1);
		glVertexAttribPointer(k, 4, GL_FLOAT, false, sizeof(Spot), reinterpret_cast<void*>(k * sizeof(vec4)));
	}
}

SoftSpots::~SoftSpots() {
	glDeleteVertexArrays(1, &array);
	glDeleteBuffers(1, &buffer);
}

void SoftSpots::AddShade(vec3 middle, vec3 across, vec3 along, float opacity) {
	spots.push_back({vec4(middle, 0), vec4(across, 0), vec4(along, 0), shade * opacity});
}

void SoftSpots::AddBoxShade(vec3 middle, vec3 across, vec3 along, float rim) {
	// With a rim of 0.5 m and a way 2 m long, 0.75 of it stays even. If the rim is longer than the
	// way, the share is 0.
	const auto evenShare = [&](vec3 way) { return std::max(1 - rim / length(way), 0.f); };
	spots.push_back({vec4(middle, evenShare(across)), vec4(across, evenShare(along)), vec4(along, 0), shade});
}

void SoftSpots::AddLight(vec3 middle, vec3 across, vec3 along, float strength) {
	spots.push_back({vec4(middle, 0), vec4(across, 0), vec4(along, 0), lampLight * strength});
}

// Draws shade and light in one call. This is possible since colours are premultiplied with their alpha.
void SoftSpots::Draw(Program& program) {
	if (spots.empty())
		return;
	program.Use();
	// Shade at opacity 1 has alpha 0.55 and leaves 45% of the colour below; light has alpha 0 and
	// leaves all of it.
	glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
	glBindVertexArray(array);
	glBindBuffer(GL_ARRAY_BUFFER, buffer);
	glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(spots.size() * sizeof(Spot)), spots.data(), GL_STREAM_DRAW);
	glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, GLsizei(spots.size()));
	glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
}
