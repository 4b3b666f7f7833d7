#pragma once
#include "tests/trials/cheat_pages.h"

namespace Varnholt {

class IDamageable;

/// The first hero throws the projectiles and areas that skills share at the nearest monster.
class MissileCheats : public CheatPage {
public:
  void OnStart() override;

private:
  struct Shot;
  static std::optional<Shot> Aim();

  void Arrow(const Shot& shot);
  void Blade(const Shot& shot);
  void Chakram(const Shot& shot);
  void Fire(const Shot& shot);
  void Puddle(const Shot& shot);
  void Spirit(const Shot& shot);
  void Stone(const Shot& shot);
  void Meteor(const Shot& shot);
  void Rain(const Shot& shot);
  void Rocket(const Shot& shot);
  /// The monster carries one until it dies.
  void Shield(const Shot& shot);
  void DropShield(IDamageable* bearer);

  Ref<Node> arrow, blade, chakram, fire, puddle, spirit, stone, meteor, rain, rocket, shield;
  Ref<Node> impactVfx, burnVfx, blockVfx;
  FIELDS(MissileCheats, arrow, blade, chakram, fire, puddle, spirit, stone, meteor, rain, rocket, shield, impactVfx,
         burnVfx, blockVfx)
};

}  // namespace Varnholt
