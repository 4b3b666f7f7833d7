/// Hides what only this device may know from whoever gets hold of its preferences: a copy is worth nothing elsewhere.
#pragma once
#include "game/core/names.h"

namespace Qov::DeviceKey {

std::string Seal(const std::string& plain);
/// Empty for what was damaged, or sealed by another device.
std::string Open(const std::string& sealed);

}  // namespace Qov::DeviceKey
