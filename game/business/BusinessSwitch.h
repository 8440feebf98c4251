#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class Business;
class Image;

// A button of the computer's home page that opens and closes a business, and shows which of both it is.
class BusinessSwitch : public Behaviour {
public:
	Ref<Business> FIELD(business); // none: still to come
	std::string FIELD(title); // "Gym"
	Ref<Image> FIELD(picture);
	std::vector<SpriteName> FIELD(pictures){{"iconSwitchOff"}, {"iconSwitchOn"}}; // closed, open
	std::string FIELD(lessonsBefore); // an area; nobody opens or closes until it is learned
	std::string FIELD(lessonsWhileOpen); // an area that needs it open: nobody closes it until that is learned
	std::string FIELD(lessonArea);    // the step that ends when it opens
	std::string FIELD(lessonTask);
	std::string FIELD(lessonStep);
	std::string FIELD(notReadyEvent);

	void OnEveryFrame() override;
	void OPERATION(Press)();

private:
	void EndLesson() const;
};
