/*
 * Simulates and draws small pieces that a Particles behaviour sends out. The behaviour makes its
 * ParticleCloud at first use and steps it in each ToCamera step while it is sending or pieces are
 * flying. A step sends what is due, then ages, moves and removes pieces, hands the rest to
 * ShowPieces() and last tells listeners about hits. Positions are in the world or in the object's
 * space, depending on `staysInWorld`, and Send(), Hit() and Show() must agree on that.
 */
#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/render/Frame.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

REGISTER(Particles)

// Sends out, moves and draws the pieces of one Particles behaviour.
class ParticleCloud {
public:
	explicit ParticleCloud(Particles& particles) : particles(particles) {}

	bool isSending = false;
	float time = 0;     // seconds since sending began; back to 0 at each loop
	float unsent = 0;   // pieces that are due but not sent yet, less than one

	bool IsEmpty() const { return flying.empty(); }
	void Clear() { flying.clear(); }
	void Begin();
	void Send(int count);
	void Step(float seconds);

private:
	struct Flying {
		Vec3 position, velocity; // in the world or, without `staysInWorld`, in the object's own space
		Vec3 turn, spin;         // degrees, and degrees a second
		Colour colour;
		float age = 0;
	};
	using Hits = std::map<Ref<SceneObject>, std::vector<Vec3>>;

	bool Hit(const Flying& piece, Vec3 way, Hits& hits) const;
	void Tell(const Hits& hits) const;
	void Show();

	Particles& particles;
	std::vector<Flying> flying;
	// Filled anew by each Show(); as a member, it keeps its memory between frames.
	std::vector<Piece> shown;
};

void ParticleCloud::Begin() {
	isSending = true;
	time = unsent = 0;
	Send(particles.burst);
}

void ParticleCloud::Send(int count) {
	// In the object's own space the pieces start from an unchanged Pose, since Show() applies the
	// object's pose later. Applying it here too would count it twice.
	const Pose place = particles.staysInWorld ? particles.Object()->WorldPose() : Pose();
	for (int i = 0; i < count; i++) {
		Flying piece;
		const Vec3 area = particles.area;
		// `area` is the full size: 2 along x gives starts from -1 to 1.
		const Vec3 start{RandomFloat(-area.x, area.x) / 2, RandomFloat(-area.y, area.y) / 2, RandomFloat(-area.z, area.z) / 2};
		piece.position = place.position + place.rotation * (start * place.scale);
		// The root spreads the pieces evenly over the cone. With a spread of 20, a random 0.25
		// gives a lean of 10: a quarter of the pieces lies within half the angle, which is about a
		// quarter of the area. Without it they would crowd in the middle.
		const float lean = particles.spread * std::sqrt(RandomFloat(0, 1)), around = RandomFloat(0, 2 * std::numbers::pi_v<float>);
		const Quat direction = Quat::FromAngles({lean * std::sin(around), lean * std::cos(around), 0});
		piece.velocity = place.rotation * (direction * Vec3{0, 0, particles.speed * RandomFloat(0.8f, 1.2f)});
		if (particles.spin != 0) {
			piece.turn = {RandomFloat(0, 360), RandomFloat(0, 360), RandomFloat(0, 360)};
			piece.spin = RandomInSphere() * particles.spin;
		} else if (const Ref<Camera> eye = Camera::Current()) {
			piece.turn.y = eye->Object()->Rotation().ToAngles().y; // so that flat pieces such as hearts aren't seen from their edge
		}
		if (!particles.colours.empty())
			piece.colour = particles.colours[std::size_t(RandomInt(0, int(particles.colours.size())))];
		flying.push_back(piece);
	}
}

void ParticleCloud::Step(float seconds) {
	if (isSending) {
		// Without a loop, only the part of the frame before the end counts: with 1 second in all,
		// 0.95 gone and a step of 0.1, it sends for 0.05.
		const float sending = particles.loops ? seconds : std::clamp(particles.seconds - time, 0.f, seconds);
		time += seconds;
		unsent += sending * particles.rate;
		Send(int(unsent));
		// Keeps the fraction, so that the rate holds at any frame rate. At 50 a second, a step of
		// 0.03 makes 1.5: one piece goes now and 0.5 waits, so the next such step sends two.
		unsent -= std::floor(unsent);
		if (time >= particles.seconds) {
			if (particles.loops) {
				time = 0;
				Send(particles.burst);
			} else {
				isSending = false;
			}
		}
	}

	// Hits are collected here and told after the loop, because a listener may call Clear() or
	// Burst() on these particles, which would change `flying` while it is being walked through.
	Hits hits;
	const float fall = worldGravity * particles.gravity;
	for (std::size_t i = 0; i < flying.size();) {
		Flying& piece = flying[i];
		piece.age += seconds;
		piece.velocity.y -= fall * seconds;
		const Vec3 way = piece.velocity * seconds;
		// Age is checked first, so a piece at the end of its life casts no ray and reports no hit.
		if (piece.age >= particles.life || (particles.hitsThings && Hit(piece, way, hits))) {
			// The last piece fills the gap, and `i` stays so that this piece gets its step too.
			// The order of the pieces isn't kept.
			piece = flying.back();
			flying.pop_back();
			continue;
		}
		piece.position += way;
		piece.turn += piece.spin * seconds;
		i++;
	}
	Show();
	Tell(hits);
}

// Returns whether the piece hits something on this way. It passes through its own object and the objects above that.
bool ParticleCloud::Hit(const Flying& piece, Vec3 way, Hits& hits) const {
	Vec3 from = piece.position;
	// Rays are cast in the world, so a piece in the object's space has its start and its way
	// converted; the way isn't moved by the position, since it is a difference.
	if (!particles.staysInWorld) {
		const Pose place = particles.Object()->WorldPose();
		from = place.position + place.rotation * (from * place.scale);
		way = place.rotation * (way * place.scale);
	}
	const RayHit hit = CastRay(from, way.Normalized(), way.Length(), allLayers, Triggers::Ignore);
	if (!hit || particles.Object()->IsBelow(*hit.object))
		return false;
	hits[hit.object].push_back(hit.point);
	return true;
}

void ParticleCloud::Tell(const Hits& hits) const {
	// Listeners on the particles' own object hear of a hit first, then those on the object that
	// was hit. Each call gets all points of one object in this step.
	for (const auto& [object, points] : hits)
		for (const Ref<SceneObject>& told : {particles.Object(), object})
			for (const Ref<ParticleListener>& listener : told ? told->FindAll<ParticleListener>() : std::vector<Ref<ParticleListener>>())
				particles.Try("OnParticlesHit", [&] { listener->OnParticlesHit(object, points); });
}

void ParticleCloud::Show() {
	if (flying.empty())
		return;
	const Pose place = particles.staysInWorld ? Pose() : particles.Object()->WorldPose();
	shown.clear();
	for (const Flying& piece : flying) {
		// The share of its life that has passed. With life 2, size 0.2 and endSize 0.6, a piece of
		// age 0.5 has 0.25 behind it and is drawn at 0.3.
		const float age = piece.age / particles.life;
		shown.push_back({place.position + place.rotation * (piece.position * place.scale), place.rotation * Quat::FromAngles(piece.turn),
			particles.size + (particles.endSize - particles.size) * age, piece.colour});
	}
	ShowPieces(particles.model.name, shown);
}

// ---- the behaviour

ParticleCloud& Particles::Cloud() {
	if (!cloud)
		cloud = std::make_shared<ParticleCloud>(*this);
	return *cloud;
}

void Particles::Play() {
	// Does nothing while sending goes on; Restart() is the one that begins afresh.
	if (!Cloud().isSending)
		cloud->Begin();
}

void Particles::Restart() {
	Clear();
	Cloud().Begin();
}

// Pieces in the air fly on after this, and IsPlaying() stays true until the last is gone.
void Particles::Stop() { Cloud().isSending = false; }
void Particles::Clear() { Cloud().Clear(); }
void Particles::Burst(int count) { Cloud().Send(count); }
// Asks `cloud` directly, since Cloud() would create one and can't be called in a const method.
bool Particles::IsPlaying() const { return cloud && (cloud->isSending || !cloud->IsEmpty()); }

void Particles::OnEnabled() {
	if (playsAtStart)
		Play();
	AddAnimationStep(AnimationOrder::ToCamera, this, [](Behaviour& behaviour) {
		const std::shared_ptr<ParticleCloud> cloud = static_cast<Particles&>(behaviour).cloud;
		if (cloud && static_cast<Particles&>(behaviour).IsPlaying())
			cloud->Step(FrameTime());
	});
}

void Particles::OnDisabled() {
	RemoveAnimationStep(AnimationOrder::ToCamera, *this);
	// Clears the pieces as well, so that none reappear in mid-air when the behaviour is enabled
	// again.
	Stop();
	Clear();
}
