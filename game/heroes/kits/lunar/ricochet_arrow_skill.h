#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class LunarHeroController;
class RicochetArrowAttackBox;

/// An arrow that hops from one to the next. With the signature each hit explodes; at its mythic level it finds its way
/// by itself.
class RicochetArrowSkill : public BaseHeroSkill {
public:
  void OnStart() override;
  void UseSkill() override;
  /// Distances are in tiles.
  void UnlockSignature(float rateDmg, float radius, float knockBackDistance, float knockBackDuration);

protected:
  bool CheckLookAtCondition() override { return !isUnlockedMythicLevel && BaseHeroSkill::CheckLookAtCondition(); }

private:
  Routine Show();
  void SpawnRicochetArrow();
  /// Hurts all around the one who was hit. That one may be gone.
  void Explode(Node* target, Vec3 arrowPos);
  void Blast(IDamageable& victim, Vec3 arrowPos);
  LunarHeroController& Lunar() const;

  Ref<RicochetArrowAttackBox> arrowPrefab;
  Ref<Node> signatureImpactVfxPrefab;
  FIELDS(RicochetArrowSkill, arrowPrefab, signatureImpactVfxPrefab)

  float explosionRateDmg = 0, explosionRadius = 0, explosionKnockBackDistance = 0, explosionKnockBackDuration = 0;
};

}  // namespace Varnholt
