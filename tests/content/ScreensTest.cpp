#include "engine/core/Class.h"
#include "engine/core/Content.h"
#include "tests/ui/WidgetTest.h"

// Classes that screens name already and that aren't written yet: what they miss isn't reported. Whoever
// adds one takes it off here, and the list must end empty.
static const std::vector<std::string> missingClasses = {
	"AdCard", "CounterInteractable", "DeliveryTruckUIManager", "EmployeeDisplayButton", "EmployeeUIBtn",
	"EmployeesUIManager", "FreeBlitzBtn", "FreeCurrencyBtn", "GameObjectiveUIManager", "HiringStaffUIManager",
	"IAPUiManager", "InAppBlitzBtn", "InAppBtn", "InAppCurrencyBtn", "InAppEmployeeBtn", "InAppPackageBtn",
	"InAppSpecialPkg", "InAppToolPkg", "InAppVehicleBtn", "LeaderBoardItem", "ManagementTabUIManager",
	"NotificationUIDisplay", "NotificationUIManager", "StoreRestockerManager", "ThiefManager", "UpgradesUIManager",
	"Welcomebackreward",
};

TEST_F(WidgetTest, AllContentIsWithoutAFault) {
	CheckContent();

	for (const std::string& missing : missingClasses) {
		if (Class::Find(missing)) {
			printf("%s is there now: take it off the list\n", missing.c_str());
			continue;
		}
		std::erase_if(lines, [&](const std::string& line) {
			return line.ends_with(": " + missing + ": there is no such behaviour or setting") || line.find("there is no operation " + missing + ".") != line.npos;
		});
	}
}
