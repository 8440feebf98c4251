#pragma once
#include "game/business/furniture/BusinessFurniture.h"
#include "game/farm/hub/IFarmContainer.h"

class EggCrate;
class Label;
class Particles;
class SellMachineInteractBtn;

struct SellMachinePlacementSlot {
	Ref<SceneObject> slotTransform;
	int slotIndex = 0;
	Ref<EggCrate> placedCrate;
	bool IsOccupied() const { return bool(placedCrate); }
};

// A machine that buys the eggs in the crates that the player puts into it. The crates are used up. Its second button pays double for
// an ad.
class SellMachine : public BusinessFurniture, public IFarmContainer {
public:
	Ref<Label> FIELD(totalEggsInMachineTxt);
	Ref<Label> FIELD(totalPriceOfSellEggsTxt);
	Ref<SceneObject> FIELD(sellMachineCanvasRef); // shows both labels while a crate stands in the machine
	Ref<SceneObject> FIELD(crates);               // takes taps on the crates on the belt
	Ref<SellMachineInteractBtn> FIELD(sellMachineInteractBtn);
	Ref<SellMachineInteractBtn> FIELD(sellMachineRVDoubleInteractBtn);
	std::string FIELD(slotJoints) = "c"; // joints of the machine's model for the crates: c1, c2 and so on
	float FIELD(placementDuration) = 0.5f;
	int FIELD(saleXP) = 3;
	int FIELD(lessonXP) = 21; // XP for the first sale, which is a lesson
	SoundName FIELD(cratePlaceSound);
	SoundName FIELD(sellSound);
	SoundName FIELD(rejectSound);
	SoundName FIELD(countSound);
	Ref<SceneObject> FIELD(mouth); // the end of the belt, where crates disappear
	Ref<Particles> FIELD(coins);

	std::vector<SellMachinePlacementSlot> placementSlots;
	bool isProcessing = false; // a crate is gliding in, or eggs are being sold
	int totalEggs = 0;
	float totalPrice = 0;

	void OnCreated() override;

	SellMachinePlacementSlot* GetAvailableSlot(); // returns nullptr if the machine is full
	const std::vector<SellMachinePlacementSlot>& GetAllSlots() const { return placementSlots; }
	int GetOccupiedSlotsCount() const;
	bool IsOccupied() const { return GetOccupiedSlotsCount() > 0; }
	bool CanAcceptCrate() { return GetAvailableSlot() && !isProcessing; }
	int GetTotalEggs() const { return totalEggs; }
	float GetTotalPrice() const { return totalPrice; }
	bool IsProcessing() const { return isProcessing; }
	bool IsBusy() const; // returns whether it is processing, and tells the player so

	void OnHoverItems() override;
	void OnInteract() override;
	void OnPickItem() override;
	void EnableOutlineOfSellBtn();

	void PlaceCrateInMachine(Ref<EggCrate> crate);
	bool SpawnSavedCrateInSlot(Ref<EggCrate> crate, int slotIndex); // false: the place is taken or doesn't exist
	void OnPlaceSavedEggInCrate(); // call it when the crate has all its saved eggs back
	void OnPickupCrateFromSlot(SellMachinePlacementSlot& slot); // gives the crate to the player
	void OnCrateLeft(Ref<EggCrate> crate);

	void RecalculateAllCrates();
	void UpdateUI();
	using ItemPickandPlace::UpdateSellPrice;
	void UpdateSellPrice(); // shows the doubled price
	void OnSellBtnInteract(int rewardMuliplyValue);
	Routine SellAllEggsRoutine(int rewardMuliplyValue);

	FarmContainerType GetContainerType() const override { return FarmContainerType::SellMachine; }

protected:
	void TakeUp() override;
	void OnJoin() override;
	void OnLeave() override;
	void OnSetDown() override;

private:
	std::string RefusalReason(const EggCrate& crate); // returns why the machine refuses the crate, or ""
	void OnCratePlaced();
	void ShowTotals();
	Routine SwallowCrates(int earnings);
	void SwallowCrate();
};
