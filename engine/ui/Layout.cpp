/*
 * Turns the anchors, sizes and contents of a widget tree into rectangles, from the canvas down.
 * Placed works out a widget's box from its parent's box; Set then writes that box into the
 * widget's Rect and goes on to its children as a line, a grid, a scrolled list or by their plain
 * anchors. Where a size depends on contents, LengthOf and FittedLength call each other down the
 * tree first, so that a parent knows its length before its children get their places. Upwards is
 * positive y, so lines and grids count down from the high edge.
 */
#include "engine/ui/Widget.h"

#include <cmath>

// Arranges rows and columns with the same code, along an axis: 0 is x, 1 is y. Columns begin at the top.

static float& At(Vec2& point, int axis) { return axis ? point.y : point.x; }
static float At(const Vec2& point, int axis) { return axis ? point.y : point.x; }
static float Around(const Insets& insets, int axis) { return axis ? insets.top + insets.bottom : insets.left + insets.right; }

namespace {

// The fields that Row and Column have in common.
struct Line {
	float spacing = 0, align = 0, fit = 0;
	Insets insets;
};

// Leaves `line` untouched and returns false if the widget doesn't arrange its children along this
// axis.
bool FindLine(const Widget& widget, int axis, Line& line) {
	if (axis ? !widget.column : !widget.row)
		return false;
	line = axis ? Line{widget.column->spacing, widget.column->align, widget.column->fit, widget.column->insets}
		: Line{widget.row->spacing, widget.row->align, widget.row->fit, widget.row->insets};
	return true;
}

class Layout {
public:
	explicit Layout(const ScreenBox& safe) : safe(safe) {}

	void Arrange(Widget& widget, const ScreenBox& parent) {
		Set(widget, Placed(widget, parent));
	}

	// Takes a finished box, so a caller that has chosen the place itself isn't overruled by the
	// widget's anchors. The shift is added only here, after measuring, so a shifted widget doesn't
	// push its neighbours. MoveJoystick relies on the shift being part of the rectangle when it
	// subtracts it again.
	void Set(Widget& widget, const ScreenBox& area) {
		const ScreenBox moved = area.Moved(widget.shift);
		widget.rect->low = moved.low;
		widget.rect->high = moved.high;
		if (widget.scroll)
			ArrangeScroll(widget);
		else
			ArrangeChildren(widget);
	}

private:
	ScreenBox safe;

	// Anchors give a share of the space, and `size` is added to it: anchors 0 and 1 in a space of
	// 400 with size -20 give 380.
	static Vec2 SizeIn(const Widget& widget, Vec2 space) {
		return (widget.rect->anchorMax - widget.rect->anchorMin) * space + widget.rect->size;
	}
	static bool Grows(const Widget& widget, int axis) {
		return !FitsText(widget) && At(widget.rect->anchorMax, axis) > At(widget.rect->anchorMin, axis);
	}
	static bool FitsText(const Widget& widget) { return widget.label && widget.label->fit; }

	// Returns the area of a widget on its parent.
	ScreenBox Placed(Widget& widget, const ScreenBox& parent) {
		if (widget.safeArea)
			return parent.Common(safe);
		Vec2 size = SizeIn(widget, parent.Size());
		Line line;
		// A fitted row gets no wider than its parent, unless its own anchors and size already make
		// it so. With fit 600 in a parent of 400, it stops at 400, and a wrapping label has to
		// make do with the rest.
		for (int axis = 0; axis < 2; axis++)
			if (FindLine(widget, axis, line) && line.fit > 0)
				At(size, axis) = std::min(FittedLength(widget, axis, size), axis ? line.fit : std::min(line.fit, std::max(parent.Size().x, size.x)));
		if (widget.grid && widget.grid->fit)
			size.y = GridHeight(*widget.grid, int(widget.children.size()), size.x);
		if (widget.row && widget.row->fit > 0) {
			// Narrows the row before its height is measured, since the height depends on the width
			// left for the label.
			size.x -= EmptyWidth(widget, size.x);
			size.y = std::max(size.y, WrappedHeight(widget, size.x));
		}
		const Rect& rect = *widget.rect;
		// The pivot picks the point between the anchors as well as the point of the widget that
		// lies on it. With a parent from 0 to 400, anchors 0 and 1, size -20 and pivot 0.5, the
		// widget is 380 long and goes from 200 - 190 = 10 to 390.
		const Vec2 anchor = rect.anchorMin + (rect.anchorMax - rect.anchorMin) * rect.pivot;
		const Vec2 low = parent.low + parent.Size() * anchor + rect.offset - size * rect.pivot;
		return {low, low + size};
	}

	// Returns the width that a fitted row leaves for its label.
	float RoomForText(Widget& row, float width) {
		// Each other child takes its length and one gap, which adds up for a single fitted label:
		// width 300, insets 20, an icon of 40 and spacing 10 leave 230.
		float room = width - Around(row.row->insets, 0);
		for (Widget* child : row.children)
			if (!FitsText(*child))
				room -= LengthOf(*child, 0, {width, width}) + row.row->spacing;
		return room;
	}

	// Returns the height that a fitted row needs if its label wraps into several lines; 0 if no label wraps.
	float WrappedHeight(Widget& row, float width) {
		const float room = RoomForText(row, width);
		float height = 0;
		for (Widget* child : row.children)
			if (child->label && child->label->wrap)
				height = child->text.HeightIn(room) + Around(row.row->insets, 1);
		return height;
	}

	// Returns the width that stays empty in a fitted row because its label has wrapped into shorter lines.
	float EmptyWidth(Widget& row, float width) {
		const float room = RoomForText(row, width);
		for (Widget* child : row.children)
			if (FitsText(*child) && child->label->wrap)
				return std::max(0.0f, room - child->text.WidthIn(room) - 2);
		return 0;
	}

	// Returns the length that a row or column needs for its children.
	float FittedLength(Widget& widget, int axis, Vec2 size) {
		Line line;
		FindLine(widget, axis, line);
		const Vec2 space = size - Vec2{Around(line.insets, 0), Around(line.insets, 1)};
		float length = Around(line.insets, axis) + line.spacing * float(std::max(0, int(widget.children.size()) - 1));
		for (Widget* child : widget.children)
			length += LengthOf(*child, axis, space);
		return length;
	}

	// Measures a child without placing it. The order matters: text, fitted lines and fitted grids
	// go by their contents, and only the rest by anchors and size.
	float LengthOf(Widget& child, int axis, Vec2 space) {
		const Vec2 size = SizeIn(child, space);
		if (FitsText(child))
			return (axis ? child.text.HeightIn(size.x) : child.text.Width()) + 2;
		Line line;
		if (FindLine(child, axis, line) && line.fit > 0)
			return std::min(line.fit, FittedLength(child, axis, size));
		if (axis && child.grid && child.grid->fit)
			return GridHeight(*child.grid, int(child.children.size()), size.x);
		if (axis && child.row && child.row->fit > 0)
			return std::max(size.y, WrappedHeight(child, std::min({FittedLength(child, 0, size), child.row->fit, space.x})));
		return At(size, axis);
	}

	static int Columns(const Grid& grid, float width) {
		// The last cell needs no gap after it, so one spacing is added to the room: width 340,
		// insets 20, cells of 100 and spacing 10 give 330.01 / 110, thus 3 columns. The tiny
		// surplus keeps rounding from losing a column that fits exactly.
		const float room = width - Around(grid.insets, 0) + grid.spacing.x + 0.01f, step = grid.cell.x + grid.spacing.x;
		return step > 0 ? std::max(1, int(room / step)) : 1;
	}
	static float GridHeight(const Grid& grid, int count, float width) {
		// Rounds up, so 7 children in 3 columns need 9 / 3 = 3 rows. Columns returns at least 1,
		// so this never divides by zero.
		const int columns = Columns(grid, width), rows = (count + columns - 1) / columns;
		return float(rows) * (grid.cell.y + grid.spacing.y) + grid.insets.top;
	}

	void ArrangeChildren(Widget& widget) {
		const ScreenBox area = widget.Area();
		if (widget.row || widget.column)
			ArrangeLine(widget, widget.column != nullptr);
		else if (widget.grid)
			ArrangeGrid(widget);
		else
			for (Widget* child : widget.children)
				Arrange(*child, area);
	}

	void ArrangeLine(Widget& widget, int axis) {
		Line line;
		FindLine(widget, axis, line);
		const ScreenBox inner = widget.Area().Inside(line.insets);
		const Vec2 space = inner.Size();
		// Starts with one spacing too much, since each child takes one off and n children have
		// only n - 1 gaps: 300 + 10 - 110 - 60 leaves 140 for children of 100 and 50.
		float left = At(space, axis) + line.spacing;
		int growing = 0;
		std::vector<float> lengths;
		for (Widget* child : widget.children) {
			lengths.push_back(Grows(*child, axis) ? At(child->rect->size, axis) : LengthOf(*child, axis, space));
			growing += Grows(*child, axis);
			left -= line.spacing + lengths.back();
		}
		// Growing children use up the spare length, so `align` counts only without them. A line
		// that is too long starts at its beginning.
		float at = growing ? 0 : std::max(0.0f, left) * line.align;
		for (std::size_t i = 0; i < widget.children.size(); i++) {
			Widget& child = *widget.children[i];
			float length = lengths[i];
			if (Grows(child, axis))
				length += left / float(growing);
			else if (FitsText(child))
				length += std::min(0.0f, left); // a label gives way if the line is too short
			const float low = axis ? inner.high.y - at - length : inner.low.x + at;
			ScreenBox slot = inner;
			At(slot.low, axis) = low;
			At(slot.high, axis) = low + length;
			ScreenBox placed = Placed(child, slot); // across the line, the child's own anchors place it
			At(placed.low, axis) = low;
			At(placed.high, axis) = low + length;
			Set(child, placed);
			at += length + line.spacing;
		}
	}

	void ArrangeGrid(Widget& widget) {
		const Grid& grid = *widget.grid;
		const ScreenBox inner = widget.Area().Inside(grid.insets);
		// Needs the whole width, since Columns takes the insets off itself.
		const int columns = Columns(grid, widget.Area().Size().x);
		const Vec2 step = grid.cell + grid.spacing;
		const float start = (inner.Size().x - float(columns) * step.x + grid.spacing.x) * grid.align;
		for (int i = 0; i < int(widget.children.size()); i++) {
			const Vec2 corner = {inner.low.x + start + float(i % columns) * step.x, inner.high.y - float(i / columns) * step.y};
			Set(*widget.children[std::size_t(i)], {{corner.x, corner.y - grid.cell.y}, {corner.x + grid.cell.x, corner.y}});
		}
	}

	// Moves the content of a scrolled list, and finds out how far it can be scrolled.
	void ArrangeScroll(Widget& widget) {
		Scroll& scroll = *widget.scroll;
		const ScreenBox area = widget.Area();
		for (std::size_t i = 1; i < widget.children.size(); i++)
			Arrange(*widget.children[i], area);
		if (widget.children.empty())
			return;
		Widget& window = *widget.children.front();
		const ScreenBox seen = Placed(window, area);
		// Written directly, since Set would arrange the content at once, without scrolling it.
		window.rect->low = seen.low;
		window.rect->high = seen.high;
		scroll.range = {};
		// Measures all places before moving any, so the range doesn't depend on how far the list
		// is scrolled. Content that reaches 300 below the window gives a range of 300, and content
		// that fits gives 0.
		std::vector<ScreenBox> places;
		for (Widget* child : window.children) {
			places.push_back(Placed(*child, seen));
			scroll.range.x = std::max(scroll.range.x, places.back().high.x - seen.high.x);
			scroll.range.y = std::max(scroll.range.y, seen.low.y - places.back().low.y);
		}
		scroll.range = scroll.range * Vec2{scroll.horizontal ? 1.0f : 0, scroll.vertical ? 1.0f : 0};
		// A growing place.y moves the content up and shows what lies below. The place isn't
		// limited here, so a list can be dragged beyond its end until Glide brings it back.
		for (std::size_t i = 0; i < places.size(); i++)
			Set(*window.children[i], places[i].Moved({-scroll.place.x, scroll.place.y}));
	}
};

} // namespace

void Arrange(Widget& canvas, const ScreenBox& whole, const ScreenBox& safe) {
	// A canvas in the world has no screen to be placed on, so it is centred on its own origin.
	if (canvas.canvas && canvas.canvas->isInWorld)
		Layout(safe).Set(canvas, {canvas.rect->size * -0.5f, canvas.rect->size * 0.5f});
	else
		Layout(safe).Arrange(canvas, whole);
}
