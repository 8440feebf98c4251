/*
 * Declares sample data for records: SavedCoop holds plain values, a nested struct, lists, a map
 * and shared SavedHen records.
 */
#pragma once
#include "engine/core/Register.h"

#include <map>

// A record with every type of field that records can have.

enum class SavedBreed : char { Brown = 3 };

struct SavedNest {
	int FIELD(eggs) = 0;
	Vec3 FIELD(place);
};

struct SavedHen : Record {
	std::string FIELD(name);
	float FIELD(hunger) = 1;
	SavedBreed FIELD(breed) = SavedBreed{};
	// Hens can point to each other or to themselves, so these links may form a circle.
	Shared<SavedHen> FIELD(friendOf);
};
REGISTER(SavedHen)

struct SavedCoop : Record {
	int FIELD(id) = -1;
	bool FIELD(isOpen) = false;
	long long FIELD(builtAt) = 0;
	Quat FIELD(turn);
	SavedNest FIELD(nest);
	std::vector<Shared<SavedHen>> FIELD(hens);
	std::vector<int> FIELD(slots);
	std::vector<std::string> FIELD(notes);
	std::map<std::string, double> FIELD(prices);
};
REGISTER(SavedCoop)
