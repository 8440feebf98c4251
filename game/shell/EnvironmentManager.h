#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class Label;
class Look;

struct ObjectMaterials {
	std::string FIELD(materialName); // says which one it is; they go by their order
	Colour FIELD(emissionColor);
};

struct TextMeshMaterials {
	std::string FIELD(textMeshName);
	MaterialName FIELD(meshMaterial);
};

// How the place looks at one time of the day.
struct EnvLightingData {
	std::string FIELD(timeStatus);
	Ref<Look> FIELD(look); // its object holds all that only belongs to this time, such as the birds' songs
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
	Ref<Look> FIELD(dusk); // between the two, in the evening and in the morning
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
	float NightShare() const; // how far the light has gone over to the night's
	Ref<Look> shownLook;
	float shownShare = 0;
};
