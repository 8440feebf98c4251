#pragma once
#include "engine/core/Asset.h"
#include "engine/physics/Collider.h"
#include "game/gunshop/range/ShootingGun.h"
#include "game/player/interaction/InteractableObjects.h"

class Image;
class Label;
class SoundSource;

struct ShootingGunSaveableData : Record {
	int FIELD(shootingGunIndex) = 0;
};

// The shooting range's record in the save file.
struct ShootingAreaSaveableData : Record {
	bool FIELD(isAreaUnlocked) = false;
	std::vector<Shared<ShootingGunSaveableData>> FIELD(shootingGunsSaveableData); // the guns that the player owns
	unsigned long long FIELD(playerShootingPoints) = 0;
};

// The shooting range. The player can unlock it after the lessons about repairing a toy. The trigger on its object covers the deck, on which
// the player shoots.
class ShootingAreaManager : public Behaviour, public TriggerListener {
public:
	static inline Ref<ShootingAreaManager> instance;

	std::vector<Ref<ShootingGun>> FIELD(shootingGun); // the first one needs no points
	Ref<SceneObject> FIELD(shootingAreaUnlockCollider);
	Ref<Image> FIELD(shootingAreaUnlockBtn);
	Ref<Label> FIELD(shootingAreaUnlockLockTxt);
	Ref<SoundSource> FIELD(shootingAreaAudioSource);

	Shared<ShootingAreaSaveableData> shootingAreaSaveableData;
	bool isTriggerWithShootingArea = false;

	void OnCreated() override { instance = this; }
	Routine InitializeShootingArea();

	void UnlockShootingArea();
	void UpdatePlayerPoint(unsigned long long points); // adds them; enough points unlock further guns
	unsigned long long GetPlayerPoint() const { return shootingAreaSaveableData->playerShootingPoints; }
	bool IsGunOwned(int index) const;
	void PlaySound(const SoundName& sound, float pitch = 1) const; // only while the player is on the deck

	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override;
	void ChangeTxtOfShootingUnlockLock();

private:
	void UpdateAroundShootingArea(bool isAround);
};

// The board before the range: a tap unlocks the range.
class ShootingUnlockCollider : public Behaviour, public InteractableObjects {
public:
	void OnHoverItems() override;
	void OnInteract() override { ShootingAreaManager::instance->UnlockShootingArea(); }
};
