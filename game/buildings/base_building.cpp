/*
 * Carries a building through its life: it takes its stats, receives hits, falls, and goes back to
 * a pool or is destroyed. Init and waking both lead to ApplyBuildingStats, which also refills
 * health. CheckTakeDamage lowers the health and calls Remove at zero. From there a pooled building
 * tells its listeners and shows its fall in DeSpawnEnemy, while another does so in OnDestroy;
 * hasDestroyed and isInPool keep these steps from running twice.
 */
#include "game/buildings/base_building.h"

#include "engine/base/log.h"
#include "engine/figures/figure.h"
#include "engine/format/number.h"
#include "engine/graphics/camera.h"
#include "engine/loop/loop.h"
#include "engine/physics/collider.h"
#include "engine/random/random.h"
#include "engine/scenes/scenes.h"
#include "engine/tweens/tween.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/numbers/battle_text_spawner.h"
#include "game/buildings/building_shaker.h"
#include "game/buildings/rubble.h"
#include "game/combat/character/health_ui.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/service_container.h"
#include "game/devtools/hooks.h"
#include "game/heroes/base_hero_controller.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/map/map_config.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

namespace {

constexpr Int2 usualFootprint{2, 2};
constexpr float scaleUpFactor = 1.1f, scaleDuration = 0.1f;  // seconds each way
constexpr Vec3 squashed{1.16f, 0.72f, 1.16f};
constexpr float squashTime = 0.06f, riseTime = 0.28f;  // seconds
constexpr float hitFlash = 0.45f;                      // so large a thing would dazzle in full white
constexpr float splinterPause = 0.09f;                 // seconds: the blows of a whole squad sound as one
constexpr float heightOfSplinters = 1.1f;
constexpr float hitVolume = 0.7f, hitPitchSpread = 0.12f;
constexpr float badlyHurt = 0.5f;  // of its health

const BuildingDataEntry* CatalogueEntry(int buildingId) {
  return ServiceContainer::instance ? ServiceContainer::instance->GetEntryById(buildingId) : nullptr;
}

}  // namespace

// ---- coming

void BaseBuilding::OnWake() {
  buildingShaker = Get<BuildingShaker>();
  for (Figure* figure : node->GetAllInChildren<Figure>(true)) renderers.push_back(figure);
  // A level above 0 means that stats were authored on the object itself. Otherwise it only gets
  // full health from the config it has, until Init brings the real one.
  if (buildingConfig.level > 0)
    ApplyBuildingStats(buildingConfig);
  else
    Revoke();
}

void BaseBuilding::OnStart() {
  if (VFXPoolManager::instance && vfxPoolItemSo) VFXPoolManager::instance->Register(vfxPoolItemSo);
}

void BaseBuilding::Init(int newId, int newBuildingId, int newLevel, const BuildingConfig* config) {
  Log(node->name + " Init");
  id = newId, buildingId = newBuildingId, level = newLevel;
  // The catalogue is asked only when the caller brings no config. If that finds nothing either,
  // the ids and level have changed but the former stats stay.
  if (const BuildingDataEntry* entry = config ? nullptr : CatalogueEntry(buildingId))
    config = entry->NearestLevel(level);
  if (!config) return LogError(Format("{0}: the catalogue has no levels of building {1}", {node->name, buildingId}));
  ApplyBuildingStats(*config);
}

// Clears what the last life left behind, since a pooled object keeps its fields. Health is
// refilled from the stats it still holds; a later Init replaces them.
void BaseBuilding::InitOnSpawn(Vec3 position, Quat rotation) {
  hasDestroyed = isInPool = isUnloading = false;
  totalSpawn = 0;
  node->SetPlace(position, rotation);
  node->SetActive(true);
  Revoke();
}

void BaseBuilding::ApplyBuildingStats(const BuildingConfig& config) {
  Log(Format("Apply stats for {0} with health: {1}", {node->name, config.health}));
  buildingConfig = config;
  expVar = config.expDrop;
  if (customScaleRate != 0) {
    // The authored scale is remembered once, so applying stats again doesn't compound it: with a
    // rate of 1.5, a second call still gives 1.5 times the original and not 2.25.
    if (!originalScale) originalScale = node->LocalScale();
    node->SetLocalScale(*originalScale * customScaleRate);
  }
  Revoke();
  if (tut) tut->SetActive(TutInHomeManager::IsInBattleTut());
  DevTools::Subscribe(*this);
}

void BaseBuilding::Revoke() {
  currentHealth = GetMaxHP();
  if (worldUI) worldUI->Init(currentHealth), worldUI->node->SetActive(false);
  if (damagedVFX) damagedVFX->SetActive(false);
}

void BaseBuilding::ScaleUpDownOnTouch() {
  // The tween ends at the resting scale and not at the scale of the moment, so a touch in the
  // middle of another tween doesn't leave the building at a wrong size.
  const Vec3 rest = RestingScale();
  Sequence(this)
      .Then(Tween::Scale(node, rest * scaleUpFactor, scaleDuration))
      .Then(Tween::Scale(node, rest, scaleDuration));
}

void BaseBuilding::SquashOnLanding() {
  const Vec3 rest = RestingScale();
  Sequence(this)
      .Then(Tween::Scale(node, rest * squashed, squashTime))
      .Then(Tween::Scale(node, rest, riseTime).With(Ease::OutBack));
}

Vec3 BaseBuilding::RestingScale() {
  if (!originalScale) originalScale = node->LocalScale();
  return *originalScale * (customScaleRate != 0 ? customScaleRate : 1);
}

float BaseBuilding::TopOnScreen(const Camera& camera) const {
  const Bounds body = GetRenderer()->WorldBounds();
  return camera.ToScreen({body.Center().x, body.max.y, body.max.z}).y;
}

Int2 BaseBuilding::Footprint() const {
  const BuildingDataEntry* entry = CatalogueEntry(buildingId);
  return entry && entry->size.x > 0 ? Int2(entry->size) : usualFootprint;
}

// ---- hits

bool BaseBuilding::CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool, bool,
                                   DamageData damageData) {
  if (!buildingConfig.canBeDamaged || hasDestroyed) return false;
  // An attacker whose node is gone counts as none, because its position is read below.
  if (attacker && !attacker->Transform()) attacker = nullptr;
  // Worked out before the hit, since the text is spawned after Remove may have taken the building
  // away.
  const Vec3 textPlace = Position() + up * healthTxtYOffset;
  const float textSize = float(Footprint().x);
  if (isProtected) {
    ShowHealth();
    BattleTextSpawner::SpawnBlockTxt(textPlace, textSize);
    return false;
  }
  // The attacker's effect runs before this hit is counted and may itself fell the building, hence
  // the second look at hasDestroyed.
  if (!isSkillDmg && attacker) attacker->CastNormalAttackEffect(this, LookRotation(Position() - attacker->Position()));
  if (hasDestroyed) return true;  // by what that blow set off

  // Capped at the remaining health and cut to a whole number: 12.7 takes 12, and 50 against a
  // health of 20 takes 20. Health starts whole and loses whole numbers, so a fatal hit brings it
  // to exactly 0. Text, event and hero statistics get this capped figure.
  const int dmg = int(std::min(damage, currentHealth));
  currentHealth -= float(dmg);
  if (currentHealth <= 0)
    Remove(false);
  else
    ShowHit(attacker, damageData);
  BattleTextSpawner::SpawnDamageTxt(textPlace, dmg, isSkillDmg, isCrit, textSize);
  onHPLoss(dmg);
  if (const auto* hero = dynamic_cast<const BaseHeroController*>(attacker)) PVEDataManager::AddDmgDealt(hero->id, dmg);
  return true;
}

void BaseBuilding::ShowHealth() {
  if (worldUI) worldUI->node->SetActive(true), worldUI->UpdateHealth(currentHealth);
  if (damagedVFX) damagedVFX->SetActive(currentHealth <= badlyHurt * GetMaxHP());
}

void BaseBuilding::ShowHit(const IDamageable* attacker, DamageData damageData) {
  ShowHealth();
  if (buildingShaker) buildingShaker->TriggerShake();
  if (timeStopHitConfig) TriggerGetHitTintColor();
  // Damage over time, and hits within 0.09 seconds of the last splinters, still show the bar, the
  // shake and the flash, but bring no splinters or sound.
  if (damageData.isDamageOverTime || Time::Game() - lastSplinters < splinterPause) return;
  lastSplinters = Time::Game();

  // Without an attacker the blow is taken to come from behind the building, buildingSize away, so
  // that the splinters still have a place and a direction.
  const Vec3 from = attacker ? attacker->Position() : Position() - forward * buildingSize;
  const auto* walls = Get<Collider>();
  const Vec3 struck = walls ? walls->ClosestPoint(from + up * heightOfSplinters) : Position();
  VFXPoolManager::SpawnVFXSafe(hitVFX, struck, LookRotation(Flat(from - Position())));
  if (SoundManager::instance && !hitSound.empty())
    SoundManager::instance->PlaySingleSound(hitSound, hitVolume, 1 + sharedRandom.Float(-1, 1) * hitPitchSpread);
}

Task<> BaseBuilding::TriggerGetHitTintColor() {
  SetMaterialHitValue(hitFlash);
  // The variable holds seconds and Delay takes milliseconds: 0.05 becomes 50. ShowHit starts this
  // only when the variable is set.
  co_await Delay(int(timeStopHitConfig->Value() * 1000));
  SetMaterialHitValue(0);
}

void BaseBuilding::SetMaterialHitValue(float value) {
  for (const Ref<Figure>& figure : renderers)
    if (figure) figure->hit = value;
}

// ---- going

void BaseBuilding::Remove(bool isForce) {
  // The flag is set before anything else happens, so a second call, even one made by a listener
  // during the fall, returns at once and neither reports nor drops loot again.
  if (std::exchange(hasDestroyed, true)) return;
  DeSpawnEnemy();
  ReportFall();
  if (!isForce && expVar > 0) DropLoot();
}

// Without a pool, destroying the node leaves the rest to OnDestroy. With one, the object lives on
// and OnDestroy doesn't run, so the same news and effects are given here.
void BaseBuilding::DeSpawnEnemy() {
  if (addressableKey.empty() || !EnemySpawner::instance) return Destroy(node);
  EnemySpawner::instance->DespawnEnemy(addressableKey, *node);
  // If the pool destroyed the object after all, there is nothing left to do here. Setting isInPool
  // also keeps OnDestroy silent when a resting object is destroyed later.
  if (!IsAlive() || std::exchange(isInPool, true)) return;
  DevTools::Unsubscribe(*this);
  ShowFall();
  TellListeners();
}

void BaseBuilding::ReportFall() {
  if (BattleUIManager::instance) BattleUIManager::instance->OnBuildingDestroy();
  if (const auto& battle = BattleController::instance)
    CoreAnalytic::SafeLogEvent(false, EventName::building_destroy,
                               {{EventParam::destroy_time, battle->timePlay},
                                {EventParam::total_damage_deal, 0.0f},
                                {EventParam::total_spawn, totalSpawn}});
  EventDispatcher::PostEvent(EventID::DestroyBuilding, this);
}

void BaseBuilding::DropLoot() {
  RoguelikeSystem::SpawnOrb(ResourceType::EXP, Position(), expVar);
  RoguelikeSystem::SpawnChestOnDestroyTower(*this, Position());
  if (BattleController::IsMode(BattleMode::Pvp))
    RoguelikeSystem::SpawnRandomResourceToCollect(Position(), buildingSize);
}

void BaseBuilding::OnDestroy() {
  DevTools::Unsubscribe(*this);
  // Clearing a map, closing a scene, quitting or destroying a pooled object isn't a fall: no
  // listener is told, nothing bursts and nothing is counted.
  if (isUnloading || isInPool || IsSceneClosing() || IsQuitting()) return;
  onHPLoss.RemoveAll();
  TellListeners();
  ShowFall();
  // The item comes first: the last building ends the stage, which calls in what lies about.
  if (!skipExplodeWhenDestroyed && BattleController::IsMode(BattleMode::Campaign))
    RoguelikeSystem::SpawnItemOnDestroy(level, Position());
  if (isCalculateToTotalDamage && BattleController::instance) BattleController::instance->DestroyBuilding();
}

void BaseBuilding::TellListeners() {
  listeners.onDead(this);
  // Listeners are dropped after the call, so those of this life don't hear of the next one when
  // the object is reused.
  listeners.onDead.RemoveAll();
}

void BaseBuilding::ShowFall() {
  if (!BattleController::instance || skipExplodeWhenDestroyed) return;
  SpawnDestroyVfx();
  CamShakeManager::ShakeCamera(CamShakePower::MEDIUM);
  if (SoundManager::instance) SoundManager::instance->PlayBuildingDestroyed();
}

void BaseBuilding::SpawnDestroyVfx() {
  // Needs a running battle, which ShowFall has checked. A map without a row for this footprint
  // leaves neither burst nor rubble.
  const BattleController& battle = *BattleController::instance;
  const DestroyReferences* row = battle.mapConfig ? battle.mapConfig->GetBuildingRubble(Footprint()) : nullptr;
  if (!row) return;
  if (VFXPoolManager::instance)
    VFXPoolManager::SpawnVFXSafe(row->explosionRef, Position() + up * battle.mapConfig->explosionOffsetY);
  if (!row->rubbleRef) return;
  Node* left = Copy(*row->rubbleRef, Position() + up * battle.mapConfig->rubbleOffsetY, Quat(1, 0, 0, 0),
                    battle.rubbleParentTransform.Get());
  const Figure* stood = renderers.empty() ? nullptr : &*renderers[0];  // absent by now, but still readable
  if (auto* rubble = left->Get<Rubble>()) rubble->Show(stood, rubbleFigure);
}

}  // namespace Varnholt
