#pragma once
#include "engine/core/Behaviour.h"

class StoreManager;

// Who takes real money. Which one it is stands in the configuration.
class PurchaseService : public Behaviour {
public:
	static Ref<PurchaseService> Connect(Ref<StoreManager> store);

	virtual void Start() = 0; // tells the store whether it is there, and what was paid in the meantime
	virtual void Purchase(const std::string& productId) = 0;
	virtual void Restore() = 0;
	virtual void Confirm(const std::string& productId) = 0; // it was given and saved: not to be told again

protected:
	Ref<StoreManager> store;
};

// There is nobody to pay on a desktop.
class NoPurchaseService : public PurchaseService {
public:
	void Start() override;
	void Purchase(const std::string&) override {}
	void Restore() override {}
	void Confirm(const std::string&) override {}
};

// Tests pay with it: each purchase takes a moment, and is remembered until the game has given what was paid for.
// What can be owned is owned already, and comes back when the player restores it.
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
