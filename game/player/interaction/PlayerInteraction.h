#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "engine/physics/Physics.h"
#include "game/player/items/ObjectRelavance.h"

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
	void OnButton(); // the action button: uses what the player looked at when he pressed it
	void OnPress(Vec2 place); // pixels; call it when a finger lands there, and with the middle of the screen when it lands on a button
	void LookAtPressed(); // looks at what the last press landed on, as long as the finger rests
	bool IsOnTouched(Vec2 finger) const; // returns whether a finger that has moved is still on the item on which it landed
	void OnTap(bool isOnJoystick = false); // uses what the last press landed on; that was on the view, or on the joystick that covers it
	void LookAway() { LookAt(none); } // call it before disabling this behaviour, or the last hint and outline stay
	void OnThrowItem();
	std::vector<PlacementRayHitData> GetItemPlacementColliders() const;
	void UpdateCurrentInteractingObj(); // call it when the thing that the player looks at has been sold, bought or used up
	bool HasUsedUp() const { return hasUsedUp; } // returns whether the last tap has sold, bought or used up a thing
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
	RayHit FindAt(Vec2 place, float reach) const;
	RayHit FindTouched(Vec2 finger, float beyond = 0) const; // beyond: metres added to the look's reach
	bool IsWithinReach(const RayHit& hit) const;
	bool AskToComeCloser() const;
	void LookAt(Ref<SceneObject> object); // none: nothing there can be used
	void ShowOffer() const;

	RayHit touched, aimed; // under the finger, perhaps out of reach, and under the crosshair, when the last press began
	bool looksAtTouched = false; // the last press means `touched`, and not `aimed`
	bool hasTapped = false; // the last tap has used something; a double tap counts as one tap
	bool hasUsedUp = false; // the last tap has sold, bought or used up a thing
};
