#pragma once
#include "engine/physics/collider.h"
#include "game/combat/attacks/attack_data.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseCharacterController;

ENUM(AttackSound, None, LunarArrow, ArielFireball, SkeletonKingAttack, RicochetArrow)

/// A volume that has entered. None is heard leaving when it is switched off or goes back to its pool: ask.
struct Touched {
  Touched() = default;
  explicit Touched(Collider& volume) : volume(&volume), life(volume.LifeNumber()) {}
  bool IsStillOn() const { return volume && volume->IsActive() && volume->LifeNumber() == life; }
  Ref<Collider> volume;
  int life = 0;
};

/// Carries its owner's damage to whoever enters its triggers. Hits wait for the frame, so that a shield touched in the
/// same step still covers the body behind it.
class AttackBox : public Component {
public:
  /// Arms it. All else stays as its last use left it.
  void SetData(float rateDmg, BaseCharacterController* character, const Ref<AttackData>& attackData);
  void SetRateDmg(float rate) { rateDmg = rate; }
  void SetImpactVFX(const Ref<Node>& impactVFX, const Ref<Node>& critImpactVFX);
  /// Shown on those whom its hits slow down.
  void SetEffectVfx(const Ref<Node>& effectVfx) { effectVfxPrefab = effectVfx; }
  /// Whoever survives a hit is reported to Lunar's dead eye.
  void SetIsCalculateTarget() { isCalculateTarget = true; }
  /// Who armed it, or else who carries it.
  BaseCharacterController* Owner() const;

  void ShowImpactVFX(Vec3 position, bool isCrit);
  void PlayImpactSound() const;

  void OnContactEnter(Collider& other) override;
  void OnFrame() override;
  void OnDisable() override;

  float rateDmg = 0;              // times the owner's damage
  bool isSkillAttackBox = false;  // its hits can't be evaded
  bool isSingleTarget = false;    // hits once, until it is switched off
  bool hasCastDamage = false;
  bool hasKnockedBackAfterDeath = false;

protected:
  virtual void InitOnSetData() {}
  virtual void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill);
  bool IsSpent() const { return isSingleTarget && hasCastDamage; }

  Ref<BaseCharacterController> owner;
  Ref<AttackData> attackData;
  bool isCalculateTarget = false;
  BlockedTargets dictBlockedTargets;  // touched since the last frame

  AttackSound attackSound = AttackSound::None;
  Ref<Node> impactVfxPrefab, critImpactVfxPrefab;
  Ref<Node> effectVfxPrefab, burnVFXPrefab;
  bool hasKnockBackEffect = false;  // of the ticks of an area

private:
  FIELDS(AttackBox, isSkillAttackBox, attackSound, impactVfxPrefab, critImpactVfxPrefab, isSingleTarget,
         effectVfxPrefab, burnVFXPrefab, hasKnockBackEffect)
};

}  // namespace Varnholt
