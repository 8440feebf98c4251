#pragma once
#include "engine/core/Asset.h"
#include "game/business/AdOffer.h"

class Image;
class Label;

// Stands before what isn't the player's yet, a business, a counter or a pump, and sells it: to whoever has reached the
// level, for money or Vavod, or for a number of ads, each of which lowers the price. Its owner hears of it, and keeps
// both in the save.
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
	std::string FIELD(lessonText) = "Follow Tutorial Instructions!"; // until then
	Ref<UnlockSign> FIELD(partOf); // sells what this belongs to, such as the shop of a till, and comes first
	std::string FIELD(partOfText) = "Unlock {0} First!";
	std::string FIELD(tooEarlyEvent);
	std::string FIELD(noMoneyEvent);
	std::string FIELD(boughtEvent);
	std::string FIELD(unlockedEvent); // bought, or unlocked by ads

	std::vector<Ref<SceneObject>> FIELD(lockParent); // boards and chains, gone once it is unlocked
	std::vector<Ref<SceneObject>> FIELD(unlockedParts); // there from then on, such as the queue of a till
	std::vector<Ref<Image>> FIELD(lockBtnImgs);
	std::vector<Ref<Label>> FIELD(lockPriceTexts);

	Ref<SceneObject> FIELD(unlockByAdsCollider); // with an UnlockByAd; none: no ads
	std::vector<Ref<Label>> FIELD(adsTexts);
	std::string FIELD(adsText) = "{0}"; // {0} ads to go, {1} watched, {2} in all
	int FIELD(adsNeeded) = 0;           // 0: as many as the price is worth
	bool FIELD(adsLowerPrice) = true;
	bool FIELD(adsLowerPriceAgain) = false; // what was watched counts again with each level that the player reaches
	bool FIELD(countsAdsAnew) = false;      // after a restart only as many are needed as the lowered price is worth
	bool FIELD(adsNeedLevel) = true; // else they unlock it from the beginning
	int FIELD(adsXP) = 0;            // for whoever unlocks it by ads

	bool isUnlocked = false;
	int adsWatched = 0;
	Event<> onChange; // another ad was watched, or it is unlocked

	void OnFirstFrame() override;

	void OnHoverItems() override;
	bool IsCostly() const override { return true; }
	void OnInteract() override { Buy(); }

	void Restore(bool unlocked, int watched);
	void Refresh(); // also at each new level
	bool Buy();     // tells the player why not
	void Unlock();  // for nothing
	void OnAdWatched();

	bool IsLevelReached() const;
	bool IsTooEarly(const std::string& event) const; // tells the player so, and reports that he tried
	std::string LevelText() const;
	int Price() const { return price - discount; } // without what was watched
	SpriteName Coin() const; // in which it is paid
	virtual int AdsNeeded() const;
	virtual bool MayBuy(); // what else comes first; says so itself

private:
	void OnLevelUp();
	void LowerPrice();

	int discount = 0, pricePerAd = 0;
};

// The boards that go with a lock: who taps them means it.
class LockedBoards : public Behaviour, public InteractableObjects {
public:
	Ref<UnlockSign> sign;

	void OnHoverItems() override { sign->OnHoverItems(); }
	bool IsCostly() const override { return true; }
	void OnInteract() override { sign->OnInteract(); }
};

// A button on an UnlockSign: one more ad towards what it sells. The successEvent is counted once it is unlocked.
class UnlockByAd : public AdOffer {
public:
	std::string FIELD(promptForSeveral); // "Watch {0} Ads To Unlock!"; none: as for the last one
	std::string FIELD(tooEarlyEvent);

protected:
	std::string Prompt() const override;
	bool MayWatch() override;
	void OnWatched() override;
};
