#include "game/shell/EnvironmentManager.h"

#include "engine/core/Register.h"
#include "engine/render/Look.h"
#include "engine/render/Material.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/GameController.h"

#include <algorithm>
#include <cmath>

REGISTER(EnvironmentManager)

static constexpr float duskSeconds = 28; // and those of dawn; when night or day begins, all is dark or light

// What is seen is a look of its own, between those of day and night.
void EnvironmentManager::OnCreated() {
	instance = this;
	for (const EnvLightingData& data : lightingData)
		data.look->Disable();
	shownLook = Object()->Add<Look>();
}

// Materials keep their looks from scene to scene, and the last one may have ended at night.
void EnvironmentManager::OnFirstFrame() {
	SetEnvironmentLights();
}

void EnvironmentManager::OnEveryFrame() {
	if (startTime)
		UpdateGameTime();
	const float goal = startTime ? float(IsNightAt(GameController::instance->gameData->currentTime + duskSeconds)) : float(timeSpan);
	const float step = FrameTime() / duskSeconds;
	if (nightShare != goal) {
		nightShare += std::clamp(goal - nightShare, -step, step);
		ShowLight();
	}
}

void EnvironmentManager::SetEnvironmentLights() {
	nightShare = float(timeSpan);
	ChangeMaps();
	ShowLight();
}

void EnvironmentManager::ChangeMaps() {
	for (std::size_t i = 0; i < lightingData.size(); i++)
		lightingData[i].look->Object()->Activate(i == std::size_t(timeSpan));
}

void EnvironmentManager::ShowLight() {
	const EnvLightingData &day = lightingData.at(0), &night = lightingData.at(1);
	shownLook->Mix(*day.look, *night.look, nightShare);
	for (std::size_t i = 0; i < envObjectMaterials.size(); i++)
		Material::Named(envObjectMaterials[i].name)->emission = Lerp(day.objectsEmissionColor.at(i).emissionColor, night.objectsEmissionColor.at(i).emissionColor, nightShare);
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
	UpdateTimeSpan(IsNightAt(GameController::instance->gameData->currentTime) ? CurrentTimeSpan::Night : CurrentTimeSpan::Day);
}

bool EnvironmentManager::IsNightAt(float time) const {
	const float day = dayCycleMinute * 60;
	return std::fmod(time, day) > day / 3 * 2;
}

void EnvironmentManager::UpdateTimeSpan(CurrentTimeSpan span) {
	if (span == timeSpan)
		return;
	timeSpan = span;
	ChangeMaps();
}
