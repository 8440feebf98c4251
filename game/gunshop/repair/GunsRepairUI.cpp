/*
 * Fills and switches the panels for an order at the counter, for the parts at a repair table, for
 * the box of spare parts and for the film about repairing. The stock belongs to GunsManager: each
 * change there comes back through OnStockChange, which rebuilds the buttons of the open table.
 * currentlyAtTable is set from OpenTable until DisableUI and decides whether that rebuild takes
 * place. Presses on the order panel go to the repair counter at which the player stands.
 */
#include "game/gunshop/repair/GunsRepairUI.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemData.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/counters/GunRepairCounter.h"
#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/GunPartButtons.h"
#include "game/gunshop/repair/GunPartChangeSlot.h"
#include "game/gunshop/repair/GunRepairFurniture.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(GunsRepairUI)

static const Lesson serving{"RepairGun", "CustomerServeAtRepairCounter"}, takingParts{"RepairGun", "GunPartInventory"};
// The part slides from -230 to 0, its final place, within 1.6 seconds.
static constexpr float filmSeconds = 1.6f, filmWay = -230; // filmWay: how far beside its place the part begins, in screen units; negative: on the left

void GunsRepairUI::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

// ---- an order at the counter

static Ref<GunRepairCounter> CounterOfPlayer() {
	const Ref<GunShopCounterManager> counters = GunShopCounterManager::instance;
	const int id = counters->PlayerAtGunShopCounterId();
	// None if the player is at no counter or at one of another kind, as the cast then fails.
	return id < 0 ? none : counters->gunShopPosCounters.at(std::size_t(id)).As<GunRepairCounter>();
}

// The order must still have its gun, whose name and picture are read from the spawned object.
void GunsRepairUI::DisplayRepairOrder(Shared<CustomerRepairOrder> order) {
	const Gun& gun = order->repairGun->Find<AssembleGun>()->gun;
	ShowLocalized(repairGunNameText, gun.gunName);
	ShowLocalized(repairTaskDescriptionText, order->orderDescription);
	repairGunImg->Show(gun.gunImg);
	repairCounterOrderPanel->Activate();
}

void GunsRepairUI::OnLeaveCounterDisableRepairPanel() {
	repairCounterOrderPanel->Deactivate();
}

void GunsRepairUI::AcceptOrderBtnClick() {
	const Ref<GunRepairCounter> counter = CounterOfPlayer();
	// The customer may have gone while the panel was still open, so the press is dropped.
	if (!counter || !counter->customer)
		return;
	// Checked before anything changes: with too many open orders the panel stays up and the
	// customer can still be rejected.
	if (!GunsManager::instance->CanAcceptOrder()) {
		Say("First complete the previous orders");
		return;
	}
	repairCounterOrderPanel->Deactivate();
	counter->OnAcceptRepairGunCustomer();
	// Only in the lesson does accepting also take the player away from the counter, and only after
	// the order has been accepted there.
	if (!serving.IsDone()) {
		serving.Teach("TapOnRepairAcceptBtn");
		counter->PlayerLeavesCounter();
	}
}

void GunsRepairUI::RejectOrderBtnClick() {
	const Ref<GunRepairCounter> counter = CounterOfPlayer();
	if (!counter || !counter->customer)
		return;
	repairCounterOrderPanel->Deactivate();
	counter->OnRejectRepairGunCustomer();
}

// ---- at a table

void GunsRepairUI::EnableRepairFurnitureInteractBtn(bool enable) {
	repairFurnitureInteractBtn->Activate(enable);
}

void GunsRepairUI::RepairFurnitureInteractBtnClicked() {
	GunsManager::instance->EnableRepairFurnitureCamera();
}

void GunsRepairUI::RepairFurnitureLeaveBtnClicked() {
	GunsManager::instance->LeaveRepairFurniture();
}

// currentlyAtTable must be set before the buttons are spawned, because SpawnBuyedGunPartUI reads
// the gun from it.
void GunsRepairUI::OpenTable(Ref<GunRepairFurniture> table) {
	currentlyAtTable = table;
	repairTableUIParent->Activate();
	SpawnBuyedGunPartUI();
}

void GunsRepairUI::DisableUI() {
	currentlyAtTable = none;
	repairTableUIParent->Deactivate();
}

// Shows a button for each broken part: a spare part from the player's box, or else an offer to buy one.
void GunsRepairUI::SpawnBuyedGunPartUI() {
	for (const Ref<SceneObject>& old : gunPartContent->Children()) {
		old->Deactivate(); // or it would be drawn once more, beside the new ones
		Destroy(old);
	}
	const Ref<AssembleGun> gun = currentlyAtTable->gunNeedToRepair;
	if (!gun)
		return;
	for (const SpecificGunPart& part : gun->gun.gunsPart) {
		// An occupied slot needs no part, so the button vanishes with the next rebuild after a
		// part is fitted.
		if (part.gunPartChangeSlot->IsOccupied())
			continue;
		if (const Shared<PlayerGunPart> own = GunsManager::instance->FindMatchingPart(gun->gun.gunType, part.partType))
			Spawn(buyedGunPartUIPrefab, gunPartContent)->Find<BuyedGunPartUI>()->Show(own, currentlyAtTable);
		else
			Spawn(notBuyedGunPartUIPrefab, gunPartContent)->Find<NotBuyedGunPartUI>()->Show(part.gunPartData.at(0).gunItemData);
	}
}

// ---- the box of parts

void GunsRepairUI::ShowPlayerGunPartInventoryBtn() {
	playerGunPartInventoryBtn->Activate(!GunsManager::instance->playerGunPartSaveableData->playerGunParts.empty());
}

void GunsRepairUI::FillStock() {
	for (const Ref<SceneObject>& old : playerGunPartInventoryPanelContent->Children())
		Destroy(old);
	for (const Shared<PlayerGunPart>& part : GunsManager::instance->playerGunPartSaveableData->playerGunParts) {
		// A part that the catalogue no longer knows gets no card but stays in the box.
		// FindMatchingPart passes over it in the same way.
		const Ref<ItemDatabase> entry = GameManager::instance->GetItem(part->Key());
		const Ref<SceneObject> card = entry ? Spawn(playerGunPartUIBtnPrefab, playerGunPartInventoryPanelContent) : none;
		if (!card)
			continue;
		card->Activate();
		card->Child("picture")->Find<Image>()->Show(entry->itemSprite);
		ShowLocalized(card->Child("name")->Find<Label>(), entry->itemName);
		// The entry is captured by value, as the loop's variable is gone when the button is
		// pressed.
		card->Find<Button>()->onPress.Subscribe({this, [this, entry] { ShowPartInfo(entry); }});
	}
}

void GunsRepairUI::ShowPartInfo(Ref<ItemDatabase> part) {
	ShowLocalized(infoPartNameText, part->itemName);
	infoPartImg->Show(part->itemSprite);
	gunPartInfoPanel->Activate();
}

void GunsRepairUI::ClosePartInfoBtnClickPanel() {
	gunPartInfoPanel->Deactivate();
}

void GunsRepairUI::PlayerGunPartInventoryBtnClick() {
	FillStock();
	playerGunPartInventoryPanel->Activate();
	takingParts.Teach("GunPartInventoryBtn");
}

void GunsRepairUI::ClosePlayerGunPartInventoryPanel() {
	playerGunPartInventoryPanel->Deactivate();
	takingParts.Teach("GunPartInventoryCloseBtn");
}

// The part buttons are rebuilt only at an open table; without one there is no gun to read. An open
// box panel is not refilled until it is opened again.
void GunsRepairUI::OnStockChange() {
	ShowPlayerGunPartInventoryBtn();
	if (currentlyAtTable)
		SpawnBuyedGunPartUI();
}

void GunsRepairUI::DirectAddIntoPlayerInventory(Ref<ItemData> part) {
	// Having exactly the price is enough: 50 in cash buys a part for 50. Otherwise nothing is paid
	// or added.
	if (PlayerDataManager::instance->playerData->Money() < part->itemPrice) {
		Report("NoCshForDirectBuy");
		UIController::instance->EnableNoCashPanel();
		return;
	}
	// A free part skips the payment but is added like any other.
	if (part->itemPrice > 0)
		Pay(part->itemPrice);
	// Also refreshes the buttons through OnStockChange, so at an open table the offer turns into
	// an own part.
	GunsManager::instance->AddInPlayerGunPart(GunType(part->gunType), GunPartType(part->gunPartType), part->Key());
	Say("Add In Player Inventory");
	Report("DirectBtnClik");
	GunShopManager::instance->UpdateGameProgressBar();
}

// ---- the film about repairing

Routine GunsRepairUI::PlayRepairTableTutorial() {
	// A second call while the film runs ends at once, or two loops would move the same part.
	if (repairTableVideoPlayerPanel->IsActive())
		co_return;
	repairTableVideoCloseBtn->Deactivate();
	repairTableVideoPlayerPanel->Activate();
	// Each round lasts 2.4 seconds: 1.6 for the slide and 0.8 with the part in place. The close
	// button appears after the first round, so the film is seen once in full. Closing the panel
	// ends the loop at its next check.
	while (repairTableVideoPlayerPanel->IsActive()) {
		Change(filmPart->Object(), filmWay, 0, filmSeconds, {this, [this](float x) { filmPart->offset.x = x; }}).With(Ease::InOutCubic);
		Await(Seconds(filmSeconds));
		SoundController::instance->OnPlayInteractionSound({"part_fit"});
		Await(Seconds(0.8));
		repairTableVideoCloseBtn->Activate();
	}
}

void GunsRepairUI::RepairTableVideoPanelCloseBtnClick() {
	repairTableVideoPlayerPanel->Deactivate();
	// Set on closing, not on opening, so a film that was never closed is shown again.
	GunsManager::instance->repairGunsRelatedData->isRepairTableTutorialDisplayed = true;
}
