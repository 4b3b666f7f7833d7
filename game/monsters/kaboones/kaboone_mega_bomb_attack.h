#pragma once
#include "game/combat/projectiles/stone_shards_attack.h"

namespace Varnholt {

/// A bomb, lobbed as stones are. Its burst is as wide as its blast.
class KaBooneMegaBombAttack : public StoneShardsAttack {
protected:
  void ShowBurst() override;

private:
  FIELDS(KaBooneMegaBombAttack)
};

}  // namespace Varnholt
