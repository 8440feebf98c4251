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

// Returns the thing that the player holds, else the nearest one. Returns none if the list is empty.
Ref<SceneObject> NearestToPlayer(const std::vector<Ref<SceneObject>>& things);

// Finds what is under the crosshair or a finger, shows what it offers, and lets a tap use it.
class PlayerInteraction : public Behaviour {
public:
	static inline Ref<PlayerInteraction> instance;

	float FIELD(envInteractionDistance) = 3; // metres; how far the player can use things
	int FIELD(interactingLayer) = -1;        // this and the next one are masks of layers
	int FIELD(placingLayer) = -1;
	Ref<Camera> FIELD(playerCamera);
	Ref<SceneObject> FIELD(pickedObjectParent);
	Ref<Particles> FIELD(dustParticle);
	Ref<Particles> FIELD(shineParticle);
	Ref<Particles> FIELD(sellParticle);
	Ref<Particles> FIELD(waterParticle);
	Ref<Particles> FIELD(feedParticle);

	float toolDistance = 0; // metres that the held tool adds to envInteractionDistance
	Ref<InteractableObjects> currentInteractingObj;
	Ref<SceneObject> interactingObj;
	Ref<SceneObject> aimedAt; // the part of interactingObj that is under the crosshair or the finger
	ObjectRelavance currentArea = ObjectRelavance::StorageRoom;
	bool gameStarted = false, isupdatingInventory = false;

	void OnCreated() override;
	void OnEveryFrame() override;

	void OnInteract();
	void OnButton(); // the action button: uses what the player looks at
	void OnPress(Vec2 place); // pixels; call it when a finger lands there, and with the middle of the screen when it lands on a button
	bool IsMeant() const; // false: the last press began on another thing than the one that the player looks at now
	void OnTap(Vec2 place, bool isOnJoystick = false); // pixels; a finger tapped the view there, or the joystick that covers it
	void OnTouch(Vec2 place); // pixels; a finger rests there
	void OnLetGo() { touchedPlace.reset(); }
	void LookAway() { LookAt(none); } // call it before disabling this behaviour, or the last hint and outline stay
	void OnThrowItem();
	std::vector<PlacementRayHitData> GetItemPlacementColliders() const;
	void UpdateCurrentInteractingObj(); // call it when the thing that the player looks at has been sold, bought or used up
	bool HasJustUsedUp() const; // returns whether the player has just sold, bought or used up a thing: a double tap must not act on what is behind it
	void SetToolDistance(float distance) { toolDistance = distance; }
	Vec3 GetInteractionPoint() const; // returns an infinitely far point if the player looks at nothing that he can use
	bool isAlreadyIntreact() const;
	void SetCurrentArea(ObjectRelavance area) { currentArea = area; }
	ObjectRelavance GetCurrentArea() const { return currentArea; }
	void EnablePlayerCamera(bool enable);
	bool IsViewOwn() const; // false while another camera shows the scene, such as one behind a till or at the shooting range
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
	bool AskToComeCloser(Vec2 place) const;
	void LookAt(Ref<SceneObject> object); // none: nothing there can be used
	void ShowOffer() const;

	std::vector<Ref<InteractableObjects>> pressed; // the things under the finger and the crosshair when the last press began; none where nothing was
	bool isPressUsed = false; // the last press has used the thing that is left in `pressed`
	double usedUpAt = -1; // in RealTime()
	std::optional<Vec2> touchedPlace; // pixels; while a finger rests on a thing, the player looks there instead of at the crosshair
};
