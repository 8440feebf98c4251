/*
 * Turns a clip and a time into the pose of a model. Play() starts a clip, Move() advances the time
 * and gathers the events that it passes, and Show() hands the pose to the model. These three call
 * Follow() before they use the text or the clip, so that both belong to the model shown now.
 */
#include "engine/render/model/ClipMixer.h"

#include "engine/core/Class.h"
#include "engine/render/Model.h"
#include "engine/render/model/Models.h"

#include <algorithm>

void ClipMixer::Play(const SceneObject& object, const std::string& newClip, float newFadeSeconds, const Way& newWay) {
	if (!model)
		model = object.FindBelow<Model>();
	Follow();
	// Must come before the clip, time and way change: this is the old pose, including a fade still
	// under way, so the new clip starts without a jump.
	before = Changes();
	fadeTime = 0;
	fadeSeconds = newFadeSeconds;
	name = newClip;
	time = 0;
	hasMoved = false;
	way = newWay;
	FindClip();
	PlaceTakenThing();
	if (Pace() > 0 && GoesRound())
		time = face.luck * Length();
}

void ClipMixer::FindClip() {
	clip = text ? text->FindClip(name) : nullptr;
	if (text && !clip && !name.empty())
		clip = text->FindClip("idle");
	// Starting from `way.events` each time keeps the clip's events from piling up when Follow()
	// calls this again for another model.
	events = way.events;
	if (clip) {
		way.once = way.once || clip->once || way.until < 1;
		events.insert(events.end(), clip->events.begin(), clip->events.end());
	}
	std::ranges::stable_sort(events, {}, &ClipEvents::value_type::first);
}

// Lets a thing that the hands take start where it lies. Fading in, it would first hang where hands carry things.
void ClipMixer::PlaceTakenThing() {
	constexpr float farthestSway = 0.1f; // metres; a clip that begins with the thing farther from its usual place takes it from somewhere
	const int box = text ? text->FindJoint("box") : -1;
	if (box < 0 || before.empty())
		return;
	const JointChange start = ChangesAtPhase(*text, clip, way.isBackwards ? 1 : 0)[std::size_t(box)];
	if (length(start.move) > farthestSway)
		before[std::size_t(box)] = start;
}

void ClipMixer::Follow() {
	if (!model) {
		text = nullptr;
		clip = nullptr;
	} else if (!text || text->name != model->model.name) {
		text = FindModel(model->model.name);
		if (text)
			face.Follow(*text);
		// The old pose belongs to the joints of another model, so nothing fades in from it.
		before.clear();
		FindClip();
	}
}

void ClipMixer::Move(float seconds) {
	Follow();
	const float from = hasMoved || time > 0 ? time : -1e-6f; // so that an event at phase 0 isn't missed
	time += seconds;
	fadeTime += seconds;
	hasMoved = true;
	if (!clip || events.empty())
		return;
	// With a clip of 1 s, a move from 0.9 s to 1.2 s checks rounds 0 and 1, and an event at phase
	// 0.1 passes at 1.1 s.
	const int firstRound = std::max(0, int(std::floor(from / clip->seconds))), lastRound = way.once ? 0 : int(time / clip->seconds);
	for (int round = firstRound; round <= lastRound; round++)
		for (const auto& [phase, event] : events)
			if (const float at = (float(round) + phase) * clip->seconds; at > from && at <= time)
				passed.push_back(event);
}

std::vector<JointChange> ClipMixer::Changes() const {
	if (!text)
		return {};
	float phase = clip ? time / clip->seconds : 0;
	// At 3 s in a clip of 2 s, playing once holds the pose at `until`, while a loop is at phase
	// 0.5.
	phase = way.once ? std::min(phase, way.until) : glm::fract(phase);
	std::vector<JointChange> changes = ChangesAtPhase(*text, clip, way.isBackwards ? 1 - phase : phase);
	if (fadeTime < fadeSeconds && before.size() == changes.size())
		Blend(changes, before, 1 - glm::smoothstep(0.f, fadeSeconds, fadeTime));
	return changes;
}

void ClipMixer::Show() {
	Follow();
	if (!text)
		return;
	std::vector<JointChange> changes = Changes();
	// The face changes only the shown pose, so its movements don't get into `before`.
	face.AddTo(changes, *model, name);
	model->SetPose(std::move(changes));
}

void CallOperations(const SceneObject& object, const std::vector<std::string>& names) {
	if (names.empty())
		return;
	const std::vector<Ref<Behaviour>> behaviours = object.FindAll<Behaviour>(); // found before the calls, since one of them may destroy the object
	// Each name is called on all behaviours before the next name; a behaviour that is gone by then
	// is skipped.
	for (const std::string& name : names)
		for (const Ref<Behaviour>& behaviour : behaviours)
			if (const Operation* operation = behaviour ? Class::Of(*behaviour).FindOperation(name) : nullptr)
				behaviour->Try(name, [&] { operation->call(behaviour.Get(), ""); });
}
