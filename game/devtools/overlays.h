/// What developer mode brings over every screen. None of it shows anything yet.
#pragma once
#include "game/core/names.h"

namespace Varnholt {

struct CheatManager {
  /// The button that opens its panel.
  static void ShowOnBtn(bool /*show*/) {}
};

struct FpsDisplay {
  static void Show() {}
};

}  // namespace Varnholt
