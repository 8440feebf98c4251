#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

#include <memory>

class ParticleCloud;

// A light edge around everything that its object and the objects below it show.
class Outline : public Behaviour {
public:
	Colour FIELD(colour){1, 0.953f, 0.627f};
	float FIELD(width) = 3; // pixels at a height of 720
	void OnEnabled() override;
	void OnDisabled() override;
};
// Switches the object's outline, adding one when there is none. Harmless on none.
void Highlight(Ref<SceneObject> object, bool on);
bool IsHighlighted(const SceneObject& object);

// Turns its object to the camera every frame.
class Billboard : public Behaviour {
public:
	bool FIELD(isUpright) = true;
	void OnEnabled() override;
	void OnDisabled() override;
};

// A row of arrows that wander through points of the world: the tutorial's guide line.
class LineDrawer : public Behaviour {
public:
	float FIELD(width) = 0.4f;
	float FIELD(arrow) = 0.35f; // its length, and that of a gap
	float FIELD(speed) = 0;     // metres a second towards the end
	Colour FIELD(colour);
	std::vector<Vec3> points;
	void OnEnabled() override;
	void OnDisabled() override;
};

// Told where particles hit something solid: their own object's listeners, and those of what was hit.
class ParticleListener {
public:
	virtual ~ParticleListener() = default;
	virtual void OnParticlesHit(Ref<SceneObject> hit, const std::vector<Vec3>& points) = 0;
};

// Many small pieces: dust, feathers, water, confetti. They are models of content/models, tinted.
class Particles : public Behaviour {
public:
	ModelName FIELD(model);
	bool FIELD(playsAtStart) = false;
	bool FIELD(loops) = false;
	float FIELD(seconds) = 1;     // how long it sends
	float FIELD(rate) = 20;       // pieces a second
	int FIELD(burst) = 0;         // pieces at its start
	float FIELD(life) = 1;
	float FIELD(speed) = 1;       // along the object's z
	float FIELD(spread) = 30;     // degrees
	float FIELD(gravity) = 1;     // times the world's
	float FIELD(size) = 1;
	float FIELD(endSize) = 0;
	float FIELD(spin) = 0;        // degrees a second
	Vec3 FIELD(area);             // where they begin, around the object
	std::vector<Colour> FIELD(colours); // drawn by chance
	bool FIELD(hitsThings) = false;
	bool FIELD(staysInWorld) = true; // pieces don't follow the moving object

	void Play();    // goes on when it plays already
	void Restart();
	void Stop();    // sends no more; those on their way go on
	void Clear();
	void Burst(int count);
	bool IsPlaying() const; // also while pieces are on their way
	void OnEnabled() override;
	void OnDisabled() override;

private:
	ParticleCloud& Cloud();
	std::shared_ptr<ParticleCloud> cloud;
};
