/*
 * Enters enabled cameras in the current scenery, picks the one to draw with, and converts between
 * pixels and the world through CameraMatrix.
 */
#include "engine/render/Camera.h"

#include "engine/core/Register.h"
#include "engine/render/CameraMatrix.h"
#include "engine/render/Scenery.h"

REGISTER(Camera)

void Camera::OnEnabled() { Scenery::Enter(Scenery::Current().cameras, this); }
void Camera::OnDisabled() { Scenery::Leave(Scenery::Current().cameras, this); }

// Among equal priorities the first in the list wins; without cameras the result is empty.
Ref<Camera> Camera::Current() {
	Camera* first = nullptr;
	for (Camera* camera : Scenery::Current().cameras)
		if (!first || camera->priority > first->priority)
			first = camera;
	return first;
}

void Camera::ScreenRay(Vec2 point, Vec3& from, Vec3& direction) const {
	const Scenery& scenery = Scenery::Current();
	const CameraMatrix matrix(*this, scenery.width, scenery.height);
	// At 800 by 600, pixel (400, 300) becomes (0, 0) and pixel (0, 0) becomes (-1, 1), since
	// pixels count downwards.
	const glm::vec2 inPicture(point.x / float(scenery.width) * 2 - 1, 1 - point.y / float(scenery.height) * 2);
	const glm::vec3 inView(inPicture.x / matrix.toPicture[0][0], inPicture.y / matrix.toPicture[1][1], -1);
	from = FromGlm(matrix.eye);
	// The view's rotation is orthonormal, so its transpose leads back to the world.
	direction = FromGlm(normalize(transpose(glm::mat3(matrix.toView)) * inView));
}

bool Camera::ToScreen(Vec3 inWorld, Vec2& point) const {
	const Scenery& scenery = Scenery::Current();
	const glm::vec4 inPicture = CameraMatrix(*this, scenery.width, scenery.height).whole * glm::vec4(ToGlm(inWorld), 1);
	// Here w is the distance along the view; at 0 or less `point` stays unchanged.
	if (inPicture.w <= 0)
		return false;
	point.x = (inPicture.x / inPicture.w + 1) / 2 * float(scenery.width);
	point.y = (1 - inPicture.y / inPicture.w) / 2 * float(scenery.height);
	return true;
}
