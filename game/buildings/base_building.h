#pragma once
#include "engine/events/shared.h"
#include "game/buildings/building_data_manager.h"
#include "game/combat/character/damageable.h"

namespace Engine {
class Camera;
class Figure;
class FigureModel;
}  // namespace Engine

namespace Varnholt {

class BaseCharacterController;
class BuildingShaker;
class HealthUI;
class VFXPoolItemSO;

/// A building in which monsters live from the start.
class IAttachMonsters {
public:
  virtual std::vector<BaseCharacterController*> AttachMonsters() = 0;
};

/// Whatever stands on a map and can be knocked down. Whoever places one calls Init; out of a pool, InitOnSpawn first.
class BaseBuilding : public Component, public IDamageable, public IFreezeable {
public:
  std::string addressableKey;  // of the pool that it goes back to; one that has a pool is never counted
  int id = 0;                  // on its map
  int buildingId = 0;          // in the catalogue
  int level = 1;
  int sizeInTile = 1;
  bool hasConfig = true;                  // a stage gives it the stats of its level
  bool isCalculateToTotalDamage = true;   // it must fall for a base to be razed
  bool skipExplodeWhenDestroyed = false;  // it goes without burst, rubble, sound or item
  bool isSpawnInTut = true;               // without it no units come out
  bool isProtected = false;               // every hit is blocked
  bool isUnloading = false;               // its map is being cleared away: it goes unnoticed
  bool canBeTargeted = true;
  Event<int> onHPLoss;

  /// Without `config` it has the catalogue's, of the nearest level there is. It keeps a copy.
  void Init(int id, int buildingId, int level, const BuildingConfig* config = nullptr);
  /// Makes one that comes from a pool stand again.
  virtual void InitOnSpawn(Vec3 position, Quat rotation);
  virtual void ApplyBuildingStats(const BuildingConfig& config);
  /// Back to full health.
  void Revoke();

  const BuildingConfig& GetBuildingConfig() const { return buildingConfig; }
  float CurrentHealth() const { return currentHealth; }
  float GetMaxHP() const { return float(buildingConfig.health); }
  float GetPercentOfCurrentHP(float percent) const { return currentHealth * percent; }
  float BuildingSize() const { return buildingSize; }
  /// Its first figure, or none.
  Figure* GetRenderer() const { return renderers.empty() ? nullptr : renderers[0].Get(); }
  /// Its upper edge, in pixels from the bottom of the screen.
  float TopOnScreen(const Camera& camera) const;

  /// It falls, once; `isForce` leaves no loot.
  virtual void Remove(bool isForce);
  /// Into its pool, or for good.
  virtual void DeSpawnEnemy();
  /// Whom it has sent out goes for the squad.
  virtual void FollowCharacter() {}

  // For the editor.
  virtual void ShowAttackRange() {}
  virtual void HideAttackRange() {}
  void ScaleUpDownOnTouch();
  void SquashOnLanding();

  bool CanBeTargeted() const override { return canBeTargeted; }
  bool CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                       bool deadKnockBack = false, DamageData damageData = {}) override;
  bool IsDead() const override { return hasDestroyed || currentHealth <= 0; }
  UnitType GetUnitType() const override { return UnitType::BUILDING; }
  Node* Transform() const override { return IsAlive() ? node : nullptr; }
  Vec3 Position() const override { return node->Position(); }
  bool IsAttackableObject() const override { return false; }
  float GetPercentOfMaxHP(float percent) const override { return GetPercentOfCurrentHP(percent); }
  bool CanBeAttacked(AttackType) const override { return true; }
  float GetEvasionIgnore() const override { return 0; }
  float GetBlockIgnore() const override { return 0; }
  void CastNormalAttackEffect(IDamageable*, Quat) override {}
  void Freeze(float) override {}
  void Unfreeze() override {}

  void OnWake() override;
  void OnStart() override;
  void OnDestroy() override;

protected:
  /// The explosion and the rubble of its footprint.
  virtual void SpawnDestroyVfx();

  BuildingConfig buildingConfig{.health = 100, .canBeDamaged = true};  // with a `level` it is applied on waking
  int totalSpawn = 0;                                                  // units that came out in this life

private:
  Listeners* GetListeners() override { return &listeners; }
  Int2 Footprint() const;
  Vec3 RestingScale();
  void ShowHit(const IDamageable* attacker, DamageData damageData);
  Task<> TriggerGetHitTintColor();
  void SetMaterialHitValue(float value);
  void ShowHealth();
  void ReportFall();
  void DropLoot();
  void TellListeners();
  void ShowFall();

  Ref<HealthUI> worldUI;  // hidden until the first hit
  Ref<Node> tut;          // a hint, for the first battle only
  Ref<FloatVariable> timeStopHitConfig;
  Ref<VFXPoolItemSO> vfxPoolItemSo;
  Ref<Node> hitVFX;      // a template
  Ref<Node> damagedVFX;  // shown while it is badly hurt
  std::string hitSound;
  Ref<FigureModel> rubbleFigure;  // in place of that of its footprint
  float healthTxtYOffset = 0;
  float buildingSize = 2;     // how much a raid's fall scatters
  float customScaleRate = 0;  // 0 leaves its size alone
  FIELDS(BaseBuilding, addressableKey, id, buildingId, level, sizeInTile, hasConfig, isCalculateToTotalDamage,
         skipExplodeWhenDestroyed, isSpawnInTut, isProtected, canBeTargeted, buildingConfig, worldUI, tut,
         timeStopHitConfig, vfxPoolItemSo, hitVFX, damagedVFX, hitSound, rubbleFigure, healthTxtYOffset, buildingSize,
         customScaleRate)

  std::vector<Ref<Figure>> renderers;
  Ref<BuildingShaker> buildingShaker;
  std::optional<Vec3> originalScale;
  float currentHealth = 0;
  float expVar = 10;
  double lastSplinters = -1;  // game time
  bool hasDestroyed = false, isInPool = false;
  Listeners listeners;
};

}  // namespace Varnholt
