#pragma once
#include "game/bosses/charge_through_squad.h"

namespace Varnholt {

/// He may turn round for a wing slash.
class SkeletonKingChargeAttack : public ChargeThroughSquad {
private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void EndDash() override;

  bool isUseWingSlash = false;
  Ref<BaseSimpleMonsterSkill> wingSlashSkill;
  FIELDS(SkeletonKingChargeAttack, isUseWingSlash, wingSlashSkill)
};

}  // namespace Varnholt
