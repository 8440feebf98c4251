#pragma once
#include "game/business/customers/Arrivals.h"

class CafeCustomer;
class CafeTray;
class Employee;

// Lets guests come while the kitchen can cook something, and knows all their orders.
class CafeCustomerManager : public Arrivals {
public:
	static inline Ref<CafeCustomerManager> instance;

	Ref<CounterQueue> FIELD(cafeWaitingPoint); // where guests wait for their burgers
	int FIELD(checkInXp) = 3;

	void OnCreated() override;
	Ref<CafeCustomer> GetCustomerAtCounter() const; // none: no guest is there
	std::string WhyNotAccept() const;               // "": a guest is there, and the burger is ready or a waiting place is free
	void OnAcceptCustomerInQueue(bool byPlayer);
	void OnRejectCustomerInQueue();

	// ---- orders, as indices of recipes

	std::vector<int> OpenOrders(bool onlyAccepted) const; // orders without a finished burger
	bool IsSpareReady(int recipe) const;                  // true: there are more finished burgers of this recipe than orders
	std::vector<int> OrdersToCook() const;                // accepted orders for which no burger is finished or being built
	int FindCurrentRecipe() const;                        // the first of OrdersToCook; -1: none
	bool IsAnybodyWaiting() const;

	// Returns a tray that is still at a machine while a guest waits for it. Skips trays that the waiter couldn't reach a short while ago.
	Ref<CafeTray> FindTrayToServe(Ref<Employee> waiter = none) const;

protected:
	bool TrySpawnCustomer() override;

private:
	std::vector<int> Orders(bool onlyAccepted) const;
	int totalAllotedCustomers = 0, totalDeclinedCustomers = 0;
};
