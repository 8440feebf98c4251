#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class Business;
class Image;

// A button on the computer's home page that opens and closes a business. Its picture shows whether it is open.
class BusinessSwitch : public Behaviour {
public:
	Ref<Business> FIELD(business); // none: a tap says "Coming Soon!"
	std::string FIELD(title); // "Gym"
	Ref<Image> FIELD(picture);
	std::vector<SpriteName> FIELD(pictures){{"iconSwitchOff"}, {"iconSwitchOn"}}; // closed, open
	std::string FIELD(lessonsBefore); // an area of the tutorial; the switch works once it is complete
	std::string FIELD(lessonsWhileOpen); // an area of the tutorial; the player can't close the business until it is complete
	std::string FIELD(lessonArea);    // with the next two: the lesson's step that ends when the business opens
	std::string FIELD(lessonTask);
	std::string FIELD(lessonStep);
	std::string FIELD(notReadyEvent);

	void OnEveryFrame() override;
	void OPERATION(Press)();

private:
	void EndLesson() const;
};
