#pragma once
#include "game/buildings/base_building.h"

namespace Varnholt {

class SkeletonKingBossController;

class ThroneConfig : public Asset {
public:
  float range = 0;  // metres within which a hero wakes the King
  FIELDS(ThroneConfig, range)
};

/// The Skeleton King sleeps on it, as its child. Nothing harms it while he lives.
class Throne : public BaseBuilding, public IAttachMonsters {
public:
  Ref<ThroneConfig> throneConfig;

  void SkeletonKingWakeup();

  std::vector<BaseCharacterController*> AttachMonsters() override;
  void ApplyBuildingStats(const BuildingConfig& config) override;
  void ShowAttackRange() override { attackRange->SetActive(true); }
  void HideAttackRange() override { attackRange->SetActive(false); }

  void OnStart() override;

private:
  void OnKingDead(IDamageable*);
  void Protect(bool isOn);

  Ref<SkeletonKingBossController> _skeletonKing;
  Ref<Node> attackRange;  // a ring of 1 m, for the editor
  Ref<Node> vfxShield;    // while he lives
  Ref<Node> vfxSleep;     // until he wakes
  FIELDS(Throne, throneConfig, _skeletonKing, attackRange, vfxShield, vfxSleep)
};

/// The zone around a throne in which the first hero wakes the King.
class ThroneTrigger : public Component {
public:
  void OnStart() override;
  void OnContactEnter(Collider& other) override;
  void OnContactStay(Collider& other) override { OnContactEnter(other); }

private:
  Throne& GetThrone() const { return *node->GetInParents<Throne>(); }
  FIELDS(ThroneTrigger)
};

}  // namespace Varnholt
