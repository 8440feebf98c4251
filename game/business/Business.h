#pragma once
#include "engine/physics/Collider.h"
#include "game/player/interaction/InteractableObjects.h"

class Arrivals;
class DoorOpen;
class EarningBoost;
class SoundSource;
class UnlockSign;

enum class BusinessStatus { NotPurchased, NotReady, Ready };

// What a business knows of itself. Its manager fills it from the record that it saves, and copies it back when saving.
struct BusinessRecord : Record {
	BusinessStatus FIELD(status) = BusinessStatus::NotPurchased;
	bool FIELD(openStatus) = false;
	int FIELD(totalAdsWatched) = 0;
	int FIELD(dustBinTrashCounter) = 0; // removed
	int FIELD(mopTrashCounter) = 0;
};

// Something to be done before a business can open: "Gym Dust 2/5".
struct Chore {
	std::string text;
	int done = 0, total = 0; // without a total the text says it all
};

// A business as a whole: bought at its sign, cleaned and furnished, opened and closed. On an object with a trigger
// collider as large as the business; while the player is inside, the progress line tells what comes next.
// tests/business/LemonadeStand.json is a whole one.
class Business : public Behaviour, public TriggerListener {
public:
	std::string FIELD(title); // "Gym"
	Ref<UnlockSign> FIELD(sign);
	Ref<DoorOpen> FIELD(door); // locked until it is bought
	Ref<Arrivals> FIELD(arrivals);
	Ref<EarningBoost> FIELD(boost);
	Ref<SoundSource> FIELD(music);
	Ref<SceneObject> FIELD(trashContainer); // each child is a BusinessDirt
	Ref<SceneObject> FIELD(dustContainer);
	float FIELD(firstCustomerAfter) = 0; // seconds after it opened
	std::string FIELD(trashText) = "Dustbin Trash "; // "2/5" follows, unless the text has its own places: "Trash ({1}/{2})"
	std::string FIELD(dustText) = "{0} Dust ";
	std::string FIELD(openText) = "Open {0} From PC";
	std::string FIELD(serveText) = "Serve Customers At The Counter";
	std::string FIELD(readyText) = "{0} is Ready"; // a toast; empty: none
	bool FIELD(tellsReadyOnEntry) = true;          // to whoever comes in
	bool FIELD(tellsReadyOnce) = false;            // the toast comes only when it becomes ready
	std::string FIELD(readyEvent);
	std::string FIELD(openedEvent);
	std::string FIELD(closedEvent);

	Shared<BusinessRecord> record;
	bool isPlayerInside = false;

	void Restore(Shared<BusinessRecord> saved); // before anything else; a new game brings a new record
	virtual bool CanOpen() const;               // tells the player why not; Open doesn't ask
	void Open(bool open);
	bool IsBusinessOpend() const { return record->openStatus; }
	void CheckProgress(bool isNews); // after every chore; news are also told when nothing is left to do
	void OnRemoveDirt(bool isDust);

	void OnTriggerBegin(Ref<Collider> other) override;
	void OnTriggerEnd(Ref<Collider> other) override;

protected:
	virtual Chore NextChore() const; // trash, then dust; a text is missing when all is done
	virtual std::string ReadyLine() const; // the progress line once it is ready; empty: none
	virtual void OnStatus() {}             // it was bought, became ready or is so no longer: see its record
	virtual void OnOpen(bool /*open*/, bool /*byPlayer*/) {} // or as it was saved

private:
	void OnSignChange();
	void SetStatus(BusinessStatus status);
	void ShowDoor();
	void Run(bool byPlayer);
	void ShowProgress(const Chore& chore) const;
};

// Trash for the dust bin or dust for the mop, in a Business. Of dirt only the count is saved.
class BusinessDirt : public Behaviour, public InteractableObjects {
public:
	bool FIELD(isDust) = false;

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;

private:
	const char* Tool() const;
	bool HasTool() const;
	int Removed() const; // of its kind
	void PutToolAway();
};
