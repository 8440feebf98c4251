/*
 * Lets the player repair a gun at a table. Hovering offers the repair,
 * SwitchToRepairFurnitureCamera moves the camera in and takes over a held gun, and the repair
 * screen opens once the camera has arrived. Leaving runs the other way round: the screen closes
 * first, then the camera glides back, then the button's state and the progress text are refreshed.
 * The table and its gun point at each other, and ResetGunPlaceArea in AssembleGun undoes both
 * links. A table reserved for a gunsmith refuses the player throughout.
 */
#include "game/gunshop/repair/GunRepairFurniture.h"

#include "engine/core/Register.h"
#include "game/business/counter/CounterCamera.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/repair/GunsRepairUI.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(GunRepairFurniture)

int GunRepairFurniture::Id() const {
	return itemsSavingProps->itemUniqueId;
}

bool GunRepairFurniture::IsPlayerThere() const {
	return tableCameraScript->IsServing();
}

std::string GunRepairFurniture::WhyBusy() const {
	return IsReserved() ? "Table is assigned to the Gunsmith" : "";
}

// ---- setting up

void GunRepairFurniture::OnJoin() {
	GunsManager::instance->OnRepairTablePlaced(this);
}

void GunRepairFurniture::OnSetDown() {
	GunsManager::instance->CheckFurnitureLesson();
}

// ---- hints and taps

void GunRepairFurniture::OnHoverItems() {
	// At the table the repair screen is in charge, so neither hints nor the button are touched.
	if (IsPlayerThere())
		return;
	OfferRepair();
	// The cases go from general to special. Once the hands hold something and the table is usable,
	// a finished gun is sent to the rack before the occupied mat is mentioned.
	if (GameController::instance->AreHandsFree() && !IsReserved())
		OfferTap(Object(), "Tap to Reposition Table");
	else if (!GameController::instance->currentPicketItem || IsReserved() || !isJoined)
		Hint(itemName, HoverInstructionType::Unknown);
	else if (const Ref<AssembleGun> held = Held<AssembleGun>(); held && held->isGunPrepared)
		Warn(held->Errand());
	else if (gunNeedToRepair)
		Warn("Gun is already placed on the table");
	else if (held)
		OfferTap(Object(), "Tap the Button To Enter Repair Mode");
	else
		Warn("Cannot interact with this item");
}

// Returns whether the player carries a broken gun and the table is free.
bool GunRepairFurniture::IsGunBrought() const {
	const Ref<AssembleGun> held = Held<AssembleGun>();
	return held && !held->isGunPrepared && !gunNeedToRepair && isJoined;
}

// Shows or hides the "Repair" button. Called in every frame while the player looks at the table or the gun on it, since a gunsmith may
// take the gun meanwhile.
void GunRepairFurniture::OfferRepair() {
	// The second way to a repair: a gun left unfinished on the mat, which the player can resume
	// with empty hands.
	const bool isLeftBroken = GameController::instance->AreHandsFree() && gunNeedToRepair && !gunNeedToRepair->isGunPrepared;
	if (!IsReserved() && (IsGunBrought() || (isLeftBroken && isJoined)))
		GunsManager::instance->PlayerTriggerWithRepairFurniture(this);
	else
		GunsManager::instance->ResetPlayerTriggerWithRepairFurniture();
}

void GunRepairFurniture::TurnOffOutline() {
	// While the player is at the table it has to remain the current one, even if he no longer
	// looks at it.
	if (!IsPlayerThere())
		GunsManager::instance->ResetPlayerTriggerWithRepairFurniture();
}

void GunRepairFurniture::OnInteract() {
	if (IsReserved())
		Say(WhyBusy());
	else if (IsGunBrought())
		SwitchToRepairFurnitureCamera();
	else if (GameController::instance->AreHandsFree()) {
		// Withdraws the "Repair" button before the table is lifted, as it would otherwise still be
		// offered for a table in the player's hands.
		GunsManager::instance->ResetPlayerTriggerWithRepairFurniture();
		TakeUp();
	}
}

// ---- the player at the table

void GunRepairFurniture::SwitchToRepairFurnitureCamera() {
	// If the camera refuses to enter, nothing has changed yet and the gun stays in the player's
	// hand.
	if (IsReserved() || !tableCameraScript->Enter({this, &GunRepairFurniture::OnCompleteEnterToRepairFurniture}))
		return;
	// Makes this the current table, also when the call came from a tap on the table, and then
	// hides the button that is no longer needed.
	GunsManager::instance->PlayerTriggerWithRepairFurniture(this);
	GunsRepairUI::instance->EnableRepairFurnitureInteractBtn(false);
	// Without a held gun, the player goes on with the one that already lies on the mat.
	if (Held<AssembleGun>())
		TakeHeldGun();
}

void GunRepairFurniture::TakeHeldGun() {
	const Ref<AssembleGun> gun = Held<AssembleGun>();
	// Both links and the record are set before the gun glides, so the table counts as occupied at
	// once.
	gunNeedToRepair = gun;
	gun->repairTableRef = this;
	gun->orderSaveableData->MoveTo(GunPlaceArea::ConfigurationTable);
	gun->orderSaveableData->repairTableId = Id();
	// On arrival LieAt puts the gun under the table and sets its exact place, scale and colliders.
	gun->GlideTo(gunPlacerPoint, 0.5f, 0.15f).Then({this, [gun, this] { gun->LieAt(gunPlacerPoint, Object()); }});
	SoundController::instance->OnPlayInteractionSound({"gun_place"});
	Lesson{"RepairGun", "GunPlaceOnTable"}.Teach("OnGunPlace");
}

void GunRepairFurniture::OnCompleteEnterToRepairFurniture() {
	GunsRepairUI::instance->OpenTable(this);
	IfThere(gunNeedToRepair)->EnableUI(true);
}

void GunRepairFurniture::OnLeaveRepairFunriture() {
	// Ignores a request to leave while the camera is still gliding, in or out, so that two glides
	// never overlap.
	if (!IsPlayerThere() || tableCameraScript->IsGliding())
		return;
	GunsRepairUI::instance->DisableUI();
	IfThere(gunNeedToRepair)->EnableUI(false);
	tableCameraScript->Leave({this, &GunRepairFurniture::OnCompleteLeaveToRepairFurniture});
}

void GunRepairFurniture::OnCompleteLeaveToRepairFurniture() {
	GunsManager::instance->ResetPlayerTriggerWithRepairFurniture();
	GunShopManager::instance->UpdateGameProgressBar();
}

void GunRepairFurniture::SpawnSavedGun(Ref<AssembleGun> gun) {
	gunNeedToRepair = gun;
	gun->repairTableRef = this;
	// A new gun starts with this set to false, and a saved one doesn't pass through
	// GunSettingOnAcceptOrder here, so it has to be set for the player to pick the gun up.
	gun->isGunPickable = true;
	gun->LieAt(gunPlacerPoint, Object());
}
