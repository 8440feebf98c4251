#pragma once
#include "engine/core/Behaviour.h"

class Texture;

// The mud on a car, which a jet of water takes off where it hits. Its object has a Model and, while it is
// washed, a MeshCollider.
class DirtMask : public Behaviour {
public:
	void Soil();
	void Wash(Vec3 nozzle, Quat before, Quat now); // all that the jet crossed since the last frame
	float Cleaned() const; // 0 to 1, of what a jet can reach
	void Finish();         // the rest as well

	void OnEveryFrame() override;

private:
	struct Reach; // which of the mask's pixels a jet can hit
	void LookFrom(int place);
	template<class Call> void Hit(Vec3 from, Vec3 direction, Call call) const; // calls it for each pixel that a jet reaches

	Ref<Texture> mask;
	Reach* reach = nullptr; // alike for all cars of a model, and found once
};
