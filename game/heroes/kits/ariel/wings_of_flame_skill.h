#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class FirePhoenixAttackBox;

/// Sends a phoenix through the ranks; the mythic one flies in a spiral around her.
class WingsOfFlameSkill : public BaseHeroSkill {
public:
  void UseSkill() override;
  /// Added to the phoenix's size.
  void SetScale(float more) { scale = more; }

private:
  Routine Cast();
  void SpawnPhoenix();

  Ref<FirePhoenixAttackBox> attackBoxPrefab, attackBoxPrefabMythic;
  FIELDS(WingsOfFlameSkill, attackBoxPrefab, attackBoxPrefabMythic)

  float scale = 0;
};

}  // namespace Varnholt
