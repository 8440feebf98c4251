#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Record.h"

#include <vector>

class UnlockSign;

// One entry on the computer's page of upgrades. The page and the sign in the world both call sign->Buy().
struct Upgrade {
	std::string FIELD(name);
	SpriteName FIELD(picture);
	Ref<UnlockSign> FIELD(sign);
};

struct UpgradeGroup {
	std::string category, title;
	std::vector<Upgrade> upgrades;
};

// A behaviour in the scene that has upgrades to sell.
class OffersUpgrades {
public:
	virtual ~OffersUpgrades() = default;
	virtual std::vector<UpgradeGroup> Upgrades() const = 0;
};
