#pragma once
#include "engine/core/Behaviour.h"

enum class AdFormat { Banner, Interstitial, Rewarded };

// The price that an advertiser paid for showing an ad once.
struct AdValue {
	std::string unitId, placement, creativeId, country, networkName, networkPlacement, precision, responseId, currency = "USD";
	double revenue = 0;
};

// Gets the events of an ad network.
class AdNetworkListener {
public:
	virtual ~AdNetworkListener() = default;
	virtual void OnNetworkReady() = 0;
	virtual void OnAdLoaded(AdFormat format) = 0;
	virtual void OnAdLoadFailed(AdFormat format) = 0;
	virtual void OnAdFailedToShow(AdFormat format) = 0;
	virtual void OnAdClosed(AdFormat format) = 0;
	virtual void OnAdRewarded() = 0;
	virtual void OnAdPaid(AdFormat format, const AdValue& value) = 0;
};

// Loads and shows ads. `adNetwork` in the Configuration chooses one of the networks below.
class AdNetwork : public Behaviour {
public:
	static Ref<AdNetwork> Connect(Ref<SceneObject> object, Ref<AdNetworkListener> listener);

	virtual void Start() = 0;
	virtual void Load(AdFormat format) = 0;
	virtual bool IsReady(AdFormat format) const = 0;
	virtual void Show(AdFormat format) = 0;
	virtual void Hide() {} // hides the banner

protected:
	Ref<AdNetworkListener> listener;
};

// Shows cards in place of ads, since a desktop has no advertisers. Without `interruptingAds`, only ads that the player asks for get one.
class CardAdNetwork : public AdNetwork {
public:
	void Start() override;
	void Load(AdFormat format) override;
	bool IsReady(AdFormat format) const override;
	void Show(AdFormat format) override;

private:
	void CardClosed(bool isWatched);
	AdFormat shown = AdFormat::Interstitial;
	bool isLoaded[3] = {};
};

// Never has an ad.
class NoAdNetwork : public AdNetwork {
public:
	void Start() override;
	void Load(AdFormat) override {}
	bool IsReady(AdFormat) const override { return false; }
	void Show(AdFormat) override {}
};

// For tests: `outcome` decides how every ad ends.
class ScriptedAdNetwork : public AdNetwork {
public:
	enum class Outcome { Rewarded, ClosedEarly, FailsToShow, NeverLoads };
	static inline Outcome outcome = Outcome::Rewarded;

	void Start() override;
	void Load(AdFormat format) override;
	bool IsReady(AdFormat format) const override;
	void Show(AdFormat format) override;

private:
	bool isLoaded[3] = {};
};
