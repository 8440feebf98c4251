#include "engine/core/Class.h"
#include "engine/core/Content.h"
#include "tests/ui/WidgetTest.h"

TEST_F(WidgetTest, AllContentIsWithoutAFault) {
	CheckContent();
	for (const std::string& line : lines)
		ADD_FAILURE() << line;
}

TEST_F(WidgetTest, WhatIsThereNowIsNoLongerExpected) {
	for (const Class* kind : Class::All())
		EXPECT_FALSE(IsStillToCome(std::string(kind->name))) << kind->name << " is there now: take it off content/StillToCome.json";
}
