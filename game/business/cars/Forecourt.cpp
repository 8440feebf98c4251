/*
 * Keeps cars in the order of their first request; an entry stays until Leave() or until its car is
 * gone.
 */
#include "game/business/cars/Forecourt.h"

#include "engine/core/Register.h"

#include <algorithm>

REGISTER(Forecourt)

bool Forecourt::TryEnter(Ref<SceneObject> car, Way way) {
	std::erase_if(visits, [](const Visit& visit) { return !visit.car; }); // cars that are gone
	if (std::ranges::find(visits, car, &Visit::car) == visits.end())
		visits.push_back({car, way});
	const auto own = std::ranges::find(visits, car, &Visit::car);
	// Only earlier visits count: with In, In, Out, the second may enter, the third waits.
	return std::none_of(visits.begin(), own, [way](const Visit& before) { return way == Way::Out || before.way == Way::Out; });
}

void Forecourt::Leave(Ref<SceneObject> car) { std::erase_if(visits, [&](const Visit& visit) { return visit.car == car; }); }
