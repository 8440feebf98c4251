#pragma once
#include "engine/core/SceneObject.h"

struct ItemKey;

// Finds things for lessons to point at that don't exist from the start: eggs, boxes, a card in the store. A lesson's step names
// such a thing by its kind and ids: "GunShopRack_Furniture_1_0". If `kind` is unknown, leave the last argument unchanged.
class LessonTargets {
public:
	virtual ~LessonTargets() = default;
	virtual void FindLessonItem(const std::string& /*kind*/, const std::vector<std::string>& /*ids*/, Ref<SceneObject>& /*target*/) {}
	// Returns whether the player still owns such an item, wherever it is. If not, the lesson that needs it gives him another.
	virtual bool HasLessonItem(const ItemKey& /*item*/) const { return false; }
	virtual void FindLessonButton(const std::string& /*kind*/, const std::vector<std::string>& /*ids*/, Ref<SceneObject>& /*button*/) {}
};
