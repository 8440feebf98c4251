/*
 * Turns the names in scenarios into objects of the world or controls on the screen, and judges
 * what the player could see of them. For the world, it walks the scene tree, picks the match
 * nearest to the player, and looks for a point on it that a ray from the camera reaches. For the
 * screen, it filters the list of shown widgets by opacity, clipping and kind. It changes nothing
 * in the game, so the answers hold only for the moment of the call.
 */
#include "Eyes.h"

#include "engine/input/Input.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"

#include <algorithm>
#include <cmath>
#include <set>

constexpr float visible = 0.1f; // least opacity at which something counts as visible
constexpr float eyeHeight = 1.6f;

// ---- things in the world

static bool IsNameLike(const std::string& name, const std::string& pattern) {
	// A star works only as the last character; elsewhere it must appear in the name itself. "Hen*"
	// also fits plain "Hen".
	return pattern.ends_with('*') ? name.starts_with(pattern.substr(0, pattern.size() - 1)) : name == pattern;
}

bool IsNamed(const SceneObject& object, const std::string& path) {
	// Without a slash, rfind() gives npos, and npos + 1 wraps to 0, so the whole path is compared
	// with the name.
	const std::size_t slash = path.rfind('/');
	if (!IsNameLike(object.name, path.substr(slash + 1)))
		return false;
	if (slash == path.npos)
		return true;
	// Works from the last name upwards. For "Farm/Barn/Door", a Door looks for any ancestor that
	// fits "Farm/Barn", and that one for a "Farm" above it. As every ancestor is tried, a nearer
	// Barn outside a Farm doesn't hide a farther one that fits.
	for (Ref<SceneObject> above = object.Parent(); above; above = above->Parent())
		if (IsNamed(*above, path.substr(0, slash)))
			return true;
	return false;
}

static void Gather(Ref<SceneObject> top, const std::string& path, std::vector<Ref<SceneObject>>& found) {
	if (!top->IsActiveInScene())
		return;
	// Objects with a Rect belong to the user interface and aren't things in the world, but the
	// search still goes on below them.
	if (IsNamed(*top, path) && !top->Find<Rect>())
		found.push_back(top);
	for (const Ref<SceneObject>& child : top->Children())
		Gather(child, path, found);
}

static bool IsSeen(Ref<SceneObject> thing, Vec3 point) {
	const Ref<Camera> camera = Camera::Current();
	const Vec3 eye = camera->Object()->Position(), way = point - eye;
	// The ray goes 0.3 beyond the point, to reach a surface that lies slightly behind it. The loop
	// relies on hits ordered from near to far: the first that isn't the player's own body decides.
	for (const RayHit& hit : CastRayThrough(eye, way.Normalized(), way.Length() + 0.3f, allLayers, Triggers::Ignore)) {
		if (hit.object->IsBelow(*thing))
			return true;
		if (!camera->Object()->IsBelow(*hit.object)) // the player's own body isn't in the way
			return false;
	}
	return false;
}

static std::vector<Collider::Bounds> BoundsOf(Ref<SceneObject> thing) {
	// Triggers are used only if there is no solid collider, since their zone may be much larger
	// than the thing itself.
	std::vector<Collider::Bounds> solid, all;
	for (const Ref<Collider>& collider : thing->FindAllBelow<Collider>())
		if (collider->IsEnabled() && collider->Object()->IsActiveInScene()) {
			all.push_back(collider->WorldBounds());
			if (!collider->isTrigger)
				solid.push_back(all.back());
		}
	return solid.empty() ? all : solid;
}

Vec3 PointOn(Ref<SceneObject> thing, bool* isSeen) {
	const std::vector<Collider::Bounds> all = BoundsOf(thing);
	if (isSeen)
		*isSeen = false;
	// Tries the centre of each box first, then points 0.35 of its size away from it, and the lower
	// one last. For a box 2 high with its centre at 1, the heights are 1, 1.7 and 0.3. The points
	// stay inside the box, away from its edges, where a ray could easily miss.
	if (Camera::Current())
		for (const Collider::Bounds& bounds : all)
			for (const Vec3 share : {Vec3{0, 0, 0}, Vec3{0, 0.35f, 0}, Vec3{0.35f, 0, 0}, Vec3{-0.35f, 0, 0}, Vec3{0, 0, 0.35f}, Vec3{0, 0, -0.35f}, Vec3{0, -0.35f, 0}})
				if (const Vec3 point = bounds.Centre() + bounds.Size() * share; IsSeen(thing, point)) {
					if (isSeen)
						*isSeen = true;
					return point;
				}
	// From here on no point was seen, so isSeen stays false and the result is only a direction to
	// look in.
	if (!all.empty())
		return all[0].Centre();
	// The model's bounds are in its own space, so their middle is scaled, then turned, then moved
	// into the world.
	if (const Ref<Model> model = thing->FindBelow<Model>()) {
		const Pose pose = model->Object()->WorldPose();
		return pose.position + pose.rotation * ((model->BoundsLow() + model->BoundsHigh()) * 0.5f * pose.scale);
	}
	return thing->Position();
}

Vec3 PlayersPlace() {
	const Ref<Camera> camera = Camera::Current();
	if (!camera)
		return {};
	if (const Ref<CharacterMotor> motor = camera->Object()->FindAbove<CharacterMotor>())
		return motor->Object()->Position();
	return camera->Object()->Position() - Vec3{0, eyeHeight, 0};
}

Vec3 NearestEdge(Ref<SceneObject> thing) {
	const Vec3 place = PlayersPlace();
	Vec3 nearest = thing->Position();
	float shortest = 1e9f;
	for (const Collider::Bounds& bounds : BoundsOf(thing)) {
		// Clamping the player's x and z to the box gives its nearest point: with the player at x 5
		// and a box from 1 to 3, that is 3. A player within the outline gets their own place and
		// so a distance of 0.
		const Vec3 edge = {std::clamp(place.x, bounds.low.x, bounds.high.x), bounds.low.y, std::clamp(place.z, bounds.low.z, bounds.high.z)};
		if (const float way = std::hypot(edge.x - place.x, edge.z - place.z); way < shortest) {
			shortest = way;
			nearest = edge;
		}
	}
	return nearest;
}

float DistanceTo(Ref<SceneObject> thing) {
	const Vec3 way = NearestEdge(thing) - PlayersPlace();
	return std::hypot(way.x, way.z);
}

Ref<SceneObject> FindThing(const std::string& path) {
	std::vector<Ref<SceneObject>> found;
	Gather(Scene(), path, found);
	// These objects form a tree of their own, which a search from Scene() doesn't reach.
	Gather(SurvivingObjects(), path, found);
	const auto nearest = std::min_element(found.begin(), found.end(), [](const Ref<SceneObject>& a, const Ref<SceneObject>& b) { return DistanceTo(a) < DistanceTo(b); });
	return nearest == found.end() ? none : *nearest;
}

// ---- the screen

ScreenBox PixelsOf(const Shown& shown) {
	const ScreenBox area = shown.widget->Area();
	// The transform may flip an axis, so the corners are sorted again into low and high.
	const Vec2 a = shown.widget->toPixels * area.low, b = shown.widget->toPixels * area.high;
	return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}};
}

static bool IsVisible(const Shown& shown) {
	// What is scrolled out of its clip area or lies off the screen has no common area left, and so
	// isn't visible.
	return shown.rect && shown.opacity >= visible && !PixelsOf(shown).Common(shown.clip).Common({{0, 0}, ScreenSize()}).IsEmpty();
}

// Returns the text without marks such as colours, and on one line.
static std::string Plain(const std::string& text) {
	std::string plain;
	for (std::size_t i = 0; i < text.size(); i++) {
		// Skips from '<' to the next '>', but keeps a '<' that is never closed. Runs of white
		// space become one space, and none stays at either end: " <b>Buy</b>\n now " gives "Buy
		// now".
		const std::size_t end = text[i] == '<' ? text.find('>', i) : text.npos;
		if (end != text.npos)
			i = end;
		else if (!std::isspace(static_cast<unsigned char>(text[i])))
			plain += text[i];
		else if (!plain.empty() && plain.back() != ' ')
			plain += ' ';
	}
	if (plain.ends_with(' '))
		plain.pop_back();
	return plain;
}

std::vector<std::string> VisibleTexts() {
	std::vector<std::string> texts;
	for (const Shown& shown : AllShown())
		if (shown.rect && shown.widget->label && shown.widget->label->colour.a >= visible && IsVisible(shown))
			if (const std::string text = Plain(ShownText(*shown.widget->label)); !text.empty())
				texts.push_back(text);
	return texts;
}

bool IsTextVisible(const std::string& part) {
	// The wanted part is cleaned in the same way as the texts, so line breaks or colour marks in
	// it don't prevent a match.
	for (const std::string& text : VisibleTexts())
		if (text.find(Plain(part)) != text.npos)
			return true;
	return false;
}

std::string CutText() {
	for (const Shown& shown : AllShown())
		if (shown.rect && shown.widget->label && !shown.widget->label->text.empty() && IsVisible(shown)) {
			const Vec2 room = shown.rect->Extent(), needed = shown.widget->text.Extent(room);
			// Allows a little excess: in a place 40 high, a text that needs 43 passes and one that
			// needs 45 is reported.
			if (needed.x > room.x + 1 || needed.y > room.y + 4)
				return Format("\"{0}\" in {1} needs {2} x {3}, and has {4} x {5}", Plain(ShownText(*shown.widget->label)), shown.rect->Object()->name, needed.x, needed.y, room.x, room.y);
		}
	return "";
}

static bool IsControl(const Shown& shown) {
	// Tests opacity but not position, so FindControls() also returns controls that are scrolled
	// out of view. NamesOfControls() asks IsVisible() as well.
	return shown.rect && shown.world < 0 && shown.takesTaps && shown.opacity >= visible && (shown.widget->IsControl() || shown.widget->listens);
}

std::string TextOf(const Shown& control) {
	std::string text;
	for (const Ref<Label>& label : control.rect->Object()->FindAllBelow<Label>())
		if (label->Object()->IsActiveInScene() && !label->text.empty())
			text += (text.empty() ? "" : " ") + Plain(ShownText(*label));
	return text;
}

bool IsUsable(const Shown& control) {
	const Widget& widget = *control.widget;
	// Only the parts that the widget has are asked. One without any of the four, which merely
	// listens for taps, counts as usable.
	return !((widget.button && !widget.button->isUsable) || (widget.toggle && !widget.toggle->isUsable) || (widget.slider && !widget.slider->isUsable) || (widget.input && !widget.input->isUsable));
}

std::vector<const Shown*> FindControls(const std::string& name) {
	// Only the best kind of match is returned: if one control reads exactly "Buy", another with
	// "Buy all" is left out. The pointers lead into the list from AllShown() and are valid only as
	// long as that list is.
	std::vector<const Shown*> byName, byText, byPart;
	for (const Shown& shown : AllShown()) {
		if (!IsControl(shown))
			continue;
		const std::string text = TextOf(shown);
		if (IsNamed(*shown.rect->Object(), name))
			byName.push_back(&shown);
		else if (text == Plain(name))
			byText.push_back(&shown);
		else if (text.find(Plain(name)) != text.npos)
			byPart.push_back(&shown);
	}
	return !byName.empty() ? byName : !byText.empty() ? byText : byPart;
}

std::string NamesOfControls() {
	// The set sorts the names and merges equal ones, so a list with many identical buttons gives
	// one entry.
	std::set<std::string> names;
	for (const Shown& shown : AllShown())
		if (IsControl(shown) && IsVisible(shown)) {
			const std::string text = TextOf(shown);
			names.insert(shown.rect->Object()->name + (text.empty() ? "" : " \"" + text + '"') + (IsUsable(shown) ? "" : " (can't be used)"));
		}
	std::string all;
	for (const std::string& name : names)
		all += (all.empty() ? "" : ", ") + name;
	return all.empty() ? "no controls" : all;
}
