#pragma once
#include "engine/core/Record.h"

// Names the actions that the player may only do after a lesson. Steps of lessons in content allow and forbid them: "opens": ["SeeAds"].
enum class Permission {
	UseStore,
	UseCart,     // take goods out of the cart
	UsePages,    // all pages of the computer but home and the store
	UseDesk,     // the computer that stands in the world
	RefuseDebts, // the store refuses orders that cost more than the player has
	UseTools,
	CloseTools,  // by a tap beside their panel
	MoveRacks,
	TakePacks,
	UnpackFreely, // open boxes in any order
	Sell,        // things that the player owns
	Hire,
	SeeAds,      // ads that interrupt the game, and coin chests that pay for watching ads
	SeeOffers,
	Review,
};

// Decides what the player may do. In a map, the manager of its lessons implements this; in the menu, SavedPermissions does.
class GivesPermissions {
public:
	static inline Ref<GivesPermissions> instance;

	virtual ~GivesPermissions() = default;
	virtual bool Allows(Permission permission) const = 0;
};

// Returns whether the player may do this by now. A map without lessons allows everything.
inline bool May(Permission permission) {
	return !GivesPermissions::instance || GivesPermissions::instance->Allows(permission);
}
