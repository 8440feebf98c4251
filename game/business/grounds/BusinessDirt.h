#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

enum class DirtKind { Trash, Dust, Wood }; // for the dust bin, the mop and the hammer

// A piece of trash, dust or wood, which the player removes with its tool. Each container object has pieces of one kind only, since the
// Business above saves just how many pieces of trash and of dust were removed.
class BusinessDirt : public Behaviour, public InteractableObjects {
public:
	DirtKind FIELD(kind) = DirtKind::Trash;
	std::string FIELD(itemName); // the hint of a plank
	bool FIELD(isOfGuest) = false; // left by a motel guest: it has other texts
	std::string FIELD(selectInstead); // the hint while the player holds another tool; "": the usual one
	Ref<SceneObject> FIELD(pointer); // an arrow, shown over the last piece, which may lie behind a bed

	static Ref<SceneObject> NearestLeft(const Ref<SceneObject>& container);

	void OnHoverItems() override;
	void OnInteract() override;
	void OnEnabled() override { PointAtLast(); }
	void OnDisabled() override { PointAtLast(); }
	void OnEveryFrame() override;

private:
	const char* Tool() const;
	bool HasTool() const;
	int Left() const; // pieces left in the container
	void ForgetDustBin();
	void PointAtLast() const;
};
