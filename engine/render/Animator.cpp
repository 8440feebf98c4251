#include "engine/render/Animator.h"

#include "engine/core/Register.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/AnimatorGraph.h"
#include "engine/render/WidgetMotion.h"
#include "engine/render/model/ClipMixer.h"
#include "engine/ui/Widgets.h"

#include <algorithm>
#include <cmath>
#include <set>

REGISTER(Animator)

// The running state of one animator. Parameters may be set before it is first enabled.
class AnimatorLife {
public:
	explicit AnimatorLife(Animator& animator) : animator(animator) {}

	std::map<std::string, float> parameters;
	std::set<std::string> triggers; // parameters that go back to 0 once a state has used them
	std::map<std::string, std::string> replaced; // the clip to play in place of another
	const AnimatorState* state = nullptr;
	bool isBegun = false;

	void Begin();
	void Enter(const AnimatorState* next, float fadeSeconds);
	void Play(const std::string& name, float fadeSeconds);
	void Step(float seconds, float realSeconds);
	bool IsOver() const { return isWidget ? motion.IsOver() : clips.IsOver(); }
	std::vector<std::string> TakeEvents() { return clips.TakeEvents(); }

private:
	Animator& animator;
	std::shared_ptr<const AnimatorGraph> graph;
	bool isWidget = false;
	const AnimatorState* cause = nullptr; // the state whose `when` was the last to hold
	bool isTriggered = false;             // a trigger or Play() started the state, so that its clip plays to its end
	ClipMixer clips;
	MotionPlayer motion;
	Vec3 lastPosition;

	bool Holds(const AnimatorCondition& condition) const;
	bool AsksForTrigger(const AnimatorCondition& condition) const;
	bool UseTriggers(const AnimatorCondition& condition); // returns whether there was one
	void ChangeState();
	const AnimatorState* FindNext() const;
	void TakePace(float seconds);
	float FeetFactor() const;
};

// ---- states

bool AnimatorLife::Holds(const AnimatorCondition& condition) const {
	return std::ranges::all_of(condition.terms, [&](const AnimatorCondition::Term& term) {
		const float value = animator.Get(term.parameter);
		return term.comparison == "=" ? value == term.value : term.comparison == "!=" ? value != term.value
			: term.comparison == "<" ? value < term.value : value > term.value;
	});
}

bool AnimatorLife::AsksForTrigger(const AnimatorCondition& condition) const {
	return std::ranges::any_of(condition.terms, [&](const AnimatorCondition::Term& term) { return triggers.contains(term.parameter); });
}

bool AnimatorLife::UseTriggers(const AnimatorCondition& condition) {
	const bool wantsTrigger = AsksForTrigger(condition);
	for (const AnimatorCondition::Term& term : condition.terms)
		if (triggers.erase(term.parameter))
			parameters.erase(term.parameter);
	return wantsTrigger;
}

void AnimatorLife::Enter(const AnimatorState* next, float fadeSeconds) {
	state = next;
	if (isWidget)
		return motion.Play(animator.Object(), state ? FindMotion(state->clip) : nullptr);
	if (!state)
		return;
	const auto other = replaced.find(state->clip);
	ClipMixer::Way way{state->once, state->speed < 0, state->until, {}};
	for (const auto& [operation, phase] : state->events)
		way.events.emplace_back(phase, operation);
	clips.Play(*animator.Object(), other == replaced.end() ? state->clip : other->second, fadeSeconds, way);
}

// Enters the first state when the object appears.
void AnimatorLife::Begin() {
	isBegun = true;
	isWidget = bool(animator.Find<Rect>());
	graph = animator.graph.IsEmpty() ? AnimatorGraph::Of(animator.motions) : AnimatorGraph::Named(animator.graph.name);
	lastPosition = animator.Object()->Position();
	cause = nullptr;
	isTriggered = false;
	if (graph->states.empty())
		return;
	parameters.insert(graph->states.front().beginsWith.begin(), graph->states.front().beginsWith.end());
	const bool hasNoFile = animator.graph.IsEmpty();
	const AnimatorState* first = nullptr;
	for (const char* const name : {"always", "Show", "Open"}) // motions that play as soon as the widget appears
		if (!first && hasNoFile)
			first = graph->Find(name);
	for (const AnimatorState& candidate : graph->states)
		if (!first && !candidate.condition.terms.empty() && Holds(candidate.condition))
			first = &candidate;
	cause = first && !first->condition.terms.empty() ? first : nullptr;
	Enter(first ? first : &graph->states.front(), 0);
	if (clips.GoesRound())
		clips.time = RandomFloat(0, clips.Length()); // starts anywhere in the clip, so that animals of one kind don't move in step
	if (hasNoFile && !first)
		state = nullptr; // keeps the widget at the first moment of its motion until a state is played by name
	else if (hasNoFile && cause && cause->condition.terms.front().value == 0)
		motion.GoToEnd(); // if the flag is off from the start, the widget doesn't play its leaving motion
}

void AnimatorLife::Play(const std::string& name, float fadeSeconds) {
	if (!isBegun)
		Begin();
	const AnimatorState* const known = graph->Find(name);
	if (!known && !isWidget) // an unknown state ends a widget's motion, but a model goes on with its clip
		return;
	cause = nullptr;
	isTriggered = true; // plays the state to its end
	Enter(known, fadeSeconds);
}

void AnimatorLife::ChangeState() {
	if (!state)
		return;
	for (const AnimatorChange& change : state->next)
		if (change.condition.terms.empty() ? IsOver() : Holds(change.condition)) {
			isTriggered = UseTriggers(change.condition);
			if (cause && !Holds(cause->condition))
				cause = nullptr; // or FindNext() would return to the first state at once, instead of letting the next clip play
			if (const AnimatorState* const next = graph->Find(change.to))
				Enter(next, change.fade >= 0 ? change.fade : next->fade);
			return;
		}
	const AnimatorState* const next = FindNext();
	if (!next || (next == cause && !AsksForTrigger(next->condition)))
		return;
	isTriggered = UseTriggers(next->condition);
	cause = next;
	Enter(next, next->fade);
}

const AnimatorState* AnimatorLife::FindNext() const {
	const auto holds = [&](const AnimatorState& next) { return !next.condition.terms.empty() && Holds(next.condition); };
	const bool isBusy = isTriggered && !IsOver();
	for (const AnimatorState& next : graph->states)
		if (holds(next) && AsksForTrigger(next.condition) && !(isBusy && &next == cause))
			return &next;
	if (isBusy)
		return nullptr;
	for (const AnimatorState& next : graph->states)
		if (holds(next) && !AsksForTrigger(next.condition))
			return &next;
	// Returns to the first state when the condition that led here no longer holds.
	const AnimatorState& first = graph->states.front();
	return cause && cause != &first && !isTriggered && first.condition.terms.empty() ? &first : nullptr;
}

// ---- moving

void AnimatorLife::TakePace(float seconds) {
	const Vec3 position = animator.Object()->Position(), way = position - lastPosition;
	lastPosition = position;
	if (seconds <= 0)
		return;
	constexpr float smoothing = 8;
	float& pace = parameters["pace"];
	pace += (Vec3{way.x, 0, way.z}.Length() / seconds - pace) * std::min(1.f, seconds * smoothing);
}

// Returns how much faster a walking clip plays, so that its feet don't slide on the ground. Other clips: 1.
float AnimatorLife::FeetFactor() const {
	constexpr float slowest = 0.5f, fastest = 2;
	return clips.Pace() > 0 ? std::clamp(animator.Get("pace") / clips.Pace(), slowest, fastest) : 1;
}

void AnimatorLife::Step(float seconds, float realSeconds) {
	if (!isWidget)
		TakePace(seconds);
	ChangeState();
	const float speed = animator.speed * (state ? std::abs(state->speed) : 0);
	if (isWidget) {
		motion.Move(realSeconds * speed);
	} else {
		clips.Move((animator.usesRealTime ? realSeconds : seconds) * speed * FeetFactor());
		clips.Show();
	}
}

// ---- the animator

AnimatorLife& Animator::Life() const {
	if (!life)
		life = std::make_shared<AnimatorLife>(const_cast<Animator&>(*this));
	return *life;
}

void Animator::Set(const std::string& parameter, float value) {
	Life().parameters[parameter] = value;
	life->triggers.erase(parameter);
}

float Animator::Get(const std::string& parameter) const {
	const auto known = Life().parameters.find(parameter);
	return known == life->parameters.end() ? 0 : known->second;
}

void Animator::Trigger(const std::string& parameter) {
	Set(parameter, 1);
	life->triggers.insert(parameter);
}

void Animator::Play(const std::string& state) { Life().Play(state, 0); }
void Animator::FadeTo(const std::string& state, float seconds) { Life().Play(state, seconds); }
std::string Animator::State() const { return Life().state ? life->state->name : ""; }
bool Animator::IsOver() const { return Life().IsOver(); }

void Animator::ShowNow() {
	if (!Life().isBegun)
		life->Begin();
	life->Step(0, 0);
}

void Animator::ReplaceClip(const std::string& clip, const std::string& newClip) {
	std::string& replacement = Life().replaced[clip];
	if (std::exchange(replacement, newClip) != newClip && life->state && life->state->clip == clip)
		life->Enter(life->state, life->state->fade);
}

void Animator::OnEnabled() {
	if (!Life().isBegun)
		life->Begin();
	AddAnimationStep(AnimationOrder::Movers, this, [](Behaviour& behaviour) {
		Animator& animator = static_cast<Animator&>(behaviour);
		const std::shared_ptr<AnimatorLife> life = animator.life;
		life->Step(FrameTime(), RealFrameTime());
		CallOperations(*animator.Object(), life->TakeEvents());
	});
}

void Animator::OnDisabled() {
	RemoveAnimationStep(AnimationOrder::Movers, *this);
	if (!Object()->IsActiveInScene())
		Life().isBegun = false; // enters the first state again when the object reappears
}
