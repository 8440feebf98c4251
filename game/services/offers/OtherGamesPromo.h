#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Opens the page of another game by the same maker.
class OtherGamesPromo : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(showMsg);
	std::string FIELD(gameToPromote);
	std::string FIELD(url); // the game's id in the platform's store; "": a tap does nothing

	void OnHoverItems() override;
	void OnInteract() override;
};
