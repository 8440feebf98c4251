#pragma once
#include "engine/core/Behaviour.h"

struct Walker;

// Walks its object along the walkable ground to where it is sent, around obstacles and other agents.
// While it is enabled it decides the object's place, also against physics; when code puts the object
// elsewhere, it goes on from there. Switched off, it leaves the place alone and forgets its destination.
class NavAgent : public Behaviour {
public:
	std::string FIELD(kind) = "Person"; // one of the scene's agent kinds, see NavSurface
	float FIELD(girth) = 0; // the radius of its body, for others to keep clear of; 0: as its kind
	float FIELD(speed) = 2;
	float FIELD(acceleration) = 12;
	float FIELD(turningSpeed) = 360; // degrees a second; 0: code turns it
	bool FIELD(turnsFirst) = false;  // it only walks the way it looks
	float FIELD(stoppingDistance) = 0.05f;
	bool FIELD(isStopped) = false; // stands still, and keeps its destination
	bool FIELD(avoidsOthers) = true;
	bool FIELD(isLed) = false; // it goes nowhere by itself: something else moves it, and others walk round it

	// False when there is no walkable ground near the point. The same point again doesn't restart the search.
	bool GoTo(Vec3 point);
	void Forget(); // its destination
	Vec3 Destination() const;
	bool HasDestination() const;
	bool IsPathPending() const; // it waits for ground to stand on
	bool IsPathPartial() const; // it can't get all the way: it stops at the nearest place and never arrives
	float RemainingDistance() const; // along the path; right after GoTo never 0 unless it stands there
	bool HasArrived() const;    // no search pending, whole path, within the stopping distance
	Vec3 Velocity() const;

	// Lets somebody pass: for a moment it goes this way, and then on as before.
	void StepAside(Vec3 velocity);

	bool IsOnMesh() const; // true within the call that enables it, when there is ground
	bool Teleport(Vec3 point);

	void OnEnabled() override;
	void OnDisabled() override;

private:
	Walker* walker = nullptr; // while it is enabled
};

// All that are enabled and stand so near, the earliest first.
std::vector<Ref<NavAgent>> FindAgents(Vec3 centre, float radius);
