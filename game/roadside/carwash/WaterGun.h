#pragma once
#include "game/player/tools/ToolsManager.h"
#include "game/roadside/HosedTool.h"

class CarWashShed;
class Particles;

// The gun of a shed. Its jets wash the car that stands there wherever they hit it.
class WaterGun : public HosedTool, public IToolAction {
public:
	Ref<SceneObject> FIELD(waterParticle); // the jets, side by side or one above the other
	Ref<Particles> FIELD(splash);

	bool isGunOn = false;
	bool isNozleInVerticleRot = true;

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnDisabled() override { HandleGunState(false); }
	void OnHoverItems() override;
	void OnInteract() override;
	void ThrowPickedObjects() override { Switch(); }
	void PerformAction() override { Switch(); }
	void AutoPerformAction() override { HandleGunState(true); } // while the button is held; its release switches the water off
	bool IsOn() const override { return isGunOn; }

	void Switch() { HandleGunState(!isGunOn); }
	void HandleGunState(bool on);
	void RotateGunNozle();

protected:
	bool CanBeTaken() override;
	void OnMoved() override;

private:
	Pose Aim() const;
	void ShowWater(const Pose& aim);

	Ref<CarWashShed> shed;
	Quat aimBefore;
};
