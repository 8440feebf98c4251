#include "game/farm/animals/Chicken.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "engine/render/Model.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/Coop.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggLessons.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/eggs/EggPen.h"
#include "game/farm/hub/FarmManager.h"

#include <algorithm>

REGISTER(Chicken)

void Chicken::UpdateLife() {
	GrownAnimal::UpdateLife();
	eggLayTimer += FrameTime();
	hurryTimer += FrameTime();
	const bool isDue = eggLayTimer >= eggLayInterval;
	if (objectDestroyed || !animalAI->IsWandering() || (!isDue && !MayHurry()))
		return;
	hurryTimer = 0;
	if (isDue)
		eggLayTimer = 0;
	const Ref<EggPen> pen = Pen().As<EggPen>();
	if (!pen || !pen->IsPenHaveLimitToLayEgg())
		return;
	LayEgg();
	if (!isDue)
		EggManager::instance->eggsSaveableData->hurriedEggs++;
}

// Returns whether the bird may lay an egg between her usual ones. Only hens do, when a lesson waits for eggs, and only a few times in a game:
// the player could sell these eggs instead of following the lesson.
bool Chicken::MayHurry() const {
	return hurryTimer >= hurriedLayInterval && animalItemData->animalType == AnimalType::Chicken &&
		EggManager::instance->eggsSaveableData->hurriedEggs < EggLessons::MostHurriedEggs();
}

// Returns whether a fence or a wall is in the way of an egg.
static bool IsWalledOff(Vec3 bird, Vec3 egg) {
	constexpr float width = 0.15f;
	const Vec3 way = egg - bird;
	const std::vector<RayHit> hits = CastRayThrough(bird, way.Normalized(), way.Length() + width, allLayers, Triggers::Ignore);
	return std::ranges::any_of(hits, [](const RayHit& hit) { return !hit.object->FindAbove<ItemPickandPlace>(); });
}

// Lays an egg behind the bird, or under her when she stands before a fence: nobody would collect an egg outside.
void Chicken::LayEgg() {
	constexpr float scatter = 0.4f;
	const Shared<EggProductionData> production = animalItemData->productions.As<EggProductionData>();
	if (!production || !production->eggData)
		return;
	const Ref<SceneObject> prefab = GetStageData(AnimalGrowthStage::Egg).prefab;
	if (!prefab) {
		LogError("{0} has no template for its eggs", itemName);
		return;
	}
	const Vec3 aside = RandomInSphere() * scatter;
	const Vec3 behind = eggLayingPoint->Position() + Vec3{aside.x, 0, aside.z}, here = Object()->Position(), below{here.x, behind.y, here.z};
	const Ref<SceneObject> object = Spawn(prefab, IsWalledOff(below, behind) ? below : behind);

	const Shared<EggSaveData> record = New<EggSaveData>();
	record->eggUniqueId = EggManager::instance->RegisterEgg(object, animalItemData);
	record->animalMainCatId = int(mainCat);
	record->animalSubCatId = SubCatId;
	record->animalItemId = itemId;
	record->position = object->Position();
	record->rotation = object->Rotation();
	record->eggLocation.penId = saveData->location.penId;
	record->eggLocation.state = int(EggState::None);
	if (const Ref<Egg> egg = object->Find<Egg>()) {
		egg->sourceAnimalData = animalItemData;
		egg->InitializeData(record);
		egg->SpawnAsNewEgg();
	}
}

// Puts a hen who sat on eggs back into her coop.
void Chicken::OnSpawnSavedAnimal(Shared<AnimalSaveData> record) {
	GrownAnimal::OnSpawnSavedAnimal(record);
	if (record->location.locationType != AnimalLocationType::InCoop)
		return;
	const Ref<Coop> coop = FarmManager::instance->FindContainer<Coop>(FarmContainerType::Coop, record->location.containerId);
	if (coop && coop->owningPen) {
		coop->PlaceAnimalInCoopOnLoad(this);
		return;
	}
	LogWarning("Coop {0} not found for sitting animal!", record->location.containerId);
	record->location = {AnimalLocationType::InPen, record->location.penId};
	GrownAnimal::OnSpawnSavedAnimal(record);
}
