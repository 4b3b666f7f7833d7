/*
 * Sends waves while a battle runs, reports the first hit on the castle and marks its fall.
 * OnEnable starts the endless SendWaves routine, which tops up the living units by way of the
 * spawner's list. hasDestroyCastleVariable is false from waking until Remove sets it.
 */
#include "game/buildings/garrisons/castle.h"

#include "engine/particles/particles.h"
#include "game/battle/battle_controller.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

void Castle::OnWake() {
  GuardedBuilding::OnWake();
  hasDestroyCastleVariable.SetValue(false);
}

void Castle::OnEnable() {
  if (BattleController::instance && isSpawnInTut) StartRoutine(SendWaves());
}

void Castle::ShowRepaired(bool isRepaired) {
  castleOld->SetActive(!isRepaired);
  castleNew->SetActive(isRepaired);
}

Routine Castle::SendWaves() {
  for (;;) {
    co_await Until([] { return BattleController::IsGamePlaying() && !BattleController::ListHeroesAll().empty(); });
    // A wave only fills up to maxCreep: with countSpawn 4, maxCreep 10 and 8 living, 2 are sent.
    const int count = std::min(spawnerConfig->countSpawn, spawnerConfig->maxCreep - LivingUnits());
    for (int i = 0; i < count; ++i) SendUnit(buildingConfig.GetRandomUnitSpawnId(), GetSpawnPosition());
    if (spawnVFX) spawnVFX->Play();
    // The interval starts once there is room again, not when the wave was sent, so a full castle
    // doesn't send a replacement the moment a unit falls.
    co_await Until([this] { return LivingUnits() < spawnerConfig->maxCreep; });
    co_await Seconds(spawnerConfig->spawnInterval);
  }
}

// Needs a running BattleController, which the caller checks.
static void ReportFirstTouch() {
  CoreAnalytic::Parameters params{{EventParam::game_number, BattleController::instance->gameNumber},
                                  {EventParam::touch_time, BattleController::instance->timePlay}};
  if (HeroCollectionManager::Exists())
    params[EventParam::attacker_power] = HeroCollectionManager::Instance()->GetTeamPower();
  MatchMakingManager::AddOpponentParams(params);
  CoreAnalytic::SafeLogEvent(false, EventName::first_touch_castle, params);
}

bool Castle::CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                             bool deadKnockBack, DamageData damageData) {
  const bool isTaken =
      GuardedBuilding::CheckTakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  // Outside a battle the flag isn't even read, so the first hit in a battle is still reported. It
  // counts whether or not damage was taken.
  if (BattleController::instance && std::exchange(fistTimeTakeDmg, false)) ReportFirstTouch();
  return isTaken;
}

void Castle::Remove(bool isForce) {
  if (!IsAlive()) return;
  // Read before the base removes the building, as the victory object is put there afterwards. The
  // check above keeps a second call from leaving another.
  const Vec3 place = Position();
  GuardedBuilding::Remove(isForce);
  hasDestroyCastleVariable.SetValue(true);
  if (castleVictoryPrefab) Copy(castleVictoryPrefab, place, Quat(1, 0, 0, 0));
}

}  // namespace Varnholt
