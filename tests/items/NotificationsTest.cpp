/*
 * Checks what the notice bar shows while notices come and go. Every step goes through the manager
 * and then reads the bar back as one short text, so the choice of the top notice and the length of
 * the list are checked together. The steps of the test build on each other's counts and can't be
 * reordered.
 */
#include "engine/ui/Widgets.h"
#include "game/ui/notifications/NotificationManager.h"
#include "game/ui/notifications/NotificationUIDisplay.h"
#include "game/ui/notifications/NotificationUIManager.h"
#include "tests/WorldTest.h"

class NotificationsTest : public WorldTest {
protected:
	Ref<NotificationManager> notices = NewObject("Notices")->Add<NotificationManager>();
	Ref<NotificationUIManager> bar;

	// The kinds are registered out of order of priority, so the top notice can't be right just
	// because it was added first. A kind with priority -1 is listed but doesn't get to the top.
	NotificationsTest() {
		const Ref<SceneObject> screen = Spawn(Template("screens/Aside"));
		bar = screen->Add<NotificationUIManager>();
		bar->notificationDisplayRef = Template("ui/Notice");
		for (const auto& [id, priority] : {std::pair("low", 2), {"high", 5}, {"middle", 3}, {"never", -1}}) {
			const Shared<GameNotification> kind = New<GameNotification>();
			kind->notificationId = kind->description = id;
			kind->notificationPriority = priority;
			notices->gameNotifications.push_back(kind);
		}
	}

	// Returns the notice at the top and the number of notices in the list, as in "low+1".
	std::string Shown() const {
		int listed = 0;
		for (const Ref<SceneObject>& row : bar->notificationCntnrList->Children())
			listed += row->IsActive();
		// The active rows and the bar's own record have to agree after every step, whatever the
		// caller then compares.
		EXPECT_EQ(std::size_t(listed), bar->visibleNotifications.size());
		return Format("{0}+{1}", bar->notificationUICntnr->IsActive() ? bar->topProrityNotification->Find<NotificationUIDisplay>()->GetNotificationId() : "hidden", listed);
	}
};

TEST_F(NotificationsTest, TheMostImportantNoticeStandsOnTop) {
	const auto add = [&](const char* id, int count) { notices->OnAddNotification(id, count); return Shown(); };
	const auto remove = [&](const char* id, int count) { notices->OnRemoveNotification(id, count); return Shown(); };
	EXPECT_EQ(Shown(), "hidden+0");
	EXPECT_EQ(add("never", 1), "hidden+1");
	EXPECT_EQ(add("low", 1), "low+1");
	// The top notice isn't counted in the list: here "never" and "low" are the two rows under
	// "high".
	EXPECT_EQ(add("high", 1), "high+2");
	// Seven of one kind take a single row.
	EXPECT_EQ(add("middle", 7), "high+3");
	// An id that no kind has changes nothing.
	EXPECT_EQ(add("unknown", 1), "high+3");

	const Ref<NotificationUIDisplay> top = bar->topProrityNotification->Find<NotificationUIDisplay>();
	EXPECT_FALSE(top->notificationCountTxt->Object()->IsActive()); // a single notice shows no number
	add("high", 1);
	EXPECT_TRUE(top->notificationCountTxt->Object()->IsActive());
	EXPECT_EQ(top->notificationCountTxt->text, "2");

	// One of the two is left, so "high" keeps its place.
	EXPECT_EQ(remove("high", 1), "high+3");
	EXPECT_EQ(remove("high", 1), "middle+2");
	EXPECT_EQ(remove("middle", -1), "low+1"); // -1 removes all seven
	// Taking away more than there are just removes the notice.
	EXPECT_EQ(remove("low", 9), "hidden+1");
	EXPECT_EQ(add("high", 1), "high+1");
}
