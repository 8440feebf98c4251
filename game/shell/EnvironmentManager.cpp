#include "game/shell/EnvironmentManager.h"

#include "engine/core/Register.h"
#include "engine/render/Look.h"
#include "engine/render/Material.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(EnvironmentManager)

void EnvironmentManager::OnCreated() {
	instance = this;
}

// Materials keep their looks from scene to scene, and the last one may have ended at night.
void EnvironmentManager::OnFirstFrame() {
	SetEnvironmentLights();
}

void EnvironmentManager::OnEveryFrame() {
	if (startTime)
		UpdateGameTime();
}

void EnvironmentManager::SetEnvironmentLights() {
	ChangeMaps();
}

void EnvironmentManager::ChangeMaps() {
	const EnvLightingData& now = lightingData.at(std::size_t(timeSpan));
	for (const EnvLightingData& other : lightingData)
		other.look->Object()->Activate(other.look == now.look);
	for (std::size_t i = 0; i < envObjectMaterials.size(); i++)
		Material::Named(envObjectMaterials[i].name)->emission = now.objectsEmissionColor.at(i).emissionColor;
	for (std::size_t i = 0; i < textMeshes.size(); i++)
		textMeshes[i]->colour = Material::Named(now.textMaterials.at(i).meshMaterial.name)->colour;
}

void EnvironmentManager::StartEnvironmentCycle() {
	dayCycleMinute = float(GameController::instance->dayCycleMinutes);
	startTime = true;
}

void EnvironmentManager::UpdateGameTime() {
	const Shared<GameData> clock = GameController::instance->gameData;
	clock->currentTime += FrameTime();
	if (clock->currentTime > dayCycleMinute * 60) {
		clock->currentTime = 0;
		clock->currentDay++;
	}
	UpdateTimeSpan(clock->currentTime > dayCycleMinute / 3 * 2 * 60 ? CurrentTimeSpan::Night : CurrentTimeSpan::Day);
	IfThere(UIController::instance)->UpdateGameTime(clock->currentTime, clock->currentDay);
}

void EnvironmentManager::UpdateTimeSpan(CurrentTimeSpan span) {
	if (span == timeSpan)
		return;
	timeSpan = span;
	ChangeMaps();
}
