/*
 * Puts a spawned truck at the start of its route and drives it off. When it stops, the pipe is
 * turned and stretched to the tank; after pipeConnectionTime the pipe disappears, the manager
 * books the fuel, and the truck goes on.
 */
#include "game/roadside/gas/FuelTruck.h"

#include "engine/core/Register.h"
#include "game/roadside/gas/GasStationManager.h"

REGISTER(FuelTruck)

void FuelTruck::OnSpawnTruck(Ref<SceneObject> route, Ref<SceneObject> deliveryPoint, Ref<SceneObject> pipeEnd) {
	pipeConnectionPoint = pipeEnd;
	Object()->SetPosition(route->Child(0)->Position());
	Object()->SetRotation(route->Child(0)->Rotation());
	Drive(route->Children());
	UpdateEnqueueCustomerTarget(0, deliveryPoint);
}

void FuelTruck::OnStop() {
	const Vec3 way = pipeConnectionPoint->Position() - truckPipe->Position();
	truckPipe->SetRotation(Quat::Facing(way));
	truckPipe->SetLocalScale({1, 1, way.Length()});
	truckPipe->Activate();
	CallAfter(pipeConnectionTime, &FuelTruck::OnPoured);
}

void FuelTruck::OnPoured() {
	truckPipe->Deactivate();
	GasStationManager::instance->OnDeliverFuel();
	GoOn();
}
