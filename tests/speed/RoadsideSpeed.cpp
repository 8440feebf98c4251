// Measures gas station, car wash and pool, all open, with all workers hired.

#include "engine/render/drawing/Renderer.h"
#include "game/business/customers/CounterQueue.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/carwash/CarWasherVehicle.h"
#include "game/roadside/carwash/WaterGun.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongRun.h"
#include "tests/speed/Window.h"

#include <benchmark/benchmark.h>

#include <cmath>

static void HireStaff() {
	enum { attendants = 2, washers = 9, operators = 10 }; // departments
	for (const auto& [department, count] : {std::pair(attendants, 4), std::pair(washers, 2), std::pair(operators, 1)})
		for (int place = 0; place < count; place++)
			EmployeeManager::instance->SpawnNewEmployee(department, 1, place, 1'000'000);
}

// Measures a frame without its drawing.
static void RunRoadside(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-roadside", "maps/beach");
	HireStaff();
	game.Run(60);
	MeasureFrames(state, world);
	state.counters["cars"] = double(Scene()->FindAllBelow<RoadVehicle>().size());
}
BENCHMARK(RunRoadside)->Unit(benchmark::kMillisecond)->Iterations(3000);

// Measures a frame in which the player aims the water gun here and there on a dirty car, with the water off or on.
static void WashACar(benchmark::State& state) {
	OpenWindow();
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-roadside", "maps/beach");
	StartRendering(world, 1280, 720);
	world.isDrawn = false;
	const Ref<CarWashShed> shed = CarWasherManager::instance->carWashShed[0];
	game.RunUntil([&] { return bool(shed->CarAtWashPoint()); });
	const Vec3 car = shed->CarAtWashPoint()->Object()->Position();
	game.Look(car.x - 1.9f, car.z + 0.2f, 20, 90);
	shed->gun->TakeByPlayer();
	shed->gun->HandleGunState(state.range(0));
	shed->CarAtWashPoint()->isOccupied = true; // so that the car stays
	world.isDrawn = true;
	const Ref<SceneObject> eye = PlayerInteraction::instance->Object();
	game.Run(1);
	int frame = 0;
	for (auto _ : state) {
		eye->SetRotation(Quat::FromAngles({20, 90 + 30 * std::sin(float(frame++) / 15), 0}));
		world.Frame(0.02);
		glFinish();
	}
	shed->gun->HangBack();
	EndRendering();
}
BENCHMARK(WashACar)->ArgName("water")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(300);

// Plays for hours, and counts the cars filled up and washed in each. If they get fewer, something got stuck.
static void ServeCarsForHours(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-roadside", "maps/beach");
	HireStaff();
	GasStationData& books = *GasStationManager::instance->gasData;
	const int& washed = CarWasherManager::instance->carWasherSaveableData->servedCustomers;
	int hour = 0;
	double early = 0;
	for (auto _ : state) {
		const int before = books.servedCustomers, washedBefore = washed;
		for (int frame = 0; frame < 3600 * 20; frame++) {
			if (books.reserveGas < 100 && !GasStationManager::instance->IsAlreadyFuelOrdered())
				GasStationManager::instance->FillTank();
			world.Frame(0.05);
		}
		state.counters[Format("hour {0} filled", ++hour)] = books.servedCustomers - before;
		state.counters[Format("hour {0} washed", hour)] = washed - washedBefore;
		if (hour == 1)
			early = Megabytes();
	}
	state.counters["MB more than after an hour"] = Megabytes() - early;
}
BENCHMARK(ServeCarsForHours)->Unit(benchmark::kSecond)->Iterations(3);
