#include "engine/core/Register.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Physics.h"

#include <algorithm>
#include <cmath>

REGISTER(SimpleMotor)

void SimpleMotor::GoTo(Vec3 point) {
	target = point;
	isGoing = true;
}

void SimpleMotor::Stop() { isGoing = false; }
bool SimpleMotor::HasArrived() const { return !isGoing; }

void SimpleMotor::OnEveryFrame() {
	if (!isGoing)
		return;
	Vec3 position = Object()->Position();
	const Vec3 way{target.x - position.x, 0, target.z - position.z};
	const float step = speed * FrameTime();
	isGoing = way.Length() > step;
	position += isGoing ? way.Normalized() * step : way;

	// Other things it may walk through, but not the ground.
	constexpr float above = 1, below = 2;
	for (const RayHit& hit : CastRayThrough(position + Vec3{0, above, 0}, {0, -1, 0}, above + below, allLayers, Triggers::Ignore))
		if (!hit.object->IsBelow(*Object())) {
			position.y = hit.point.y;
			break;
		}
	Object()->SetPosition(position);

	if (way.Length() > 0.001f) {
		const Quat now = Object()->Rotation(), wanted = Quat::Facing(way);
		const Quat turn = wanted * now.Inverse();
		const float angle = 2 * std::acos(std::min(1.0f, std::abs(turn.w))) * 180 / 3.14159265f;
		Object()->SetRotation(Slerp(now, wanted, angle > 0 ? turningSpeed * FrameTime() / angle : 1));
	}
}
