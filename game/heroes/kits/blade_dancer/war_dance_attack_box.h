#pragma once
#include "game/combat/attacks/continuous_attack_box.h"

namespace Varnholt {

struct SkillData;

/// The ground of a war dance. All who stand on it share each of its cuts.
class WarDanceAttackBox : public ContinuousAttackBox {
public:
  /// After the damage: what a cut looks like, how far the ground reaches, and how long it lasts.
  void SetWarDanceData(const Ref<Node>& castVfxPrefab, const SkillData& skillData);

  void OnContactExit(Collider& other) override;

protected:
  /// It stays for as long as its target is there.
  void OnImpactVfx(Collider& other, Node& vfx) override;
  void Tick() override;

private:
  void ShowCut();

  FIELDS(WarDanceAttackBox)

  Ref<Node> castVfxPrefab;
  bool isFirst = true;
  Vec3 cutDirection = forward;
};

}  // namespace Varnholt
