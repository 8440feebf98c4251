#include "engine/render/DirtMask.h"

#include "engine/core/Random.h"
#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Model.h"

#include <algorithm>
#include <cmath>
#include <map>

REGISTER(DirtMask)

static constexpr int width = 192, height = 128; // pixels of the mask; it holds the model's six sides in three columns and two rows
static constexpr int side = 64;                 // pixels of one side
static constexpr float jetLength = 7;           // metres
static constexpr int jets = 9;                  // rays that stand for the fan of water
static constexpr float jetSpread = 14, sweepStep = 2; // degrees; width of the fan, and angle between two fans while the gun turns
static constexpr int jetPixels = 5;             // radius that one ray cleans
static constexpr Colour wet{0, 0, 1};
static constexpr int patches = 70;              // of thicker mud
static constexpr int placesAround = 12, places = 2 * placesAround; // places from which the player may wash: standing, and in a jump
static constexpr float placeHeights[] = {1.65f, 1.9f}, placeDistance = 1.2f; // metres; height of the player's eyes, and their distance from the car
static constexpr int looksAcross = 41, looksUp = 25;
static constexpr float lookStep = 3; // degrees

struct DirtMask::Reach {
	std::vector<bool> pixels = std::vector<bool>(std::size_t(width) * height);
	int places = 0; // how many places have been tried so far
};

static std::size_t Index(int x, int y) { return std::size_t(y) * width + std::size_t(x); }

// Calls `call` for each pixel around x, y that belongs to the same side of the model.
template<class Call>
static void ForEachAround(int x, int y, int radius, Call call) {
	const int left = x / side * side, top = y / side * side;
	for (int v = std::max(top, y - radius); v <= std::min(top + side - 1, y + radius); v++)
		for (int u = std::max(left, x - radius); u <= std::min(left + side - 1, x + radius); u++)
			if ((u - x) * (u - x) + (v - y) * (v - y) <= radius * radius)
				call(u, v);
}

void DirtMask::Soil() {
	static std::map<std::string, Reach> known;
	const Ref<Model> model = Find<Model>();
	reach = &known[model->model.name];
	mask = Texture::Make(width, height, {0, 0.45f, 0}, Object());
	for (int i = 0; i < patches; i++) {
		const float mud = RandomFloat(0.6f, 1);
		ForEachAround(RandomInt(0, width), RandomInt(0, height), RandomInt(3, 11), [&](int x, int y) { mask->SetPixel(x, y, {0, mud, 0}); });
	}
	const Ref<Material> look = model->OwnMaterial();
	look->texture = mask;
	look->numbers["dirt"] = 1;
}

template<class Call>
void DirtMask::Hit(Vec3 from, Vec3 direction, Call call) const {
	if (const RayHit hit = CastRayAt(Find<MeshCollider>(), from, direction, jetLength))
		ForEachAround(std::min(int(hit.textureCoordinate.x * width), width - 1), std::min(int(hit.textureCoordinate.y * height), height - 1), jetPixels, call);
}

void DirtMask::Wash(Vec3 nozzle, Quat before, Quat now) {
	if (!mask)
		return;
	const float turned = std::acos(std::clamp(Dot(before.Forward(), now.Forward()), -1.f, 1.f)) / degree;
	const int steps = std::max(1, int(std::ceil(turned / sweepStep)));
	for (int step = 1; step <= steps; step++) {
		const Quat aim = Slerp(before, now, float(step) / float(steps));
		for (int jet = 0; jet < jets; jet++) {
			const float aside = (float(jet) / (jets - 1) - 0.5f) * jetSpread;
			Hit(nozzle, (aim * Quat::FromAngles({aside, 0, 0})).Forward(), [&](int x, int y) { mask->SetPixel(x, y, wet); });
		}
	}
	mask->Upload();
}

float DirtMask::Cleaned() const {
	if (!mask || reach->places < places)
		return 0;
	int all = 0, clean = 0;
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++)
			if (reach->pixels[Index(x, y)]) {
				all++;
				clean += mask->Pixel(x, y).g == 0;
			}
	return all ? float(clean) / float(all) : 0;
}

void DirtMask::Finish() {
	if (!mask)
		return;
	for (int y = 0; y < height; y++)
		for (int x = 0; x < width; x++)
			mask->SetPixel(x, y, wet);
	mask->Upload();
}

// Finds the mud that a jet can reach: in each frame from one of the places around the car, since all at once would take too long.
void DirtMask::OnEveryFrame() {
	if (mask && reach->places < places && Find<MeshCollider>())
		LookFrom(reach->places++);
}

void DirtMask::LookFrom(int place) {
	const Ref<Model> model = Find<Model>();
	const Vec3 low = model->BoundsLow(), high = model->BoundsHigh();
	const float angle = 360.f / placesAround * float(place % placesAround);
	const Vec3 away = Quat::FromAngles({0, angle, 0}).Forward();
	const Vec3 at = Vec3{away.x * (high.x + placeDistance), low.y + placeHeights[place / placesAround], away.z * (high.z + placeDistance)};
	const Pose car = Object()->WorldPose();
	const Vec3 eye = car.position + car.rotation * (at * car.scale);
	const Quat inwards = car.rotation * Quat::Facing(Vec3{-at.x, 0, -at.z});
	for (int across = 0; across < looksAcross; across++)
		for (int up = 0; up < looksUp; up++) {
			const Vec3 turn{(float(up) - looksUp / 2) * lookStep, (float(across) - looksAcross / 2) * lookStep, 0};
			Hit(eye, (inwards * Quat::FromAngles(turn)).Forward(), [&](int x, int y) { reach->pixels[Index(x, y)] = true; });
		}
}
