#pragma once

// What the player moves on.
enum class VehicleType { Walk, HoverBoard, SpeedBoots, Scooter, Trolly };
