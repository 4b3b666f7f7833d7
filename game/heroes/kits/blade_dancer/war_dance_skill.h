#pragma once
#include "game/heroes/kits/blade_dancer/blade_dancer_skill.h"

namespace Varnholt {

class BladeDancerIllusion;
class WarDanceAttackBox;

/// The dancer vanishes, and her blades cut all who stand where she dances. With its signature, images of her throw
/// blades afterwards.
class WarDanceSkill : public BladeDancerSkill {
public:
  void UseSkill() override;
  void ForceRefresh() override;
  void EnableIllusion(float rateDmg, int minIllusionNum, int maxIllusionNum, const std::string& boomerangSkillName,
                      float timeThrowBoomerang);
  /// Before its time: she is back, and no images come.
  void BreakOff();
  /// Her images go with her. The ground ends by itself.
  void OnDie();

  void OnDestroy() override { DismissImages(); }

private:
  void RealUseSkill();
  Routine IEShow();
  void End();
  void DestroyAttackBox();
  void SpawnIllusions(Vec3 attackBoxPos);
  void DismissImages();
  Routine IEThrowBoomerang(Ref<BladeDancerIllusion> illusion);

  Ref<WarDanceAttackBox> attackBoxPrefab;
  Ref<Node> attackVfxPrefab;
  Ref<BladeDancerIllusion> illusionPrefab;
  int maxIllusionNumMythic = 6;
  FIELDS(WarDanceSkill, attackBoxPrefab, attackVfxPrefab, illusionPrefab, maxIllusionNumMythic)

  Ref<WarDanceAttackBox> attackBoxObj;
  RoutineHandle dance;
  bool enableIllusion = false;
  float illusionRateDmg = 0;
  int minIllusions = 0, maxIllusions = 0;  // the upper one never comes
  std::string throwAnimation;
  float timeThrow = 0;
  std::vector<Ref<BladeDancerIllusion>> illusions;
};

}  // namespace Varnholt
