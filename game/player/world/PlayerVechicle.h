#pragma once
#include "engine/core/Asset.h"
#include "game/player/interaction/WorldOffer.h"
#include "game/player/world/VehicleType.h"

#include <optional>

class ItemPickandPlace;

// A vehicle in the world: bought, or lent for watched ads.
class PlayerVechicle : public WorldOffer {
public:
	VehicleType FIELD(vechicleType) = VehicleType::HoverBoard;
	std::string FIELD(vehicleName);
	float FIELD(vehicleSpeed) = 6;
	float FIELD(acquireTime) = 1; // days of play for which it is lent
	Ref<SceneObject> FIELD(itemsContainer);  // the trolley's basket
	Ref<SceneObject> FIELD(itemsThrowPoint); // a place beside the trolley, where restockers put down boxes from its basket
	SpriteName FIELD(icon);
	int FIELD(vehicleId) = 0;
	bool FIELD(purchasedVehicle) = false;
	Vec3 initialPosition;

	void OnCreated() override;
	void OnHoverItems() override;
	void OnInteract() override;

	void OnFailureRV() {}
	void updateUI() { ShowAdsLeft(); }
	void EnableOutline();
	Vec3 GetInitialPosition() const { return initialPosition; }
	void ReturnToLender(); // puts a lent vehicle back where the player found it; he has to watch the ads again
	void EnableContainerItemColliders(bool enable);
	bool Takes(const ItemPickandPlace& thing) const; // returns whether the trolley's basket takes such a thing
	std::optional<Vec3> FindRoomFor(const ItemPickandPlace& thing) const; // returns a place in the basket; none: it is full
	void OnTake(Ref<SceneObject> taken); // takes something out of the basket: what stood on it sinks down
	Pose PlaceAfterRestart() const; // returns where the vehicle is now; a tilted trolley will stand upright on the nearest free ground
	Pose PlaceAfterRestart(const SceneObject& carried) const; // returns the place of something in the basket, which moves with the trolley
	bool IsForAds() const { return !purchasedVehicle && AdsLeft() > 0; } // returns whether the player still has to watch ads for it

protected:
	std::string Name() const override { return vehicleName; }
	Ref<SceneObject> Panel() const override;
	void FillPanel() override;
	void Give() override;

private:
	float HeightAbove(const std::vector<Ref<SceneObject>>& things, Vec3 point, float length) const;
};
