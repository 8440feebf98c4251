#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Tween.h"
#include "engine/physics/Collider.h"
#include "game/catalogue/CategoryName.h"
#include "game/player/items/ObjectRelavance.h"

#include <optional>

class ItemDatabase;
class ItemPlace;
class Material;
class RigidBody;
class TriggerArea;
enum class AreaType;
struct ItemSavingProps;
struct PlacementRayHitData;

// An item that is created while the game runs: new from its box, or restored from its saved record.
class IRuntimeSpawn {
public:
	virtual ~IRuntimeSpawn() = default;
	virtual void OnNewSpawnItem() = 0;
	virtual void OnSpawnSavedItem(Vec3 defaultPosition) = 0;
};

// Anything that the player can take into the hand, carry, put down, throw or sell.
class ItemPickandPlace : public Behaviour, public TriggerListener {
public:
	enum class ItemState { picking, placing, throwing, ready };
	enum class ObjectRotationAxis { X, Y, Z };

	// The item's ids in the catalogue
	CategoryName FIELD(mainCat) = CategoryName::Animal;
	int FIELD(SubCatId) = 0;
	int FIELD(itemId) = 0;
	std::string FIELD(itemName);

	// For the surfaces of motel rooms; the game itself doesn't read them
	int FIELD(placedRoomIndex) = -1;
	int FIELD(indexInRoomList) = -1;

	bool FIELD(isForRoom) = false; // a motel room's furniture or bedding: it also answers a player who pushes the trolley

	// For carrying and throwing
	std::vector<Ref<SceneObject>> FIELD(indicator);
	int FIELD(currentIndicator) = 0;
	Vec3 FIELD(pickedPosition);
	Vec3 FIELD(pickedAngle);
	float FIELD(camChildScale) = 1;
	ModelName FIELD(hands); // model of the player's hands while they carry the item; empty: the one for boxes
	float FIELD(throwForceMul) = 1;
	float FIELD(normalScale) = 1;
	SoundName FIELD(itemPickSound);
	SoundName FIELD(itemThrowSound);
	bool FIELD(saveInitialParent) = true;

	// For free placement
	bool FIELD(canPlaceDynamically) = false;
	ObjectRelavance FIELD(objectRelatedTo) = ObjectRelavance::Pen;
	ObjectRotationAxis FIELD(rotationAxis) = ObjectRotationAxis::Y;
	float FIELD(initialplayerDistance) = 4;
	std::vector<std::string> FIELD(validTags);    // tags of surfaces on which the preview may rest
	std::vector<std::string> FIELD(placableTags); // tags of surfaces on which the item may be put down
	std::vector<std::string> FIELD(ignoredTags);
	int FIELD(areaId) = 0;
	bool FIELD(smoothMovement) = true;
	float FIELD(animateStartScale) = 0.4;
	float FIELD(particleVerticalDistance) = 1;
	float FIELD(particleAngleVal) = 0;
	Vec3 FIELD(placeParticleScale) = {1, 1, 1};
	Vec3 FIELD(particleDelta);

	Shared<ItemSavingProps> itemsSavingProps; // the save list holds the same record
	int itemSellPrice = 0;
	Vec3 targetPosition, targetScale;
	Quat targetRotation;
	ItemState itemCondition = ItemState::ready;
	Action<> onCompleteLerpAction;
	bool isPreviewingItem = false, isAtPlacableArea = false;
	bool objectDestroyed = false; // the item is used up, such as a dead animal or a hatched egg
	bool isClicked = false;       // true for a second after a tap

	virtual bool IsPlacedRight() const; // false: it still has to be put where it belongs, such as a tank into a pen
	virtual bool IsWorkingTool() const { return false; } // true: no ad interrupts the player while he holds it

	static Ref<ItemPickandPlace> Held(); // the item that the player carries, or none
	template<class T> static Ref<T> Held() { // Held<EggCrate>(): none if the player carries something else, or nothing
		const Ref<ItemPickandPlace> held = Held();
		return held ? held->template Find<T>() : none;
	}

	void OnFirstFrame() override;
	void OnEveryFrame() override;

	virtual void OnSpawnItem(Ref<ItemDatabase>) {}
	virtual void OnResetMaterial(Ref<Material>) {}
	virtual void OnSellItem();
	virtual void OnAutoSellItem(float percent);
	virtual void PlaceItem();
	virtual void PlaceItem(Ref<SceneObject>) {}
	virtual void OnPickItem() {}
	virtual bool CanPickItem() { return !isPreviewingItem; }
	// Moves the item into a place, which may itself be moving, and leaves it there in the place's size. The item leaves the
	// player's hand at once. Until it arrives, it can't be tapped, taken or thrown.
	Tween GlideTo(Ref<SceneObject> place, float seconds = 0.5f, float arcHeight = 0);
	bool IsGliding() const { return itemCondition == ItemState::placing || glide.IsRunning(); }
	bool IsOnTheMove() const; // true while it glides or the player carries it, also on furniture or the trolley: no worker may take it
	virtual void ThrowPickedObjects();
	virtual void UpdateSellPrice(int itemPrice);
	void BecomeItem(const ItemDatabase& entry); // takes name, ids and price from the catalogue's entry
	virtual void UpdateItemSavingData(Shared<ItemSavingProps> record);
	virtual void AddItemToSavingList();
	virtual void RemoveItemFromSavingList();
	virtual void OnStockerSpawnItem() {}
	virtual void SetDefaultValues();
	virtual void ResetObject();

	void SetObjectToCam();
	void OnItemRightPlaced(Ref<SceneObject> placingIndicaterRef);
	virtual std::string CheckForSellItem() const; // returns why it can't be sold now, or ""
	void TakeToolAndSell(); // sells the item, or tells the player why it can't be sold
	void RewardXps(int val);
	Routine StartThrowRoutine(bool enableChildColliders);
	void SetIndexes(int roomIndex, int indicaterIndex);
	void SetOutSideRoomIndex(int indicaterIndex);
	void SetSpawnedItemProp(Ref<ItemDatabase> data, Ref<SceneObject> spawnedItem);
	void UpdateItemSavingPosition();
	void UpdateItemSavingPosAndRotation();

	// ---- free placement: the item floats before the player until it is put down

	float currentRotation = 0;
	bool isObjectInteracting = false, canPlaceObject = false;
	std::vector<Ref<Collider>> invalidTriggeredColliders, placableTriggerColliders, areaTriggers;

	virtual void OnPlaceItemDynamically();
	virtual void ResetDynamicItemColliders(bool isPlacedRight, bool enableChildColliders);
	virtual void UpdateItemVisibility(bool canBePlaced);
	virtual void RepositionObject(const std::vector<PlacementRayHitData>& hits);
	virtual std::vector<PlacementRayHitData> FindPlace() const; // returns the surface on which the player wants to put it
	virtual std::optional<Pose> FindHolder(const std::vector<PlacementRayHitData>&) { return {}; } // returns a slot, wall or bed for the preview
	virtual bool NeedsHolder() const { return false; } // true: the item can only be put down where FindHolder() finds a place
	virtual bool CanPlaceObject() { return isObjectInteracting && canPlaceObject; }

	void OnStartItemPlacement();
	void OnEndPlacement();
	void PutOnto(Ref<SceneObject> thing, Vec3 place); // puts it down on a thing that was tapped, such as the trolley
	void UpdateItemRotation(int direction);
	void UpdatePreviewObjectRotation();
	void AnimatePlacement();
	void UpdateCollidersDuringPlacement(bool enable);
	void OnPlacementAnimComplete();

	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerStay(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override;

protected:
	Ref<TriggerArea> LastArea(AreaType type) const; // returns the area that it touched last, if that has this type
	void EnableOwnColliders(bool enable);
	void EnableChildBoxes(bool enable);
	void BecomePreview(); // the preview notices contacts without being solid
	void BecomeLoose();   // makes the item solid, and lets it fall
	Ref<RigidBody> LooseBody() const; // returns the body if the item can fall; none: it is held, or stands fast
	void TakeHandPose();  // puts the item into the hand at once, without gliding there
	bool IsInHands() const; // false also while its preview floats before the player
	void StayInHands();   // shows the item in the player's hands while there is no place for its preview
	void ComeOutOfHands(); // makes it a preview again
	Ref<ItemPlace> PlaceHere() const;
	virtual void JoinPlace(); // tells the room or the shop that the item stands there
	void LeavePlace();
	Ref<ItemPlace> place;
	void StepMotion();
	static void PlaySoundOf(const SoundName& sound);
	static bool IsWallAhead();
	void Settle(); // moves the preview at once to where it was gliding
	bool IsTappedAgain(); // returns whether the last tap was less than a second ago
	void MovePlayerOut() const; // call when the item has become solid where the player may stand now
	void RefusePlace() const; // tells the player why it can't stand there
	void SetTarget(Vec3 position, Quat rotation, Vec3 scale, ItemState condition);

	int defaultLayer = 0;
	Quat objectRotation;
	std::vector<Ref<Material>> defaultMaterials, invalidPlacerMaterials;
	Ref<SceneObject> defaultParent;

private:
	void ReleaseClick() { isClicked = false; }
	void StepPlacement();
	void LeaveHand();
	bool KeepBeforeWalls();
	Routine ReturnFromOutOfReach(Pose thrower);
	void SlideOffEdge();
	float NearestInView() const; // returns the metres from the player's eye at which all of the item can be seen
	Vec3 KeepInView(Vec3 eye, Vec3 target) const;
	void AddContact(Ref<Collider> other);
	float AngleToPlayer(const SceneObject& floor) const;
	Quat RotationAt(float angle) const;
	void StepGlide(float way);

	Tween glide;
	Pose glideStart;
	Ref<SceneObject> glidePlace;
	float glideArc = 0;
	float lerpTransition = 0;
	float smoothRotVal = 0;
	bool isRotatingSmoothly = false, isTurnedByPlayer = false;
	Quat smoothTargetRotation;
	Vec3 previewTarget; // where the preview glides to
};
