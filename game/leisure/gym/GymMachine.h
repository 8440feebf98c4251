#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class GymCustomer;

enum class GymObjectCategory { Standard, Normal, Premium }; // a machine's class; guests train only on machines of their membership

// Numbered as in the guests' animator.
enum class ExerciseType { BenchPress, PullDown, BicyleCrunch, BicepCurl, Treadmill, Squat, Burpee };

// A machine on which guests train, one at each exercise point, while others wait beside it.
class GymMachine : public BusinessFurniture {
public:
	GymObjectCategory FIELD(gymMachineCategory) = GymObjectCategory::Standard;
	std::vector<ExerciseType> FIELD(exerciseType); // each guest does one of them, chosen at random
	std::vector<Ref<SceneObject>> FIELD(exercisePoints); // where guests begin and end the exercise
	std::vector<Ref<SceneObject>> FIELD(waitingPoints);
	Ref<SceneObject> FIELD(machinePos); // where the guest trains; none: at the exercise point
	std::string FIELD(workingClip);     // played while a guest trains, such as a running belt
	float FIELD(workingAfter) = 0;      // seconds between the start of the exercise and this clip
	std::string FIELD(takenClip);       // hides what the guest has taken off the machine

	bool IsFor(const GymCustomer& guest) const; // returns whether the guest can train here; false if he has done so already
	int FreePoint(bool isWaiting) const;        // returns the index of a free point; -1: all are taken
	void ReservePoint(int point, bool isWaiting, Ref<GymCustomer> guest);
	void Release(Ref<GymCustomer> guest);
	int NextPointFor(Ref<GymCustomer> waiting) const; // returns the free exercise point for the guest; -1: it isn't his turn yet

	void StartExercise();
	void StopExercise();
	void ShowTaken(bool taken);
	void OPERATION(OnAnimationComplete)();

protected:
	std::string WhyBusy() const override;

private:
	std::vector<Ref<GymCustomer>>& GuestsAt(bool isWaiting) { return isWaiting ? waitingGuests : trainingGuests; }
	void BeginWorking();

	std::vector<Ref<GymCustomer>> trainingGuests, waitingGuests; // at the same index as their point; none: the point is free
};
