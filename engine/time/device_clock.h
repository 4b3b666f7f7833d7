/// The device's own clock: nobody can turn it, it goes on while the device sleeps, and a restart of the app doesn't
/// change it. It only doesn't know the date.
#pragma once
#include "engine/precompiled.h"

namespace Engine::Time {

double SinceBoot();    // seconds since the device was started
std::string BootId();  // another one after each start of the device

// For tests. What they do to the device stays when the game begins anew.
void PassOnDevice(double seconds);
void RebootDevice();
/// Where frames don't wait for the device, it gets as far as they have. Gives the seconds that it lacked.
double LetDeviceCatchUp();

}  // namespace Engine::Time
