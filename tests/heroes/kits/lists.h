/*
 * Sets up an arena around one Arthur, with shortcuts to make him a giant and to read his model's
 * height scale.
 */
#pragma once
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "tests/heroes/kits/kit_arena.h"

namespace Varnholt {

/// Arthur has the field for himself.
class Lists : public KitArena<ArthurHero> {
public:
  Ref<ArthurHero> arthur;

  explicit Lists(int level = 1) : KitArena("heroes/arthur/arthur_in_battle", 1, level), arthur(hero) {}

  ArthurHero& NewArthur() { return NewHero(); }
  // Unlocks the ultimate first, then lets the change take effect.
  void BecomeGiant() { arthur->ultimateSkill->Unlock(), arthur->ManualUseUltiamte(), Pass(1.2f); }
  float Size() const { return arthur->node->FindChild("Model")->LocalScale().y; }
};

}  // namespace Varnholt
