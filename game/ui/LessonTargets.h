#pragma once
#include "engine/core/SceneObject.h"

struct ItemKey;

// Offers what lessons point at and what isn't there from the beginning: eggs, boxes, a card in the store. A step names it by its
// kind and its ids: "GunShopRack_Furniture_1_0". What isn't offered here stays as it was.
class LessonTargets {
public:
	virtual ~LessonTargets() = default;
	virtual void FindLessonItem(const std::string& /*kind*/, const std::vector<std::string>& /*ids*/, Ref<SceneObject>& /*target*/) {}
	// Whether the player still owns one, wherever it is: else the lesson that needs it gives him another.
	virtual bool HasLessonItem(const ItemKey& /*item*/) const { return false; }
	virtual void FindLessonButton(const std::string& /*kind*/, const std::vector<std::string>& /*ids*/, Ref<SceneObject>& /*button*/) {}
};
