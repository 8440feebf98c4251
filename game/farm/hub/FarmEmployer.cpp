/*
 * Decides whether a department may hire, and tells the player what to unlock if not. MayHire()
 * looks the department up in the table of pen jobs and leaves those to MayWorkInPen(); cashiers
 * depend on the checkout counters instead. Refusals go through Refuse(), which also reports an
 * event.
 */
#include "game/farm/hub/FarmEmployer.h"

#include "engine/core/Register.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/hub/FarmDepartment.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"
#include "game/farm/pens/PensManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(FarmEmployer)

// The job of a pen's workers. The player can hire them after buying the pen and, for milking, also one of its stations.
struct PenJob {
	FarmDepartment department;
	int pen;
	const char* worker;
	// The pen number shown to the player, stored because it doesn't follow from the index in one
	// way: duck pen 1 is shown as 2, but goat pen 5 as 5.
	int penInMessage;
	const char* event;
	bool isMilking = false;
};
static const PenJob penJobs[] = {
	{CowWorkers, 4, "Cow Worker", 4, "HirTryCowUnlock", true},
	{ChickenWorkers, 0, "Chicken Worker", 1, "HirTryChicUnlock"},
	{DuckWorkers, 1, "Duck Worker", 2, "HirTryDuckUnlock"},
	{TurkeyWorkers, 2, "Turkey Worker", 3, "HirTryTurkUnlock"},
	{OstrichWorkers, 3, "Ostrich Worker", 4, "HirTryOstrUnlock"},
	{GoatWorkers, 5, "Goat Worker", 5, "HirTryGoatUnlock", true},
};

static bool Refuse(const std::string& message, const std::string& event) {
	if (!message.empty())
		Say(message);
	// Reported even when the message is empty. The result is false in either case, so callers can
	// return it directly or put it behind ||.
	Report(event);
	return false;
}

// Returns whether the player has unlocked any of these counters or milking stations.
template<class Place>
static bool IsAnyUnlocked(const std::vector<Ref<Place>>& places) {
	return std::ranges::any_of(places, [](const Ref<Place>& place) { return place->IsUnlocked(); });
}

static bool MayWorkInPen(const PenJob& job) {
	const Ref<PensManager> pens = PensManager::instance;
	const Ref<PenZone> pen = job.isMilking ? Ref<PenZone>(pens->GetMilkPen(job.pen)) : pens->GetPen(job.pen);
	if (!pen || !pen->IsUnlocked())
		return Refuse(Format("Unlock Pen {0} To Hire {1}", job.penInMessage, job.worker), job.event);
	// Reached only with an unlocked pen. A chicken worker passes here at once, while a cow worker
	// also needs an unlocked station in milk pen 4.
	return !job.isMilking || IsAnyUnlocked(pens->GetMilkPen(job.pen)->GetMilkingStations())
		|| Refuse(Format("Unlock Pen {0} Milking Station To Hire {1}", job.penInMessage, job.worker), job.event);
}

bool FarmEmployer::MayHire(int departmentId) {
	for (const PenJob& job : penJobs)
		if (job.department == departmentId)
			return MayWorkInPen(job);
	// Departments without a pen job, other than the cashiers, have no condition; SecurityGuards is
	// one.
	if (departmentId != Cashiers)
		return true;
	const Ref<FarmCounterManager> counters = FarmCounterManager::instance;
	if (!counters->IsCashierPurchaseBeforeTutorialComplete(0)) // the call has told the player why not
		return Refuse("", "HirTryCashiOpn");
	return IsAnyUnlocked(counters->countersData) || Refuse("Unlock The Checkout Counter First", "HirTryCashiOpn");
}
