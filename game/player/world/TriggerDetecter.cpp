#include "game/player/world/TriggerDetecter.h"

#include "engine/core/Register.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/RigidBody.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/world/DoorOpen.h"
#include "game/shell/SceneMarks.h"

REGISTER(TriggerDetecter)
REGISTER(EnvOutTrigger)

static bool IsVisitor(const std::string& tag) {
	return tag == "Customer" || tag == "Employee";
}

void TriggerDetecter::OnTriggerBegin(Ref<Collider> other) {
	const std::string& tag = other->Object()->tag;
	const bool isPlayer = IsPlayer(other->Object());
	if (isPlayer)
		door->OnPlayerEnterTrigger(true);
	else if (IsVisitor(tag) || tag == "TrolleyTop")
		door->OnCustomerOpenDoor();
	if (isPlayer || IsVisitor(tag))
		inside.push_back(other);
}

void TriggerDetecter::OnTriggerEnd(Ref<Collider> other) {
	std::erase_if(inside, [&](const Ref<Collider>& one) { return !one || one == other; });
	if (!inside.empty())
		return; // somebody else still stands in the doorway
	if (IsPlayer(other->Object()))
		door->OnPlayerEnterTrigger(false);
	else
		door->OnCustomerCloseDoor();
}

// Puts back what has fallen out of the world. The player's motor has to be told, or it would go on from where it fell.
void EnvOutTrigger::OnTriggerBegin(Ref<Collider> other) {
	const Vec3 place = ItemsSavingManager::instance->itemsSpawnPoint->Position();
	if (const Ref<CharacterMotor> motor = other->Object()->FindAbove<CharacterMotor>()) {
		motor->Teleport(place);
		return;
	}
	other->Object()->SetPosition(place);
	IfThere(other->Find<RigidBody>())->SetVelocity({});
}
