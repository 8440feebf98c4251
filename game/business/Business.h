#pragma once
#include "game/business/KnowsNextPage.h"
#include "game/business/furniture/FurnitureNumbers.h"
#include "game/business/furniture/Places.h"
#include "game/player/items/ItemPlace.h"
#include "game/player/items/TriggerArea.h"

class Arrivals;
class BusinessDirt;
class DoorOpen;
class EarningBoost;
class PaintedSurface;
class SoundSource;
class UnlockSign;

enum class BusinessStatus { NotPurchased, NotReady, Ready };

// The state of a business. Its manager keeps it in its own saved record.
struct BusinessRecord : Record {
	BusinessStatus FIELD(status) = BusinessStatus::NotPurchased;
	bool FIELD(openStatus) = false;
	int FIELD(totalAdsWatched) = 0;
	int FIELD(dustBinTrashCounter) = 0; // removed pieces of trash
	int FIELD(mopTrashCounter) = 0;
};

// Something for the player to do in a business: "Gym Dust 2/5".
struct Chore {
	std::string id, text;
	int done = 0, total = 0; // total 0: the line has no numbers
	bool isDone = false;
	std::optional<ComputerPage> page = {}; // where to do it or to buy what it needs; none: the computer doesn't help

	std::string Line() const;
};

// A business as a whole: bought at its sign, cleaned, painted and furnished, opened and closed. Its object has a trigger collider as large as
// the business. While the player is inside, the progress line tells what comes next; things that are put down inside belong to the
// business. tests/business/LemonadeStand.json is a complete example.
class Business : public TriggerArea, public ItemPlace, public KnowsNextPage {
public:
	std::string FIELD(title); // "Gym"
	Ref<UnlockSign> FIELD(sign); // none: the player owns the business from the beginning
	Ref<DoorOpen> FIELD(door); // locked until the business is bought
	Ref<Arrivals> FIELD(arrivals);
	Ref<EarningBoost> FIELD(boost);
	Ref<SoundSource> FIELD(music);
	Ref<SceneObject> FIELD(trashContainer); // each child is a BusinessDirt
	Ref<SceneObject> FIELD(dustContainer);
	std::vector<Ref<PaintedSurface>> FIELD(surfaces); // to be painted, in this order
	std::vector<DynamicPlacedItems> FIELD(requiredItems); // what must stand here, such as two tables of any kind
	float FIELD(firstCustomerAfter) = 0; // seconds after it opened
	std::string FIELD(trashText) = "Dustbin Trash "; // "2/5" follows, unless the text has its own places: "Trash ({1}/{2})"
	std::string FIELD(dustText) = "{0} Dust ";
	std::string FIELD(placeText) = "Now Place {0}"; // {0}: the store's page for such furniture; {1}: how many are required
	std::string FIELD(openText) = "Open {0} From PC";
	std::string FIELD(serveText) = "Serve Customers At The Counter";
	std::string FIELD(readyText) = "{0} is Ready"; // a toast; empty: none
	bool FIELD(tellsReadyOnEntry) = true;          // the toast also comes when the player enters
	bool FIELD(tellsReadyOnce) = false;            // the toast comes only when the business becomes ready
	std::string FIELD(readyEvent);
	std::string FIELD(openedEvent);
	std::string FIELD(closedEvent);

	Shared<BusinessRecord> record;
	PlacedItemSlots slots;

	void OnCreated() override;
	void Restore(Shared<BusinessRecord> saved); // call before anything else; in a new game with a new record
	virtual bool CanOpen() const;               // if false, tells the player why; Open() doesn't check it
	void Open(bool open);
	bool IsBought() const { return record && record->status != BusinessStatus::NotPurchased; }
	bool IsBusinessOpend() const { return record->openStatus; }
	virtual bool CanBeRobbed() const { return IsBusinessOpend(); }
	virtual void CheckProgress(bool isNews); // call after every chore; `isNews`: tells the player if nothing is left to do
	virtual std::optional<ComputerPage> NextPage() const; // the computer's page for what comes next; none: the computer doesn't help
	void OpenGameStore() const;                           // opens the computer at NextPage()
	bool IsPlayerThere() const override;
	std::optional<ComputerPage> PageForPlayer() const override;
	virtual void OnRemoveDirt(Ref<BusinessDirt> dirt);
	virtual bool CanBePainted() const { return true; } // false: something else comes first, such as draining the pool

	// ---- furniture

	std::vector<Ref<SceneObject>> furniture;
	template<class T> std::vector<Ref<T>> Furniture() const {
		std::vector<Ref<T>> all;
		for (const Ref<SceneObject>& piece : furniture)
			if (const Ref<T> found = piece ? piece->Find<T>() : none)
				all.push_back(found);
		return all;
	}
	// Returns the piece of this class with this number, or none. Saved records name pieces by their numbers.
	template<class T> Ref<T> OfNumber(int number) const {
		return FindByNumber(Furniture<T>(), number);
	}

	Ref<SceneObject> ParentOfItems() override { return Object(); }
	void OnPlaceItem(Ref<ItemPickandPlace> item) override;
	void OnRemoveItem(Ref<ItemPickandPlace> item) override;

protected:
	virtual std::vector<Chore> Chores() const; // the rows of the progress line; the first open one is its headline
	virtual std::string ReadyLine() const; // the progress line when no chore is left; "": none
	virtual std::vector<Chore> LastRows() const { return {}; } // further rows below, which needn't be done for the business to be ready
	virtual void OnStatus() {}             // called when `record->status` changes, but not by Restore()
	virtual void OnOpen(bool /*open*/, bool /*byPlayer*/) {} // called when the player opens or closes the business, and when it is restored
	void UpdateAround(bool isInside) override;
	void HideProgressLine() const; // call when the player has left

private:
	void OnSignChange();
	void SetStatus(BusinessStatus status);
	void UpdateDoorLock();
	void ApplyOpenStatus(bool byPlayer);
	void ShowProgress(const std::string& line, const std::vector<Chore>& chores) const;
	std::string LineNow(const std::vector<Chore>& chores) const;
	void RefreshProgressLine();

	bool wasInside = false;
	std::string lineShown;
};
