#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/world/VehicleType.h"

class Label;

// A vehicle in the world: bought, or lent for watched ads.
class PlayerVechicle : public Behaviour, public InteractableObjects {
public:
	VehicleType FIELD(vechicleType) = VehicleType::HoverBoard;
	std::string FIELD(vehicleName);
	float FIELD(vehicleSpeed) = 6;
	float FIELD(acquireTime) = 1; // days of play
	int FIELD(requiredRVToUnlocked) = 1;
	int FIELD(totalRVWatched) = 0;
	Ref<SceneObject> FIELD(itemsContainer);  // the trolley's basket
	Ref<SceneObject> FIELD(itemsThrowPoint); // where boxes leave it
	Ref<Label> FIELD(totalAdsText);
	SpriteName FIELD(icon);
	int FIELD(vehicleId) = 0;
	bool FIELD(purchasedVehicle) = false;
	Vec3 initialPosition;

	void OnCreated() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;

	void OnSuccessRV();
	void OnFailureRV() {}
	void updateUI();
	void EnableOutline();
	Vec3 GetInitialPosition() const { return initialPosition; }
	void EnableContainerItemColliders(bool enable);

private:
	void OfferForAds();

	bool isOffered = false; // since the player looks at it
};
