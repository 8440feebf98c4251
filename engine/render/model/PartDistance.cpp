#include "engine/render/model/PartDistance.h"

using namespace glm;

static float ToOutline(const std::vector<vec2>& points, vec2 p) {
	float nearest = dot(p - points[0], p - points[0]), sign = 1;
	for (size_t i = 0, j = points.size() - 1; i < points.size(); j = i, i++) {
		const vec2 edge = points[j] - points[i], w = p - points[i];
		const vec2 gap = w - edge * clamp(dot(w, edge) / max(dot(edge, edge), 1e-12f), 0.f, 1.f);
		nearest = min(nearest, dot(gap, gap));
		const bool isAbove = p.y >= points[i].y, isBelow = p.y < points[j].y, isLeft = edge.x * w.y > edge.y * w.x;
		if (isAbove == isBelow && isBelow == isLeft)
			sign = -sign;
	}
	return sign * std::sqrt(nearest);
}

static float ToBox(const ModelPart& part, vec3 p) {
	const vec3 q = abs(p) - part.size * 0.5f + part.bevel;
	return length(max(q, vec3(0))) + min(max(q.x, max(q.y, q.z)), 0.f) - part.bevel;
}

static float ToBall(const ModelPart& part, vec3 p) {
	const vec3 r = part.size * 0.5f, q = p / r;
	const float k0 = length(q), k1 = length(q / r);
	return k1 < 1e-6f ? -min(r.x, min(r.y, r.z)) : k0 * (k0 - 1) / k1;
}

// Returns the distance to a limb, which is the hull of two balls of different size.
static float ToLimb(const ModelPart& part, vec3 p) {
	const vec3 axis = part.to - part.from, pa = p - part.from;
	const float l2 = dot(axis, axis), dr = part.radius - part.endRadius, a2 = l2 - dr * dr, il2 = 1 / l2;
	const float y = dot(pa, axis), z = y - l2;
	const vec3 across = pa * l2 - axis * y;
	const float x2 = dot(across, across), y2 = y * y * l2, z2 = z * z * l2;
	const float k = sign(dr) * dr * dr * x2;
	if ((z > 0 ? 1 : -1) * a2 * z2 > k)
		return std::sqrt(x2 + z2) * il2 - part.endRadius;
	if ((y > 0 ? 1 : -1) * a2 * y2 < k)
		return std::sqrt(x2 + y2) * il2 - part.radius;
	return (std::sqrt(max(x2 * a2 * il2, 0.f)) + y * dr) * il2 - part.radius;
}

static float ToCut(const ModelPart& part, vec3 p) {
	const vec2 w(ToOutline(part.outline, vec2(p)), std::abs(p.z) - part.size.z * 0.5f);
	return min(max(w.x, w.y), 0.f) + length(max(w, vec2(0)));
}

float DistanceTo(const ModelPart& part, vec3 point) {
	if (part.arc.y > part.arc.x)
		return 1e3f; // an open sheet has no inside, so it hides and shades nothing
	const mat4& place = part.toPart;
	const vec3 p = vec3(place[0]) * point.x + vec3(place[1]) * point.y + vec3(place[2]) * point.z + vec3(place[3]);
	switch (part.shape) {
	case ModelShape::Box: return ToBox(part, p) * part.scale;
	case ModelShape::Ball: return ToBall(part, p) * part.scale;
	case ModelShape::Limb: return ToLimb(part, p) * part.scale;
	case ModelShape::Lathe: return ToOutline(part.outline, vec2(length(vec2(p.x, p.z)), p.y)) * part.scale;
	case ModelShape::Cut: return ToCut(part, p) * part.scale;
	}
	return 0;
}
