#pragma once
#include "engine/events/shared.h"
#include "game/bosses/base_shield_block_skill.h"

namespace Varnholt {

/// Backs away behind its shield while it heals, and answers each `minTarget`th time with a heavy strike. No chain
/// chooses it: a hit may call it forth.
class SandBladerShieldBlockSkill : public BaseShieldBlockSkill {
public:
  bool IsSkillReady() const override { return false; }
  /// Its cooldown is over, and chance agrees.
  bool IsDue() const { return cooldownCounter <= 0 && IsRealReady(); }
  void UseSkill() override;

  void OnStart() override;
  void OnFrame() override;

private:
  bool IsRealReady() const;
  bool CheckUseHeavyStrike();
  Routine HeavyStrike();
  void ShowHeavyStrikeVFX() { Show(heavyStrikeVFX, true); }
  void CastAttackPhase();
  void EndUseHeavyStrike() { ReturnIdleAfterSkill(); }
  void ShowImpactVFX(Vec3 position) override;
  void PutAway() override;

  float distanceToFallBack = 5;
  float rotateSpeed = 90;                // degrees per second
  float timeFrameAttackHeavyStrike = 1;  // seconds
  float length = 5, width = 2.4f;        // of what it hits
  Ref<Node> heavyStrikeVFX, impactVfxPrefab;
  Ref<GameEvent> cameraShakeEvent;
  int _count = 0;  // shields since the last strike
  FIELDS(SandBladerShieldBlockSkill, distanceToFallBack, rotateSpeed, timeFrameAttackHeavyStrike, length, width,
         heavyStrikeVFX, impactVfxPrefab, cameraShakeEvent, _count)

  Ref<AOEIndicator> mark;
};

}  // namespace Varnholt
