#pragma once
#include "engine/render/model/ModelPose.h"

class Model;

// Makes people blink during all clips, and turn their head to a near player while they stand, walk or wave.
class FaceLife {
public:
	void Follow(const ModelText& text); // finds head and eyes if the model is a person; others don't blink or turn their head
	void AddTo(std::vector<JointChange>& changes, const Model& model, const std::string& clip);

	const float luck = NextLuck(); // 0 to 1; differs between people, so that they don't blink or walk in step

private:
	bool IsBlinking() const;
	float AngleToPlayer(const Model& model, const std::string& clip) const; // degrees that the head wants to turn; 0: straight ahead

	int head = -1, eyes = -1;
	float headTurn = 0;
	static float NextLuck();
};
