#pragma once
#include "game/heroes/kits/ice_bear/ice_bear_skill.h"

namespace Varnholt {

class IceMeteorController;

/// Calls down a block of ice on the target: as it lands, the ground breaks all around the bear. At the mythic level a
/// ring of them comes down about him.
class IceMeteorSkill : public IceBearSkill {
public:
  static constexpr const char *ICE_METEOR_START = "Ice Meteor Start", *ICE_METEOR_PUNCH = "Ice Meteor Punch",
                              *ICE_METEOR_END = "Ice Meteor End";

  void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All) override;
  void UseSkill() override;
  /// One that is under way goes on.
  void CancelCast() override {}
  void UnlockSignature() { hasUnlockSignature = true; }
  void SpawnIceMeteor(Vec3 targetPos);
  /// It falls on `targetFlyPos`, and hits around `targetPos`.
  void SpawnIceMeteor(Vec3 targetPos, Vec3 targetFlyPos);

private:
  Routine Show();
  Routine RainMeteors(int number);
  Vec3 AimPoint() const;
  void Land(Vec3 targetPos);

  Ref<IceMeteorController> iceMeteorPrefab;
  Ref<Node> vfxPrefab, signatureVfxPrefab;  // where it lands
  float holdTime = 0;                       // seconds in which he lifts his paws
  float dropSpeed = 0;
  float customFrozenTime = 0;
  float damageRadius = 0, damageRadiusSignature = 0;  // metres
  int numMeteorMythicLevel = 0;
  float delayEachMeteor = 0;
  float mythicSpawnRadius = 0;  // metres
  FIELDS(IceMeteorSkill, iceMeteorPrefab, vfxPrefab, signatureVfxPrefab, holdTime, dropSpeed, customFrozenTime,
         damageRadius, damageRadiusSignature, numMeteorMythicLevel, delayEachMeteor, mythicSpawnRadius)
};

}  // namespace Varnholt
