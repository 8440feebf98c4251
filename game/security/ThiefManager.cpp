/*
 * Runs the robberies: waits between waves, spawns thieves in number and kind according to the
 * player's money, and ends a wave when all of them are gone. Thieves register themselves here and
 * ask for thefts, which are passed on to one of the loot strategies through the ticket. Loot of
 * escaped thieves gathers in recoverableEscapedLoot, and after the wave the player gets a short
 * time to win it back. Money that is still missing is also kept in the saved data, so that it can
 * be repaid. While `paused` is set, the timers here stand still.
 */
#include "game/security/ThiefManager.h"

#include "engine/audio/Sound.h"
#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Widgets.h"
#include "game/business/grounds/StolenMoney.h"
#include "game/security/SecurityGuardManager.h"
#include "game/security/ThiefController.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/shell/save/Saved.h"
#include "game/start/RestoreDataManager.h"
#include "game/ui/UIController.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>
#include <limits>

REGISTER(TheftTicket)
REGISTER(StolenMoneyData)
REGISTER(ThiefManager)

static constexpr float introDelay = 4;
static constexpr float guardDelay = 0.5f;
static constexpr float buyBackSeconds = 15;
static constexpr const char* introShown = "showtheifintro";

// ---- giving stolen money back

void ThiefManager::ReturnStolenMoney() {
	stolenMoney = Saved<StolenMoneyData>("_StolenMoneyData", this, {this, &ThiefManager::CountStolenMoney});
	// Pays out what was still missing at the last count. Setting the sum to 0 in the same step
	// keeps it from being paid twice.
	PlayerDataManager::instance->UpdateCash(std::exchange(stolenMoney->money, 0));
	RestoreDataManager::instance->onMapReset.Subscribe({this, &ThiefManager::GiveBackStolenMoney});
}

// Collects the escaped loot and what living thieves carry. A ticket is in only one of these
// places, since a thief empties his own list when he hands it over.
std::vector<Shared<TheftTicket>> ThiefManager::OpenTickets() const {
	std::vector<Shared<TheftTicket>> tickets = recoverableEscapedLoot;
	for (const Ref<ThiefController>& thief : activeThieves)
		tickets.insert(tickets.end(), thief->stolenTickets.begin(), thief->stolenTickets.end());
	return tickets;
}

// Adds up the money that is neither with the player nor lost for good: open tickets and the money
// lying on the ground. Reserved thefts are left out, as their value is set only by Commit.
void ThiefManager::CountStolenMoney() {
	int money = 0;
	for (const Shared<TheftTicket>& loot : OpenTickets())
		money += loot->value;
	for (const Ref<StolenMoney>& dropped : Scene()->FindAllBelow<StolenMoney>())
		money += dropped->moneytoAddBack;
	stolenMoney->money = money;
}

// Sums the same places as CountStolenMoney, but sets each amount to 0, so that loot recovered
// later can't pay the same money again.
void ThiefManager::GiveBackStolenMoney() {
	int money = 0;
	for (const Shared<TheftTicket>& loot : OpenTickets())
		money += std::exchange(loot->value, 0);
	for (const Ref<StolenMoney>& dropped : Scene()->FindAllBelow<StolenMoney>())
		money += std::exchange(dropped->moneytoAddBack, 0);
	PlayerDataManager::instance->UpdateCash(money);
}

// ---- waves of thieves

Routine ThiefManager::InitializeThiefManager() {
	// Strategies that were set by hand take precedence over those found on the object.
	if (lootStrategies.empty())
		lootStrategies = Object()->FindAll<ThiefLootStrategy>();
	UpdateTheftLevel();
	robberyActive = false;
	// OnEveryFrame does nothing until this is set.
	initialized = true;
	spawnTimer = GetSpawnInterval();
	Await(NextFrame());
}

void ThiefManager::OnEveryFrame() {
	if (!initialized || paused)
		return;
	TickBuyBack();
	if (robberyActive) {
		robberyTimeRemaining = std::max(0.f, robberyTimeRemaining - FrameTime());
		ShowTimeLeft();
		// The time limit alone doesn't end a wave; thieves who are still leaving keep it open at 0
		// seconds. The second test gives a new wave time to spawn: with a duration of 60 and a
		// shortest robbery of 5, it can't end while 55 seconds or more remain.
		if (activeThieves.empty() && robberyTimeRemaining < robberyDuration - shortestRobbery)
			EndRobbery();
		return;
	}
	spawnTimer -= FrameTime();
	if (spawnTimer > 0)
		return;
	if (CanStartRobbery() && OpenWindow::IsQuiet())
		StartRobbery();
	else
		spawnTimer = retryDelay;
}

bool ThiefManager::CanStartRobbery() const {
	// One kind of loot is enough; empty entries in the list are skipped.
	return std::any_of(lootStrategies.begin(), lootStrategies.end(), [](const Ref<ThiefLootStrategy>& strategy) { return strategy && strategy->HasAvailableLoot(); });
}

// Sets how bold thieves are and how many come next, by the player's money.
void ThiefManager::UpdateTheftLevel() {
	// RandomInt leaves out its upper bound. With five kinds of thieves, level 2 therefore brings
	// one to three, while level 3 brings three to mostThieves. Level 1 keeps a single thief.
	const int money = PlayerDataManager::instance->playerData->Money(), kinds = int(avlThieves.size());
	thiefCountThisWave = 1;
	if (money > level3CashThreshold) {
		theftLevel = TheftLevel::TheftLevel3;
		thiefCountThisWave = RandomInt(3, mostThieves + 1);
	} else if (money > level2CashThreshold) {
		theftLevel = TheftLevel::TheftLevel2;
		thiefCountThisWave = RandomInt(1, std::max(2, kinds - 1));
	} else {
		theftLevel = TheftLevel::TheftLevel1;
	}
}

Routine ThiefManager::StartRobbery() {
	const Ref<UIController> screen = UIController::instance;
	// Set before the first wait, so that OnEveryFrame doesn't start a second wave while this one
	// is still spawning.
	robberyActive = true;
	// Ends a running offer but keeps its loot in the list, so the offer after this wave includes
	// it again.
	buyBackTimeLeft = 0;
	screen->recoverTheftMoneyBtn->Deactivate();
	robberyTimeRemaining = robberyDuration;
	UpdateTheftLevel();
	// Needs the level and the count from the line above. The thieves share the level's percentage:
	// 12 percent among three gives 4 each.
	theftPercentPerThief = GetTheftPercentage() / float(std::max(1, thiefCountThisWave));
	PlayAlarm();
	screen->theifTimeContainer->Activate();
	screen->EnableTimerContainerBtn();
	screen->TimerContainerBtnPressed(); // unfolds the display of how many thieves there are, and how long they stay
	if (const Ref<SecurityGuardManager> guards = SecurityGuardManager::instance; guards && guards->CanShowThiefBusterBtn())
		screen->thiefBusterBtn->Activate();

	std::vector<Ref<SceneObject>> freePoints;
	for (int i = 0; i < thiefCountThisWave && !avlThieves.empty() && !thiefSpawnPoints.empty(); i++) {
		// Each spawn point is used once before the list is filled again. With three points and
		// five thieves, the first three stand apart and the last two reuse points.
		if (freePoints.empty())
			freePoints = thiefSpawnPoints;
		const Ref<SceneObject> point = AnyOf(freePoints);
		std::erase(freePoints, point);
		Spawn(PickThiefPrefab(), point->Position());
		// Spreads the spawning over several frames: the first thief alone, then two per frame.
		if (i % 2 == 0)
			Await(NextFrame());
	}

	const bool isGang = thiefCountThisWave > 1;
	Say(isGang ? "Thieves Gang Alert!" : "Thief Alert!");
	Report(isGang ? "thiefgangspawned" : "thiefspawned");
	if (GetPreference(introShown, 0) == 0)
		CheckThiefInstructionPanel();
	OnRobberyStarted.Raise();
	UpdateThiefCountUI();
	// Gives the new thieves a moment before the guards choose among them.
	CallAfter(guardDelay, &ThiefManager::AssignThievesToGuards);
}

void ThiefManager::RobberyBtnPressed() {
	robberyActive = true;
	StartRobbery();
}

void ThiefManager::EndRobbery() {
	const Ref<UIController> screen = UIController::instance;
	robberyActive = false;
	// Rolls level and count anew, because the player's money has changed during the wave.
	UpdateTheftLevel();
	spawnTimer = GetSpawnInterval();
	robberyTimeRemaining = robberyDuration;
	screen->theifTimeContainer->Deactivate();
	screen->CheckToDisableTimerContainer();
	screen->thiefBusterBtn->Deactivate();
	StopAlarm();
	OnRobberyEnded.Raise();
	// The offer waits for the end of the wave, so that it covers the loot of all who escaped.
	if (HasRecoverableEscapedLoot())
		ShowRecoverMoneyBtn();
	else
		HideRecoverMoneyBtn();
}

float ThiefManager::GetTheftPercentage() const { return theftPercentBase * float(int(theftLevel) + 1); }

// Each step of the level adds a quarter of the given speed: a level value of 1 turns 3 into 3.75.
float ThiefManager::ApplyThiefSpeedForLevel(float speed) const { return speed * (1 + 0.25f * float(int(theftLevel))); }

int ThiefManager::CalculateTheftAmount() const {
	// Cuts off fractions, but takes at least minimumTheftAmount. With 4 percent of 1,000 coins,
	// that is 40, unless the minimum is higher. The result isn't limited to the money the player
	// has.
	return std::max(minimumTheftAmount, int(theftPercentPerThief / 100 * float(PlayerDataManager::instance->playerData->Money())));
}

Ref<SceneObject> ThiefManager::PickThiefPrefab() const {
	// Only the first kinds in avlThieves can come at a low level, so their order matters. The list
	// must not be empty; StartRobbery checks this before it calls.
	const int boldest = std::clamp(int(theftLevel) + 2, 1, int(avlThieves.size()));
	return avlThieves[std::size_t(RandomInt(0, boldest))];
}

// ---- thieves

void ThiefManager::RegisterThief(Ref<ThiefController> thief) {
	if (Contains(activeThieves, thief))
		return;
	activeThieves.push_back(thief);
	OnThiefSpawned.Raise(thief);
}

void ThiefManager::UnregisterThief(Ref<ThiefController> thief) {
	// A thief reports his removal on escape or death, and once more when his object is destroyed.
	// Only the first call finds him, so listeners and guards hear of it once.
	if (std::erase(activeThieves, thief) == 0)
		return;
	OnThiefRemoved.Raise(thief);
	UpdateThiefCountUI();
	IfThere(SecurityGuardManager::instance)->HandleThiefRemovedFromWorld(thief);
}

Ref<ThiefController> ThiefManager::FindNearestThief(Vec3 place, bool mustBeFree) const {
	Ref<ThiefController> nearest;
	float least = std::numeric_limits<float>::max();
	for (const Ref<ThiefController>& thief : activeThieves) {
		// With mustBeFree, a thief whom a guard already chases is passed over. The result is none
		// if nobody is left.
		if (thief->IsDead() || (mustBeFree && thief->isInFocus))
			continue;
		if (const float distance = Distance(thief->Object()->Position(), place); distance < least) {
			least = distance;
			nearest = thief;
		}
	}
	return nearest;
}

void ThiefManager::OnThiefArrived() { Report("Thief_Arrived"); }

void ThiefManager::OnThiefEscaped(bool hasStolen, bool wasHitByPlayer) {
	if (hasStolen)
		Say("The thief got away with the goods!");
	// A thief who left with nothing and was never struck by the player isn't reported.
	if (hasStolen || wasHitByPlayer)
		Report(hasStolen ? "thiefescaped_stolen" : "thiefescaped_notstolen");
}

void ThiefManager::OnThiefKilled(const ThiefController&, bool, bool byGuard) {
	Say(byGuard ? "Guard stopped a thief!" : "Thief stopped!");
	Report(byGuard ? "thiefdied_guard" : "thiefdied_player");
}

Ref<SceneObject> ThiefManager::GetRandomExitPoint() const { return AnyOf(exitPoints); }
Ref<SceneObject> ThiefManager::GetRandomFreeRoamPoint() const { return AnyOf(freeRoamPoints); }
void ThiefManager::AssignThievesToGuards() { IfThere(SecurityGuardManager::instance)->AssignNearestThiefToGuard(); }

// ---- loot

Shared<TheftTicket> ThiefManager::RequestTheft(Ref<ThiefController> thief) {
	std::vector<Ref<ThiefLootStrategy>> worthwhile;
	for (const Ref<ThiefLootStrategy>& strategy : lootStrategies)
		if (strategy && strategy->HasAvailableLoot())
			worthwhile.push_back(strategy);
	// Picks at random among the kinds that have loot now. The chosen strategy may still return
	// none, and the thief then roams or leaves.
	return worthwhile.empty() ? none : AnyOf(worthwhile)->TryReserve(thief);
}

void ThiefManager::CommitTheft(Shared<TheftTicket> ticket) { IfThere(ticket->strategy)->Commit(ticket); }
void ThiefManager::ReleaseTheft(Shared<TheftTicket> ticket) { IfThere(ticket->strategy)->Release(ticket); }
void ThiefManager::RecoverTheft(Shared<TheftTicket> ticket) { IfThere(ticket->strategy)->Recover(ticket); }
void ThiefManager::DropTheft(Shared<TheftTicket> ticket, Vec3 place) { IfThere(ticket->strategy)->Drop(ticket, place); }

void ThiefManager::RegisterEscapedLoot(const std::vector<Shared<TheftTicket>>& loot) {
	recoverableEscapedLoot.insert(recoverableEscapedLoot.end(), loot.begin(), loot.end());
}

void ThiefManager::ShowRecoverMoneyBtn() {
	UIController::instance->recoverTheftMoneyBtn->Activate();
	// Starting this time is what lets TickBuyBack run; at 0 there is no offer.
	buyBackTimeLeft = buyBackSeconds;
}

// Counts down the time of the offer to get stolen money back, and ends the offer. The time only runs while the player can see the offer.
void ThiefManager::TickBuyBack() {
	if (buyBackTimeLeft <= 0 || !OpenWindow::all.empty() || UIController::instance->IsAtComputer())
		return;
	buyBackTimeLeft -= FrameTime();
	if (buyBackTimeLeft <= 0)
		HideRecoverMoneyBtn();
}

void ThiefManager::HideRecoverMoneyBtn() {
	UIController::instance->recoverTheftMoneyBtn->Deactivate();
	// Gives the loot up for good: it no longer counts as missing money and can't be won back.
	recoverableEscapedLoot.clear();
}

bool ThiefManager::TheftMoneyRecoverSuccess() {
	const Ref<UIController> screen = UIController::instance;
	if (!HasRecoverableEscapedLoot()) {
		Say("Nothing stolen to recover");
		screen->recoverTheftMoneyBtn->Deactivate();
		return false;
	}
	// Stops the countdown, which would otherwise go on after the loot was returned.
	buyBackTimeLeft = 0;
	int money = 0;
	bool isMoneyOnly = true;
	// Empties the list before any loot is given back, so no ticket can be recovered twice. The
	// value is added up before RecoverTheft, so the message doesn't depend on what the strategy
	// does to the ticket.
	for (const Shared<TheftTicket>& ticket : std::exchange(recoverableEscapedLoot, {})) {
		if (ticket->kind == LootKind::Cash)
			money += ticket->value;
		else
			isMoneyOnly = false;
		RecoverTheft(ticket);
	}
	screen->recoverTheftMoneyBtn->Deactivate();
	// Names a sum only if there was money, and mentions items only if some were among the loot.
	Say(money < 1 ? "Recovered stolen items!" : Format(isMoneyOnly ? recoveredText : "Recovered {0} coins and stolen items!", money));
	return true;
}

// ---- sounds and texts

void ThiefManager::PlayAlarm() {
	IfThere(alarmSource)->Play(alarmClip.name);
}

void ThiefManager::StopAlarm() { IfThere(alarmSource)->Stop(); }

void ThiefManager::UpdateThiefCountUI() {
	ShowPlain(UIController::instance->theifCountText, ToText(ActiveThiefCount()));
}

void ThiefManager::ShowTimeLeft() {
	const int seconds = int(robberyTimeRemaining);
	// Drops fractions of a second: 125.9 shows as 02 : 05.
	ShowPlain(UIController::instance->theifTimer, Format("{0:00} : {1:00}", seconds / 60, seconds % 60));
}

// Explains thieves, once on each device. Thieves and guards stand still until the player has read it, also while he is at the computer. If
// the thieves are gone already, the next robbery explains them.
Routine ThiefManager::CheckThiefInstructionPanel() {
	Await(Seconds(introDelay));
	// Checked again after the wait, as the text may have been shown or the thieves may have gone
	// in the meantime.
	if (GetPreference(introShown, 0) != 0 || activeThieves.empty())
		co_return;
	paused = true;
	Await(Until([] { return !UIController::instance->IsAtComputer(); }));
	UIController::instance->theifInstructionPanel->Activate();
	// Noted only once the panel is open, so that a wait which is cut short doesn't use up the
	// explanation.
	SetPreference(introShown, 1);
}

void ThiefManager::HideThiefInstructionPanel() {
	UIController::instance->theifInstructionPanel->Deactivate();
	// Thieves, guards and the robbery's clock go on only after this.
	paused = false;
}
