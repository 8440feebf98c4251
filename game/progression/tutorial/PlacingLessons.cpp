/*
 * Maps an item and an area to the lesson for placing it, so that taking, placing and asking build
 * the same task id.
 */
#include "game/progression/tutorial/PlacingLessons.h"

#include "game/progression/tutorial/Lesson.h"

static Lesson LessonOf(const ItemKey& item, const char* area) { return {area, "F1Place_" + ToText(item)}; }

void PlacingLessons::OnTaken(const ItemKey& item, const char* area) { LessonOf(item, area).Teach("F1_" + ToText(item)); }
bool PlacingLessons::IsPlaced(const ItemKey& item, const char* area) { return LessonOf(item, area).IsDone(); }

void PlacingLessons::OnPlaced(const ItemKey& item, const char* area) {
	// Moving a placed thing again reports nothing.
	if (const Lesson lesson = LessonOf(item, area); !lesson.IsDone("F1PlaceS_" + ToText(item)))
		lesson.Complete();
}
