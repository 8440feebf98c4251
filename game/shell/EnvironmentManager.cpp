#include "game/shell/EnvironmentManager.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/render/Look.h"
#include "engine/render/Material.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/GameController.h"

REGISTER(EnvironmentManager)

static constexpr float duskSeconds = 28; // of dusk and of dawn, which end when night and day begin

// Adds the look that is drawn. ShowLight() mixes it from those of day, dusk and night, which stay off.
void EnvironmentManager::OnCreated() {
	instance = this;
	for (const EnvLightingData& data : lightingData)
		data.look->Disable();
	shownLook = Object()->Add<Look>();
}

// Resets the light of materials: they outlast a scene, and the last one may have ended at night.
void EnvironmentManager::OnFirstFrame() {
	SetEnvironmentLights();
}

void EnvironmentManager::OnEveryFrame() {
	if (startTime)
		UpdateGameTime();
	if (const float share = NightShare(); share != shownShare)
		ShowLight(share);
}

void EnvironmentManager::SetEnvironmentLights() {
	ChangeMaps();
	ShowLight(NightShare());
}

void EnvironmentManager::ChangeMaps() {
	for (std::size_t i = 0; i < lightingData.size(); i++)
		lightingData[i].look->Object()->Activate(i == std::size_t(timeSpan));
}

float EnvironmentManager::Nightfall() const { return dayCycleMinute * 60 / 3 * 2; }

float EnvironmentManager::NightShare() const {
	if (!startTime)
		return float(timeSpan);
	const float time = GameController::instance->gameData->currentTime;
	return Clamp01(time < Nightfall() ? 1 - (Nightfall() - time) / duskSeconds : (dayCycleMinute * 60 - time) / duskSeconds);
}

void EnvironmentManager::ShowLight(float nightShare) {
	shownShare = nightShare;
	const EnvLightingData &day = lightingData.at(0), &night = lightingData.at(1);
	if (nightShare < 0.5f) // the light changes slowly around dusk, and faster before and after
		shownLook->Mix(*day.look, *dusk, Eased(Ease::OutSine, nightShare * 2));
	else
		shownLook->Mix(*dusk, *night.look, Eased(Ease::InSine, nightShare * 2 - 1));
	for (std::size_t i = 0; i < envObjectMaterials.size(); i++) {
		const ObjectMaterials &byDay = day.objectsEmissionColor.at(i), &atNight = night.objectsEmissionColor.at(i);
		const Ref<Material> material = Material::Named(envObjectMaterials[i].name);
		material->emission = Lerp(byDay.emissionColor, atNight.emissionColor, nightShare);
		material->colour = Lerp(byDay.colour, atNight.colour, nightShare * nightShare * nightShare); // darkens last, since windows would look dull at dusk
	}
	const auto textColour = [](const EnvLightingData& data, std::size_t i) { return Material::Named(data.textMaterials.at(i).meshMaterial.name)->colour; };
	for (std::size_t i = 0; i < textMeshes.size(); i++)
		textMeshes[i]->colour = Lerp(textColour(day, i), textColour(night, i), nightShare);
}

void EnvironmentManager::StartEnvironmentCycle() {
	dayCycleMinute = float(GameController::instance->dayCycleMinutes);
	startTime = true;
}

void EnvironmentManager::UpdateGameTime() {
	GameController::instance->UpdateGameTime();
	UpdateTimeSpan(GameController::instance->gameData->currentTime > Nightfall() ? CurrentTimeSpan::Night : CurrentTimeSpan::Day);
}

void EnvironmentManager::UpdateTimeSpan(CurrentTimeSpan span) {
	if (span == timeSpan)
		return;
	timeSpan = span;
	ChangeMaps();
}
