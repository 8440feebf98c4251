/*
 * Blends two looks into one, and keeps the enabled looks in a list of the current Scenery.
 */
#include "engine/render/Look.h"

#include "engine/core/Register.h"
#include "engine/render/Scenery.h"

#include <cmath>

REGISTER(Look)

void Look::Mix(const Look& from, const Look& to, float share) {
	sunFrom = Lerp(from.sunFrom, to.sunFrom, share);
	// A new field has to join one of these lists, or Mix() leaves its old value.
	for (const auto colour : {&Look::sunColour, &Look::skyLight, &Look::groundLight, &Look::fogColour, &Look::skyLow, &Look::skyHigh})
		this->*colour = Lerp(from.*colour, to.*colour, share);
	for (const auto number : {&Look::sunStrength, &Look::ambientStrength, &Look::fogStart, &Look::fogDensity, &Look::stars, &Look::roomLight, &Look::lampGlow})
		this->*number = std::lerp(from.*number, to.*number, share);
	// A whole number isn't blended: it switches at 0.5, which already takes `to`.
	clouds = (share < 0.5f ? from : to).clouds;
}

void Look::OnEnabled() { Scenery::Enter(Scenery::Current().looks, this); }
void Look::OnDisabled() { Scenery::Leave(Scenery::Current().looks, this); }
