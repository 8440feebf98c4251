#pragma once
#include "game/business/cars/RoadVehicle.h"

// Brings the fuel that was ordered: stops beside the tank, pours, and drives off.
class FuelTruck : public RoadVehicle {
public:
	float FIELD(pipeConnectionTime) = 5;
	Ref<SceneObject> FIELD(truckPipe); // one metre long; stretched from the truck to the tank

	void OnSpawnTruck(Ref<SceneObject> route, Ref<SceneObject> deliveryPoint, Ref<SceneObject> pipeEnd);

protected:
	void OnStop() override;
	void OnRouteEnd() override { Destroy(Object()); }

private:
	void OnPoured();

	Ref<SceneObject> pipeConnectionPoint;
};
