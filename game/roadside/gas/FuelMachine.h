#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class CounterQueue;
class EarningBoost;
class FuelAttendant;
class FuelNozel;
class GasStationVehicle;
class Label;
class SoundSource;
class UnlockSign;

// A pump with its nozzle, its screens and its lane. A tap takes the nozzle or hangs it back. While the nozzle is in a car, taps start
// and stop the flow.
class FuelMachine : public Behaviour, public InteractableObjects {
public:
	Ref<UnlockSign> FIELD(sign);
	Ref<EarningBoost> FIELD(boost);
	Ref<FuelNozel> FIELD(fuelNozel);
	Ref<CounterQueue> FIELD(fuelStopPoints); // the queue of cars; its first place is at the pump
	Ref<SceneObject> FIELD(routeParent);     // the way past this pump, between the station's way in and its way out
	Ref<SceneObject> FIELD(fuelMachinePoint); // where an attendant stands at the pump
	Ref<SceneObject> FIELD(fuelFillingPoint); // where the attendant stands at the car
	Ref<SoundSource> FIELD(pumpSound);

	Ref<Label> FIELD(orderedFuelText);
	Ref<Label> FIELD(currentFuelText);
	Ref<Label> FIELD(currentPriceText);
	Ref<Label> FIELD(fuelPriceText);
	Ref<Label> FIELD(reserveGasText);
	Ref<SceneObject> FIELD(fuelBar); // grows with the fuel in the car

	bool isFueling = false;
	Ref<FuelAttendant> fuelStationEmployee;

	void OnEveryFrame() override;
	void OnHoverItems() override;
	bool IsCostly() const override;
	void OnInteract() override;

	void Restore(bool isBought, int adsWatched);
	void SetAttendant(Ref<FuelAttendant> attendant); // none: the attendant has left
	Ref<GasStationVehicle> VehicleAtStation() const; // returns the car that stands at the pump, or none
	bool IsNozelAttachedToVehicle() const;
	bool IsFlowing() const; // returns whether fuel flows: the pump runs, the station has fuel, and the car has room
	bool StartFueling();    // returns whether the pump runs now; false: there is no fuel, or the nozzle is in no car
	void StopFueling();
	std::string NextTap() const; // returns what the player has to do here; "": nothing

	void SetOrderedFuelText(float amount);
	void ResetValues(); // clears the pump's screens; call it when the car leaves

private:
	void OnSignChange();
	void UpdateGasReserve();
	void UpdateCurrentFuelText(const GasStationVehicle& vehicle);
};
