/*
 * Prepares the gameplay screen and runs its messages, hover line, buttons and pop-ups. OnCreated
 * claims the shared instance and finds the widgets, which OnFirstFrame puts into their starting
 * state. A message goes either straight to ShowInstruction or into waitingInstruction, from where
 * ShowAfterReading fetches it, and a delayed TurnOffInstruction ends it. Pop-ups are separate and
 * keep their own flag.
 */
#include "game/ui/UIController.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>

REGISTER(UIController)

static constexpr double toastSeconds = 3;

void UIController::OnCreated() {
	// Only the object that becomes the instance looks up its widgets.
	if (BecomeInstance(instance))
		FindWidgets(*this);
}

void UIController::OnFirstFrame() {
	// The toast is the label's parent, so its background goes with the text. ShowAfterReading
	// takes this parent's active state as the sign that a message is shown.
	instructionsText->Object()->Parent()->Deactivate();
	DisplayHoverObjectName("", false, HoverInstructionType::Unknown);
	for (const Ref<SceneObject>& panel : {pausePanel, toolOpenPanel, dynamicPlaceBtnsContainer, pcClickPanel, boxOpenBtn, pickButton, timerCntnrBtn, businessAlertBtn})
		panel->Deactivate();
	adsTimerDisplay->Object()->Parent()->Deactivate();
	// Reads GameController::instance and its toolParent, so both have to be set by the first
	// frame.
	DisableAllToolsInStart();
	gameProgressContainer->Deactivate();
	ShowPlain(totalBillPriceText, "0");
	ForgetCart();
	fpsModePanel->Activate();
	for (const Ref<SceneObject>& panel : {counterModePanel, notEnoughCashPanel, hiringRvPanel, notificationPopupPanel, areaProgressCntnr, deliveryChargesCntnr, checkOutPanel})
		panel->Deactivate();
	for (const BusinessCustomerDisplay& display : businessDisplays)
		display.businessDisplayCntnr->Deactivate();
}

void UIController::DisableAllToolsInStart() {
	for (const Ref<SceneObject>& tool : GameController::instance->toolParent->Children())
		tool->Deactivate();
}

// ---- toast, hover line, information

// Shows a message. While the player reads a guide or a reward, the latest one waits.
void UIController::DisplayInstructions(const std::string& instruction, int) {
	// An empty old text means that no routine is waiting yet, so one is started. If "A" and then
	// "B" arrive while the player reads, "A" starts the routine, "B" replaces the text, and only
	// "B" is shown.
	if (!IsReading())
		ShowInstruction(instruction);
	else if (std::exchange(waitingInstruction, instruction).empty())
		ShowAfterReading();
}

// Shows a message that matters less: it waits until no other is shown, and is dropped if another one waits already.
void UIController::MentionInstruction(const std::string& instruction) {
	if (!waitingInstruction.empty())
		return;
	waitingInstruction = instruction;
	ShowAfterReading();
}

Routine UIController::ShowAfterReading() {
	// Waits for both conditions at once: a message that is still on the screen is allowed to
	// finish first.
	Await(Until([this] { return !IsReading() && !instructionsText->Object()->Parent()->IsActive(); }));
	// Emptying the text marks the routine as done, so that the next message to wait starts a new
	// one.
	ShowInstruction(std::exchange(waitingInstruction, ""));
}

// Shows a message for toastSeconds. Repeating the shown message doesn't prolong it.
void UIController::ShowInstruction(const std::string& instruction) {
	const Ref<SceneObject> toast = instructionsText->Object()->Parent();
	// shownInstruction keeps its text after the toast has gone, so the active state is tested too;
	// otherwise a message could never be shown twice in a row.
	if (toast->IsActive() && shownInstruction == instruction)
		return;
	shownInstruction = instruction;
	toast->Activate();
	ShowLocalized(instructionsText, instruction);
	CancelCalls(&UIController::TurnOffInstruction); // the last message's call would hide this one too early
	CallAfter(toastSeconds, &UIController::TurnOffInstruction);
}

void UIController::TurnOffInstruction() {
	instructionsText->Object()->Parent()->Deactivate();
	ShowPlain(instructionsText, "");
}

void UIController::PostponeInstruction() {
	if (!instructionsText->Object()->Parent()->IsActive())
		return;
	TurnOffInstruction();
	// TurnOffInstruction clears the label but not shownInstruction, so the text is still there to
	// show again. IsReading() must be true by now: otherwise the message reappears at once. It
	// takes the place of a message that was already waiting.
	DisplayInstructions(shownInstruction);
}

void UIController::DisplayHoverObjectName(const std::string& name, bool enableParent, HoverInstructionType type) {
	const Ref<SceneObject> line = hoverItemNameText->Object()->Parent();
	line->Activate(enableParent);
	ShowLocalized(hoverItemNameText, name);
	const Ref<SceneObject> icon = line->Child("icon");
	// Unknown is -1 and would become a huge index, so it is handled first. A type beyond the list
	// leaves the icon as it was.
	if (type == HoverInstructionType::Unknown) {
		icon->Deactivate();
	} else if (std::size_t(type) < hoverInsImgs.size()) {
		icon->Activate();
		icon->Find<Image>()->Show(hoverInsImgs[std::size_t(type)]);
	}
}

void UIController::ShowHoverInstructionPanel(const std::string& headingTxt, const std::string& msgTxt) {
	hoverInstructionPanel->Activate();
	ShowLocalized(hoverInstructionPanelHeadingTxt, headingTxt);
	ShowLocalized(hoverInstructionPanelMsgTxt, msgTxt);
}

void UIController::CloseHoverInstructionPanel() {
	hoverInstructionPanel->Deactivate();
}

// ---- what the player can press

void UIController::ChangeInteractBtnImg(InteractType type) {
	// The pictures must be in the order of InteractType: Trash is 1 and takes the second. at()
	// throws if one is lacking.
	pickButton->Child("icon")->Find<Image>()->Show(interactButtons.at(std::size_t(type)));
}

void UIController::SetPickBtnColor(Colour color) {
	pickButton->Child("icon")->Find<Image>()->colour = color;
}

void UIController::EnableThrowBtn(bool enable, int iconIndex) {
	throwBtn->Activate(enable);
	// The index counts only when the button is shown; hiding it reads no picture.
	if (enable)
		throwBtn->Child("icon")->Find<Image>()->Show(throwBtnImgs.at(std::size_t(iconIndex)));
}

void UIController::EnableDynamicPlacingBtns(bool enable) {
	dynamicPlaceBtnsContainer->Activate(enable);
}

void UIController::EnablePickupFillBar(bool enable) {
	pickUpFillCntnr->Activate(enable);
}

void UIController::UpdatePickupFillBar(float val) {
	pickUpFillImg->fill = Clamp01(val);
}

// ---- selling

void UIController::UpdateSellingPrice(const std::string& msg) {
	// Passing "" is the way to take the price away.
	sellMachinePriceText->Object()->Activate(!msg.empty());
	ShowPlain(sellMachinePriceText, msg);
}

void UIController::EnableSellMachineRVIcon(bool enable) {
	IfThere(sellMachineRvIcon)->Activate(enable);
}

void UIController::DisableSellBtn() {
	sellItemBtn->Deactivate();
}

// ---- pop-ups

// Shows a pop-up. While one is shown, others are dropped.
void UIController::EnablePopupNotification(const std::string& msg, float waitTime) {
	if (notificationRoutineRunning)
		return;
	notificationPopupPanel->Activate();
	ShowLocalized(notificationText, msg);
	// Set before the routine starts and cleared at its end, so the first pop-up keeps its full
	// time.
	notificationRoutineRunning = true;
	DisableNotification(waitTime);
}

Routine UIController::DisableNotification(float waitTime) {
	Await(Seconds(waitTime));
	notificationPopupPanel->Deactivate();
	notificationRoutineRunning = false;
}

void UIController::EnableNoCashPanel() {
	IfThere(SoundController::instance)->OnPlayInteractionSound({"refuse"});
	notEnoughCashPanel->Activate();
}

void UIController::EnableNotEnoughBlitzPanel() {
	IfThere(SoundController::instance)->OnPlayInteractionSound({"refuse"});
	notEnoughBlitzPanel->Activate();
}
