/*
 * Moves a target back and forth between waypoints until it is hit, then shows the points won and
 * removes it. Init must run first, since OnEveryFrame does nothing until it has set canMove.
 */
#include "game/gunshop/range/TargetDot.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(TargetDot)

static constexpr float reached = 0.05f;
static constexpr float rise = 0.5f, riseSeconds = 0.9f, secondsToEnd = 1.5f;

void TargetDot::Init(std::vector<Ref<SceneObject>> points, int track) {
	waypoints = points;
	currentPathIndex = track;
	Object()->SetPosition(waypoints.at(0)->Position());
	// With a single waypoint the index would step to -1 in the first frame, so such a target
	// stands still.
	canMove = waypoints.size() > 1;
}

void TargetDot::OnEveryFrame() {
	if (!canMove)
		return;
	const Vec3 goal = waypoints[std::size_t(currentIndex)]->Position(), way = goal - Object()->Position();
	const float distance = way.Length(), step = moveSpeed * FrameTime();
	// When the step covers the whole distance the target lands on the goal, which also avoids
	// dividing by a distance of zero.
	Object()->SetPosition(step < distance ? Object()->Position() + way * (step / distance) : goal);
	if (distance - step >= reached)
		return;
	const int last = int(waypoints.size()) - 1;
	// At either end the direction flips before the index moves: three waypoints are visited as 0,
	// 1, 2, 1, 0.
	if (currentIndex == (movingForward ? last : 0))
		movingForward = !movingForward;
	currentIndex += movingForward ? 1 : -1;
}

void TargetDot::OnFireHit(int points) {
	canMove = false;
	// The object stays for 1.5 seconds after the hit, and without colliders it can't be hit again
	// meanwhile.
	for (const Ref<Collider>& collider : Object()->FindAll<Collider>())
		collider->Disable();
	Find<ClipPlayer>()->PlayOnce("hit", 0);
	destrubPrefabRef->Restart();
	ShowPlain(pointTxtRef, Format("+{0}", points));
	pointTxtRef->Object()->Activate();
	MoveLocal(pointTxtRef->Object(), pointTxtRef->Object()->LocalPosition() + Vec3{0, rise, 0}, riseSeconds).With(Ease::OutCubic);
	Destroy(Object(), secondsToEnd);
}
