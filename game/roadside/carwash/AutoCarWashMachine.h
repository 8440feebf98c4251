#pragma once
#include "engine/core/Asset.h"
#include "game/business/furniture/MachineSwitch.h"

class CarWashShed;
class SoundSource;

// Drives over the car in its shed and back, washing and brushing. Its clip tells when water runs and when it is done.
class AutoCarWashMachine : public Behaviour, public SwitchedMachine {
public:
	static constexpr const char* busyText = "Car Washing in Process!";

	std::string FIELD(stateName) = "washerMachineAnim";
	Ref<MachineSwitch> FIELD(lever);
	Ref<SoundSource> FIELD(machineSound);
	Ref<SoundSource> FIELD(waterSound);
	std::vector<Ref<SceneObject>> FIELD(nozzles); // objects at the model's nozzles; they show the water

	bool machineAnimOn = false, machineWaterOn = false;

	void OnCreated() override;
	void OnEveryFrame() override;
	std::string CheckStart() const override;
	void StartMachine() override;

	void OPERATION(StartWaterSound)();
	void OPERATION(StopWaterSound)();
	void OPERATION(OnAnimationComplete)();

private:
	void SwitchWater(bool on);
	void Wash() const;

	Ref<CarWashShed> shed;
	float secondsToWash = 0;
};
