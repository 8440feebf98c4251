#pragma once
#include "engine/core/Behaviour.h"

class StoreManager;

// Takes payments in real money. `purchaseService` in the Configuration chooses one of the services below.
class PurchaseService : public Behaviour {
public:
	static Ref<PurchaseService> Connect(Ref<StoreManager> store);

	virtual void Start() = 0; // tells the store whether payments work, and which purchases it hasn't confirmed yet
	virtual void Purchase(const std::string& productId) = 0;
	virtual void Restore() = 0;
	virtual void Confirm(const std::string& productId) = 0; // call when the product is given and saved; otherwise the next Start() reports it again

protected:
	Ref<StoreManager> store;
};

// Takes no payments, as on a desktop.
class NoPurchaseService : public PurchaseService {
public:
	void Start() override;
	void Purchase(const std::string&) override {}
	void Restore() override {}
	void Confirm(const std::string&) override {}
};

// For tests: each purchase takes two seconds, and is remembered until the game confirms it. Restore() gives every
// product that can be owned.
class ScriptedPurchaseService : public PurchaseService {
public:
	static inline bool refuses = false;

	void Start() override;
	void Purchase(const std::string& productId) override;
	void Restore() override;
	void Confirm(const std::string& productId) override;

private:
	void EndPurchase();
};
