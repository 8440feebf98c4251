#pragma once
#include "engine/core/Behaviour.h"

class Image;
class Label;

// What the incubator's display says of one egg.
class IncubatorSlotUI : public Behaviour {
public:
	Ref<Image> FIELD(progressBar);
	Ref<Label> FIELD(progressText);
	Ref<Label> FIELD(emptyText);
	Ref<Label> FIELD(completeText);

	void ShowEmpty();
	void ShowProgress(float done); // 1: it is ready
};
