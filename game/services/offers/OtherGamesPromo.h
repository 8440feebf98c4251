#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Opens the page of another game by the same maker.
class OtherGamesPromo : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(showMsg);
	std::string FIELD(gameToPromote);
	std::string FIELD(url); // how the platform's store calls that game; empty: there is no page

	void OnHoverItems() override;
	void OnInteract() override;
};
