#pragma once
#include "game/buildings/base_building.h"

namespace Engine {
class Renderer;
}

namespace Varnholt {

class TrapConfig;
class TriggerChecker;

/// A land mine. In battle nobody sees it until a hero steps on it; then it beeps four times, and bursts.
class Trap : public BaseBuilding {
public:
  static constexpr const char* reportName = "Trap";

  /// Set off, and about to burst.
  bool IsCountingDown() const { return _isTriggered; }
  float BlastRadius() const { return buildingConfig.ConvertDamageRadius(); }
  void ShowOnPlacementSystem() { renderer->SetActive(true); }

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ApplyBuildingStats(const BuildingConfig& config) override;
  void ShowAttackRange() override { attackRange->SetActive(true); }
  void HideAttackRange() override { attackRange->SetActive(false); }

  void OnStart() override;
  void OnDisable() override;

private:
  static constexpr int COUNT_TIME = 4;           // beeps
  static constexpr float DECREASE_TIME = 0.02f;  // seconds by which each pause is shorter than the one before

  void OnExplode(Collider& other);
  void StartExplode();
  Routine IEExplode();
  void ShowRange(float t);
  void ShowRangeModel(float t);
  void Explode();
  void HurtHeroes();

  Ref<TrapConfig> trapConfig;  // its own copy, once it has its stats
  LayerMask heroLayer;
  Ref<Node> explosionVFX;
  Ref<Node> renderer;     // its model
  Ref<Node> attackRange;  // a disc with a radius of 1
  Ref<Renderer> attackCheckerRenderer;
  Ref<TriggerChecker> attackerChecker;
  bool isShowRange = true;  // the disc pulses while it counts down
  Ref<GameEvent> shakeCameraEvent;
  FIELDS(Trap, trapConfig, heroLayer, explosionVFX, renderer, attackRange, attackCheckerRenderer, attackerChecker,
         isShowRange, shakeCameraEvent)
  METHODS(Trap, Explode)

  bool _isTriggered = false;
};

}  // namespace Varnholt
