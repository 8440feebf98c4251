#include "game/farm/animals/AnimalBase.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/pens/PensManager.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/items/TriggerArea.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/PlacingLessons.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

REGISTER(AnimalBase)

void AnimalBase::BecomeKind(Ref<AnimalItemData> kind) {
	animalItemData = kind;
	BecomeItem(*kind);
	itemsSavingProps = NewItemRecord(*kind, false); // only lessons use this record; animals are saved in a list of their own
}

void AnimalBase::OnEveryFrame() {
	if (objectDestroyed)
		return;
	ItemPickandPlace::OnEveryFrame();
	if (canMove && animalAI && animalAI->IsEnabled())
		animalAI->UpdateAI();
	if (canMove || LooseBody())
		SavePose();
	if (canMove) // asks again, since UpdateAI() may have seated the animal in a coop or a milking station
		UpdateLife();
}

void AnimalBase::SavePose() {
	saveData->position = Object()->Position();
	saveData->rotation = Object()->Rotation();
}

void AnimalBase::EnableAI(bool enable) {
	IfThere(animalAI)->Enable(enable);
	IfThere(agent)->Enable(enable);
	canMove = enable;
}

// ---- hints and taps

void AnimalBase::OnHoverItems() {
	if (!objectDestroyed && GameController::instance->HoldsNothing())
		OfferTap(Object(), "Tap To Pick " + itemName);
}

void AnimalBase::OnInteract() {
	if (IsTappedAgain())
		return;
	if (!CanBeTaken())
		Say(followTutorial);
	else if (GameController::instance->HoldsNothing())
		PickUpAnimal();
}

// Returns whether lessons let the player take the animal. Until the coop lesson is done, animals stay in their pen.
bool AnimalBase::CanBeTaken() const {
	if (!PlacingLessons::IsPlaced({CategoryName::Food, 1, 0}))
		return false;
	const bool isFirstThere = PlacingLessons::IsPlaced({CategoryName::Animal, 0, 0});
	return !Pen() || !isFirstThere || GameTutorialManager::instance->IsAreaTutorialComplete(PlacingLessons::coop);
}

// ---- carrying

void AnimalBase::PickUpAnimal() {
	if (objectDestroyed)
		return;
	if (animalAI && CannotPick()) {
		Say("Cannot pick currently");
		return;
	}
	isPicked = true;
	LeavePen();
	IfThere(animalAI)->OnAnimalPickedUp();
	EnableAI(false);
	SetObjectToCam();
	IfThere(animator)->SetFlag("IsHeld", true);
	GameController::instance->currentPicketItem = Object();
	PensManager::instance->OnHeldAnimalChanged();
	PlacingLessons::OnTaken(animalItemData->Key());
}

Ref<AnimalPen> AnimalBase::Pen() const {
	return saveData && saveData->location.penId >= 0 ? PensManager::instance->GetAnimalPen(saveData->location.penId) : none;
}

void AnimalBase::LeavePen() {
	const Ref<AnimalPen> pen = Pen();
	saveData->location = {AnimalLocationType::None};
	if (pen) {
		pen->RemoveAnimalFromPen(saveData->animalUniqueId);
		pen->UpdateGameProgressBar(true);
	}
}

void AnimalBase::ThrowPickedObjects() {
	IfThere(animator)->SetFlag("IsHeld", false);
	if (!canPlaceDynamically) {
		ItemPickandPlace::ThrowPickedObjects();
		PensManager::instance->OnHeldAnimalChanged();
		return;
	}
	TakeHandPose();
	StartThrowRoutine(false);
	if (LastArea(AreaType::StorageRoom))
		UpdateItemSavingPosAndRotation();
	OnEndPlacement();
}

// Ignores the first argument: an animal that is let go always falls.
void AnimalBase::ResetDynamicItemColliders(bool, bool enableChildColliders) {
	ItemPickandPlace::ResetDynamicItemColliders(false, enableChildColliders);
}

// ---- landing on the ground of a pen

void AnimalBase::OnCollisionWithPenGround(int penId) {
	if (objectDestroyed || canMove || !saveData)
		return;
	if (rb && !rb->isKinematic) {
		rb->SetVelocity({});
		rb->SetAngularVelocity({});
	}
	const Ref<AnimalPen> pen = PensManager::instance->GetAnimalPen(penId);
	const std::string refusal = RefusalReason(pen);
	if (refusal.empty())
		SettleIn(pen);
	else if (isPicked)
		Say(refusal);
	isPicked = false;
}

// Lets an animal join the pen that was full when it came.
void AnimalBase::OnStayOnPenGround(int penId) {
	if (saveData && !Pen() && RefusalReason(PensManager::instance->GetAnimalPen(penId)).empty())
		OnCollisionWithPenGround(penId);
}

std::string AnimalBase::RefusalReason(Ref<AnimalPen> pen) const {
	if (!pen || !pen->IsUnlocked())
		return "Animals cannot be placed here";
	return pen->HasAnimal(saveData->animalUniqueId) ? "" : pen->CanAnimalPlaceInPen(animalItemData->animalType);
}

void AnimalBase::SettleIn(Ref<AnimalPen> pen) {
	saveData->location = {AnimalLocationType::InPen, pen->penID};
	pen->AddAnimalToPen(saveData->animalUniqueId);
	MakeKinematicWithDelay();
	IfThere(animalAI)->Enable();
	IfThere(animalAI)->OnAnimalPlaced(pen);
	canMove = true;
	if (!PlacingLessons::IsPlaced(animalItemData->Key())) {
		PlacingLessons::OnPlaced(animalItemData->Key());
		Say("Warning! Animals without food or water will die. Refill regularly!");
	}
	pen->UpdateGameProgressBar(true);
}

Routine AnimalBase::MakeKinematicWithDelay() {
	Await(Seconds(1));
	if (objectDestroyed || !canMove) // the player has picked the animal up meanwhile
		co_return;
	IfThere(rb)->isKinematic = true;
	SavePose();
}

// ---- creating the animal, from its box or from its saved record

void AnimalBase::OnNewSpawnItem() {
	const Ref<GameController> game = GameController::instance;
	RemoveItemFromSavingList(); // animals have a list of their own
	EnableAI(false);
	SetDefaultValues();
	saveInitialParent = false;
	isPicked = true;
	AnimalManager::instance->RegisterAnimal(Object(), GameManager::instance->GetItem(mainCat, SubCatId, itemId).As<AnimalItemData>());
	if (!game->HoldsNothing()) {
		Say("Item is already picked");
		return;
	}
	Object()->Activate();
	if (canPlaceDynamically)
		OnStartItemPlacement();
	else
		TakeHandPose();
	IfThere(animator)->SetFlag("IsHeld", true);
	UIController::instance->EnableThrowBtn(true);
	UIController::instance->OnChangeInteraction(InteractType::Pick, false);
	UIController::instance->DisableSellBtn();
	game->currentPicketItem = Object();
	PensManager::instance->OnHeldAnimalChanged();
}

void AnimalBase::OnSpawnSavedItem(Vec3) {
	LogError("Should not spawn here");
}

void AnimalBase::InitializeData(Shared<AnimalSaveData> record) {
	saveData = record;
	record->hunger = record->thirst = record->energy = record->health = 100;
	record->location.locationType = AnimalLocationType::None;
	IfThere(animalAI)->OnInitialize();
	SavePose();
	isInitialized = true;
}

// Puts the animal back at its saved place, unless it sat in a coop. In a pen, it drops a little, so that the pen notices it.
void AnimalBase::OnSpawnSavedAnimal(Shared<AnimalSaveData> record) {
	constexpr float drop = 0.2f;
	saveData = record;
	isInitialized = true;
	if (record->location.locationType == AnimalLocationType::InCoop)
		return;
	Object()->SetRotation(record->rotation);
	if (Pen())
		Object()->SetPosition(record->position + Vec3{0, drop, 0});
	else
		PutOutside();
}

// Puts an animal without a pen back at its saved place. If that is inside a pen, the pen takes it in.
void AnimalBase::PutOutside() {
	ItemsSavingManager::instance->PutBack(Object(), saveData->position);
	saveData->location = {AnimalLocationType::None};
	SavePose();
}
