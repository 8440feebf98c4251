/*
 * Builds the upgrades as two levels of pages, categories and the groups in them, and keeps their
 * cards in step with the upgrades' signs. InitializeUpgradePanels collects the groups of the
 * businesses in the scene, and groups that name the same category share its page. A press on a
 * button switches pages and ends in UpdateLockStatus, which redraws the open group alone. Until a
 * category is chosen, currentUpgrdCat is -1 and there is nothing to redraw.
 */
#include "game/logistics/store/UpgradesUIManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/UnlockSign.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>

REGISTER(UpgradesUIManager)

void UpgradesUIManager::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

// ---- building the pages

void UpgradesUIManager::InitializeUpgradePanels() {
	// Groups without upgrades are skipped before CategoryNamed runs, so each category has at least
	// one group. OnUpgradeCatBtnPressed relies on that when it opens group 0.
	for (const Ref<OffersUpgrades>& business : Scene()->FindAllBelow<OffersUpgrades>())
		for (const UpgradeGroup& group : business->Upgrades())
			if (!group.upgrades.empty())
				AddGroup(CategoryNamed(group.category), group);
}

UpgradesUIManager::Page UpgradesUIManager::AddPage(const std::string& name, Ref<SceneObject> buttonTemplate, Ref<SceneObject> buttons, Ref<SceneObject> panelTemplate, Ref<SceneObject> panels) {
	const Page page{Spawn(buttonTemplate, buttons), Spawn(panelTemplate, panels)};
	page.button->name = name;
	page.panel->name = name + "_Panel";
	page.panel->Deactivate();
	ShowLocalized(page.button->Child("label")->Find<Label>(), name);
	return page;
}

// The reference points into upgradeCategories and may dangle once another category is added, so
// use it at once and don't keep it.
UpgradesUIManager::Category& UpgradesUIManager::CategoryNamed(const std::string& name) {
	if (const auto found = std::ranges::find(upgradeCategories, name, &Category::name); found != upgradeCategories.end())
		return *found;
	// The buttons capture this index and not a pointer, since the vector moves its elements when
	// it grows.
	const int index = int(upgradeCategories.size());
	const Page page = AddPage(name, upgrdCatBtnRef, upgradeCatBtnsCntnr, upgrdCatPnlRef, upgradePanelCntnr);
	page.button->Find<Button>()->onPress.Subscribe({this, [this, index] { OnUpgradeCatBtnPressed(index); }});
	upgradeCategories.push_back({page, name, {}});
	return upgradeCategories.back();
}

void UpgradesUIManager::AddGroup(Category& category, const UpgradeGroup& group) {
	static constexpr float gap = 5;
	const int index = int(category.groups.size());
	const Page page = AddPage(group.title, upgrdSubCatBtnRef, category.panel->Child("side"), upgrdSubCatPnlRef, category.panel->Child("pages"));
	const Ref<Rect> place = page.button->Find<Rect>();
	// Stacks the buttons: with a height of 40, the third one (index 2) gets 2 * (40 + 5) = 90
	// taken off its y.
	place->offset.y -= float(index) * (place->size.y + gap);
	// The index counts within the open category. That is enough, because this button sits in its
	// category's panel, which is active only while that category is chosen.
	page.button->Find<Button>()->onPress.Subscribe({this, [this, index] { OnUpgradeSubCatBtnPressed(index); }});
	category.groups.push_back({page, group.upgrades});

	for (const Upgrade& upgrade : group.upgrades) {
		const Ref<SceneObject> card = Spawn(upgrdBtnRef, page.panel->Child("viewport/grid"));
		card->name = upgrade.name;
		card->Child("picture")->Find<Image>()->Show(upgrade.picture);
		ShowLocalized(card->Child("picture/name")->Find<Label>(), upgrade.name);
		card->Child("foot/action")->Find<Button>()->onPress.Subscribe({this, [this, upgrade] {
			upgrade.sign->Buy();
			UpdateLockStatus();
		}});
	}
}

// ---- choosing a page

void UpgradesUIManager::Show(const Page& page, bool isChosen, const std::vector<SpriteName>& plates, const std::vector<Colour>& colours) {
	page.panel->Activate(isChosen);
	// isChosen serves as the index, 0 or 1, so both lists need two entries; at() throws if one is
	// missing.
	page.button->Find<Image>()->Show(plates.at(isChosen));
	page.button->Child("label")->Find<Label>()->colour = colours.at(isChosen);
}

void UpgradesUIManager::OnUpgradeCatBtnPressed(int index) {
	if (index >= int(upgradeCategories.size()))
		return;
	// Pressing the open category again keeps its open group and just refreshes the cards.
	if (index == currentUpgrdCat) {
		UpdateLockStatus();
		return;
	}
	currentUpgrdCat = index;
	for (int i = 0; i < int(upgradeCategories.size()); i++)
		Show(upgradeCategories[std::size_t(i)], i == index, upgrdCatBtnImgs, upgrdCatBtnTxts);
	// Needs currentUpgrdCat to be set already, since it looks up the groups through it.
	OnUpgradeSubCatBtnPressed(0);
}

void UpgradesUIManager::OnUpgradeSubCatBtnPressed(int index) {
	currentSubCat = index;
	const std::vector<Group>& groups = upgradeCategories[std::size_t(currentUpgrdCat)].groups;
	for (int i = 0; i < int(groups.size()); i++) {
		Show(groups[std::size_t(i)], i == index, upgrdSubCatBtnImgs, upgrdSubCatBtnTxts);
		groups[std::size_t(i)].button->Find<Button>()->isUsable = i != index;
	}
	UpdateLockStatus();
}

void UpgradesUIManager::UpdateLockStatus() {
	if (currentUpgrdCat < 0)
		return;
	const Group& group = upgradeCategories[std::size_t(currentUpgrdCat)].groups[std::size_t(currentSubCat)];
	// Card i belongs to upgrade i because AddGroup spawns the cards in that order. Any other child
	// in the grid would shift the pairs.
	for (int i = 0; i < int(group.upgrades.size()); i++)
		ShowUpgrade(group.upgrades[std::size_t(i)], group.panel->Child("viewport/grid")->Child(i));
}

void UpgradesUIManager::ShowUpgrade(const Upgrade& upgrade, Ref<SceneObject> card) const {
	// Owned is tested first, so an unlocked upgrade shows as owned whatever the level. The value
	// is also the index into upgrdBtnImgs and upgrdBtnTxtClrs.
	const LockStatus status = upgrade.sign->isUnlocked ? Owned : upgrade.sign->IsLevelReached() ? ForSale : Locked;
	const Ref<SceneObject> action = card->Child("foot/action");
	const Ref<Label> label = action->Child("label")->Find<Label>();
	action->Find<Image>()->Show(upgrdBtnImgs.at(status));
	label->colour = upgrdBtnTxtClrs.at(status);
	ShowLocalized(label, status == Owned ? "Owned" : status == ForSale ? "Purchase" : Format("Level {0}", upgrade.sign->requiredLevel));
	const Ref<SceneObject> price = card->Child("foot/price");
	price->Activate(status != Owned);
	price->Find<Label>()->icon = upgrade.sign->Coin();
	ShowPlain(price->Find<Label>(), Format("${0}", upgrade.sign->Price()));
}
