#pragma once
#include "game/leisure/laundry/BasketPlaces.h"

class Label;
enum class BucketStatus;

enum class MachineStatus { Free, Working, TaskComplete };

// A washer or a dryer. What it is doing follows from the basket inside.
class LaundaryMachine : public BasketPlaces {
public:
	BucketStatus FIELD(requiredBucketState){};
	BucketStatus FIELD(finishedBucketState){};
	float FIELD(machineWorkingTime) = 30;
	Ref<Label> FIELD(machineDisplayText);
	Ref<SceneObject> FIELD(bubblesVfx); // shown while a washer runs; none: a dryer
	std::string FIELD(wrongBasketText);
	std::string FIELD(doneText); // shown on the machine's display when it is done
	std::string FIELD(startedEvent);

	float machineTimer = 0; // seconds that the machine has run

	MachineStatus CurrentStatus() const;
	void OnEveryFrame() override;

	BasketHolder Kind() const override { return BasketHolder::Machine; }
	std::string WhyNotPut(const LaundaryBucket& basket) const override;
	void OnHoverItems() override;
	void OnInteract() override;

protected:
	std::string WhyBusy() const override;
	void OnSetDown() override;

private:
	void ShowStatus();
	void Work();

	MachineStatus shownStatus = MachineStatus::Free;
};
