/*
 * Turns each step of the lich's attacks into the name of a clip and hands it to the inherited
 * PlayAnimation. Methods that return a number pass on the clip's length, so that a caller can time
 * its next step; the others discard it. The order of the steps is left to the callers, as nothing
 * here remembers which one came last.
 */
#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

class Lich;

/// The lich's blinks and spells. Idling never cuts into one of its attacks.
class LichInstancedAnimationController : public InstancedAnimationController {
public:
  float PlayTeleportStartAnimation() { return PlayAnimation(teleportStart); }
  float PlayTeleportEndAnimation() { return PlayAnimation(teleportEnd); }
  /// Gives the length, which `PlaySummonAnimation` can't.
  float PlaySummon() { return PlayAnimation(summonClip); }
  void PlayCharge() { PlayAnimation(chargeClip); }

  // Of the five steps of this attack, the charge and the attack give their lengths. The two loops
  // and the end give none, so a caller must know by other means when to leave them.
  float PlayChargeAttackCharge() { return PlayAnimation(chargeAttackChargeClip); }
  void PlayChargeAttackChargeLoop() { PlayAnimation(chargeAttackLoopClip); }
  float PlayChargeAttackAttack() { return PlayAnimation(chargeAttackAttackClip); }
  void PlayChargeAttackAttackLoop() { PlayAnimation(chargeAttackAttackLoopClip); }
  void PlayChargeAttackEnd() { PlayAnimation(chargeAttackEndClip); }

  float PlayPoisonRingCharge() { return PlayAnimation(poisonRingChargeClip); }
  void PlayPoisionRingLoop() { PlayAnimation(poisonRingLoopClip); }
  void PlayPoisonRing() { PlayAnimation(poisonRingClip); }

  float PlayCalamitousCharge() { return PlayAnimation(calamitousChargeClip); }
  void PlayCalamitousLoop() { PlayAnimation(calamitousLoopClip); }
  void PlayCalamitous() { PlayAnimation(calamitousClip); }

  // A refused request isn't kept for later: whoever wants the lich to idle after the attack has to
  // ask again.
  void PlayIdleAnimation() override;
  void OnWake() override;

private:
  std::string teleportStart = "TeleportStart", teleportEnd = "TeleportEnd", summonClip = "Summon",
              chargeClip = "Charge", chargeAttackChargeClip = "ChargeAttackCharge",
              chargeAttackLoopClip = "ChargeAttackLoop", chargeAttackAttackClip = "ChargeAttackAttack",
              chargeAttackAttackLoopClip = "ChargeAttackAttackLoop", chargeAttackEndClip = "ChargeAttackEnd",
              poisonRingChargeClip = "PoisonRingCharge", poisonRingLoopClip = "PoisonRingLoop",
              poisonRingClip = "PoisonRing", calamitousClip = "Calamitous", calamitousChargeClip = "CalamitousCharge",
              calamitousLoopClip = "CalamitousLoop";
  // The lich isn't listed, because OnWake looks it up afresh.
  FIELDS(LichInstancedAnimationController, teleportStart, teleportEnd, summonClip, chargeClip, chargeAttackChargeClip,
         chargeAttackLoopClip, chargeAttackAttackClip, chargeAttackAttackLoopClip, chargeAttackEndClip,
         poisonRingChargeClip, poisonRingLoopClip, poisonRingClip, calamitousClip, calamitousChargeClip,
         calamitousLoopClip)

  Ref<Lich> lich;
};

}  // namespace Varnholt
