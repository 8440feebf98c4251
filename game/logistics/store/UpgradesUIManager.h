#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "game/business/Upgrades.h"

// The computer's page of upgrades, built from the lists that the businesses offer.
class UpgradesUIManager : public Behaviour {
public:
	static inline Ref<UpgradesUIManager> instance;

	Ref<SceneObject> FIELD(upgradeCatBtnsCntnr);
	Ref<SceneObject> FIELD(upgradePanelCntnr);
	Ref<SceneObject> FIELD(upgrdCatBtnRef);
	Ref<SceneObject> FIELD(upgrdCatPnlRef);
	Ref<SceneObject> FIELD(upgrdSubCatBtnRef);
	Ref<SceneObject> FIELD(upgrdSubCatPnlRef);
	Ref<SceneObject> FIELD(upgrdBtnRef);
	std::vector<SpriteName> FIELD(upgrdCatBtnImgs); // not chosen, chosen
	std::vector<Colour> FIELD(upgrdCatBtnTxts);
	std::vector<SpriteName> FIELD(upgrdSubCatBtnImgs);
	std::vector<Colour> FIELD(upgrdSubCatBtnTxts);
	std::vector<SpriteName> FIELD(upgrdBtnImgs); // by LockStatus
	std::vector<Colour> FIELD(upgrdBtnTxtClrs);

	void OnCreated() override;
	void InitializeUpgradePanels();
	bool IsAnythingOffered() const { return !upgradeCategories.empty(); }

	void OnUpgradeCatBtnPressed(int index);
	void OnUpgradeSubCatBtnPressed(int index);
	void UpdateLockStatus(); // shows which upgrades on the open page are locked, for sale or owned

private:
	enum LockStatus { Locked, ForSale, Owned };

	struct Page { // the page of a category, or of a group in it
		Ref<SceneObject> button, panel;
	};
	struct Group : Page {
		std::vector<Upgrade> upgrades; // in the order of the cards
	};
	struct Category : Page {
		std::string name;
		std::vector<Group> groups;
	};

	Category& CategoryNamed(const std::string& name);
	void AddGroup(Category& category, const UpgradeGroup& group);
	static Page AddPage(const std::string& name, Ref<SceneObject> buttonTemplate, Ref<SceneObject> buttons, Ref<SceneObject> panelTemplate, Ref<SceneObject> panels);
	static void Show(const Page& page, bool isChosen, const std::vector<SpriteName>& plates, const std::vector<Colour>& colours);
	void ShowUpgrade(const Upgrade& upgrade, Ref<SceneObject> card) const;

	std::vector<Category> upgradeCategories;
	int currentUpgrdCat = -1, currentSubCat = -1;
};
