#pragma once
#include "game/business/customers/Customers.h"
#include "game/leisure/gym/GymManager.h"
#include "game/player/interaction/InteractableObjects.h"

enum class GymObjectCategory;

// A guest of the gym. Pays at the desk, changes, trains on up to two machines, changes again and leaves.
class GymCustomer : public Customers, public InteractableObjects {
public:
	std::string FIELD(customerSurname) = "Customer";
	int FIELD(gymFees) = 10;
	int FIELD(checkInXP) = 2;
	int FIELD(shortestExercise) = 20; // seconds
	int FIELD(longestExercise) = 39;
	bool FIELD(isContestCustomer) = false;
	ModelName FIELD(customerGymCloth);
	float FIELD(sizeInGym) = 1; // the guest's scale at the machines, so that the hands reach the bars
	Ref<SceneObject> FIELD(benchPressBar); // shown in the guest's hands while needed
	std::vector<Ref<SceneObject>> FIELD(dumbbells);

	GymObjectCategory gymCustomerMembership{};

	void Admit(const GymPlace& place, bool byPlayer); // the guest pays at once
	void OnRejectGymRequest();
	bool HasUsed(const GymMachine& machine) const;

	void OnHoverItems() override; // shows the guest's name
	void OnInteract() override {}

	// ---- called by the guest's clips

	void OPERATION(OnAnimationComplete)();
	void OPERATION(BenchBarPicking)() { ShowBar(true); }
	void OPERATION(BenchBarPlacing)() { ShowBar(false); }
	void OPERATION(TakeDumbbells)() { ShowDumbbells(true); }
	void OPERATION(PutDumbbells)() { ShowDumbbells(false); }

private:
	void ReservePlace(const GymPlace& newPlace);
	Routine Train();
	Ref<SceneObject> ChooseChangingRoom() const;
	Routine Change(ModelName clothes, float size);
	Routine WaitForTurn();
	Routine Exercise();
	void ShowBar(bool show);
	void ShowDumbbells(bool show);

	GymPlace place;
	std::vector<Ref<GymMachine>> usedMachines;
	Ref<SceneObject> changingRoom; // none: the guest isn't changing
	bool isExercising = false;
};
