#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class BaseHeroController;

/// Knows the hero on whom cards are tried.
class TestCardController : public FastSingleton<TestCardController> {
public:
  Ref<BaseHeroController> hero;
  FIELDS(TestCardController, hero)
};

}  // namespace Varnholt
