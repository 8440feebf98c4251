#pragma once
#include "engine/core/Behaviour.h"

class Texture;

// The mud on a car. A jet of water removes it where it hits. The object has a Model and, during the wash, a MeshCollider.
class DirtMask : public Behaviour {
public:
	void Soil();
	void Wash(Vec3 nozzle, Quat before, Quat now); // cleans all that the jet has crossed since the last frame
	float Cleaned() const; // clean share of the area that a jet can reach, 0 to 1; 0 until this area is known
	void Finish();         // removes the rest of the mud

	void OnEveryFrame() override;

private:
	struct Reach; // the pixels of the mask that a jet can hit
	void LookFrom(int place); // adds the pixels that a jet from this place can hit
	template<class Call> void Hit(Vec3 from, Vec3 direction, Call call) const; // calls `call` for each pixel that this ray of water cleans

	Ref<Texture> mask;
	Reach* reach = nullptr; // found once for each model and shared by all cars that show it
};
