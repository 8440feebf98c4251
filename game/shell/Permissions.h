#pragma once
#include "engine/core/Record.h"

// What the player may do by now. Content closes and opens it at the steps of its lessons: "opens": ["SeeAds"].
enum class Permission {
	UseStore,
	UseCart,     // take out again what he put in
	UsePages,    // all others of the computer
	UseDesk,     // the computer that stands in the world
	RefuseDebts, // the store may: until then an order can cost more than there is
	UseTools,
	CloseTools,  // by a tap beside their panel
	MoveRacks,
	TakePacks,
	UnpackFreely, // not in the order of the lessons
	Sell,        // what stands on his ground
	Hire,
	SeeAds,      // between two games, and gifts for watching them
	SeeOffers,
	Review,
};

// Whoever teaches on the map that is played.
class GivesPermissions {
public:
	static inline Ref<GivesPermissions> instance;

	virtual ~GivesPermissions() = default;
	virtual bool Allows(Permission permission) const = 0;
};

// What no lesson closes is open, and a map without lessons allows all.
inline bool May(Permission permission) {
	return !GivesPermissions::instance || GivesPermissions::instance->Allows(permission);
}
