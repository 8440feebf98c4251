#pragma once
#include "game/business/Business.h"
#include "game/progression/GameObjectiveManager.h"

class CarWashShed;
class Image;

struct CarWasherSavableData : Record {
	Shared<BusinessRecord> FIELD(state);
	int FIELD(servedCustomers) = 0;
	std::vector<Shared<BusinessRecord>> FIELD(sheds);
};

// The car wash: its sheds, each of which is a business of its own, and the cars that come to them while it is open.
class CarWasherManager : public Business, public KnowsGoals {
public:
	static inline Ref<CarWasherManager> instance;

	std::vector<Ref<CarWashShed>> FIELD(carWashShed);
	Ref<SceneObject> FIELD(carWasherPoints); // the way from the road
	Ref<SceneObject> FIELD(carExitPoint);    // the way back to the road
	Ref<SceneObject> FIELD(buttons);         // shown while the player holds a water gun
	Ref<Image> FIELD(washBar);               // shows how much of the car is clean
	int FIELD(washPrice) = 50;
	int FIELD(washXP) = 10;
	SoundName FIELD(customerHappySound);

	Shared<CarWasherSavableData> carWasherSaveableData;

	void OnCreated() override;
	Routine InitializeCarWasherData();
	bool CanOpen() const override;

	void GiveCashAndXpsOnWashComplete(bool canGiveXps, Ref<CarWashShed> shed);
	void OPERATION(ShowDustBtnClicked)();
	void OPERATION(RotateWaterNozleBtnClicked)();

	int CountDone(const std::string& task) const override;

protected:
	void OnOpen(bool open, bool byPlayer) override;

private:
	Ref<CarWashShed> ShedOfPlayer() const; // returns the shed where the player is; none: he is at no shed
};
