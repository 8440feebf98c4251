#pragma once
#include "engine/core/Behaviour.h"

// Two offers for ads: a restocker who was hired for one stays until the game ends, and one whose time is over comes for another day.
class StoreRestockerManager : public Behaviour {
public:
	static inline Ref<StoreRestockerManager> instance;

	int FIELD(departmentId) = 4;

	bool restockerExpiredDisplayed = false; // once in a session
	int recentlyHiredWorkPlaceIndex = 0;

	void OnCreated() override { instance = this; }
	void OnFirstFrame() override;

	void CheckForPromotionalPanelRestocker(int department, int workPlace); // somebody was hired for an ad
	void OPERATION(OnPressHireStoreRestockerForSession)();
	void OPERATION(OnCloseHireStoreRestockerForSession)();

	void CheckForStoreRestockerExpiredPanel(); // one has left
	void OPERATION(OnPressRenewStoreRestocker)();
	void OPERATION(OnCloseRenewStoreRestocker)();
	void OPERATION(OnRenewStockerIAP)();

private:
	Routine EnablePromotionalPanel();
	void OnSuccessHiringRV(std::string);
	Routine EnableExpiredPanel();
	void OnSuccessRenewRestockerHiringRV(std::string);
	void OnFail(std::string message);
};
