#include "engine/navigation/NavAgent.h"

#include "engine/core/Register.h"
#include "engine/core/ShareInFrame.h"
#include "engine/navigation/Walkers.h"
#include "engine/physics/RigidBody.h"

#include <recastnavigation/DetourObstacleAvoidance.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>

REGISTER(NavAgent)

// Moves one agent. While no other agent is near, the agent walks exactly along the corners of its way. Near others, it changes its velocity
// to pass them, and if it makes no progress for a moment, it pushes through them.
struct Walker {
	NavAgent* agent;
	std::string kind;
	Terrain terrain;
	NavGround::Spot spot; // its place on the walkable ground; none without such ground
	Vec3 shown;           // where the agent put its object last
	Vec3 lag;             // from the spot to the object; shrinks to zero after a stair, or after an obstacle was put on the agent
	Vec3 velocity;

	bool hasTarget = false, isWhole = false, needsWay = false;
	Vec3 wish; // the point that GoTo() was given
	NavGround::Spot target;
	std::vector<Vec3> way;
	std::size_t next = 0;    // the corner to which it walks
	float lengthBehind = 0;  // metres from the next corner to the end of the way

	bool isAvoiding = false; // it passes others, so it has left its line, and the next corner may be out of sight
	float sinceLook = 0;
	float shortest = 0;      // metres; the smallest length that has remained of this way so far
	float sinceProgress = 0;
	float pushing = 0;       // seconds left in which it ignores others

	Vec3 aside;              // its velocity while it lets somebody pass
	float steppingAside = 0; // seconds left in which it lets somebody pass

	Vec3 heading;            // the direction in which it wants to walk; zero at rest
	Vec3 nextVelocity;       // for this step, after it avoided others
};

static std::vector<std::unique_ptr<Walker>> walkers; // in the order in which the agents were enabled

static float LevelDistance(Vec3 a, Vec3 b) { return std::sqrt((a.x - b.x) * (a.x - b.x) + (a.z - b.z) * (a.z - b.z)); }
static Vec3 Level(Vec3 v) { return {v.x, 0, v.z}; }

// ---- placing agents and their objects

constexpr float reachOfFeet = 2, heightOfFeet = 1.5f; // metres, sideways and up or down, within which an agent finds ground to stand on
constexpr float reachOfTarget = 3;
constexpr float rounding = 0.01f; // metres; a point that is nearer than this is reached

static Vec3 Approach(Vec3 from, Vec3 to, float step) {
	const Vec3 way = to - from;
	return way.Length() <= step ? to : from + way.Normalized() * step;
}

static void PutAt(Walker& walker, Vec3 position) {
	const Ref<SceneObject> object = walker.agent->Object();
	object->SetPosition(position);
	walker.shown = object->Position();
}

// Moves the object to the agent's spot. At a step, or after an obstacle was put on the agent, the object
// follows smoothly.
static void Show(Walker& walker, float seconds) {
	const Vec3 place = walker.terrain.height->PutOnGround(walker.spot.point);
	walker.lag.y = walker.shown.y - place.y;
	walker.lag = Approach(walker.lag, {}, std::max(1.0f, walker.agent->speed) * seconds);
	PutAt(walker, place + walker.lag);
}

// Keeps physics from moving the agent's object, if that has a body. Called in each frame, since the body may be added later.
static void HoldBody(const NavAgent& agent, bool hold) {
	IfThere(agent.Find<RigidBody>())->isWalked = hold;
}

static void StandAt(Walker& walker, Vec3 point) {
	walker.kind = walker.agent->kind;
	walker.terrain = FindTerrain(walker.kind);
	walker.spot = walker.terrain ? walker.terrain.ground->FindNearest(point, reachOfFeet, heightOfFeet) : NavGround::Spot();
	walker.shown = point;
	walker.lag = {};
	walker.target = {}; // it may have belonged to another ground
	walker.needsWay = true;
	if (walker.spot && !walker.agent->isLed)
		PutAt(walker, walker.terrain.height->PutOnGround(walker.spot.point));
}

// Notices when other code has moved the object or changed the agent's kind.
static void Follow(Walker& walker) {
	constexpr float rounding = 1e-3f; // metres; positions of objects below others aren't exact
	const Vec3 position = walker.agent->Object()->Position();
	if (Distance(position, walker.shown) > rounding || walker.kind != walker.agent->kind)
		StandAt(walker, position);
}

// ---- ways

static void TurnAtCorner(Walker& walker) {
	walker.lengthBehind -= LevelDistance(walker.way[walker.next], walker.way[walker.next + 1]);
	walker.next++;
}

static float LengthOfWay(const Walker& walker) {
	return walker.way.empty() ? 0 : LevelDistance(walker.spot.point, walker.way[walker.next]) + walker.lengthBehind;
}

// Returns the seconds in which the agent turns on the spot before it sets out.
static float TimeToTurn(const Walker& walker) {
	if (!walker.agent->turnsFirst || walker.agent->turningSpeed <= 0 || walker.way.empty())
		return 0;
	const Vec3 forward = Level(walker.agent->Object()->Rotation().Forward()).Normalized();
	const Vec3 heading = Level(walker.way[walker.next] - walker.spot.point).Normalized();
	return std::acos(std::clamp(Dot(forward, heading), -1.0f, 1.0f)) / degree / walker.agent->turningSpeed;
}

static void FindWay(Walker& walker) {
	walker.needsWay = false;
	walker.way.clear();
	if (!walker.hasTarget || !walker.spot)
		return;
	if (!walker.target || !walker.terrain.ground->Exists(walker.target))
		walker.target = walker.terrain.ground->FindNearest(walker.wish, reachOfTarget, reachOfTarget);
	if (!walker.target)
		return;
	walker.way = walker.terrain.ground->FindWay(walker.spot, walker.target, walker.isWhole);
	walker.next = 0;
	walker.lengthBehind = 0;
	for (std::size_t i = 1; i < walker.way.size(); i++)
		walker.lengthBehind += LevelDistance(walker.way[i - 1], walker.way[i]);
	if (walker.way.size() > 1)
		TurnAtCorner(walker); // the first corner is where it stands
	walker.shortest = std::max(walker.shortest, LengthOfWay(walker)); // a new way is no progress by itself
}

void ReactToNewGround(Vec3 low, Vec3 high) {
	constexpr float reachOfFreed = 6;
	for (const std::unique_ptr<Walker>& walker : walkers) {
		walker->terrain = FindTerrain(walker->kind);
		if (!walker->terrain) {
			walker->spot = walker->target = {};
			continue;
		}
		if (!walker->spot) {
			StandAt(*walker, walker->agent->Object()->Position());
			continue;
		}
		if (!walker->terrain.ground->Exists(walker->spot)) {
			const Vec3 before = walker->spot.point;
			walker->spot = walker->terrain.ground->FindNearest(before, reachOfFreed, heightOfFeet);
			if (walker->spot)
				walker->lag += Level(before - walker->spot.point);
			walker->needsWay = true;
		}
		if (walker->hasTarget && !walker->needsWay) {
			walker->needsWay = !walker->isWhole || !walker->terrain.ground->Exists(walker->target);
			Vec3 from = walker->spot.point;
			for (std::size_t i = walker->next; i < walker->way.size() && !walker->needsWay; from = walker->way[i++]) {
				const Vec3 to = walker->way[i];
				walker->needsWay = std::max(from.x, to.x) > low.x && std::min(from.x, to.x) < high.x && std::max(from.z, to.z) > low.z && std::min(from.z, to.z) < high.z;
			}
		}
	}
}

// ---- walking

// Returns the highest speed at which the agent still comes to rest at its destination.
static float WantedSpeed(const Walker& walker) {
	const NavAgent& agent = *walker.agent;
	if (!walker.hasTarget || agent.isStopped || walker.way.empty())
		return 0;
	const float length = LengthOfWay(walker), stop = walker.isWhole ? agent.stoppingDistance : 0;
	if (length <= stop + rounding)
		return 0;
	return std::min(agent.speed, std::sqrt(2 * std::max(1.0f, agent.acceleration) * (length - stop / 2)));
}

static float BodyRadius(const Walker& walker) {
	constexpr float shareOfBody = 0.9f; // people in a crowd may touch
	return shareOfBody * (walker.agent->girth > 0 ? walker.agent->girth : walker.terrain.ground->kind.radius);
}

// Returns the wanted velocity, changed so that the agent doesn't run into others.
static Vec3 Avoid(const Walker& walker, Vec3 wanted, const std::vector<Walker*>& byX, std::size_t place) {
	constexpr float foresight = 1.2f, closeToEnd = 0.6f; // seconds; metres
	constexpr int mostNeighbours = 6;
	constexpr float timesApart = 4; // metres a second at which overlapping agents move apart, for each metre of their overlap
	if (!walker.agent->avoidsOthers || walker.pushing > 0 || LengthOfWay(walker) < closeToEnd)
		return wanted;

	struct Neighbour { float distance; const Walker* walker; };
	Neighbour neighbours[mostNeighbours];
	int count = 0;
	Vec3 apart; // away from agents that it overlaps
	const float radius = BodyRadius(walker);
	const float farthest = 2 * radius + 2 * foresight * wanted.Length();
	const auto look = [&](const Walker& other, float side) { // side: where the agent goes if both stand at one point; 1: to its right, -1: to its left
		const float offX = other.spot.point.x - walker.spot.point.x, offZ = other.spot.point.z - walker.spot.point.z;
		if (std::abs(offX) > farthest)
			return false;
		if (std::abs(offZ) > farthest)
			return true;
		const float otherRadius = BodyRadius(other);
		const float distance = std::sqrt(offX * offX + offZ * offZ) - radius - otherRadius;
		const float reach = foresight * (wanted.Length() + other.velocity.Length());
		if (distance > reach || std::abs(other.spot.point.y - walker.spot.point.y) > 1.5f)
			return true;
		if (offX * wanted.x + offZ * wanted.z < 0 && distance > 0) // behind
			return true;
		if (LevelDistance(other.spot.point, walker.way.back()) < radius + otherRadius && other.velocity == Vec3()) // the other agent stands at this one's destination
			return true;
		const bool isAtOnePoint = offX == 0 && offZ == 0;
		if (distance < 0)
			apart += (isAtOnePoint ? Vec3{-wanted.z, 0, wanted.x} * side : Vec3{-offX, 0, -offZ}).Normalized() * -distance;
		int at = count < mostNeighbours ? count++ : mostNeighbours;
		for (; at > 0 && neighbours[at - 1].distance > distance; at--)
			if (at < mostNeighbours)
				neighbours[at] = neighbours[at - 1];
		if (at < mostNeighbours)
			neighbours[at] = {distance, &other};
		return true;
	};
	for (std::size_t i = place; i-- > 0 && look(*byX[i], -1);) {}
	for (std::size_t i = place + 1; i < byX.size() && look(*byX[i], 1); i++) {}
	if (count == 0)
		return wanted;

	static const std::unique_ptr<dtObstacleAvoidanceQuery, void (*)(dtObstacleAvoidanceQuery*)> query = [] {
		std::unique_ptr<dtObstacleAvoidanceQuery, void (*)(dtObstacleAvoidanceQuery*)> made(dtAllocObstacleAvoidanceQuery(), dtFreeObstacleAvoidanceQuery);
		made->init(mostNeighbours, 1);
		return made;
	}();
	query->reset();
	for (int i = 0; i < count; i++) {
		const Walker& other = *neighbours[i].walker;
		query->addCircle(&other.spot.point.x, BodyRadius(other), &other.velocity.x, &other.velocity.x);
	}
	const dtObstacleAvoidanceParams weights{.velBias = 0.5f, .weightDesVel = 2, .weightCurVel = 0.75f, .weightSide = 0.75f, .weightToi = 2.5f, .horizTime = 2 * foresight,
		.gridSize = 33, .adaptiveDivs = 7, .adaptiveRings = 2, .adaptiveDepth = 2};
	Vec3 chosen = wanted;
	query->sampleVelocityAdaptive(&walker.spot.point.x, radius, wanted.Length(), &walker.velocity.x, &wanted.x, &chosen.x, &weights);
	return Level(chosen) + apart.Normalized() * std::min(apart.Length() * timesApart, wanted.Length());
}

// Moves the agent `length` metres along its way, exactly through the corners.
static void WalkWay(Walker& walker, float length) {
	while (length > 0) {
		const Vec3 corner = walker.way[walker.next];
		const float distance = LevelDistance(walker.spot.point, corner);
		if (distance > length) {
			walker.spot = walker.terrain.ground->Move(walker.spot, walker.spot.point + Level(corner - walker.spot.point) * (length / distance));
			return;
		}
		walker.spot = walker.terrain.ground->Move(walker.spot, corner);
		length -= distance;
		if (walker.next + 1 == walker.way.size())
			return;
		TurnAtCorner(walker);
	}
}

// Decides how an agent that has left its way goes on: past the next corner if it can see the one behind it, or with a new way if it can't
// even see the next one.
static void LookAhead(Walker& walker) {
	walker.sinceLook = 0;
	if (walker.next + 1 < walker.way.size() && walker.terrain.ground->CanSee(walker.spot, walker.way[walker.next + 1]))
		TurnAtCorner(walker);
	else if (!walker.terrain.ground->CanSee(walker.spot, walker.way[walker.next]))
		walker.needsWay = true;
}

static void Walk(Walker& walker, Vec3 wanted, float seconds) {
	constexpr float timeBetweenLooks = 0.25f;
	const bool isFree = walker.nextVelocity == wanted;
	const float change = std::max(1.0f, walker.agent->acceleration) * seconds;
	if (isFree && walker.isAvoiding) {
		LookAhead(walker);
		walker.isAvoiding = false;
	}
	if (isFree) {
		const float speed = std::min(wanted.Length(), walker.velocity.Length() + change);
		walker.velocity = wanted.Normalized() * speed;
		WalkWay(walker, speed * seconds);
	} else {
		walker.isAvoiding = true;
		walker.velocity = Approach(walker.velocity, walker.nextVelocity, change);
		walker.spot = walker.terrain.ground->Move(walker.spot, walker.spot.point + walker.velocity * seconds);
		walker.sinceLook += seconds;
		if (walker.sinceLook > timeBetweenLooks)
			LookAhead(walker);
	}
}

// Lets an agent push through others when it hasn't come nearer to its destination for a while.
static void CheckProgress(Walker& walker, float seconds) {
	constexpr float shortest = 0.7f, progress = 0.1f, timeToPush = 1.5f;
	const float patience = std::max(shortest, 2 * BodyRadius(walker) / walker.agent->speed); // seconds; enough to get around a body of its size
	walker.pushing = std::max(0.0f, walker.pushing - seconds);
	const float length = LengthOfWay(walker);
	walker.sinceProgress += seconds;
	if (length < walker.shortest - progress * std::min(1.0f, walker.agent->speed)) {
		walker.shortest = length;
		walker.sinceProgress = 0;
	} else if (walker.sinceProgress > patience) {
		walker.sinceProgress = 0;
		walker.pushing = timeToPush;
		walker.needsWay = true;
	}
}

// Returns the share of its speed with which an agent may walk. One that turns first is slow until it faces its way.
static float ShareOfSpeed(const Walker& walker) {
	constexpr float widest = 0.5f, least = 0.1f; // the cosine of the angle at which it sets out, and its share of speed then
	if (!walker.agent->turnsFirst || walker.agent->turningSpeed <= 0)
		return 1;
	const Vec3 forward = Level(walker.agent->Object()->Rotation().Forward()).Normalized();
	return Clamp01((Dot(forward, walker.heading) - widest) / (1 - widest) + least);
}

// Turns the agent to where it walks. It eases there, since its velocity changes to and fro while it passes others.
static void Turn(Walker& walker, float seconds) {
	constexpr float slowest = 0.1f, ease = 0.25f; // metres a second; share of the remaining turn, in 1/30 s
	const float speed = walker.agent->turningSpeed;
	const Vec3 way = walker.velocity.Length() < slowest ? walker.heading : walker.velocity;
	if (speed <= 0 || way.Length() < slowest)
		return;
	const Ref<SceneObject> object = walker.agent->Object();
	const Vec3 forward = object->Rotation().Forward();
	const float now = std::atan2(forward.x, forward.z);
	const float turn = std::remainder(std::atan2(way.x, way.z) - now, 2 * std::numbers::pi_v<float>);
	if (std::abs(turn) < 1e-4f)
		return;
	const float most = speed * seconds * degree;
	const float angle = now + std::clamp(turn * ShareInFrame(ease), -most, most);
	object->SetRotation(Quat::Facing({std::sin(angle), 0, std::cos(angle)}));
}

static void StepAside(Walker& walker, float seconds) {
	walker.steppingAside -= seconds;
	walker.velocity = walker.steppingAside > 0 ? walker.aside : Vec3();
	walker.spot = walker.terrain.ground->Move(walker.spot, walker.spot.point + walker.velocity * seconds);
	walker.needsWay = true;
}

static void Step(const std::vector<Walker*>& byX, float seconds) {
	std::vector<Vec3> wanted(byX.size());
	for (std::size_t i = 0; i < byX.size(); i++) {
		Walker& walker = *byX[i];
		while (walker.next + 1 < walker.way.size() && LevelDistance(walker.spot.point, walker.way[walker.next]) < rounding)
			TurnAtCorner(walker);
		walker.heading = {};
		if (const float speed = WantedSpeed(walker); speed > 0) {
			wanted[i] = Level(walker.way[walker.next] - walker.spot.point).Normalized() * speed;
			walker.nextVelocity = Avoid(walker, wanted[i], byX, i);
			walker.heading = walker.nextVelocity.Normalized();
			const float share = ShareOfSpeed(walker);
			wanted[i] = wanted[i] * share;
			walker.nextVelocity = walker.nextVelocity * share;
		}
	}
	for (std::size_t i = 0; i < byX.size(); i++) {
		Walker& walker = *byX[i];
		if (walker.steppingAside > 0) {
			StepAside(walker, seconds);
		} else if (wanted[i] == Vec3()) {
			walker.velocity = {};
			if (WantedSpeed(walker) > 0) // it wants to walk, but turns first or is held up by others
				CheckProgress(walker, seconds);
		} else {
			Walk(walker, wanted[i], seconds);
			CheckProgress(walker, seconds);
		}
	}
}

void MoveWalkers(float seconds) {
	constexpr float longestStep = 0.05f;
	constexpr int mostNewWays = 16; // found in one frame; other agents keep their old way until a later one
	int newWays = 0;
	std::vector<Walker*> byX;
	for (const std::unique_ptr<Walker>& walker : walkers) {
		Follow(*walker);
		HoldBody(*walker->agent, bool(walker->spot));
		if (walker->needsWay && newWays < mostNewWays) {
			newWays += walker->hasTarget;
			FindWay(*walker);
		}
		if (walker->spot)
			byX.push_back(walker.get());
	}
	if (seconds <= 0)
		return;
	std::stable_sort(byX.begin(), byX.end(), [](const Walker* a, const Walker* b) { return a->spot.point.x < b->spot.point.x; });

	const int steps = int(std::ceil(seconds / longestStep));
	for (int i = 0; i < steps; i++)
		Step(byX, seconds / float(steps));
	for (Walker* walker : byX)
		if (!walker->agent->isLed && (walker->velocity != Vec3() || walker->lag != Vec3() || walker->heading != Vec3())) {
			Show(*walker, seconds);
			if (walker->steppingAside <= 0)
				Turn(*walker, seconds);
		}
}

// ---- the agent

void NavAgent::OnEnabled() {
	walkers.push_back(std::make_unique<Walker>());
	walker = walkers.back().get();
	walker->agent = this;
	StandAt(*walker, Object()->Position());
	HoldBody(*this, bool(walker->spot));
}

void NavAgent::OnDisabled() {
	std::erase_if(walkers, [this](const std::unique_ptr<Walker>& other) { return other.get() == walker; });
	walker = nullptr;
	HoldBody(*this, false);
}

bool NavAgent::GoTo(Vec3 point) {
	if (!walker)
		return false;
	RequireTerrain(kind);
	Follow(*walker);
	if (walker->hasTarget && walker->wish == point)
		return true;
	if (!walker->terrain)
		return false;
	const NavGround::Spot target = walker->terrain.ground->FindNearest(point, reachOfTarget, reachOfTarget);
	if (!target)
		return false;
	walker->hasTarget = true;
	walker->wish = point;
	walker->target = target;
	walker->shortest = 0;
	::FindWay(*walker);
	walker->sinceProgress = -TimeToTurn(*walker);
	return true;
}

void NavAgent::Forget() {
	if (walker) {
		walker->hasTarget = false;
		walker->way.clear();
	}
}

bool NavAgent::HasDestination() const { return walker && walker->hasTarget; }
Vec3 NavAgent::Destination() const { return HasDestination() ? walker->wish : Object()->Position(); }
bool NavAgent::IsPathPending() const { return HasDestination() && (walker->way.empty() || walker->needsWay); }
bool NavAgent::IsPathPartial() const { return HasDestination() && !walker->way.empty() && !walker->isWhole; }

float NavAgent::RemainingDistance() const {
	if (!HasDestination())
		return 0;
	if (walker->way.empty())
		return Distance(Object()->Position(), walker->wish);
	return LengthOfWay(*walker) + walker->lag.Length() + (walker->isWhole ? 0 : Distance(walker->way.back(), walker->target.point));
}

bool NavAgent::HasArrived() const {
	return HasDestination() && !IsPathPending() && walker->isWhole && RemainingDistance() <= stoppingDistance + rounding;
}

Vec3 NavAgent::Velocity() const { return walker ? walker->velocity : Vec3(); }

void NavAgent::StepAside(Vec3 velocity) {
	constexpr float seconds = 0.5f;
	if (walker && !isLed) {
		walker->aside = Level(velocity);
		walker->steppingAside = seconds;
	}
}

bool NavAgent::IsOnMesh() const {
	if (!walker)
		return false;
	RequireTerrain(kind);
	Follow(*walker);
	return bool(walker->spot);
}

bool NavAgent::Teleport(Vec3 point) {
	Object()->SetPosition(point);
	return IsOnMesh();
}

std::vector<Ref<NavAgent>> FindAgents(Vec3 centre, float radius) {
	std::vector<Ref<NavAgent>> found;
	for (const std::unique_ptr<Walker>& walker : walkers)
		if (Distance(walker->agent->Object()->Position(), centre) <= radius)
			found.push_back(walker->agent);
	return found;
}
