#pragma once
#include "engine/core/Behaviour.h"
#include "game/gunshop/repair/GunRepairOrder.h"

class GunRepairFurniture;
class Image;
class ItemDatabase;
class Label;
class Rect;

// The screens of the repair counter and of the repair tables, and the player's box of spare parts.
class GunsRepairUI : public Behaviour {
public:
	static inline Ref<GunsRepairUI> instance;

	void OnCreated() override;

	// ---- an order at the counter

	Ref<SceneObject> FIELD(repairCounterOrderPanel);
	Ref<Label> FIELD(repairGunNameText);
	Ref<Label> FIELD(repairTaskDescriptionText);
	Ref<Image> FIELD(repairGunImg);

	void DisplayRepairOrder(Shared<CustomerRepairOrder> order);
	void OnLeaveCounterDisableRepairPanel();
	void OPERATION(AcceptOrderBtnClick)();
	void OPERATION(RejectOrderBtnClick)();

	// ---- at a table

	Ref<SceneObject> FIELD(repairTableUIParent);
	Ref<SceneObject> FIELD(repairFurnitureInteractBtn);
	Ref<SceneObject> FIELD(gunPartContent); // a button for each part that is broken
	Ref<SceneObject> FIELD(buyedGunPartUIPrefab);
	Ref<SceneObject> FIELD(notBuyedGunPartUIPrefab);

	Ref<GunRepairFurniture> currentlyAtTable;

	void EnableRepairFurnitureInteractBtn(bool enable);
	void OPERATION(RepairFurnitureInteractBtnClicked)();
	void OPERATION(RepairFurnitureLeaveBtnClicked)();
	void OpenTable(Ref<GunRepairFurniture> table);
	void SpawnBuyedGunPartUI();
	void DisableUI();

	// ---- the box of parts

	Ref<SceneObject> FIELD(playerGunPartInventoryBtn);
	Ref<SceneObject> FIELD(playerGunPartInventoryPanel);
	Ref<SceneObject> FIELD(playerGunPartInventoryPanelContent);
	Ref<SceneObject> FIELD(playerGunPartUIBtnPrefab);
	Ref<SceneObject> FIELD(gunPartInfoPanel);
	Ref<Label> FIELD(infoPartNameText);
	Ref<Image> FIELD(infoPartImg);

	void ShowPlayerGunPartInventoryBtn(); // shown while the player has spare parts
	void OPERATION(PlayerGunPartInventoryBtnClick)();
	void OPERATION(ClosePlayerGunPartInventoryPanel)();
	void OnStockChange();
	void ShowPartInfo(Ref<ItemDatabase> part); // shows a large picture of the part
	void OPERATION(ClosePartInfoBtnClickPanel)();
	void DirectAddIntoPlayerInventory(Ref<ItemData> part); // pays for it, too

	// ---- a film about repairing, shown until the player has closed it once

	Ref<SceneObject> FIELD(repairTableVideoPlayerPanel);
	Ref<Rect> FIELD(filmPart);
	Ref<SceneObject> FIELD(repairTableVideoCloseBtn);

	Routine PlayRepairTableTutorial();
	void OPERATION(RepairTableVideoPanelCloseBtnClick)();

private:
	void FillStock();
};
