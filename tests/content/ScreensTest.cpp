/*
 * Checks all content and fails once for each logged line.
 */
#include "engine/core/Content.h"
#include "tests/ui/WidgetTest.h"

TEST_F(WidgetTest, AllContentIsWithoutAFault) {
	CheckContent();
	for (const std::string& line : lines)
		ADD_FAILURE() << line;
}
