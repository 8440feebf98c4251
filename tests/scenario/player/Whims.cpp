/*
 * Lets the hands play by chance until the time is up. PlayAtRandom picks one plan after another
 * from the list for the present place, and its lambda follow decides what each step means at that
 * moment: an order, a tap, serving, a control to press, or else a thing to walk to. These acts go
 * through TryTo, so one that fails is skipped and the plan goes on. A Fault, such as the books
 * throw, ends the play.
 */
#include "Hands.h"

#include "Eyes.h"

#include "game/gunshop/shop/GunShopManager.h"
#include "game/leisure/gym/GymManager.h"
#include "game/security/ThiefManager.h"

#include <random>

// Each plan is a list of steps: order from a page of the store, press a control if it is there, or go to a thing and tap it.
using Plans = std::vector<std::vector<std::string>>;
// A step doesn't say whether it names a control or a thing. If a usable control has that name at
// the moment, it is pressed, else a thing of that name is looked for; if there is neither, the
// step does nothing.
static const Plans onTheFarm = {
	{"EggCrate", "hens.inside", "hens.inside", "EggSellMachine", "sell"},
	{"EggCrate", "hens.inside", "hens.inside", "EggSellMachine", "double"},
	{"EggCrate", "hens.inside", "hens.inside", "EggRack"},
	{"EggCrate", "shelf0"},
	{"EggCrate", "EggHen", "throwBtn"},
	{"EggHen", "HenHouse"},
	{"EggHen", "Incubator"},
	{"EggHen", "throwBtn"},
	{"Incubator", "hens.inside", "throwBtn"},
	{"order Packaging/Egg Crates", "Egg Crates Box", "boxOpenBtn", "shelf1", "shelf2"},
	{"order Animals/White Hen", "White Hen Box", "hens.inside", "boxOpenBtn", "throwBtn"},
	{"order Food/Bird Feed", "Bird Feed Box", "boxOpenBtn", "FeedTank"},
	{"order Food/Water", "Water Box", "boxOpenBtn", "WaterTank"},
	{"Bird Feed Box", "boxOpenBtn", "FeedTank", "Water Box", "boxOpenBtn", "WaterTank"},
	{"EggSellMachine", "sellMachine", "place"},
	{"WhiteHen", "throwBtn"},
	{"counter0", "serve", "leaveCounterBtn"},
	{"counter0", "serve", "serve", "leaveCounterBtn"},
};

static const Plans inTheToyShop = {
	{"order Toy Pistols/Red Toy Pistols", "Red Toy Pistols Box", "boxOpenBtn", "shelf1", "shelf0", "throwBtn"},
	{"order Popguns/Teal Popguns", "Teal Popguns Box", "boxOpenBtn", "shelf0", "shelf2"},
	{"order Large Surprises/Large Surprises", "Large Surprises Box", "boxOpenBtn", "shelf2", "counter0"},
	{"RedPistols", "shelf1"},
	{"TealPopguns", "shelf0"},
	{"playerStoreBtn", "shopDoorSwitch", "shopDoorSwitch", "close"},
	{"counter0", "serve", "leaveCounterBtn"},
	{"counter0", "serve", "serve", "leaveCounterBtn"},
	{"counter1", "accept", "accept", "leaveCounterBtn"},
	{"counter1", "reject", "accept", "leaveCounterBtn"},
	{"StarBlaster", "GunRepairTable", "Leave"},
	{"StarBlaster", "GunPickupRack", "throwBtn"},
	{"CorkBlaster", "GunRepairTable", "Free", "Leave", "CorkBlaster"},
	{"CorkBlaster", "throwBtn"},
	{"GunRepairTable", "place"},
	{"GunPickupRack", "throwBtn"},
	{"GunRack", "place", "throwBtn"},
	{"priceTag", "more", "Set price"},
};

// Words with a meaning of their own, which follow tests before it looks for controls, are "order "
// and "tap " at the beginning and "serve" as a whole.
static const Plans onTheBeach = {
	{"LaundryBucketDirty", "Washer"},
	{"Washer", "Dryer"},
	{"Washer", "throwBtn"},
	{"Dryer", "CleanRack"},
	{"Dryer", "laundryReceptionists.work0", "Lady"},
	{"LaundryBucketDirty", "laundryReceptionists.work0", "Teen"},
	{"LaundryBucketDirty", "throwBtn", "LaundryBucketDirty"},
	{"CleanRack", "throwBtn"},
	{"Washer", "washerPlace1", "place"},
	{"gymReceptionComputer", "Accept", "Accept", "Leave"},
	{"gymReceptionComputer", "Refuse", "Leave"},
	{"Treadmill", "throwBtn"},
	{"BenchPress", "machinePlace4", "place"},
	{"toolButton", "Sell Machine", "Dryer", "GymMat", "toolButton", "Empty hand"},
	{"cafeCashCounter", "Accept", "Accept", "close"},
	{"BurgerMachine/chef", "BurgerMachine", "Cook", "tap bun", "tap cheese", "tap tomato", "tap bun", "Leave"},
	{"BurgerMachine/chef", "BurgerMachine", "Cook", "tap bun", "tap tomato", "Leave"},
	{"BurgerMachine/chef", "BurgerMachine", "Cook", "tap bun", "tap cheese", "tap tomato", "tap bun", "TrayTomato", "cafeWaiters.work0", "cafeDeliveryCounter"},
	{"TrayTomato", "throwBtn"},
	{"RoundCafeTable", "throwBtn"},
	{"BoothTable", "tablePlace2", "place"},
	{"playerStoreBtn", "gymSwitch", "close"},
	{"playerStoreBtn", "laundrySwitch", "close"},
	{"playerStoreBtn", "cafeSwitch", "close"},
	{"playerStoreBtn", "cafeSwitch", "laundrySwitch", "gymSwitch", "gymSwitch", "laundrySwitch", "cafeSwitch", "close"},
};

static bool IsThere(const std::string& control) {
	const std::vector<const Shown*> controls = FindControls(control);
	// Looks only at the first control found; a usable one behind it doesn't count.
	return !controls.empty() && IsUsable(*controls[0]);
}

void Hands::TryTo(const std::string& what, const std::function<void()>& act) {
	// Printed before the act, so that the output shows what was tried last if the act fails or
	// never returns.
	std::printf("      %s\n", what.c_str());
	std::fflush(stdout);
	try {
		// The first handler that fits is used, so Fault has to stand before Failure, or a mistake
		// in the accounts could be skipped like a thing out of reach.
		act();
	} catch (const Fault&) {
		throw;
	} catch (const Failure&) { // skips what can't be done
	}
}

// Follows random plans, and is easily diverted from them: goes elsewhere, holds instead of tapping, throws things away, or just waits.
void Hands::PlayAtRandom(float seconds) {
	IfThere(ThiefManager::instance)->Object()->Deactivate(); // thieves take money, which the books would report
	const Plans& plans = GunShopManager::instance ? inTheToyShop : GymManager::instance ? onTheBeach : onTheFarm;
	// The seed comes from the game's clock: at 12.5 seconds it is 12501. The same start time gives
	// the same choices as long as the game answers in the same way.
	std::mt19937 chance(unsigned(GameTime() * 1000) + 1);
	// The rest lies between 0 and 99, so isLikely(7) is true for the 7 numbers from 0 to 6.
	const auto isLikely = [&](int percent) { return int(chance() % 100) < percent; };
	// Returns a reference into the list and divides by its size, so neither the list of plans nor
	// a plan may be empty.
	const auto anyOf = [&](const auto& list) -> const auto& { return list[chance() % std::size(list)]; };
	const auto goTo = [&](const std::string& thing) {
		// An open window is left first, even if the thing turns out not to exist.
		for (const char* const exit : {"Leave", "close"})
			if (IsThere(exit))
				TryTo(Format("press {0}", exit), [&] { Press(exit); });
		// Steps for controls that aren't there at the moment end here too, without a message.
		if (!FindThing(thing))
			return;
		const float hold = isLikely(7) ? 1.5f : 0;
		TryTo(Format("take {0}{1}", thing, hold > 0 ? " for long" : ""), [&] {
			WalkTo(thing, 1.4f);
			LookAt(thing);
			if (IsThere("pickButton") && (hold > 0 || !IsThere("Cook"))) // a short press would carry the burger machine away
				Press("pickButton", hold);
		});
		// Waits between 0 and 1.1 seconds, in steps of a tenth.
		game.Run(float(chance() % 12) / 10);
	};
	const auto follow = [&](const std::string& step) {
		if (step.starts_with("order ")) {
			const std::size_t slash = step.find('/');
			TryTo(step, [&] {
				// For "order Food/Water" the slash is at 10, so 4 letters from 6 on give the page
				// "Food", and the rest leads to the button "Water/addToCartButton".
				const std::string page = step.substr(6, slash - 6);
				Press("playerStoreBtn");
				Press("tab1");
				if (IsThere(page)) // else the page is already open
					Press(page);
				Press(step.substr(slash + 1) + "/addToCartButton");
				Press("buy");
			});
			// Stands outside the order's own TryTo, because an order that fails halfway leaves the
			// store open.
			if (IsThere("close"))
				TryTo("press close", [&] { Press("close"); });
			game.Run(2);
		} else if (step.starts_with("tap ")) {
			TryTo(step, [&] { TapThing(step.substr(4)); });
		} else if (step == "serve") {
			TryTo(step, [&] { Serve(isLikely(30)); });
		} else if (IsThere(step)) {
			TryTo("press " + step, [&] { Press(step); });
		} else {
			goTo(step);
		}
	};
	// The time is checked only between plans, so the last plan is played to its end and may take
	// longer than the seconds asked for.
	for (const double end = GameTime() + seconds; GameTime() < end;) {
		for (const std::string& step : anyOf(plans)) {
			// The diversion comes in addition: the planned step still follows, though perhaps from
			// another place or with something else in hand.
			if (isLikely(6))
				follow(anyOf(anyOf(plans)));
			if (isLikely(3) && IsThere("throwBtn"))
				follow("throwBtn");
			follow(step);
		}
		if (isLikely(5))
			game.Run(30);
	}
	// Doesn't end the play at a counter, where the next step of the scenario would otherwise
	// begin.
	if (IsThere("leaveCounterBtn"))
		follow("leaveCounterBtn");
}
