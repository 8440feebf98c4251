#pragma once

// The ways in which the player moves: on foot, in speed boots or with a vehicle.
enum class VehicleType { Walk, HoverBoard, SpeedBoots, Scooter, Trolly };
