/*
 * Walks an object straight towards a point on the horizontal plane, sets it on the ground below
 * and turns it to face its way.
 */
#include "engine/core/Register.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Physics.h"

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
	// With 0.05 m left and a step of 0.06 m the walk ends, and the next line adds just the rest of
	// the way, so it doesn't overshoot.
	isGoing = way.Length() > step;
	position += isGoing ? way.Normalized() * step : way;

	// Puts the object on whatever lies below it.
	constexpr float above = 1, below = 2; // metres above and below its place that are searched
	for (const RayHit& hit : CastRayThrough(position + Vec3{0, above, 0}, {0, -1, 0}, above + below, allLayers, Triggers::Ignore))
		if (!hit.object->IsBelow(*Object())) {
			position.y = hit.point.y;
			break;
		}
	Object()->SetPosition(position);

	if (way.Length() > 0.001f)
		Object()->SetRotation(TurnTowards(Object()->Rotation(), Quat::Facing(way), turningSpeed * FrameTime()));
}
