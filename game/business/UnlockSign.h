#pragma once
#include "engine/core/Asset.h"
#include "game/business/AdOffer.h"

class Image;
class Label;

// A sign that sells a business, a counter or a pump for money or Vavod, once the player has reached its level. Instead, the player can watch
// a number of ads, each of which may lower the price. The manager of what it sells subscribes to `onChange` and saves `isUnlocked` and
// `adsWatched`.
class UnlockSign : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(title); // "Gym"
	std::string FIELD(prompt) = "Unlock {0}!"; // {1}: the price
	std::string FIELD(levelText) = "{0} Will Unlock At Level {1}";
	std::string FIELD(unlockedText) = "{0} Unlocked!";
	int FIELD(price) = 0;
	int FIELD(requiredLevel) = 1;
	bool FIELD(costsVavod) = false;
	std::string FIELD(lessonBefore); // an area of the tutorial that must be complete
	std::string FIELD(lessonText) = "Follow Tutorial Instructions!"; // said while `lessonBefore` isn't complete
	Ref<UnlockSign> FIELD(partOf); // the sign that has to be unlocked first, such as that of the till's shop
	std::string FIELD(partOfText) = "Unlock {0} First!";
	std::string FIELD(tooEarlyEvent);
	std::string FIELD(noMoneyEvent);
	std::string FIELD(boughtEvent);
	std::string FIELD(unlockedEvent); // reported when the sign is unlocked, for money or by ads

	std::vector<Ref<SceneObject>> FIELD(lockParent); // boards and chains, shown until it is unlocked
	std::vector<Ref<SceneObject>> FIELD(unlockedParts); // shown once it is unlocked, such as the queue of a till
	std::vector<Ref<Image>> FIELD(lockBtnImgs);
	std::vector<Ref<Label>> FIELD(lockPriceTexts);

	Ref<SceneObject> FIELD(unlockByAdsCollider); // with an UnlockByAd; none: no ads
	std::vector<Ref<Label>> FIELD(adsTexts);
	std::string FIELD(adsText) = "{0}"; // {0}: ads still to watch, {1}: watched, {2}: needed in all
	int FIELD(adsNeeded) = 0;           // 0: as many as the price is worth
	bool FIELD(adsLowerPrice) = true;
	bool FIELD(adsLowerPriceAgain) = false; // at each new level of the player, the watched ads lower the price again
	bool FIELD(countsAdsAnew) = false;      // after a restart, the number of ads follows from the lowered price
	bool FIELD(adsNeedLevel) = true; // false: ads are offered below the required level, too
	int FIELD(adsXP) = 0;            // earned when ads unlock it

	bool isUnlocked = false;
	int adsWatched = 0;
	Event<> onChange; // after each ad, and when it is unlocked

	void OnFirstFrame() override;

	void OnHoverItems() override;
	bool IsCostly() const override { return true; }
	void OnInteract() override { Buy(); }

	void Restore(bool unlocked, int watched);
	void Refresh(); // shows price, level and ads anew
	bool Buy();     // if false, tells the player why, unless it was unlocked before
	void Unlock();  // without payment
	void OnAdWatched();

	bool IsLevelReached() const;
	bool IsTooEarly(const std::string& event) const; // if true, tells the player and reports `event`
	std::string LevelText() const;
	int Price() const { return price - discount; } // lowered by the ads that were watched
	SpriteName Coin() const; // the icon of its currency
	virtual int AdsNeeded() const;
	virtual bool MayBuy(); // if false, tells the player what comes first, such as a lesson

private:
	bool IsWholeUnlocked() const; // returns whether `partOf` is unlocked, or none; if false, tells the player what comes first
	void OnLevelUp();
	void LowerPrice();

	int discount = 0, pricePerAd = 0;
};

// The boards around a lock: looks and taps at them count as ones at the sign.
class LockedBoards : public Behaviour, public InteractableObjects {
public:
	Ref<UnlockSign> sign;

	void OnHoverItems() override { sign->OnHoverItems(); }
	bool IsCostly() const override { return true; }
	void OnInteract() override { sign->OnInteract(); }
};

// A button on an UnlockSign that plays the next ad. The successEvent is reported when the last ad unlocks the sign.
class UnlockByAd : public AdOffer {
public:
	std::string FIELD(promptForSeveral); // "Watch {0} Ads To Unlock!"; "": `prompt` is shown for every ad
	std::string FIELD(tooEarlyEvent);

protected:
	std::string Prompt() const override;
	bool MayWatch() override;
	void OnWatched() override;
};
