#pragma once
#include "engine/render/model/ModelPose.h"

class Model;

// What people do by themselves while a clip plays: they blink, and turn their head to the player when he is near.
class FaceLife {
public:
	void Follow(const ModelText& text); // finds their face; others have none
	void AddTo(std::vector<JointChange>& changes, const Model& model, const std::string& clip);

	const float luck = NextLuck(); // 0 to 1, so that no two blink or walk in step

private:
	bool IsBlinking() const;
	float AngleToPlayer(const Model& model, const std::string& clip) const; // as far as he would turn his head, in degrees

	int head = -1, eyes = -1;
	float headTurn = 0;
	static float NextLuck();
};
