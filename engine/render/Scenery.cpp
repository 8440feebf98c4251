/*
 * Keeps `things` dense: each model remembers its index in `place`, and the last entry fills the
 * gap of one that leaves.
 */
#include "engine/render/Scenery.h"

#include "engine/render/Model.h"

Scenery& Scenery::Current() {
	static Scenery scenery;
	return scenery;
}

void Scenery::Enter(Model& model) {
	if (model.place >= 0)
		return;
	model.place = int(things.size());
	things.push_back({&model});
}

void Scenery::Leave(Model& model) {
	if (model.place < 0)
		return;
	Thing& thing = things[std::size_t(model.place)];
	if (thing.hasKeptShadow)
		changedShadows.push_back(glm::vec4(thing.centre, thing.radius));
	thing = things.back();
	thing.model->place = model.place;
	things.pop_back();
	// Set last, since a model that leaves from the end has just been given its old place again.
	model.place = -1;
}
