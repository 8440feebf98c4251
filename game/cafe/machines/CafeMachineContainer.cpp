#include "game/cafe/machines/CafeMachineContainer.h"

#include "engine/core/Register.h"
#include "game/business/furniture/Places.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/player/items/ItemSavingProps.h"

#include <ranges>

REGISTER(CafeMachineContainer)

int CafeMachineContainer::Count() const {
	int count = onItsWay ? onItsWay->itemsSavingProps->itemCount : 0;
	for (const Ref<SceneObject>& place : Object()->Children())
		count += place->ChildCount();
	return count;
}

Ref<SceneObject> CafeMachineContainer::FreePlace() const {
	for (const Ref<SceneObject>& place : Object()->Children())
		if (place->ChildCount() == 0)
			return place;
	return none;
}

// Returns the top piece. Pieces that are on an unfinished burger are still here, but inactive.
Ref<SceneObject> CafeMachineContainer::NextPiece() const {
	for (const Ref<SceneObject>& place : std::views::reverse(Object()->Children()))
		if (const Ref<SceneObject> piece = place->Child(0); piece && piece->IsActive())
			return piece;
	return none;
}

Ref<SceneObject> CafeMachineContainer::TakePiece(Ref<SceneObject>) {
	const Ref<SceneObject> place = FreePlace();
	return place || layerHeight == 0 ? place : AddPlaceAbove();
}

// Adds the next place of a new layer, above the same place of the layer below.
Ref<SceneObject> CafeMachineContainer::AddPlaceAbove() {
	const Ref<SceneObject> below = Object()->Child(Object()->ChildCount() - placesInLayer), place = NewObject("place", Object());
	place->SetLocalPosition(below->LocalPosition() + Vec3{0, layerHeight, 0});
	return place;
}

void CafeMachineContainer::Fill(int count) {
	for (int i = 0; i < count; i++)
		if (const Ref<SceneObject> place = TakePiece(none))
			PutInto(Spawn(CafeManager::instance->Of(ingredient).piece), place);
}

void CafeMachineContainer::UseUp(Ref<SceneObject> piece) {
	piece->PutUnder(none); // frees its place now, and not at the end of the frame
	Destroy(piece);
}

Ref<CounterCamera> CafeMachineContainer::Counter() const {
	const Ref<BurgerMachine> machine = Object()->FindAbove<BurgerMachine>();
	return machine ? machine->machineCameraScript : none;
}

void CafeMachineContainer::OnTapped() {
	Object()->FindAbove<CafeMachine>()->OnContainerClicked(this);
}
