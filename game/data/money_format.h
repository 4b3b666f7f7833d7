/// Large amounts as short texts.
#pragma once
#include "game/core/names.h"

namespace Varnholt::MoneyFormat {

/// 1234 is "1.2k" by "F1"; whole numbers show no decimals, negative ones are never shortened.
std::string FormatMoney(int score, std::string_view format = "F1");
std::string FormatMoney(float score, std::string_view format = "F1");

}  // namespace Varnholt::MoneyFormat
