#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;
class BaseSimpleMonsterSkill;
class IDamageable;
class IShieldHolderAnimator;
class ShieldBox;

/// Holds up a monster's shield for a while, behind which it may heal. A hit that gets past the shield breaks its guard,
/// and leaves it dazed. Whichever way it goes, the skill that raised the shield ends with it.
class ShieldHolderController : public Component {
public:
  std::function<bool()> onReflect;  // asked when the time is up; true, and whoever set it ends the skill

  /// `healingPercentage` is the share of its health that it heals at each interval; 0: none.
  void PrepareShowShield(float timeActive, float healingPercentage);
  bool IsBlocking() const;
  /// Down at once, without an ending.
  void PutAway();

  void OnStart() override;

private:
  IShieldHolderAnimator& Animator() const;
  void ShowShield();
  void Heal();
  void HideShield();
  void BreakShieldBlock();
  void EndBreakShieldBlock();
  void EndSkillAfter(float seconds);

  Ref<ShieldBox> shieldBox;         // on an inactive child
  Ref<Node> shieldImpactVfxPrefab;  // ends by itself
  float timeShow = 0.3f;            // seconds from the start of the clip to the raised shield
  float healingInterval = 1, timeStunAfterBreak = 3;
  FIELDS(ShieldHolderController, shieldBox, shieldImpactVfxPrefab, timeShow, healingInterval, timeStunAfterBreak)
  METHODS(ShieldHolderController, ShowShield, Heal, HideShield, EndBreakShieldBlock)

  Ref<BaseMonster> _monster;
  Ref<BaseSimpleMonsterSkill> raisedBy;
  float _timeActive = 0, _healingPercentage = 0;
};

}  // namespace Varnholt
