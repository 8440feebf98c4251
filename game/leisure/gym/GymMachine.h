#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class GymCustomer;

enum class GymObjectCategory { Standard, Normal, Premium }; // of machines, and of guests' memberships

// As guests' animators number them.
enum class ExerciseType { BenchPress, PullDown, BicyleCrunch, BicepCurl, Treadmill, Squat, Burpee };

// A machine on which guests train, one at each exercise point, while others wait beside it.
class GymMachine : public BusinessFurniture {
public:
	GymObjectCategory FIELD(gymMachineCategory) = GymObjectCategory::Standard;
	std::vector<ExerciseType> FIELD(exerciseType); // one of them is drawn each time
	std::vector<Ref<SceneObject>> FIELD(exercisePoints); // there they begin and end
	std::vector<Ref<SceneObject>> FIELD(waitingPoints);
	Ref<SceneObject> FIELD(machinePos); // where they are meanwhile; none: at the exercise point
	std::string FIELD(workingClip);     // of its model, such as a belt that runs
	float FIELD(workingAfter) = 0;      // seconds
	std::string FIELD(takenClip);       // while the guest holds what lies on it

	bool IsFor(const GymCustomer& guest) const; // he hasn't trained here yet
	int FreePoint(bool isWaiting) const;        // -1: all are taken
	void Take(int point, bool isWaiting, Ref<GymCustomer> guest);
	void Release(Ref<GymCustomer> guest);
	int NextPointFor(Ref<GymCustomer> waiting) const; // -1: it isn't his turn yet

	void StartExercise();
	void StopExercise();
	void ShowTaken(bool taken);
	void OPERATION(OnAnimationComplete)();

protected:
	std::string WhyBusy() const override;

private:
	std::vector<Ref<GymCustomer>>& GuestsAt(bool isWaiting) { return isWaiting ? waitingGuests : trainingGuests; }
	void BeginWorking();

	std::vector<Ref<GymCustomer>> trainingGuests, waitingGuests; // by their points
};
