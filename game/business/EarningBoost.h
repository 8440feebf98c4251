#pragma once
#include "engine/core/Asset.h"
#include "game/business/AdOffer.h"

class Label;

enum class DoubleEarning { NotValid, Double, CoolDown };

// Doubles what a business earns for some minutes. A sign offers it; after three times the offer pauses for a while.
class EarningBoost : public Behaviour {
public:
	std::vector<Ref<SceneObject>> FIELD(signs); // each with a model, and a clip that plays while it is only an offer
	std::vector<Ref<Label>> FIELD(timers);      // on them
	MaterialName FIELD(doubleEarningMat);       // how a sign looks as an offer
	MaterialName FIELD(doubleEarningTimerMat);  // and while earnings are doubled
	float FIELD(remDoubleEarningTimeInitial) = 720;
	float FIELD(coolDownTime) = 720; // the first pause; later ones last as long as a boost

	DoubleEarning doubleEarningState = DoubleEarning::NotValid;
	float remDoubleEarningTime = 0;
	int totalDoubleEarningConsumed = 0; // since the last pause
	Event<bool> onChange;

	void OnEveryFrame() override;

	void Offer(bool offered); // while the business is open, or ready: it decides. A sign that is up stays up
	void OnSuccessDoubleEarning();
	int Factor() const { return doubleEarningState == DoubleEarning::Double ? 2 : 1; }

private:
	void ShowSigns(bool show);
	void EndBoost();

	bool isOffered = false;
};

// Stands beside a business and starts its boost for an ad.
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
