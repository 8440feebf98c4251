#pragma once
#include "game/business/customers/Arrivals.h"

class CafeCustomer;
class CafeTray;

// Lets guests come who want what the kitchen can cook, and hears their orders at the counter.
class CafeCustomerManager : public Arrivals {
public:
	static inline Ref<CafeCustomerManager> instance;

	Ref<CounterQueue> FIELD(cafeWaitingPoint); // here they wait for their burgers
	int FIELD(checkInXp) = 3;

	void OnCreated() override;
	Ref<CafeCustomer> GetCustomerAtCounter() const; // none: nobody is there
	std::string WhyNotAccept() const;               // "": somebody is there, and there is room for him to wait
	void OnAcceptCustomerInQueue(bool byPlayer);
	void OnRejectCustomerInQueue();

	// ---- what they wait for, as recipes

	std::vector<int> OpenOrders() const;       // for which no burger is made yet
	bool IsSpareReady(int recipe) const;       // a burger that nobody has ordered
	std::vector<int> OrdersToCook() const;     // accepted, and nobody builds it
	int FindCurrentRecipe() const;             // the next of these, -1: none
	Ref<CafeTray> FindTrayToServe() const;     // stands at its machine, and somebody waits for it
	bool IsAnybodyWaiting() const;

protected:
	bool TrySpawnCustomer() override;

private:
	std::vector<int> Orders(bool onlyAccepted) const;
	int totalAllotedCustomers = 0, totalDeclinedCustomers = 0;
};
