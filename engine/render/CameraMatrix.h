#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Matrix.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

// The matrices that lead from the world to a camera's picture. They reach 900 m, since hills and clouds lie beyond `farDistance`.
struct CameraMatrix {
	glm::vec3 eye, forward;
	glm::mat4 toView, toPicture, whole;

	CameraMatrix(const Camera& camera, int width, int height) {
		const Pose pose = camera.Object()->WorldPose();
		eye = ToGlm(pose.position);
		forward = ToGlm(pose.rotation.Forward());
		toView = glm::lookAt(eye, eye + forward, ToGlm(pose.rotation * Vec3{0, 1, 0}));
		toPicture = glm::perspective(glm::radians(camera.fieldOfView), float(width) / float(height), std::max(camera.nearDistance, 0.08f), 900.f);
		whole = toPicture * toView;
	}
};
