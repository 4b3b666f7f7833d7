#pragma once
#include "game/heroes/classes/mage_support.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

class IceBearHeroController;

/// The bear's blow: may freeze whom it hits while ice force lasts, and with the signature attack all around.
class IceBearAttackLogic : public MageAttackLogic {
public:
  /// The signature attack; the radius is in tiles.
  void SetData(float freezeRate, float freezeDuration, float radius, float vfxScale);
  Particles* SignatureAttackVFX() const { return signatureAttackVFX.Get(); }

  bool CastNormalAttack(float multiplier = 1, bool canMiss = false) override;
  void CauseNormalAttack(Node& target, float multiplier) override;
  /// The same for all that he does: his own, or that of the ultimate while that is ready.
  bool IsTargetInAttackRange(const Node& target, float customRange = -1) override;

private:
  IceBearHeroController& Bear() const;
  void FreezeAround();
  Node* FirstAhead() const;

  Ref<Particles> signatureAttackVFX;
  FIELDS(IceBearAttackLogic, signatureAttackVFX)

  float signatureFreezeRate = 0, signatureDuration = 0, signatureRadius = 0;
};

}  // namespace Varnholt
