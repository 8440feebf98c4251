#include "game/farm/animals/Coop.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/logistics/catalogue/GoodsItemData.h"

#include <algorithm>

REGISTER(CoopEggSlot)
REGISTER(Coop)

PenSlotType Coop::GetSlotType() const { return PenSlotType::Coop; }
void Coop::OnHoverItems() {}
void Coop::OnInteract() {}
bool Coop::MayPickUp() { return true; }

int Coop::GetOccupiedCount() const {
	return int(std::ranges::count_if(eggSlots, [](const Shared<CoopEggSlot>& slot) { return slot->isOccupied; }));
}

bool Coop::HasEggsToSitOn() const { return GetOccupiedCount() > 0 && !isAnimalSitting && !sittingAnimal; }
bool Coop::CanAcceptEgg(Ref<Egg>) const { return false; }
Shared<CoopEggSlot> Coop::GetAvailableSlot() const { return none; }
void Coop::TryPlaceEgg(Ref<Egg>) {}
void Coop::PlaceEggInSlotOnLoad(Ref<Egg>) {}
Routine Coop::LoadSavedEggsRoutine() { co_return; }
void Coop::TryAssignAnimalToSit(Ref<AnimalBase>) {}
void Coop::PlaceAnimalInCoop(Ref<AnimalBase>) {}
void Coop::PlaceAnimalInCoopOnLoad(Ref<AnimalBase>) {}
void Coop::OnAnimalLeftCoop() {}
void Coop::RestoreSittingAnimal() {}
