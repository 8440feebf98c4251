/*
 * Fills one row of a ranking with values the caller has worked out; the points can also be
 * refreshed alone.
 */
#include "game/ui/effects/LeaderBoardItem.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(LeaderBoardItem)

void LeaderBoardItem::OnCreated() {
	FindWidgets(*this);
}

void LeaderBoardItem::UpdateData(const std::string& name, int score, const std::string& position, const SpriteName& avatar) {
	ShowPlain(positionText, position);
	ShowPlain(nameText, name);
	UpdatePoints(score);
	avatarImg->Show(avatar);
	// The place comes as text and is compared as text: "1" picks badges[0], while "01" or a place
	// beyond the list picks none.
	for (std::size_t place = 0; place < badges.size(); place++)
		if (position == Format("{0}", place + 1)) {
			badgeImg->Activate();
			badgeImg->Find<Image>()->Show(badges[place]);
			positionText->Object()->Deactivate();
		}
}

void LeaderBoardItem::UpdatePoints(int score) {
	ShowPlain(pointsText, Format("{0}", score));
}
