#pragma once
#include "engine/core/Behaviour.h"

// Reports the player's cleaning as steps of a lesson. Belongs on the container of the dirt.
class CleaningLesson : public Behaviour {
public:
	std::string FIELD(area); // "GunShop_Cleaning"
	std::string FIELD(task);
	std::string FIELD(lookStep);  // the player looks at dirt with the tool in hand
	std::string FIELD(pieceStep); // "GS_Dust_S_{0}": the piece with this number is removed
	Ref<SceneObject> FIELD(before); // a container that has to be empty first
	std::string FIELD(beforeText);

	void OnFirstFrame() override;
	bool MayBegin() const; // if false, tells the player why
	void OnLook() const;
	void OnRemove(int piece, bool isLast) const;

private:
	void PointOut() const; // outlines the dirt that can be cleaned now
};
