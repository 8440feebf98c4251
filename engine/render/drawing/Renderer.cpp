#include "engine/render/drawing/Renderer.h"

#include "engine/core/Parallel.h"
#include "engine/core/World.h"
#include "engine/data/Device.h"
#include "engine/render/Effects.h"
#include "engine/render/Frame.h"
#include "engine/render/Look.h"
#include "engine/render/Model.h"
#include "engine/render/drawing/Shaders.h"
#include "engine/render/drawing/Surfaces.h"
#include "engine/render/model/ModelPose.h"
#include "engine/render/model/Unwrap.h"

#include <glm/gtc/type_ptr.hpp>

#include <algorithm>
#include <set>

using glm::mat4;
using glm::vec3;
using glm::vec4;

static constexpr float visibleReach = 60;       // times a thing's size: farther away, it isn't drawn
static constexpr float smallReach = 30;         // metres; small things are drawn at least up to here
static constexpr float farModelsFrom = 24;      // metres; from here on, a model's simpler twin is drawn
static constexpr float farShadowLift = 1.6f;    // metres towards the sun, at which a twin reads the shadow map; the detailed model in the map would darken it
static constexpr float errorShadowLift = 2;     // the same for a simplified mesh, as a multiple of its error
static constexpr float pixelError = 0.7f;       // pixels that a simplified mesh may be off
static constexpr float farErrorEvery = 25, farError = 3; // metres; the allowed mesh error grows by the distance / 25, up to 3 times
static constexpr float movingErrorEvery = 6, movingError = 5; // the same for animated models

static constexpr int restingAfter = 20;         // frames without moving; after them, a thing's shadow isn't drawn anew
static constexpr float movingShadowReach = 14;  // metres; beyond it, moving things only have a blob shadow
static constexpr float shadowError = 0.75f, movingShadowError = 3.6f; // texels that a shadow's edge may be off
static constexpr float movingShadowShare = 0.03f; // largest error of a moving shadow, as a share of the model's size; more would lose a cat's legs

static constexpr float fadedHead = 0.6f, clearHead = 0.9f; // metres; characters fade out while the camera comes so close to their head
static constexpr float armLength = 1;           // metres between a character's head and what it holds, at most
static constexpr float blobReach = 40;          // metres; beyond it, people and animals have no blob shadow
static constexpr float standingTolerance = 0.1f; // metres between a model's origin and its lowest point; beyond it, no blob shadow
static constexpr float furnitureShadeReach = 22, largestFurniture = 5, lowestFurniture = 0.2f, furnitureRim = 0.34f; // metres
static constexpr float spotLift = 0.012f;       // metres; lifts blob shadows above the ground, which would hide them

// Marks in the stencil: lamps shine on the ground around standing things, and outlines are drawn beside outlined ones.
static constexpr GLint outlinedMark = 1, standingMark = 2;

static constexpr vec3 nightCloud(0.4f, 0.42f, 0.58f); // a cloud's colour at night, as a share of its colour by day
static constexpr float lampLift = 0.1f;         // metres; lifts the light spot above roads and pavements, which would hide it
static constexpr float haloBehind = 0.7f;       // metres that a halo lies behind its lamp, or it would cut through what hangs at the post
static constexpr float lampStrength = 0.5f;     // of a lamp's halo and its light spot, as a share of the lamp's glow
static constexpr float thinnestThing = 0.06f;   // metres; thinner ones are panels of a floor or a wall
static constexpr float leastOnMovers = 0.32f;   // least lamp light on people and movable things at night, as a share of room light
static constexpr float leastHandLamp = 0.5f;    // least light on the player's hands, as a share of daylight

// ---- values that all shaders share

static vec3 Linear(Colour colour) { return ToGlm(colour) * ToGlm(colour); }

struct Renderer::FrameValues { // laid out as in `frameShader`
	mat4 camera, shadowCamera;
	vec4 eye, sun, sunColour, skyColour, groundColour, fogColour, skyLow, skyHigh;

	// Blends the light of sun, sky and ground towards that of `look`; 1 replaces it.
	void ApplyLook(const Look& look, float share = 1) {
		const auto blend = [share](vec4& light, Colour colour, float strength) { light = vec4(mix(vec3(light), Linear(colour) * strength, share), light.a); };
		blend(sunColour, look.sunColour, look.sunStrength);
		blend(skyColour, look.skyLight, look.ambientStrength);
		blend(groundColour, look.groundLight, look.ambientStrength);
	}
};

struct Renderer::View : CameraMatrix {
	vec4 planes[4];
	float focal; // size in pixels of a thing one metre large at a distance of one metre
	float farthest; // metres; scene objects beyond it aren't drawn
	FrameValues values;

	View(const Camera& camera, int width, int height) : CameraMatrix(camera, width, height) {
		const mat4 rows = transpose(whole);
		for (int axis = 0; axis < 2; axis++)
			for (int side = 0; side < 2; side++) {
				const vec4 plane = side ? rows[3] - rows[axis] : rows[3] + rows[axis];
				planes[axis * 2 + side] = plane / length(vec3(plane));
			}
		focal = toPicture[1][1] * float(height) / 2;
		farthest = camera.farDistance;
	}
	bool Sees(vec3 centre, float radius) const {
		for (const vec4& plane : planes)
			if (dot(plane, vec4(centre, 1)) < -radius)
				return false;
		return true;
	}
};

static const Look& UsualLook() {
	static const Look usual;
	return usual;
}

static const mat4 alwaysLit(vec4(0), vec4(0), vec4(0), vec4(0, 0, -1, 1)); // a shadow camera for which nothing lies in shadow

struct Renderer::Programs {
	const std::string frame = frameShader, place = frame + placeShader, shadow = std::string(shadowRead) + unwrapShader;
	const std::string joints = "#define JOINTS\n", texture = "#define TEXTURE\n", outline = "#define OUTLINE\n";
	const std::string quality;

	Program stiff{quality, place + thingVertex, frame + shadow + thingPixel};
	Program posed{quality + joints, place + thingVertex, frame + shadow + thingPixel};
	Program stiffTextured{quality + texture, place + thingVertex, frame + shadow + thingPixel};
	Program posedTextured{quality + joints + texture, place + thingVertex, frame + shadow + thingPixel};
	Program stiffDepth{"", place + depthVertex, noPixel};
	Program posedDepth{joints, place + depthVertex, noPixel};
	Program stiffOutline{outline, place + depthVertex, plainPixel};
	Program posedOutline{outline + joints, place + depthVertex, plainPixel};
	Program plain{"", frame + plainVertex, plainPixel};
	Program ground{quality, frame + groundVertex, frame + shadow + groundPixel};
	Program farGround{"#define FAR\n", frame + groundVertex, frame + shadow + groundPixel};
	Program tufts{quality, frame + tuftVertex, frame + shadow + thingPixel};
	Program spot{"", frame + spotVertex, spotPixel};
	Program sky{"", std::string(wholePicture) + frame + skyVertex, frame + skyPixel};
	Program smooth{"", std::string(wholePicture) + smoothVertex, developShader + std::string(smoothPixel)};
	Program copy{"", std::string(wholePicture) + smoothVertex, developShader + std::string(copyPixel)};

	explicit Programs(bool isPlain) : quality(isPlain ? "#define PLAIN_SHADOW\n" : "") {}
};

Renderer::Renderer() {
	glGenBuffers(1, &frameBuffer);
	glBindBuffer(GL_UNIFORM_BUFFER, frameBuffer);
	glBufferData(GL_UNIFORM_BUFFER, sizeof(FrameValues), nullptr, GL_STREAM_DRAW);
	glGenVertexArrays(1, &emptyArray);
	glGenVertexArrays(1, &plainArray);
	glBindVertexArray(plainArray);
	glGenBuffers(1, &plainBuffer);
	glBindBuffer(GL_ARRAY_BUFFER, plainBuffer);
	glEnableVertexAttribArray(0);
	glVertexAttribPointer(0, 3, GL_FLOAT, false, 0, nullptr);
}

Renderer::~Renderer() {
	for (Thing& thing : Scenery::Current().things)
		thing.drawn = nullptr;
	canvas.End();
	for (const GLuint array : {plainArray, emptyArray})
		glDeleteVertexArrays(1, &array);
	for (const GLuint buffer : {frameBuffer, plainBuffer})
		glDeleteBuffers(1, &buffer);
}

void Renderer::SetFrame(const FrameValues& values) {
	glBindBuffer(GL_UNIFORM_BUFFER, frameBuffer);
	glBufferData(GL_UNIFORM_BUFFER, sizeof values, &values, GL_STREAM_DRAW);
	glBindBufferBase(GL_UNIFORM_BUFFER, 0, frameBuffer);
}

// Makes shader programs, shadow map and canvas anew when the player chose another quality, and the canvas when the window changed its size.
void Renderer::PrepareCanvas() {
	const bool isLow = CurrentQuality() == Quality::Low;
	if (quality != int(CurrentQuality())) {
		quality = int(CurrentQuality());
		programs = std::make_unique<Programs>(isLow);
		shadows = std::make_unique<Shadows>(isLow ? 1536 : 3072);
		canvas.End();
	}
	const Scenery& scenery = Scenery::Current();
	if (!canvas.frame) {
		const float share = isLow ? 0.7f : 1;
		canvas = Sheet::Make(std::max(int(float(scenery.width) * share), 1), std::max(int(float(scenery.height) * share), 1), 0, true);
	}
}

// ---- things

// Builds the meshes of new models in parallel, since a loaded scene needs many at once.
static void BuildMeshesOf(const std::vector<Scenery::Thing>& things) {
	std::set<const LoadedModel*> unbuilt;
	for (const Scenery::Thing& thing : things)
		if (!thing.drawn)
			for (const LoadedModel* loaded = FindModel(thing.model->model.name); loaded; loaded = loaded->Far())
				unbuilt.insert(loaded);
	const std::vector<const LoadedModel*> list(unbuilt.begin(), unbuilt.end());
	if (list.size() > 4)
		InParallel(int(list.size()), [&](int i) { list[std::size_t(i)]->SimplerMeshes(); });
}

void Renderer::UpdateThings() {
	Scenery& scenery = Scenery::Current();
	BuildMeshesOf(scenery.things);
	for (Thing& thing : scenery.things)
		Update(thing);
	for (const Outline* outline : scenery.outlines)
		for (const Ref<Model>& model : outline->Object()->FindAllBelow<Model>())
			if (model->place >= 0)
				scenery.things[std::size_t(model->place)].outline = outline;
}

void Renderer::Update(Thing& thing) {
	const Model& model = *thing.model;
	thing.outline = nullptr;
	const bool isNew = !thing.drawn;
	if (isNew && !(thing.drawn = models.Find(model.model.name)))
		return;

	std::vector<vec4>& changed = Scenery::Current().changedShadows;
	const unsigned version = model.Object()->PoseVersion();
	const bool hasMoved = version != thing.poseVersion;
	if (hasMoved || model.IsPosed())
		thing.restingFrames = (model.isStill || isNew) && !model.IsPosed() ? restingAfter : 0;
	else
		thing.restingFrames++;
	const bool keepsShadow = thing.restingFrames >= restingAfter && model.throwsShadow && thing.drawn->loaded.throwsShadow && !model.isInHands;
	if (thing.hasKeptShadow && (hasMoved || !keepsShadow)) {
		changed.push_back(vec4(thing.centre, thing.radius));
		thing.hasKeptShadow = false;
	}
	if (hasMoved) {
		thing.poseVersion = version;
		const Pose pose = model.Object()->WorldPose();
		thing.world = ToMatrix(pose);
		thing.scale = std::max(std::abs(pose.scale.x), std::max(std::abs(pose.scale.y), std::abs(pose.scale.z)));
		thing.centre = vec3(thing.world * vec4(thing.drawn->centre, 1));
	}
	thing.radius = thing.drawn->radius * thing.scale * (model.IsPosed() ? 1.3f : 1);
	if (keepsShadow && !thing.hasKeptShadow) {
		changed.push_back(vec4(thing.centre, thing.radius));
		thing.hasKeptShadow = true;
	}
}

static std::vector<mat4> JointsOf(const Model& model) {
	const std::vector<float>& numbers = model.Joints();
	std::vector<mat4> joints(numbers.size() / 16);
	for (std::size_t i = 0; i < joints.size(); i++)
		joints[i] = glm::make_mat4(&numbers[i * 16]);
	return joints;
}

// ---- shadows

void Renderer::DrawShadows(const View& view) {
	Scenery& scenery = Scenery::Current();
	shadows->MoveTo(view.eye, view.forward, vec3(view.values.sun));
	for (const vec4& ball : scenery.changedShadows)
		if (const Shadows::Rectangle room = shadows->RoomOf(vec3(ball), ball.w); !room.IsEmpty())
			shadows->Outdate(room);
	scenery.changedShadows.clear();
	if (isPlain)
		shadows->OutdateAll();

	FrameValues values = view.values;
	values.camera = shadows->Camera();
	SetFrame(values);
	const auto draw = [&] {
		casters.Draw([&](const DrawList::Item& item) -> Program& {
			Program& program = item.joints < 0 ? programs->stiffDepth : programs->posedDepth;
			program.Use();
			return program;
		});
	};

	if (const Shadows::Rectangle changed = shadows->Outdated(); !changed.IsEmpty()) {
		casters.Clear();
		for (const Thing& thing : scenery.things)
			if (thing.hasKeptShadow && shadows->RoomOf(thing.centre, thing.radius).Meets(changed))
				CastShadow(thing);
		if (ground)
			for (const DrawnGround::Scattered& plant : ground->scattered)
				if (plant.radius > 0.5f && shadows->RoomOf(plant.centre, plant.radius).Meets(changed)) {
					const float error = shadows->Texel() / plant.scale;
					casters.Add({&plant.drawn->Mesh(error), plant.drawn}, scale(plant.world, plant.drawn->loaded.size));
				}
		shadows->BeginKept();
		draw();
		shadows->EndKept();
	}

	casters.Clear();
	Shadows::Rectangle moving;
	const float shadowLength = 2 / std::max(view.values.sun.y, Shadows::lowestSun); // as a multiple of the radius of the thing that throws it
	for (const Thing& thing : scenery.things) {
		if (!thing.drawn || thing.hasKeptShadow || !thing.model->throwsShadow || !thing.drawn->loaded.throwsShadow || thing.model->isInHands
			|| distance(thing.centre, view.eye) > movingShadowReach + thing.radius || !view.Sees(thing.centre, thing.radius * shadowLength))
			continue;
		if (const Shadows::Rectangle room = shadows->RoomOf(thing.centre, thing.radius); !room.IsEmpty()) {
			moving.Add(room);
			CastShadow(thing);
		}
	}
	shadows->BeginMoving(moving);
	draw();
	shadows->EndMoving();
}

void Renderer::CastShadow(const Thing& thing) {
	const DrawnModel& drawn = *thing.drawn;
	const float texel = shadows->Texel() / thing.scale;
	const float error = thing.model->IsPosed() ? std::min(texel * movingShadowError, drawn.largest * movingShadowShare) : texel * shadowError;
	const DrawList::Item item{&drawn.Mesh(isPlain ? 0 : error), &drawn};
	Place({drawn, thing.world, thing.model->IsPosed() ? JointsOf(*thing.model) : drawn.rest}, item, casters);
}

// ---- what the camera sees

void Renderer::Place(const Placed& placed, const DrawList::Item& item, DrawList& list) {
	if (placed.joints.empty())
		list.Add(item, scale(placed.world, placed.drawn.loaded.size));
	else
		list.Add(item, placed.world, placed.joints);
}

// Adds a model to a draw list, once for each material, and the models attached to its joints.
void Renderer::Show(const View& view, const Placed& placed, DrawList::Item item, const Model* model, DrawList& list) {
	const float largestScale = std::max(length(vec3(placed.world[0])), std::max(length(vec3(placed.world[1])), length(vec3(placed.world[2]))));
	const DrawnModel& drawn = placed.drawn;
	item.model = &drawn;
	const float growth = placed.joints.empty() ? std::clamp(item.distance / farErrorEvery, 1.f, farError) : std::clamp(item.distance / movingErrorEvery, 1.f, movingError);
	const float error = pixelError * growth * item.distance / view.focal / std::max(largestScale, 1e-3f);
	item.mesh = &drawn.Mesh(item.outline || isPlain ? 0 : error);
	if (item.outline)
		Place(placed, item, outlined);
	const auto showSlot = [&](int slot, const Material* material) {
		if (item.opacity <= 0 || (material && material->colour.a <= 0))
			return; // the depth of an invisible part would hide things drawn later
		item.slot = slot;
		item.material = material;
		Place(placed, item, (material && material->colour.a < 1) || item.opacity < 1 ? &list == &hands ? heldGhosts : ghosts : list);
	};
	if (model && model->cover)
		showSlot(-1, model->cover.Get());
	else if (model && !model->slots.empty())
		for (std::size_t slot = 0; slot + 1 < item.mesh->slotStarts.size(); slot++)
			showSlot(int(slot), slot < model->slots.size() ? model->slots[slot].Get() : nullptr);
	else
		showSlot(-1, nullptr);

	const auto showHeld = [&](int joint, const std::string& name, const mat4& place) {
		const DrawnModel* const thing = name.empty() ? nullptr : models.Find(name);
		if (!thing || joint < 0)
			return;
		const mat4 moved = std::size_t(joint) < placed.joints.size() ? placed.joints[std::size_t(joint)] : scale(mat4(1), drawn.loaded.size);
		Show(view, {*thing, placed.world * moved * drawn.loaded.joints[std::size_t(joint)].rest * place, thing->rest}, item, nullptr, list);
	};
	item.slot = -1;
	item.material = nullptr;
	for (const HeldModel& held : drawn.loaded.held) {
		const std::string& joint = drawn.loaded.joints[std::size_t(held.joint)].name;
		const auto other = model ? model->held.find(joint) : std::map<std::string, std::string>::const_iterator();
		showHeld(held.joint, model && other != model->held.end() ? other->second : held.model, held.place);
	}
	if (model)
		for (const auto& [joint, name] : model->held)
			if (std::ranges::none_of(drawn.loaded.held, [&](const HeldModel& held) { return drawn.loaded.joints[std::size_t(held.joint)].name == joint; }))
				showHeld(drawn.loaded.FindJoint(joint), name, mat4(1));
}

// Returns the opacity of a character and of what it holds: they fade out while its head is close to the camera, since it would fill the view.
static float OpacityOf(const Model& model, vec3 eye) {
	constexpr float middleOfHead = 0.15f;
	Pose head;
	if (!model.IsPosed() || !model.FindJoint("head", head)) {
		const Ref<SceneObject> above = model.Object()->Parent();
		const Ref<Model> holder = above ? above->FindAbove<Model>() : none;
		return holder ? OpacityOf(*holder, eye) : 1;
	}
	const float away = distance(eye, ToGlm(head.position + head.rotation * Vec3{0, middleOfHead, 0}));
	return std::clamp((away - fadedHead) / (clearHead - fadedHead), 0.f, 1.f);
}

// Sets the light that reaches a thing from the room around it or, outdoors, from the nearest lamp. Flat things have that lamp's spot on
// the ground instead, and what carries lamps is lit evenly by them.
void Renderer::LightThing(const Thing& thing, float least, DrawList::Item& item) const {
	const bool hasLamps = !thing.drawn->lamps.empty();
	item.tint.a = std::max(hasLamps ? placeLight.At(thing.centre) : placeLight.OfRoom(thing.centre), least);
	if (!hasLamps && !thing.drawn->isFlat)
		item.lamp = placeLight.OfLamp(thing.centre);
}

void Renderer::GatherThing(const View& view, const Thing& thing) {
	const Model& model = *thing.model;
	const DrawnModel* drawn = thing.drawn;
	if (!drawn || !view.Sees(thing.centre, thing.radius))
		return;
	DrawList::Item item{};
	item.distance = std::max(distance(view.eye, thing.centre) - thing.radius, 0.05f);
	item.outline = thing.outline;
	if (!drawn->isRoom)
		LightThing(thing, model.isStill ? 0 : leastOnMovers * view.values.skyColour.a, item);
	if (model.isInHands) {
		Show(view, {*drawn, thing.world, model.IsPosed() ? JointsOf(model) : drawn->rest}, item, &model, hands);
		return;
	}
	if (item.distance > std::min(std::max(drawn->largest * thing.scale * visibleReach, smallReach), view.farthest))
		return;
	if (!model.isStill && item.distance < clearHead + armLength)
		item.opacity = OpacityOf(model, view.eye);
	if (drawn->far && item.distance > farModelsFrom)
		drawn = drawn->far;
	const bool isPosed = model.IsPosed() && drawn == thing.drawn;
	Show(view, {*drawn, thing.world, isPosed ? JointsOf(model) : drawn->rest}, item, &model, solid);
	if (model.throwsShadow && drawn->loaded.throwsShadow)
		GatherShade(thing, item.distance, item.opacity);
}

// Returns how far the animation has moved the body from its object, such as onto a bench. The first joint carries all others.
static vec3 BodyShift(const Model& model, const LoadedModel& loaded) {
	if (loaded.joints.size() < 2)
		return vec3(0);
	const vec4 rest = loaded.joints[1].rest[3];
	return vec3(glm::make_mat4(&model.Joints()[16]) * rest) - vec3(rest) * loaded.size;
}

// Adds the soft dark spot on the floor below a character or a piece of furniture.
void Renderer::GatherShade(const Thing& thing, float distance, float opacity) {
	const DrawnModel& drawn = *thing.drawn;
	const vec3 across = vec3(thing.world[0]) * drawn.half.x, along = vec3(thing.world[2]) * drawn.half.z;
	if (thing.model->IsPosed()) {
		if (distance < blobReach && std::abs(drawn.centre.y - drawn.half.y) < standingTolerance) {
			const vec3 shift = BodyShift(*thing.model, drawn.loaded);
			spots.AddShade(vec3(thing.world * vec4(shift.x, spotLift, drawn.centre.z + shift.z, 1)), across * 1.24f, along * 1.12f, opacity);
		}
		return;
	}
	if (opacity <= 0 || distance > furnitureShadeReach || drawn.largest * thing.scale > largestFurniture || drawn.half.y * thing.scale < lowestFurniture)
		return;
	const vec3 foot = (drawn.foot.low + drawn.foot.high) * 0.5f, half = drawn.foot.Size() * 0.5f, bottom = vec3(thing.world * vec4(foot.x, drawn.foot.low.y, foot.z, 1));
	const PlaceLight::Room* const room = placeLight.RoomAround(thing.centre);
	if (!room || std::abs(bottom.y - room->floor) >= 0.1f)
		return;
	const vec3 middle = bottom + vec3(0, spotLift, 0);
	const vec3 wide = vec3(thing.world[0]) * half.x + normalize(across) * furnitureRim, deep = vec3(thing.world[2]) * half.z + normalize(along) * furnitureRim;
	if (drawn.isRound)
		spots.AddShade(middle, wide, deep);
	else
		spots.AddBoxShade(middle, wide, deep, furnitureRim * 1.3f);
}

void Renderer::Gather(const View& view) {
	for (DrawList* list : {&solid, &hands, &heldGhosts, &ghosts, &outlined})
		list->Clear();
	spots.Clear();
	groundLight.Clear();
	placeLight.Find(Scenery::Current().things, view.values.skyColour.a, [&](vec3 centre, float radius) { return view.Sees(centre, radius); });
	for (const Thing& thing : Scenery::Current().things)
		GatherThing(view, thing);
	GatherPlants(view);
	GatherPieces(view);
	GatherClouds(view);
	GatherLamps(view);
}

// Adds the light of each lamp on the ground and the halo around it.
void Renderer::GatherLamps(const View& view) {
	const mat4 back = transpose(view.toView);
	const float glow = view.values.skyColour.a;
	for (const PlaceLight::Lamp& lamp : placeLight.Lamps()) {
		const float away = distance(view.eye, lamp.at), clear = std::exp(-std::max(away - view.values.fogColour.a, 0.f) * view.values.eye.a);
		groundLight.AddLight(lamp.foot + vec3(0, lampLift, 0), vec3(lamp.reach, 0, 0), vec3(0, 0, lamp.reach), lampStrength * lamp.share * glow * clear);
		const vec3 behind = lamp.at + (lamp.at - view.eye) * (haloBehind / away);
		if (!lamp.isUnderRoof)
			spots.AddLight(behind, vec3(back[0]) * PlaceLight::haloRadius, vec3(back[1]) * PlaceLight::haloRadius, lampStrength * glow * clear);
	}
}

void Renderer::GatherPlants(const View& view) {
	if (!ground)
		return;
	for (const DrawnGround::Scattered& plant : ground->scattered) {
		DrawList::Item item{};
		item.distance = std::max(distance(view.eye, plant.centre) - plant.radius, 0.05f);
		if (item.distance > plant.drawn->largest * plant.scale * visibleReach || !view.Sees(plant.centre, plant.radius))
			continue;
		item.tint = vec4(vec3(plant.tint), 0);
		Show(view, {*plant.drawn, plant.world, plant.drawn->rest}, item, nullptr, solid);
	}
}

void Renderer::GatherPieces(const View& view) {
	for (const auto& [name, list] : pieces) {
		const DrawnModel* const drawn = models.Find(name);
		if (!drawn)
			continue;
		for (const Piece& piece : list) {
			const vec3 at = ToGlm(piece.position);
			if (!view.Sees(at, drawn->radius * piece.size))
				continue;
			DrawList::Item item{};
			item.distance = distance(view.eye, at);
			item.tint = vec4(vec3(ToGlmWithAlpha(piece.colour)), placeLight.At(at));
			item.opacity = std::round(piece.colour.a * 16) / 16; // rounded, so that pieces of almost the same opacity are drawn in one call
			Show(view, {*drawn, ToMatrix({piece.position, piece.rotation, Vec3::All(piece.size)}), drawn->rest}, item, nullptr, solid);
		}
	}
	pieces.clear();
}

// Adds the clouds in a ring around the camera, so that they are always equally far away.
void Renderer::GatherClouds(const View& view) {
	const std::vector<Look*>& looks = Scenery::Current().looks;
	const DrawnModel* const cloud = models.Find("cloud");
	if (!cloud || looks.empty())
		return;
	for (int i = 0; i < looks.back()->clouds; i++) {
		const float luck = glm::fract(float(i) * 0.618f), turn = float(i) * 0.45f * 14 / float(looks.back()->clouds) + float(GameTime()) * 0.0015f;
		const vec3 at = vec3(view.eye.x, 0, view.eye.z) + vec3(sinf(turn) * 260, 52 + 34 * luck, cosf(turn) * 260);
		const float size = 0.7f + 0.45f * glm::fract(luck * 7);
		if (!view.Sees(at, cloud->radius * size))
			continue;
		DrawList::Item item{};
		item.distance = 130; // half the true distance, for a finer mesh with a round edge
		item.tint = vec4(mix(vec3(1), nightCloud, looks.back()->stars), 0);
		const mat4 world = glm::rotate(translate(mat4(1), at), turn, vec3(0, 1, 0));
		Show(view, {*cloud, scale(world, vec3(size)), cloud->rest}, item, nullptr, solid);
	}
}

// ---- drawing

void Renderer::DrawThings(DrawList& list) {
	list.Draw([&](const DrawList::Item& item) -> Program& {
		const bool isTextured = item.material && item.material->texture, isPosed = item.joints >= 0;
		Program& program = isPosed ? isTextured ? programs->posedTextured : programs->posed : isTextured ? programs->stiffTextured : programs->stiff;
		program.Use();
		Surfaces::Apply(program, item.material, item.opacity);
		program.Set("uLift", item.model->isFar ? farShadowLift : item.mesh->error * errorShadowLift);
		if (isTextured) {
			const LoadedModel& loaded = item.model->loaded;
			program.Set("uLow", (item.model->centre - item.model->half) / loaded.size);
			program.Set("uSize", max(item.model->half * 2.f / loaded.size, vec3(1e-4f)));
		}
		glStencilFunc(GL_ALWAYS, item.model->isFlat ? 0 : standingMark, 255);
		return program;
	});
}

// Gives the nearest part of the depth range to the player's hands, so that they are never inside a wall.
void SetDepthRange(bool forHands) {
	constexpr float nearest = 0.05f;
	glDepthRangef(forHands ? 0 : nearest, forHands ? nearest : 1);
}

// Draws see-through things: first only their depths, so that no back side shines through the front.
void Renderer::DrawGhosts(DrawList& some) {
	if (some.IsEmpty())
		return;
	glColorMask(false, false, false, false);
	DrawThings(some);
	glColorMask(true, true, true, true);
	glDepthFunc(GL_LEQUAL);
	DrawThings(some);
	glDepthFunc(GL_LESS);
}

void Renderer::DrawTriangles() {
	programs->plain.Use();
	glBindVertexArray(plainArray);
	glBindBuffer(GL_ARRAY_BUFFER, plainBuffer);
	for (const PlainTriangles& some : triangles) {
		programs->plain.Set("uColour", ToGlmWithAlpha(some.colour));
		glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(some.corners.size() * sizeof(Vec3)), some.corners.data(), GL_STREAM_DRAW);
		glDrawArrays(GL_TRIANGLES, 0, GLsizei(some.corners.size()));
	}
	triangles.clear();
}

// Draws each outlined thing again in one colour and a little larger, only beside the thing itself. The outline of a character fades with
// the character.
void Renderer::DrawOutlines(const View& view) {
	if (outlined.IsEmpty())
		return;
	const auto draw = [&](float width) {
		outlined.Draw([&](const DrawList::Item& item) -> Program& {
			Program& program = item.joints >= 0 ? programs->posedOutline : programs->stiffOutline;
			program.Use();
			program.Set("uPush", width * item.outline->width / 720 * float(canvas.height) / view.focal);
			// The outline lies behind the thing, so that it doesn't cover a glass pane in front of it. Only that of a panel lies in front:
			// the panels beside it would hide it.
			const vec3 half = item.model->half;
			program.Set("uBehind", std::min({half.x, half.y, half.z}) * 2 < thinnestThing ? -0.015f : 0.003f);
			if (item.joints < 0)
				program.Set("uMiddle", item.model->centre / item.model->loaded.size);
			program.Set("uColour", ToGlmWithAlpha(item.outline->colour) * vec4(1, 1, 1, item.opacity));
			return program;
		});
	};
	glEnable(GL_STENCIL_TEST);
	glStencilFunc(GL_ALWAYS, outlinedMark, outlinedMark);
	glStencilOp(GL_KEEP, GL_REPLACE, GL_REPLACE);
	glColorMask(false, false, false, false);
	draw(0); // marks the things, also where something lies on them
	glColorMask(true, true, true, true);
	glStencilFunc(GL_NOTEQUAL, outlinedMark, outlinedMark);
	glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
	glDepthMask(true); // texts behind an outline must not cover it
	draw(1);
	glDepthMask(false);
	glDisable(GL_STENCIL_TEST);
}

void Renderer::DrawSky(const View& view) {
	Program& sky = programs->sky;
	sky.Use();
	const mat4 back = transpose(view.toView);
	sky.Set("uRight", vec3(back[0]) / view.toPicture[0][0]);
	sky.Set("uUp", vec3(back[1]) / view.toPicture[1][1]);
	sky.Set("uForward", -vec3(back[2]));
	glDepthFunc(GL_LEQUAL);
	glBindVertexArray(emptyArray);
	glDrawArrays(GL_TRIANGLES, 0, 3);
	glDepthFunc(GL_LESS);
}

void Renderer::ShowCanvas() {
	const Scenery& scenery = Scenery::Current();
	glBindFramebuffer(GL_FRAMEBUFFER, 0);
	glViewport(0, 0, scenery.width, scenery.height);
	Program& program = canvas.width == scenery.width ? programs->smooth : programs->copy;
	program.Use();
	program.Set("uPixel", 1.f / glm::vec2(scenery.width, scenery.height));
	glBindTexture(GL_TEXTURE_2D, canvas.colour);
	glDisable(GL_DEPTH_TEST);
	glBindVertexArray(emptyArray);
	glDrawArrays(GL_TRIANGLES, 0, 3);
}

// Switches off what drawing has switched on, since drawing the widgets begins with the defaults.
static void ResetGlState() {
	glBindVertexArray(0);
	glUseProgram(0);
	glBindTexture(GL_TEXTURE_2D, 0);
	glBindBuffer(GL_ARRAY_BUFFER, 0);
	for (const GLenum state : {GL_DEPTH_TEST, GL_CULL_FACE, GL_BLEND, GL_STENCIL_TEST, GL_SCISSOR_TEST})
		glDisable(state);
}

void Renderer::DrawAlone(const DrawnModel& model, const mat4& toView, const mat4& toPicture) {
	FrameValues values{};
	values.camera = toPicture * toView;
	values.shadowCamera = alwaysLit;
	values.eye = vec4(vec3(inverse(toView) * vec4(0, 0, 50, 1)), 0);
	values.sun = vec4(normalize(transpose(glm::mat3(toView)) * vec3(-0.4f, 0.6f, 0.75f)), 0);
	values.ApplyLook(UsualLook());
	SetFrame(values);
	glActiveTexture(GL_TEXTURE1);
	glBindTexture(GL_TEXTURE_2D, shadows->Texture());
	glActiveTexture(GL_TEXTURE0);
	casters.Clear();
	Place({model, mat4(1), model.rest}, {&model.Mesh(0), &model}, casters);
	glEnable(GL_DEPTH_TEST);
	glEnable(GL_CULL_FACE);
	DrawThings(casters);
	ResetGlState();
}

// Returns whether to draw the scene in this frame. Behind a loading screen, it waits for the ground.
bool Renderer::PrepareScene() {
	const Scenery& scenery = Scenery::Current();
	UpdateThings();
	Ground* const land = scenery.grounds.empty() ? nullptr : scenery.grounds.back();
	if (!land)
		ground.reset();
	else if (!ground || ground->owner != Ref<Ground>(land))
		ground = std::make_unique<DrawnGround>(*land, scenery.things);
	if (!ground || ground->IsFinished())
		return true;
	if (scenery.curtains && !ground->IsPainted())
		return false;
	ground->Finish(models);
	shadows->OutdateAll(); // the plants that came with the ground throw shadows, too
	return !scenery.curtains; // behind a loading screen, draw in a later frame: building the ground and the first drawing are both slow
}

// Fills `view.values` with the light of the active Look, or of the default one.
void Renderer::Light(View& view) const {
	const std::vector<Look*>& looks = Scenery::Current().looks;
	const Look& look = looks.empty() ? UsualLook() : *looks.back();
	view.values = {view.whole, mat4(1), vec4(view.eye, look.fogDensity), vec4(normalize(ToGlm(look.sunFrom)), 0.055f),
		vec4(vec3(0), shadows->Texel() / (2 * Shadows::reach)), vec4(vec3(0), look.lampGlow), vec4(vec3(0), look.roomLight),
		vec4(Linear(look.fogColour), look.fogStart), vec4(Linear(look.skyLow), 0), vec4(Linear(look.skyHigh), look.stars)};
	view.values.ApplyLook(look);
}

void Renderer::Draw() {
	Surfaces::EndForgotten();
	PrepareCanvas();
	pictures.DrawWanted(*this);
	largePictures.DrawWanted(*this);
	const Ref<Camera> camera = Camera::Current();
	if (!camera || !PrepareScene() || (Scenery::Current().curtains > 0 && World::Current().frame % 10 != 0)) {
		DrawNothing();
		return;
	}
	glEnable(GL_DEPTH_TEST);
	glEnable(GL_CULL_FACE);
	glDepthFunc(GL_LESS);
	glDepthMask(true);
	View view(*camera, canvas.width, canvas.height);
	Light(view);
	DrawShadows(view);
	view.values.shadowCamera = shadows->Camera();
	Gather(view);

	canvas.Use();
	glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
	glActiveTexture(GL_TEXTURE1);
	glBindTexture(GL_TEXTURE_2D, shadows->Texture());
	glActiveTexture(GL_TEXTURE0);
	DrawSolid(view, camera->showsHands);
	DrawSky(view);
	DrawSeeThrough(view);
	ShowCanvas();
	ResetGlState();
}

void Renderer::DrawNothing() {
	glBindFramebuffer(GL_FRAMEBUFFER, 0);
	glClearColor(0, 0, 0, 1);
	glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
	pieces.clear();
	triangles.clear();
	ResetGlState();
}

// Returns the light for the player's hands: a sun that turns with the camera, without room light and shadows. In the dark it keeps
// a part of daylight, so that skin isn't grey.
Renderer::FrameValues Renderer::HandLight(const View& view) const {
	FrameValues values = view.values;
	values.groundColour.a = 0;
	values.ApplyLook(UsualLook(), std::max(placeLight.At(view.eye) / PlaceLight::roomShare, leastHandLamp));
	values.sun = vec4(normalize(transpose(glm::mat3(view.toView)) * vec3(-0.45f, 0.75f, 0.45f)), 0);
	values.shadowCamera = alwaysLit;
	return values;
}

void Renderer::DrawSolid(const View& view, bool withHands) {
	glEnable(GL_STENCIL_TEST);
	glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
	if (!hands.IsEmpty() && withHands) {
		SetFrame(HandLight(view));
		SetDepthRange(true);
		DrawThings(hands);
	}
	SetDepthRange(false);
	SetFrame(view.values);
	DrawThings(solid);
	glStencilFunc(GL_ALWAYS, 0, 255);
	DrawLand(view);
	glDisable(GL_STENCIL_TEST);
}

void Renderer::DrawLand(const View& view) {
	if (!ground)
		return;
	programs->tufts.Use();
	programs->tufts.Set("uOpacity", 1.f);
	glDisable(GL_CULL_FACE);
	ground->DrawTufts(view.eye, [&](vec3 centre, float radius) { return view.Sees(centre, radius); });
	glEnable(GL_CULL_FACE);
	ground->Draw(programs->ground, programs->farGround);
}

static void Blend() {
	glEnable(GL_BLEND);
	glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
}

// Draws soft shades, halos and the lamps' light on the ground.
void Renderer::DrawSpots() {
	glDepthMask(false);
	glDisable(GL_CULL_FACE);
	glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
	spots.Draw(programs->spot);
	glEnable(GL_STENCIL_TEST);
	glStencilFunc(GL_EQUAL, 0, standingMark);
	groundLight.Draw(programs->spot);
	glDisable(GL_STENCIL_TEST);
	glEnable(GL_CULL_FACE);
	glDepthMask(true);
}

void Renderer::DrawSeeThrough(const View& view) {
	Blend();
	DrawSpots(); // before the ghosts, since a person who fades out near the camera would cut a hole into them
	DrawGhosts(ghosts);
	SetDepthRange(true);
	DrawGhosts(heldGhosts);
	SetDepthRange(false);
	glDepthMask(false);
	glDisable(GL_CULL_FACE);
	DrawTriangles();
	DrawOutlines(view);
	if (drawInWorld)
		drawInWorld(&view.whole[0][0]);
	glDepthMask(true);
	glDisable(GL_BLEND);
	glDepthRangef(0, 1);
}
