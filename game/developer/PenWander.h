#pragma once
#include "engine/core/Behaviour.h"

class Collider;
class Label;
class NavAgent;

// Tests a pen and the paths in it: the space key sends the agent to a random place in the pen.
class PenWander : public Behaviour {
public:
	Ref<Collider> FIELD(penCollider);
	float FIELD(navMeshSampleRadius) = 2;

	void OnCreated() override;
	void OnEveryFrame() override;
	void TrySetRandomDestination();

private:
	void DrawDebugOverlay() const;

	Ref<NavAgent> agent;
	Ref<Label> readout;
	Vec3 lastDestination;
	bool hasDestination = false;
};
