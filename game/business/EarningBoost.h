#pragma once
#include "engine/core/Asset.h"
#include "game/business/AdOffer.h"

class Label;

enum class DoubleEarning { NotValid, Double, CoolDown };

// Doubles what a business earns for some minutes. Signs offer the boost. After three boosts, the signs are hidden for a pause.
class EarningBoost : public Behaviour {
public:
	std::vector<Ref<SceneObject>> FIELD(signs); // each with a model, and a clip that plays while no boost runs
	std::vector<Ref<Label>> FIELD(timers);      // on the signs
	MaterialName FIELD(doubleEarningMat);       // of the signs while no boost runs
	MaterialName FIELD(doubleEarningTimerMat);  // of the signs while a boost runs
	float FIELD(remDoubleEarningTimeInitial) = 720; // seconds of a boost
	float FIELD(coolDownTime) = 720; // seconds of the first pause; later ones last as long as a boost

	DoubleEarning doubleEarningState = DoubleEarning::NotValid;
	float remDoubleEarningTime = 0;
	int totalDoubleEarningConsumed = 0; // boosts since the last pause
	Event<bool> onChange;

	void OnEveryFrame() override;

	void Offer(bool offered); // true: shows the signs, also during a pause; false: hides them only when a boost ends
	void OnSuccessDoubleEarning();
	int Factor() const { return doubleEarningState == DoubleEarning::Double ? 2 : 1; }

private:
	void ShowSigns(bool show);
	void EndBoost();

	bool isOffered = false;
};

// The stand beside a business that starts its boost for an ad.
class DoubleEarningStand : public AdOffer {
public:
	Ref<EarningBoost> FIELD(boost);
	std::string FIELD(activeText);  // "2x Earning of Gym Activated!"
	std::string FIELD(successText); // "2x Gym Earning Booster Activated!"

	void OnHoverItems() override;

protected:
	bool MayWatch() override { return boost->Factor() == 1; }
	void OnWatched() override;
};
