#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

#include <memory>

class ParticleCloud;

// Draws a light edge around the models of its object and of all objects below it. It is on while the game marks the object, such as in a
// lesson, and while the player looks at the object.
class Outline : public Behaviour {
public:
	enum class Reason { Marked, LookedAt };

	Colour FIELD(colour){1, 0.953f, 0.627f};
	float FIELD(width) = 3; // pixels on a screen that is 720 pixels high
	void OnEnabled() override;
	void OnDisabled() override;
	void Switch(Reason reason, bool on);

private:
	bool isMarked = false, isLookedAt = false;
};
// Switches the object's outline on or off for this reason. Does nothing if there is no object.
void Highlight(Ref<SceneObject> object, bool on, Outline::Reason reason = Outline::Reason::Marked);
bool IsHighlighted(const SceneObject& object);

// Turns its object to the camera every frame, but keeps it upright.
class Billboard : public Behaviour {
public:
	void OnEnabled() override;
	void OnDisabled() override;
};

// A line of arrows on the ground that move from the first point to the last, such as a lesson's guide line.
class LineDrawer : public Behaviour {
public:
	float FIELD(width) = 0.4f;
	float FIELD(arrow) = 0.35f; // metres; length of an arrow, and of the gap behind it
	float FIELD(speed) = 0;     // metres a second towards the last point
	Colour FIELD(colour);
	std::vector<Vec3> points;
	void OnEnabled() override;
	void OnDisabled() override;
};

// Hears where particles hit something solid. The listeners on the particles' object and on the object that was hit are called.
class ParticleListener {
public:
	virtual ~ParticleListener() = default;
	virtual void OnParticlesHit(Ref<SceneObject> hit, const std::vector<Vec3>& points) = 0;
};

// Sends out many small pieces, such as dust, feathers, water or confetti. Each piece shows a tinted model of content/models.
class Particles : public Behaviour {
public:
	ModelName FIELD(model);
	bool FIELD(playsAtStart) = false;
	bool FIELD(loops) = false;
	float FIELD(seconds) = 1;     // how long pieces are sent; with `loops`, the length of one loop
	float FIELD(rate) = 20;       // pieces a second
	int FIELD(burst) = 0;         // pieces sent at once at the start, also of each loop
	float FIELD(life) = 1;        // seconds until a piece vanishes
	float FIELD(speed) = 1;       // metres a second, along the object's z
	float FIELD(spread) = 30;     // largest angle to the object's z, in degrees
	float FIELD(gravity) = 1;     // as a multiple of the world's gravity
	float FIELD(size) = 1;
	float FIELD(endSize) = 0;
	float FIELD(spin) = 0;        // degrees a second
	Vec3 FIELD(area);             // metres; size of the box around the object in which pieces start
	std::vector<Colour> FIELD(colours); // each piece gets one at random
	bool FIELD(hitsThings) = false;  // pieces vanish where they hit something solid, and listeners hear of it
	bool FIELD(staysInWorld) = true; // pieces don't follow the moving object

	void Play();    // does nothing while pieces are being sent
	void Restart();
	void Stop();    // sends no more pieces; those in the air fly on
	void Clear();
	void Burst(int count);
	bool IsPlaying() const; // also true while the last pieces are in the air
	void OnEnabled() override;
	void OnDisabled() override;

private:
	ParticleCloud& Cloud();
	std::shared_ptr<ParticleCloud> cloud;
};
