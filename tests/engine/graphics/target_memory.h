/// What everything that can be drawn into takes of the graphics processor's memory, as the driver says.
#pragma once
#include <cstddef>

size_t TargetMemory();  // bytes
