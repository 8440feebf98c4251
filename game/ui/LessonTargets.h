#pragma once
#include "engine/core/SceneObject.h"

// Offers what lessons point at and what isn't there from the beginning: eggs, boxes, a card in the store. A step names it by its
// kind and its ids: "GunShopRack_Furniture_1_0". What isn't offered here stays as it was.
class LessonTargets {
public:
	virtual ~LessonTargets() = default;
	virtual void FindLessonItem(const std::string& /*kind*/, const std::vector<std::string>& /*ids*/, Ref<SceneObject>& /*target*/) {}
	virtual void FindLessonButton(const std::string& /*kind*/, const std::vector<std::string>& /*ids*/, Ref<SceneObject>& /*button*/) {}
};
