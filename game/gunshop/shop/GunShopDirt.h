#pragma once
#include "game/business/Business.h"

// Trash and dust of the gun shop. The first lesson counts every piece; dust comes after the trash.
class GunShopDirt : public BusinessDirt {
public:
	int FIELD(dirtId) = 0; // of its step in the lesson

	void OnHoverItems() override;
	void OnInteract() override;

private:
	bool IsTooEarly() const;
	std::string Lesson() const;
};
