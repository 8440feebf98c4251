#pragma once
#include <string>

// Offers the functions of a phone, such as vibration, on whatever machine runs the game.
enum class Vibration { Light, Medium, Heavy, Success, Failure };
void Vibrate(Vibration kind);               // a gamepad's rumble, else nothing
bool OpenAddress(const std::string& address); // http and https, in the system's browser; false when it can't
bool OpenNetworkSettings();                 // false when there are none to open
std::string DeviceId();                     // random, made once, kept in the preferences
int MemoryInMegabytes();
int GraphicsMemoryInMegabytes();
bool HasNetworkInterface();                 // one that is up, other than the loopback
std::string GameVersion();

void QuitGame(); // pauses first, so that the game saves
enum class Quality { Low, Medium, High };
void SetQuality(Quality quality);
Quality CurrentQuality();
