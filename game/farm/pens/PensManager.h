#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/pens/PenZoneSaveData.h"
#include "game/ui/LessonTargets.h"

class AnimalPen;
class EggPen;
class MilkPen;
class PenFurniture;
class PenPlacementSlot;
class PenZone;
enum class PenSlotType;

// Knows all pens, bought or not, and the one in which the player is.
class PensManager : public Behaviour, public LessonTargets {
public:
	static inline Ref<PensManager> instance;

	std::vector<Ref<PenZone>> FIELD(allPens); // a pen's index is its penID
	Ref<SceneObject> FIELD(tutorialPen1TargetTrigger);

	Shared<PensSaveableData> pensSaveableData;
	bool isGameStarted = false;
	bool isPlayerAtPenZone = false;
	int playerAtPenAreaId = -1; // the pen that the player entered or left last

	void OnCreated() override { instance = this; }

	Routine InitializePensData();
	void OnChangeGameStatus(bool enable) { isGameStarted = enable; }
	void CheckPen1PointerCanEnable();
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

	bool CanUnlockPen(int penId); // if not, tells the player why
	bool UnlockPen(int penId);
	Shared<PenZoneSaveData> GetPenSaveData(int penId) const;
	bool HasPenSaveData(int penId) const { return bool(GetPenSaveData(penId)); }
	void CheckAllPenLocksStatus();

	std::vector<Ref<PenPlacementSlot>> FreeSlotsFor(const PenFurniture& furniture) const; // returns free slots of all pens
	Ref<PenPlacementSlot> FindFreeSlot(const PenFurniture& furniture, Vec3 eye, Vec3 look) const; // none: the player looks at no slot
	void HighlightSlotsFor(const PenFurniture& furniture);
	void HideHighlightSlots(PenSlotType type);

	void UpdateAroundPenTrigger(int penId, bool isInside);
	void OnHeldAnimalChanged(); // call it when the player takes an animal or lets go of it
	bool IsPlayerAtPenArea() const { return isPlayerAtPenZone; }
	int GetPlayerAtCurrentlyPenArea() const { return playerAtPenAreaId; }

	void OnTrashRemove(int penId);
	void EnableTutorialPenTrashOutline();
	void UpdateInActiveCountOfTrash(int penId);

	// These return none if there is no such pen, or if it is of another kind.
	Ref<PenZone> GetPen(int penId) const;
	Ref<AnimalPen> GetAnimalPen(int penId) const;
	Ref<EggPen> GetEggPen(int penId) const;
	Ref<MilkPen> GetMilkPen(int penId) const;
};
