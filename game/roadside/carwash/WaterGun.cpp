#include "game/roadside/carwash/WaterGun.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/data/Preferences.h"
#include "engine/physics/Physics.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Hose.h"
#include "engine/ui/Widgets.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/carwash/CarWasherVehicle.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(WaterGun)

static constexpr float jetLength = 7, reachWithGun = 2.5f;
static constexpr float workersJetLength = 3.5f; // a worker stands beside the car; what lies beyond it needs no water
static constexpr float modelLength = 1.5f, fanHeight = 0.7f; // length of the jets' model in metres; factor for its height
static constexpr float fanLength = 2; // metres; beyond it, the jets no longer spread, and end unless they hit something
static const Quat aside = Quat::FromAngles({0, 0, 90});

void WaterGun::OnCreated() {
	HosedTool::OnCreated();
	shed = Object()->FindAbove<CarWashShed>();
}

// ---- taking the gun

bool WaterGun::CanBeTaken() { return shed->IsBought(); }

void WaterGun::OnHoverItems() {
	if (shed->IsBought())
		HosedTool::OnHoverItems();
	else
		OfferTap(Object(), "Unlock Car Washer First!", HoverInstructionType::Warning);
}

void WaterGun::OnInteract() {
	if (!TakeByPlayer())
		return;
	SetPreference("IsGunPicked", 1);
	Highlight(Object(), false); // removes the outline that CheckProgress() of the shed gave the gun
	Report("gunPicked");
}

// Shows the buttons of a gun while the player holds any gun, also when a washer moves another one. A player who holds a tool, such as the
// paint brush, keeps its reach.
void WaterGun::OnMoved() {
	HandleGunState(false);
	const bool hasPlayerOne = bool(Held<WaterGun>());
	if (!GameController::instance->currentPickedTool)
		PlayerInteraction::instance->SetToolDistance(hasPlayerOne ? reachWithGun : 0);
	IfThere(CarWasherManager::instance->buttons)->Activate(hasPlayerOne);
	shed->CheckProgress(false);
}

// ---- water

void WaterGun::HandleGunState(bool on) {
	if (std::exchange(isGunOn, on) == on)
		return;
	aimBefore = Aim().rotation;
	waterParticle->Activate(on);
	const Ref<SoundSource> sound = Find<SoundSource>();
	on ? sound->Play() : sound->Stop();
	if (on)
		ShowWater(Aim()); // or the jets would begin in their full length
	else
		splash->Stop();
	if (toolPlace == ToolPlace::Player)
		IfThere(waterParticle->Parent()->FindAbove<ClipPlayer>())->Play(on ? "use" : "idle"); // animates the player's hands
}

void WaterGun::RotateGunNozle() { isNozleInVerticleRot = !isNozleInVerticleRot; }

// Returns where the water begins and which way it flies: along the player's view, or along a worker's gun.
Pose WaterGun::Aim() const {
	Pose aim = (toolPlace == ToolPlace::Player ? PlayerInteraction::instance->Object() : waterParticle->Parent())->WorldPose();
	if (!isNozleInVerticleRot)
		aim.rotation = aim.rotation * aside;
	return aim;
}

void WaterGun::OnEveryFrame() {
	HosedTool::OnEveryFrame();
	const Ref<CarWasherVehicle> car = shed->CarAtWashPoint();
	hose->around = car ? car->Object() : none;
	const bool isPlayers = toolPlace == ToolPlace::Player;
	if (car)
		car->washCompleteBarCanvas->Activate(!isPlayers); // for the player, the bar is on the screen instead
	if (const Ref<Image> bar = isPlayers ? CarWasherManager::instance->washBar : none) {
		bar->fill = car ? car->washCompleteBarImg->fill : 0;
		bar->Object()->Parent()->Activate(bool(car));
	}
	if (!isGunOn)
		return;
	const Pose aim = Aim();
	if (car)
		car->Wash(aim.position, aimBefore, aim.rotation);
	aimBefore = aim.rotation;
	ShowWater(aim);
}

void WaterGun::ShowWater(const Pose& aim) {
	const Vec3 forward = aim.rotation.Forward();
	const float reach = toolPlace == ToolPlace::Player ? jetLength : workersJetLength;
	const RayHit hit = CastRay(aim.position, forward, reach, ~LayerBit(areaLayer), Triggers::Ignore);
	const Vec3 way = (hit ? hit.point : aim.position + forward * reach) - waterParticle->Position();
	const float stretch = (hit ? way.Length() : fanLength) / modelLength;
	waterParticle->SetRotation(isNozleInVerticleRot ? Quat::Facing(way) : Quat::Facing(way) * aside);
	waterParticle->SetLocalScale({1, std::min(stretch, fanLength / modelLength) * fanHeight, stretch});
	if (!hit) {
		splash->Stop();
		return;
	}
	splash->Object()->SetPosition(hit.point);
	splash->Object()->SetRotation(Quat::Facing(hit.normal));
	splash->Play();
}
