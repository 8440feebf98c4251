#include "engine/core/Class.h"
#include "tests/ui/WidgetTest.h"

#include <filesystem>

// Classes that screens name already and that aren't written yet: what they miss isn't reported. Whoever
// adds one takes it off here, and the list must end empty.
static const std::vector<std::string> missingClasses = {
	"AdCard", "Animator", "BoxManager", "CartItemValues", "Checkforupdate", "CheckoutCartItemValues", "CounterInteractable",
	"DeliveryTruckUIManager", "EmployeeDisplayButton", "EmployeeUIBtn", "EmployeesUIManager", "EnvInteract", "FreeBlitzBtn",
	"FreeCurrencyBtn", "GameManager", "GameObjectiveUIManager", "GameTutorialManager", "HiringStaffUIManager", "IAPUiManager",
	"InAppBlitzBtn", "InAppBtn", "InAppCurrencyBtn", "InAppEmployeeBtn", "InAppPackageBtn", "InAppSpecialPkg", "InAppToolPkg",
	"InAppVehicleBtn", "LeaderBoardItem", "LevelUpUiManager", "MainMenu", "ManagementTabUIManager", "NotificationUIDisplay",
	"NotificationUIManager", "Outline", "StoreItemUIAnimal", "StoreItemUIBase", "StoreItemUIFood", "StoreItemUIFurniture",
	"StoreItemUIMachine", "StoreItemUIPackaging", "StoreRestockerManager", "ThiefManager", "TutorialManager", "UIController",
	"UpgradesUIManager", "Welcomebackreward",
};

TEST_F(WidgetTest, AllScreensAndTheirPartsLoadWithoutAFault) {
	int count = 0;
	for (const std::string folder : {"screens", "templates/ui"})
		for (const auto& file : std::filesystem::directory_iterator(world.contentFolder + "/" + folder)) {
			const std::string name = (folder == "screens" ? "screens/" : "ui/") + file.path().stem().string();
			EXPECT_TRUE(Template(name)) << name;
			count++;
		}
	EXPECT_GT(count, 80);

	for (const std::string& missing : missingClasses) {
		EXPECT_FALSE(Class::Find(missing)) << missing << " is there now: take it off the list";
		std::erase_if(lines, [&](const std::string& line) {
			return line.ends_with(": " + missing + ": there is no such behaviour or setting") || line.find("there is no operation " + missing + ".") != line.npos;
		});
	}
}
