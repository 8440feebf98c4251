#pragma once
#include "engine/core/Behaviour.h"

// Counts how the player cleans as steps of a lesson. On the container of the dirt.
class CleaningLesson : public Behaviour {
public:
	std::string FIELD(area); // "GunShop_Cleaning"
	std::string FIELD(task);
	std::string FIELD(lookStep);  // he looks at it with the tool in his hand
	std::string FIELD(pieceStep); // "GS_Dust_S_{0}": that piece is gone
	Ref<SceneObject> FIELD(before); // a container that has to be empty first
	std::string FIELD(beforeText);

	void OnFirstFrame() override;
	bool MayBegin() const; // tells the player why not
	void OnLook() const;
	void OnRemove(int piece, bool isLast) const;

private:
	void PointOut() const; // what he can clean now
};
