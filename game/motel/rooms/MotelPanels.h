/*
 * Declares the panels that Room opens for a finished room and CustomerMovement fills for a waiting
 * guest.
 */
#pragma once
#include "engine/core/Behaviour.h"

class Image;
class Label;

// The motel's panels: a room that became ready, and the guest who stands at the reception.
class MotelPanels : public Behaviour {
public:
	static inline Ref<MotelPanels> instance;

	Ref<SceneObject> FIELD(roomStatsPanel);
	Ref<Label> FIELD(roomStatsHeading);
	Ref<Label> FIELD(roomExpenseText);
	Ref<Label> FIELD(roomInitialRentText);
	Ref<Label> FIELD(remainingCashText);
	// CustomerMovement also switches this directly in each frame while its guest waits, depending
	// on whether the player is inside.
	Ref<SceneObject> FIELD(customerRequestPanel);
	Ref<Image> FIELD(customerImage);
	Ref<Label> FIELD(customerName);
	// For example "36 Hours" for H36: (2 + 1) * 12.
	Ref<Label> FIELD(stayTimeTxt);

	void OnCreated() override;
	void OnEveryFrame() override;
	void EnableRoomStatsPanel(const std::string& roomNumber, int roomExpense, int roomRent);
	void OPERATION(OnCloseRoomStatsPanel)();
	void UpdateCustomerRequest(const std::string& name, const std::string& look, const std::string& stayTime);
	void HideCustomerRequestPanel();
};
