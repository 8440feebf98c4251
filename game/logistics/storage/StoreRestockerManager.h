#pragma once
#include "engine/core/Behaviour.h"

class Employee;

// Makes two offers for ads: to keep a newly hired restocker until the game ends, and to hire one again when a restocker has left.
class StoreRestockerManager : public Behaviour {
public:
	static inline Ref<StoreRestockerManager> instance;

	int FIELD(departmentId) = 4;

	bool restockerExpiredDisplayed = false; // the offer to hire a restocker again is made once in a session

	void OnCreated() override { instance = this; }
	void OnFirstFrame() override;
	void OnEveryFrame() override;

	void CheckForPromotionalPanelRestocker(int department, int workPlace); // call when somebody was hired for an ad
	void OPERATION(OnPressHireStoreRestockerForSession)();
	void OPERATION(OnCloseHireStoreRestockerForSession)();

	void CheckForStoreRestockerExpiredPanel(); // call when a restocker has left
	void OPERATION(OnPressRenewStoreRestocker)();
	void OPERATION(OnCloseRenewStoreRestocker)();
	void OPERATION(OnRenewStockerIAP)();

private:
	Routine EnablePromotionalPanel(Ref<Employee> restocker);
	void OnSuccessHiringRV(std::string);
	Routine EnableExpiredPanel();
	void OnSuccessRenewRestockerHiringRV(std::string);
	void OnFail(std::string message);

	Ref<Employee> offered; // the restocker whom the panel offers to keep
};
