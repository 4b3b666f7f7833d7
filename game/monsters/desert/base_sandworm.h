#pragma once
#include "engine/tweens/tween.h"
#include "game/monsters/melee_monster.h"

namespace Varnholt {

/// Grows out of the ground wherever it appears, and fights once it stands there.
class BaseSandworm : public MeleeMonster {
public:
  void PlayWakeUpAnim();

  void Dead(DeathType deathType = DeathType::Normal) override;
  void OnWake() override;
  void OnEnable() override;
  void OnFrame() override;

protected:
  bool PlacesItself() const override { return isWakingUp; }

private:
  Routine IEScaleAppear();
  void StandWhole();

  Ref<Node> visual;                      // grows to the size that its template gives it
  float timeDelayPlayWakeUpAnim = 0.7f;  // seconds in which only the ground swells
  float scaleDuration = 0.4f;
  float timeWakeUpAnim = 0.2f;  // seconds from then until it fights
  Ease easeType = Ease::OutBack;
  FIELDS(BaseSandworm, visual, timeDelayPlayWakeUpAnim, scaleDuration, timeWakeUpAnim, easeType)

  Vec3 fullSize{1};
  Tween growth;
  bool isWakingUp = false;
};

}  // namespace Varnholt
