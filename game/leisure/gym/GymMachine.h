#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class GymCustomer;

enum class GymObjectCategory { Standard, Normal, Premium }; // of machines, and of guests' memberships

// Numbered as in the guests' animator.
enum class ExerciseType { BenchPress, PullDown, BicyleCrunch, BicepCurl, Treadmill, Squat, Burpee };

// A machine on which guests train, one at each exercise point, while others wait beside it.
class GymMachine : public BusinessFurniture {
public:
	GymObjectCategory FIELD(gymMachineCategory) = GymObjectCategory::Standard;
	std::vector<ExerciseType> FIELD(exerciseType); // one of them is drawn each time
	std::vector<Ref<SceneObject>> FIELD(exercisePoints); // where guests begin and end
	std::vector<Ref<SceneObject>> FIELD(waitingPoints);
	Ref<SceneObject> FIELD(machinePos); // where the guest trains; none: at the exercise point
	std::string FIELD(workingClip);     // played while a guest trains, such as a running belt
	float FIELD(workingAfter) = 0;      // seconds between the start of the exercise and this clip
	std::string FIELD(takenClip);       // hides what the guest has taken off the machine

	bool IsFor(const GymCustomer& guest) const; // false if the guest has trained here already
	int FreePoint(bool isWaiting) const;        // -1: all are taken
	void ReservePoint(int point, bool isWaiting, Ref<GymCustomer> guest);
	void Release(Ref<GymCustomer> guest);
	int NextPointFor(Ref<GymCustomer> waiting) const; // -1: it isn't the guest's turn yet

	void StartExercise();
	void StopExercise();
	void ShowTaken(bool taken);
	void OPERATION(OnAnimationComplete)();

protected:
	std::string WhyBusy() const override;

private:
	std::vector<Ref<GymCustomer>>& GuestsAt(bool isWaiting) { return isWaiting ? waitingGuests : trainingGuests; }
	void BeginWorking();

	std::vector<Ref<GymCustomer>> trainingGuests, waitingGuests; // by index of their points
};
