#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

enum class DirtKind { Trash, Dust, Wood }; // for the dust bin, the mop and the hammer

// Trash, dust or a plank in a Business, which hears when it is gone. Of dirt only the count is saved: its container's children
// are all of one kind.
class BusinessDirt : public Behaviour, public InteractableObjects {
public:
	DirtKind FIELD(kind) = DirtKind::Trash;
	std::string FIELD(itemName); // of a plank
	bool FIELD(isOfGuest) = false; // left in a room that was let: it has words of its own
	std::string FIELD(selectInstead); // words of its own for who looks at it with another tool
	Ref<SceneObject> FIELD(pointer); // over the last piece, which may lie behind a bed

	static Ref<SceneObject> NearestLeft(const Ref<SceneObject>& container);

	void OnHoverItems() override;
	void OnInteract() override;
	void OnEnabled() override { PointAtLast(); }
	void OnDisabled() override { PointAtLast(); }

private:
	const char* Tool() const;
	bool HasTool() const;
	int Left() const; // in the container
	void ForgetDustBin();
	void PointAtLast() const;
};
