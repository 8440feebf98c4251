#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "game/player/items/ObjectRelavance.h"

#include <optional>

class Camera;
class Collider;
class InteractableObjects;
class Particles;

struct PlacementRayHitData {
	Vec3 hitPoint;
	Ref<Collider> hitCollider;
};

Ref<SceneObject> NearestToPlayer(const std::vector<Ref<SceneObject>>& things); // none of none

// The player's eyes: finds what is under the crosshair, and runs the interact action on it.
class PlayerInteraction : public Behaviour {
public:
	static inline Ref<PlayerInteraction> instance;

	float FIELD(envInteractionDistance) = 3; // reach of the look, metres
	int FIELD(interactingLayer) = -1;        // masks of layers
	int FIELD(placingLayer) = -1;
	Ref<Camera> FIELD(playerCamera);
	Ref<SceneObject> FIELD(pickedObjectParent);
	Ref<Particles> FIELD(dustParticle);
	Ref<Particles> FIELD(shineParticle);
	Ref<Particles> FIELD(sellParticle);
	Ref<Particles> FIELD(waterParticle);
	Ref<Particles> FIELD(feedParticle);

	float toolDistance = 0; // what the held tool adds
	Ref<InteractableObjects> currentInteractingObj;
	Ref<SceneObject> interactingObj;
	Ref<SceneObject> aimedAt; // the very part of it
	ObjectRelavance currentArea = ObjectRelavance::StorageRoom;
	bool gameStarted = false, isupdatingInventory = false;

	void OnCreated() override;
	void OnEveryFrame() override;

	void OnInteract();
	void OnButton(); // acts on what is under the crosshair
	void OnTap(Vec2 place); // in pixels: on the view
	void OnTouch(Vec2 place); // a finger rests there
	void OnLetGo() { touchedPlace.reset(); }
	void LookAway() { LookAt(none); } // call before disabling it, or the last hint and outline stay
	void OnThrowItem();
	std::vector<PlacementRayHitData> GetItemPlacementColliders() const;
	void UpdateCurrentInteractingObj();
	void SetToolDistance(float distance) { toolDistance = distance; }
	Vec3 GetInteractionPoint() const; // infinitely far when nothing is aimed at
	bool isAlreadyIntreact() const;
	void SetCurrentArea(ObjectRelavance area) { currentArea = area; }
	ObjectRelavance GetCurrentArea() const { return currentArea; }
	void EnablePlayerCamera(bool enable);
	void StartGame(bool started) { gameStarted = started; }
	Routine UpdateInventoryOnItemInteract();

	void MoveDustParticle(Ref<SceneObject> object);
	void PlayWaterParticle(Ref<SceneObject> object);
	void StopWaterParticle();
	void PlayFeedParticle(Ref<SceneObject> object);
	void StopFeedParticle();
	void MoveSellParticle(Ref<SceneObject> object);
	void MovePlaceParticle(Ref<SceneObject> object, Vec3 scale, Vec3 distance, float angleVal);

private:
	float Reach() const { return envInteractionDistance + toolDistance; }
	bool IsBehindTrolley() const;
	Ref<SceneObject> FindAt(Vec2 place, float reach) const;
	Ref<SceneObject> FindTouched(Vec2 finger, float beyond = 0) const; // beyond: metres added to the look's reach
	bool CallCloser(Vec2 place) const; // false: nothing is there
	void LookAt(Ref<SceneObject> object); // none: nothing there can be used
	void ShowOffer() const;

	std::optional<Vec2> touchedPlace; // where he looks while a finger rests on what it means; else at the crosshair
};
