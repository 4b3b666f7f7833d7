#pragma once
#include "game/monsters/kaboones/ka_boooone_monster.h"

namespace Varnholt {

class KaBoneSummon;
class KaboomBossAnimatorController;
class RetreatState;

/// A walking battery. It shells the squad, sends bombers after it, and backs away while it reloads.
class KaBoneBoss : public KaBoooneMonster {
public:
  KaboomBossAnimatorController& GetKaboomBossAnimatorController() const;
  /// Its attack ends where it lands; at once, when there is no ground near its target.
  void JumpToNewPos(float radius);
  /// It stands wherever that leap has brought it.
  void BreakOffJump();

  /// Where it has to defend nothing, it retreats until one is ready.
  bool HasSkillReady() override;
  void Dead(DeathType deathType = DeathType::Normal) override;

protected:
  void InitState() override;

private:
  void OnJumpDone();

  Ref<KaBoneSummon> kaBoneSummonSkill;
  Ref<RetreatState> retreatState;
  FIELDS(KaBoneBoss, kaBoneSummonSkill, retreatState)
};

}  // namespace Varnholt
