#pragma once
#include "game/heroes/kits/arthur/arthur_skill.h"

namespace Varnholt {

class ArrowAttackBox;

/// Sends a blade of light through the ranks; three at the mythic level.
class ArthurWingSlashSkill : public ArthurSkill {
public:
  void UseSkill() override;
  void ShowCastVfx() override;

  void OnStart() override;

private:
  Routine Show();
  void SpawnSlash(const Node& holder);

  Ref<Node> castSignatureVfxPrefab, castVfxCirclePrefab;  // they destroy themselves
  // In crazy mode.
  std::string anim_wingslash_fast = "Wing Slash Fast";
  float timeEnableAttackColliderFast = 0;
  Ref<ArrowAttackBox> slashPrefab, slashPrefabUpgrade;
  Ref<Node> slashTransform, slashTransform2, slashTransform3;
  float projectileRange = 3.25f, signatureProjectileRange = 10;  // metres
  FIELDS(ArthurWingSlashSkill, castSignatureVfxPrefab, castVfxCirclePrefab, anim_wingslash_fast,
         timeEnableAttackColliderFast, slashPrefab, slashPrefabUpgrade, slashTransform, slashTransform2,
         slashTransform3, projectileRange, signatureProjectileRange)
};

}  // namespace Varnholt
