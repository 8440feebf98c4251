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
	bool FIELD(turnsFirst) = false;  // it turns towards its way before it sets out
	float FIELD(stoppingDistance) = 0.05f;
	bool FIELD(isStopped) = false; // stands still, and keeps its destination
	bool FIELD(avoidsOthers) = true;
	bool FIELD(isLed) = false; // other code moves it, and the other agents walk around it

	// Sends the agent to a point. Returns false if the agent is disabled, or if no walkable ground is near the point. The same point
	// again doesn't restart the search.
	bool GoTo(Vec3 point);
	void Forget(); // gives up the destination and stands still
	Vec3 Destination() const;
	bool HasDestination() const;
	bool IsPathPending() const; // a way to its destination is still to be found, the first or a new one
	bool IsPathPartial() const; // no way leads to the destination: it stops at the nearest place and never arrives
	float RemainingDistance() const; // metres along the path, or straight before there is one; 0: no destination, or the agent stands there already
	bool HasArrived() const;    // it stands within the stopping distance of its destination
	Vec3 Velocity() const;

	// Lets somebody pass: for half a second the agent moves with this velocity, and then it goes on as before.
	void StepAside(Vec3 velocity);

	bool IsOnMesh() const; // it stands on walkable ground; known as soon as it is enabled
	bool Teleport(Vec3 point);

	void OnEnabled() override;
	void OnDisabled() override;

private:
	Walker* walker = nullptr; // nullptr while the agent is disabled
};

// Returns the enabled agents within the radius, in the order in which they were enabled.
std::vector<Ref<NavAgent>> FindAgents(Vec3 centre, float radius);
