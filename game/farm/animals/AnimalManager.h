#pragma once
#include "game/FutureManager.h"
#include "game/progression/tutorial/LessonTargets.h"

// Still to come: knows and saves every animal.
class AnimalManager : public FutureManager<AnimalManager>, public LessonTargets {
public:
	virtual Ref<SceneObject> GetFirstAnimal() const { return none; }
	void FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) override {
		if (const Ref<SceneObject> animal = kind == "AnimalItem" ? GetFirstAnimal() : none)
			target = animal;
	}
};
