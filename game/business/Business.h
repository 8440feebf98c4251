#pragma once
#include "engine/physics/Collider.h"
#include "game/player/interaction/InteractableObjects.h"

class Arrivals;
class DoorOpen;
class EarningBoost;
class SoundSource;
class UnlockSign;

enum class BusinessStatus { NotPurchased, NotReady, Ready };

// What is saved of every business; its own record adds to it.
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
	int done = 0, total = 0; // without a total it is only a text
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
	std::string FIELD(trashText) = "Dustbin Trash ";
	std::string FIELD(dustText) = "{0} Dust ";
	std::string FIELD(openText) = "Open {0} From PC";
	std::string FIELD(serveText) = "Serve Customers At The Counter";
	std::string FIELD(readyText) = "{0} is Ready";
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
	virtual void OnOpen(bool) {}

private:
	void OnSignChange();
	void ShowDoor();
	void Run();
	void ShowProgress(const Chore& chore) const;
};

// Trash for the dust bin or dust for the mop, in a Business. Of dirt only the count is saved.
class BusinessDirt : public Behaviour, public InteractableObjects {
public:
	bool FIELD(isDust) = false;

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
};
