/*
 * Leads a guest through paying, swimming, resting and leaving. The queue hands over the path in
 * UpdateEnqueueCustomerTarget(), and Swim() reads it after the payment, so it must be set by then.
 */
#include "game/roadside/pool/PoolCustomer.h"

#include "engine/audio/Sound.h"
#include "engine/core/Random.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/roadside/pool/PoolManager.h"

REGISTER(PoolCustomer)

static constexpr float payingSeconds = 2;
static constexpr float swimming = 0.7f; // share of the stay in the water; the guest spends the rest beside the pool
static constexpr float shortestRest = 3, longestRest = 5;
enum { swims = 2, floats }; // states in the guest's animator

void PoolCustomer::UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) {
	queueIndex = place;
	customerPath = point;
}

Routine PoolCustomer::Swim() {
	Await(GoTo(PoolManager::instance->counterPoint));
	SettleAt(PoolManager::instance->counterPoint);
	Await(Seconds(payingSeconds));
	Pay(fee);

	const std::vector<Ref<SceneObject>> points = customerPath->Child("poolInnerPoints")->Children();
	Await(GoTo(points[0]));
	PlaySoundAt("splash", Object()->Position());
	const float stay = RandomFloat(shortestStay, longestStay);
	const double begin = GameTime();
	// A stay of 60 seconds gives 42 for swimming, checked only between rounds, so the last one may
	// run over. The index starts at 1, so the path needs at least two inner points.
	for (std::size_t next = 1; GameTime() < begin + stay * swimming; next = (next + 1) % points.size()) {
		Find<SoundSource>()->Play();
		Await(GoTo(points[next], swims));
		Find<SoundSource>()->Stop();
		anim->Set(walking, floats);
		Await(Seconds(RandomFloat(shortestRest, longestRest)));
	}

	const Ref<SceneObject> spot = customerPath->Child("poolOuterPoints")->Child(0);
	Await(GoTo(spot));
	SettleAt(spot);
	// Counts from the dive, so a swim that ran over shortens the rest, not the next guest's turn.
	Await(Until([begin, stay] { return GameTime() >= begin + stay; }));
	queue->Release(Object());
	Leave();
}
