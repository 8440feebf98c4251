#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class Image;
class Label;

// One line of a ranking. The first three places have a badge instead of a number.
class LeaderBoardItem : public Behaviour {
public:
	Ref<Label> FIELD(positionText);
	Ref<Label> FIELD(nameText);
	Ref<Label> FIELD(pointsText);
	Ref<Image> FIELD(avatarImg);
	Ref<SceneObject> FIELD(badgeImg);
	std::vector<SpriteName> FIELD(badges);

	void OnCreated() override;
	void UpdateData(const std::string& name, int score, const std::string& position, const SpriteName& avatar);
	void UpdatePoints(int score);
};
