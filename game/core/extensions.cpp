/*
 * Writes a fraction as a percentage: 0.125 becomes 12.5%, with the current culture's decimal sign.
 */
#include "game/core/extensions.h"

#include "engine/format/number.h"

namespace Varnholt {

std::string Extensions::ToPercentage(float f) { return FormatNumber(f * 100, R"(0.##\%)", Culture::Current()); }

}  // namespace Varnholt
