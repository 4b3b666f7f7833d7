#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class ArielHeroController;
class XrayAttackBox;

/// A ray that stands where her target was, while she goes on fighting. It takes the place of the scorching ray in a
/// template that wants it.
class ArielXraySkill : public BaseHeroSkill {
public:
  void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All) override;
  bool IsCooldownReady() const override { return !isActiveXray && BaseHeroSkill::IsCooldownReady(); }
  void UseSkill() override;
  void AddBonusAttack(float bonusRateAttack) override;
  void UnlockMythic(float additionalCooldown, float customMythicDmgRate) override;
  /// However far it had come.
  void EndCast();

  void OnStart() override;
  void OnDisable() override { PutAway(); }

private:
  ArielHeroController& Ariel() const;
  Routine Cast();
  void ShowRays();
  void Protect(bool on);
  void PutAway();
  void ArmRays();

  Ref<XrayAttackBox> attackBox;
  float damageInterval = 0;  // seconds
  std::vector<Ref<XrayAttackBox>> mythicXRays;
  Ref<Node> mythicXRayObject;
  FIELDS(ArielXraySkill, attackBox, damageInterval, mythicXRays, mythicXRayObject)

  bool isActiveXray = false, isProtecting = false;
  // As bound: its length doesn't change what a tick is worth.
  float defaultRateDmg = 1, defaultTimeActiveSkill = 1;
};

}  // namespace Varnholt
