#include "engine/render/model/FaceLife.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"

#include <algorithm>
#include <cmath>

static constexpr float blinkSeconds = 0.14f, blinkEvery = 3, blinkSpread = 2; // seconds; each person blinks every 3 to 5 s
static constexpr float closedEye = -0.85f;                        // change of the eyes' height; -1 would be nothing left
static constexpr float noticedFrom = 4.5f;                        // metres; people look at a player who is nearer
static constexpr float farthestTurn = 62, farthestTurnWalking = 45; // degrees that a head can turn
static constexpr float behind = 110;                              // degrees; people don't look at a player who is farther behind them
static constexpr float turnSpeed = 5;                             // the higher, the sooner the head has turned

float FaceLife::NextLuck() {
	static int count = 0; // counts calls; taking a random number instead would change those that the game gets afterwards
	return glm::fract(float(count++ % 1000) * 0.618034f);
}

void FaceLife::Follow(const ModelText& text) {
	const bool isPerson = text.FindJoint("handR") >= 0;
	head = isPerson ? text.FindJoint("head") : -1;
	eyes = isPerson ? text.FindJoint("eyes") : -1;
}

void FaceLife::AddTo(std::vector<JointChange>& changes, const Model& model, const std::string& clip) {
	if (head < 0)
		return;
	headTurn += (AngleToPlayer(model, clip) - headTurn) * std::min(1.f, turnSpeed * FrameTime());
	changes[std::size_t(head)].turn.y += headTurn;
	if (eyes >= 0 && IsBlinking())
		changes[std::size_t(eyes)].size.y = closedEye;
}

bool FaceLife::IsBlinking() const {
	return std::fmod(GameTime() + luck * 10, blinkEvery + blinkSpread * luck) < blinkSeconds;
}

float FaceLife::AngleToPlayer(const Model& model, const std::string& clip) const {
	const bool isWalking = clip == "walk";
	const Ref<Camera> camera = isWalking || clip == "idle" || clip == "wave" ? Camera::Current() : none;
	if (!camera)
		return 0;
	const Pose pose = model.Object()->WorldPose();
	const Vec3 way = pose.rotation.Inverse() * (camera->Object()->Position() - pose.position);
	const float angle = std::atan2(way.x, way.z) / degree, farthest = isWalking ? farthestTurnWalking : farthestTurn;
	return way.Length() > noticedFrom || std::abs(angle) > behind ? 0 : std::clamp(angle, -farthest, farthest);
}
