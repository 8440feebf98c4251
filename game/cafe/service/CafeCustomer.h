#pragma once
#include "engine/core/Behaviour.h"

enum class CafeCustomerOrderCategory { TakeAway, DineIn };

// Still to come: a guest of the cafe, with an order.
class CafeCustomer : public Behaviour {
public:
	std::string customerName;
	int recipeID = 0;
	CafeCustomerOrderCategory cafeCustomerCategory = CafeCustomerOrderCategory::TakeAway;
};
