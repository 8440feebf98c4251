#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class Label;
class Look;

struct ObjectMaterials {
	std::string FIELD(materialName); // only a label in content; materials are matched by their order
	Colour FIELD(emissionColor);
	Colour FIELD(colour); // multiplied with the colours of the models; a dark one keeps moonlight and shadows off lit windows
};

struct TextMeshMaterials {
	std::string FIELD(textMeshName);
	MaterialName FIELD(meshMaterial);
};

// How the place looks at one time of the day.
struct EnvLightingData {
	std::string FIELD(timeStatus);
	Ref<Look> FIELD(look); // its object is only active at this time, with things such as the birds' songs
	std::vector<ObjectMaterials> FIELD(objectsEmissionColor); // one for each of envObjectMaterials
	std::vector<TextMeshMaterials> FIELD(textMaterials);      // one for each of textMeshes
};

// Lets the game's clock run, and night fall for the last third of every day.
class EnvironmentManager : public Behaviour {
public:
	enum class CurrentTimeSpan { Day, Night };

	static inline Ref<EnvironmentManager> instance;

	float FIELD(dayCycleMinute) = 1;
	std::vector<EnvLightingData> FIELD(lightingData); // by day, by night
	Ref<Look> FIELD(dusk); // in the evening and in the morning
	std::vector<MaterialName> FIELD(envObjectMaterials);
	std::vector<Ref<Label>> FIELD(textMeshes);

	bool startTime = false;
	CurrentTimeSpan timeSpan = CurrentTimeSpan::Day;

	void OnCreated() override;
	void OnFirstFrame() override;
	void OnEveryFrame() override;

	void OPERATION(SetEnvironmentLights)();
	void ChangeMaps();
	void OPERATION(StartEnvironmentCycle)();
	void UpdateGameTime();
	void OPERATION(UpdateTimeSpan)(CurrentTimeSpan span);

private:
	void ShowLight(float nightShare);
	float Nightfall() const; // seconds of play after the day begins
	float NightShare() const; // 0: daylight; 1: the light of night
	Ref<Look> shownLook;
	float shownShare = 0;
};
