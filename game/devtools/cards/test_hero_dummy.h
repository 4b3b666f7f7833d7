#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

/// A hero without a kit.
class TestHeroDummy : public BaseHeroController {
public:
  FIELDS(TestHeroDummy)
};

}  // namespace Varnholt
