/*
 * Each frame picks the thief nearest to the camera and, if he is off the screen, moves the sign,
 * its arrow and the face to his side of the crosshair.
 */
#include "game/security/ThiefPointer.h"

#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "game/security/ThiefController.h"
#include "game/security/ThiefManager.h"

REGISTER(ThiefPointer)

static constexpr float besideFace = 25;

void ThiefPointer::OnEveryFrame() {
	const Ref<Camera> eye = Camera::Current();
	const Ref<ThiefController> thief = eye && ThiefManager::instance ? ThiefManager::instance->FindNearestThief(eye->Object()->Position()) : none;
	Vec2 point;
	// Of the point, only x is tested here: on a screen 1920 wide, x = 2000 counts as unseen,
	// whatever y is.
	const bool isSeen = thief && eye->ToScreen(thief->Object()->Position(), point) && point.x > 0 && point.x < ScreenSize().x;
	sign->Activate(thief && !isSeen);
	// Without a camera or a thief the sign is off, so the lines below rely on this return.
	if (!sign->IsActive())
		return;
	const bool isLeft = (eye->Object()->Rotation().Inverse() * (thief->Object()->Position() - eye->Object()->Position())).x > 0;
	const auto putAside = [isLeft](const Ref<SceneObject>& widget, float distance) { widget->Find<Rect>()->offset.x = isLeft ? -distance : distance; };
	putAside(sign, fromMiddle);
	putAside(arrow, besideFace);
	putAside(face, -besideFace);
	arrow->Find<Rect>()->turn = isLeft ? 0 : 180;
}
