#include "game/business/Business.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "game/business/Arrivals.h"
#include "game/business/EarningBoost.h"
#include "game/business/Places.h"
#include "game/business/UnlockSign.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/player/world/DoorOpen.h"
#include "game/shell/app/Report.h"
#include "game/ui/UIController.h"

REGISTER(Business)
REGISTER(BusinessDirt)
REGISTER(BusinessRecord)

static constexpr double lastWipeSeconds = 0.7;

void Business::Restore(Shared<BusinessRecord> saved) {
	record = saved;
	sign->Restore(record->status != BusinessStatus::NotPurchased, record->totalAdsWatched);
	sign->onChange.Subscribe({this, &Business::OnSignChange});
	if (trashContainer)
		HideFirst(trashContainer, record->dustBinTrashCounter);
	if (dustContainer)
		HideFirst(dustContainer, record->mopTrashCounter);
	ShowDoor();
	Run(false);
}

void Business::SetStatus(BusinessStatus status) {
	if (std::exchange(record->status, status) != status)
		OnStatus();
}

void Business::ShowDoor() {
	IfThere(door)->isLock = record->status == BusinessStatus::NotPurchased;
}

void Business::OnSignChange() {
	record->totalAdsWatched = sign->adsWatched;
	if (!sign->isUnlocked)
		return;
	SetStatus(BusinessStatus::NotReady);
	ShowDoor();
	IfThere(door)->InteractWithDoor(true);
	CheckProgress(true);
}

// ---- open

bool Business::CanOpen() const {
	if (record->status == BusinessStatus::Ready && sign->IsLevelReached())
		return true;
	const char* const first = record->status == BusinessStatus::NotPurchased ? "Purchase {0} First!" : "Prepare {0} First!";
	UIController::instance->DisplayInstructions(sign->IsLevelReached() ? Format(first, title) : sign->LevelText());
	return false;
}

void Business::Open(bool open) {
	record->openStatus = open;
	Run(true);
	Report(open ? openedEvent : closedEvent);
	CheckProgress(true);
}

void Business::Run(bool byPlayer) {
	const bool isOpen = record->openStatus;
	IfThere(arrivals)->Open(isOpen, firstCustomerAfter);
	IfThere(boost)->Offer(isOpen);
	if (music)
		isOpen ? music->Play() : music->Stop();
	OnOpen(isOpen, byPlayer);
}

// ---- what is left to do

static int MissingIn(Ref<SceneObject> container, int removed) {
	return container ? container->ChildCount() - removed : 0;
}

static Chore Cleaning(const std::string& text, const std::string& title, int removed, int total) {
	return {Format(text, title, removed, total), removed, text.find("{2}") == text.npos ? total : 0};
}

Chore Business::NextChore() const {
	if (MissingIn(trashContainer, record->dustBinTrashCounter) > 0)
		return Cleaning(trashText, title, record->dustBinTrashCounter, trashContainer->ChildCount());
	if (MissingIn(dustContainer, record->mopTrashCounter) > 0)
		return Cleaning(dustText, title, record->mopTrashCounter, dustContainer->ChildCount());
	return {};
}

std::string Business::ReadyLine() const {
	return Format(record->openStatus ? serveText : openText, title);
}

void Business::CheckProgress(bool isNews) {
	if (!record) // saved furniture joins before the business is restored
		return;
	const Chore chore = NextChore();
	const BusinessStatus before = record->status;
	if (before != BusinessStatus::NotPurchased)
		SetStatus(chore.text.empty() ? BusinessStatus::Ready : BusinessStatus::NotReady);
	if (!isPlayerInside)
		return;
	ShowProgress(chore);
	if (isNews && record->status == BusinessStatus::Ready) {
		if (!readyText.empty() && !(tellsReadyOnce && before == BusinessStatus::Ready))
			UIController::instance->DisplayInstructions(Format(readyText, title));
		Report(readyEvent);
	}
}

void Business::ShowProgress(const Chore& chore) const {
	const Ref<UIController> screen = UIController::instance;
	if (chore.total > 0) {
		screen->SetAreaProgress(chore.text, true, chore.done, chore.total);
		return;
	}
	const std::string line = record->status == BusinessStatus::Ready ? ReadyLine() : chore.text;
	screen->UpdateGameProgressText(!line.empty(), line);
}

void Business::OnRemoveDirt(bool isDust) {
	(isDust ? record->mopTrashCounter : record->dustBinTrashCounter)++;
	CheckProgress(true);
}

void Business::OnTriggerBegin(Ref<Collider> other) {
	if (other->Object()->tag != "Player" || std::exchange(isPlayerInside, true))
		return;
	CheckProgress(tellsReadyOnEntry);
}

void Business::OnTriggerEnd(Ref<Collider> other) {
	if (other->Object()->tag != "Player")
		return;
	isPlayerInside = false;
	UIController::instance->UpdateGameProgressText(false, "");
}

// ---- dirt

const char* BusinessDirt::Tool() const {
	return isDust ? brushTool : dustBinTool;
}

// Whoever has begun to clean here needn't look for the tool again: a tap takes it out.
bool BusinessDirt::HasTool() const {
	return IsToolHeld(Tool()) || (!GameController::instance->currentPickedTool && Removed() > 0);
}

int BusinessDirt::Removed() const {
	const BusinessRecord& record = *Object()->FindAbove<Business>()->record;
	return isDust ? record.mopTrashCounter : record.dustBinTrashCounter;
}

void BusinessDirt::OnHoverItems() {
	const Ref<UIController> screen = UIController::instance;
	if (GameController::instance->currentPicketItem)
		return;
	if (HasTool()) {
		screen->DisplayHoverObjectName(isDust ? "Tap To Remove Dust!" : "Tap To Remove Trash!", true, int(HoverInstructionType::General));
		screen->OnChangeInteraction(int(InteractType::Pick), true);
	} else {
		screen->DisplayHoverObjectName(isDust ? "Select Mop To Remove Dust!" : "Select Dustbin To Remove Trash!", true, int(HoverInstructionType::Tools));
	}
	Highlight(Object(), true);
}

void BusinessDirt::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	if (!HasTool() || game->currentPicketItem) {
		UIController::instance->DisplayInstructions(isDust ? "Pick Mop to remove Stains" : "Use Dustbin To Remove Trash Items!");
		return;
	}
	if (!IsToolHeld(Tool()))
		ToolsManager::instance->SelectTool(game->toolParent->Child(Tool()));
	PlayerInteraction::instance->MoveDustParticle(Object());
	GameManager::instance->LightVibration();
	Object()->Deactivate();
	Object()->FindAbove<Business>()->OnRemoveDirt(isDust);
	if (MissingIn(Object()->Parent(), Removed()) <= 0)
		CallAfter(lastWipeSeconds, &BusinessDirt::PutToolAway);
}

// Nothing is left for it, and the hand is needed for other things.
void BusinessDirt::PutToolAway() {
	if (IsToolHeld(Tool()))
		ToolsManager::instance->OnDeactivateCurrentTool();
}

void BusinessDirt::TurnOffOutline() {
	Highlight(Object(), false);
}
