/*
 * Keeps the range's saved state: whether it is unlocked, the player's points and the guns he owns.
 * InitializeShootingArea must run first, since the other steps read the record that it loads.
 * Points come in through UpdatePlayerPoint, which saves them, shows the total and hands out guns.
 * The deck's trigger sets the flag that decides whether sounds are heard.
 */
#include "game/gunshop/range/ShootingAreaManager.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/gunshop/range/ShootingAreaUI.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

REGISTER(ShootingGunSaveableData)
REGISTER(ShootingAreaSaveableData)
REGISTER(ShootingAreaManager)
REGISTER(ShootingUnlockCollider)

// ---- loading and saving

Routine ShootingAreaManager::InitializeShootingArea() {
	const Ref<GameController> game = GameController::instance;
	shootingAreaSaveableData = Saved<ShootingAreaSaveableData>("_ShootingAreaData", this);
	Await(NextFrame());
	shootingAreaUnlockCollider->Activate(!shootingAreaSaveableData->isAreaUnlocked);
	game->onProgress.Subscribe({this, &ShootingAreaManager::ChangeTxtOfShootingUnlockLock});
	// Adding 0 points shows the loaded total, grants guns that need no points, and removes the
	// locks of owned guns.
	UpdatePlayerPoint(0);
}

// ---- unlocking

void ShootingAreaManager::ChangeTxtOfShootingUnlockLock() {
	// Until this lesson is done the board keeps its text. It can still be tapped, so
	// UnlockShootingArea makes the same test.
	if (!Lesson{"RepairGun"}.IsDone())
		return;
	ShowLocalized(shootingAreaUnlockLockTxt, "Tap To Unlock");
	shootingAreaUnlockBtn->Show(UIController::instance->unPurchase3dBtnImg);
}

void ShootingAreaManager::UnlockShootingArea() {
	if (!Lesson{"RepairGun"}.IsDone()) {
		Say("Follow Tutorial Instructions First!");
		return;
	}
	shootingAreaSaveableData->isAreaUnlocked = true;
	shootingAreaUnlockCollider->Deactivate();
	Lesson{"ShootingArea", "ShootingAreaUnlock"}.Teach("GotoShootingLock");
}

void ShootingUnlockCollider::OnHoverItems() {
	Hint("Unlock Shooting Area!");
	OfferAction();
}

// ---- points and guns

bool ShootingAreaManager::IsGunOwned(int index) const {
	// A gun is saved by its position in shootingGun, so reordering that list would change which
	// guns a player owns.
	for (const Shared<ShootingGunSaveableData>& gun : shootingAreaSaveableData->shootingGunsSaveableData)
		if (gun->shootingGunIndex == index)
			return true;
	return false;
}

void ShootingAreaManager::UpdatePlayerPoint(unsigned long long points) {
	// A reference into the saved record, so the addition below changes the record itself.
	unsigned long long& total = shootingAreaSaveableData->playerShootingPoints;
	total += points;
	ShootingAreaUI::instance->SetShootingPointInUI(total);
	for (int index = 0; index < int(shootingGun.size()); index++) {
		const Ref<ShootingGun> gun = shootingGun[std::size_t(index)];
		// The ownership test keeps a gun from being recorded twice. A total of 80 plus 30 gives
		// 110 and unlocks a gun that needs 100.
		if (!IsGunOwned(index) && total >= unsigned(gun->shootingGunData.pointsRequiredToUnlock)) {
			const Shared<ShootingGunSaveableData> owned = New<ShootingGunSaveableData>();
			owned->shootingGunIndex = index;
			shootingAreaSaveableData->shootingGunsSaveableData.push_back(owned);
		}
		// Asked again rather than joined to the test above, so that both newly earned and loaded
		// guns lose their lock.
		if (IsGunOwned(index))
			gun->GunPurchased();
	}
}

// ---- the player on the deck

void ShootingAreaManager::OnTriggerBegin(Ref<Collider> other) {
	if (IsPlayer(other->Object()))
		UpdateAroundShootingArea(true);
}

void ShootingAreaManager::OnTriggerEnd(Ref<Collider> other) {
	if (IsPlayer(other->Object()))
		UpdateAroundShootingArea(false);
}

void ShootingAreaManager::UpdateAroundShootingArea(bool isAround) {
	isTriggerWithShootingArea = isAround;
	UIController::instance->UpdateGameProgressText(false, "");
	ShootingAreaUI::instance->ShowPlayerPoint(isAround);
}

void ShootingAreaManager::PlaySound(const SoundName& sound, float pitch) const {
	if (!isTriggerWithShootingArea || sound.IsEmpty())
		return;
	shootingAreaAudioSource->PlayOnce(sound.name, 1, pitch);
}
