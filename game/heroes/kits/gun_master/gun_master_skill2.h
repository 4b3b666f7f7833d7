#pragma once
#include "game/heroes/kits/gun_master/gun_master_skill.h"

namespace Varnholt {

class ArrowAttackBox;

/// Piercing shot: he takes aim, and one large bullet goes through everybody. In crazy mode it is one after the other.
class GunMasterSkill2 : public GunMasterSkill {
public:
  float timeFreeUse = 0;  // seconds that a crazy mode lasts

  void SetScale(float newScale) { scale = newScale; }
  /// A single shot is fired all the same.
  void OnDeath() override;

  void OnStart() override;

private:
  Routine Show() override;
  Routine ShootOn();
  void SpawnPiercingShot();

  float timeAim = 0, timeEnableChargeVFX = 0;
  Ref<Node> buildUpVFX;           // hides itself
  float piercingAllInterval = 0;  // seconds from shot to shot, besides the time that each takes
  Ref<ArrowAttackBox> prefabPiercingShot;
  float scale = 1;
  FIELDS(GunMasterSkill2, timeAim, timeEnableChargeVFX, buildUpVFX, piercingAllInterval, prefabPiercingShot, scale)

  bool isShootingOn = false;
};

}  // namespace Varnholt
