#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;
class IceExplosion;
struct SkillData;

/// Tells where the particles of the effect beside it land. Ice that meets the ground explodes there; with the signature
/// it also does so below whom it meets.
class IceParticleCollisionController : public Component {
public:
  bool hasSignature = false;
  Event<Vec3> onCollision;

  void Init(BaseHeroController* owner, float rateDmg, float radius);
  void InitSignature(const SkillData* burstSkill, float delay);

  void OnParticleHit(const ParticleHit& hit) override;

private:
  void SpawnExplosion(Vec3 place);

  float offset = 0;  // metres from what was hit
  Ref<IceExplosion> iceCamXuongDatPrefab, iceCamXuongDatSignaturePrefab;
  Ref<Node> iceImpactVFX;
  FIELDS(IceParticleCollisionController, offset, iceCamXuongDatPrefab, iceCamXuongDatSignaturePrefab, iceImpactVFX)

  Ref<BaseHeroController> owner;
  float rateDmg = 0, radius = 0;
  const SkillData* burstSkill = nullptr;
  float delay = 0;
};

}  // namespace Varnholt
