#pragma once
#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"

struct EnvSpecificTutorialReference {
	Ref<SceneObject> FIELD(tutorialObjectRef); // the place to which the hint leads, with the arrow over it
	std::string FIELD(tutorialMsg);
	std::string FIELD(neededItem); // such as "Delivery": the hint waits until LessonTargets find one
	bool isActive = false;         // the hint was shown
};

// The hint to finish next, saved under "_MapHints".
struct EnvSpecificSavable : Record {
	int FIELD(currentIndex) = 0;
};

// The hints of one map, after its first lessons: a chain of places to walk to. If the player reaches the next place before its
// hint is shown, the hint is skipped, unless it has a `neededItem`.
class EnvSpecificTutorial : public Behaviour {
public:
	static inline Ref<EnvSpecificTutorial> instance;

	std::vector<EnvSpecificTutorialReference> FIELD(tutorialObjects);
	Ref<SceneObject> FIELD(targetPointer);
	std::string FIELD(lessonBefore); // the area of lessons after which the hints begin

	Shared<EnvSpecificSavable> savedData;
	bool isDataInitialized = false;

	void OnCreated() override;
	void OnEveryFrame() override;

	void InitializeEnvTutorial();
	void CheckEnvSpecificTutorial();
	void DisplaySpecificTutorial(int index);
	void OnCompleteTutorial(int index);

private:
	void HideMessage();
	EnvSpecificTutorialReference* CurrentHint(); // nullptr before the lessons are done and after the last hint
};

// The place at which a hint ends: when the player comes, or when he leaves if the hint appeared while he was there.
class EnvSpecificTutorialTrigger : public Behaviour, public TriggerListener {
public:
	int FIELD(envSpecificTutorialIndex) = 0;
	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override { OnTriggerBegin(other); }
};
