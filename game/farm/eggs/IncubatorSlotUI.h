#pragma once
#include "engine/core/Behaviour.h"

class Image;
class Label;

// Shows the progress of one egg on the incubator's display.
class IncubatorSlotUI : public Behaviour {
public:
	Ref<Image> FIELD(progressBar);
	Ref<Label> FIELD(progressText);
	Ref<Label> FIELD(emptyText);
	Ref<Label> FIELD(completeText);

	void ShowEmpty();
	void ShowProgress(float done); // done: from 0 to 1, at which the chick is ready
};
