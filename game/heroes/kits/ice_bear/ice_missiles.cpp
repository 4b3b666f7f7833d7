/*
 * Casts the ultimate as a wedge of ice piles that grows away from the bear, row by row. UseSkill
 * hands over to CastUltimate, whose callback starts Show for the clip and then IEFire for the
 * hits. Place and direction are taken once, at the start of Show, and carried along in a Stand. At
 * the mythic level each pile bursts again a little later.
 */
#include "game/heroes/kits/ice_bear/ice_missiles.h"

#include "game/battle/battle_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/time/game_helper.h"
#include "game/heroes/kits/ice_bear/charge_bar.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"

namespace Varnholt {

void IceMissiles::UseSkill() {
  ResetCooldown();
  baseHeroOwner->StopVFXReady();
  CastUltimate([this] { RealUseSkill(); });
}

void IceMissiles::RealUseSkill() {
  // He may have died, or the battle ended, before the callback came. The attacking flag has to be
  // cleared here, as no later step would do it.
  if (baseHeroOwner->IsDead() || BattleController::IsGameEnd()) return baseHeroOwner->SetIsAttacking(false);
  StartRoutine(Show());
}

Routine IceMissiles::Show() {
  buffVFX->SetActive(true);
  // As a copy it keeps all rows in one line, however the bear moves or turns while they rise.
  const Stand stand{node->Position(), node->Forward(), node->Rotation() * right, node->Rotation()};
  baseHeroOwner->SetIsAttacking(true);
  Play(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);
  StartRoutine(IEFire(stand));
}

Routine IceMissiles::IEFire(Stand stand) {
  buffVFX->SetActive(false);
  ShakeCamera();
  GameHelper::StopForBlow();
  // One effect shows all the piles; the loop below only deals the hits, pile by pile.
  if (Node* piles = VFXPoolManager::SpawnVFXSafe(icePilePrefab, stand.position, stand.rotation))
    piles->SetLocalScale(pileScale);
  // From middle to middle: a radius of 1 and a gap of 0.5 give 2.5.
  const float spacing = 2 * PileRadius() + distanceBetweenPile;
  for (int row = 0; row < numRow; ++row) {
    const Vec3 middle = stand.position + stand.forward * (startOffsetForward + spacing * float(row));
    for (int pile = 0; pile <= row; ++pile) {
      // Centres the row on the line ahead. At a spacing of 2.5, row 1 has piles at -1.25 and 1.25,
      // and row 2 at -2.5, 0 and 2.5.
      const Vec3 place = middle + stand.right * (spacing * (float(pile) - float(row) / 2));
      SpawnIcePile(place);
      // Each burst waits in its own routine, so its delay doesn't hold up the next row.
      if (isUnlockedMythicLevel) StartRoutine(IESpawnIceBurst(place));
    }
    co_await Seconds(timeBetweenRow);
    // He is released after the first row and needn't stand still for the rest.
    if (row == 0) baseHeroOwner->SetIsAttacking(false);
  }
  if (onSkillDone) onSkillDone();
  // The cooldown set at the cast starts over here, so the time the rows took doesn't count towards
  // it.
  ResetCooldown();
  baseHeroOwner->IdleWhenDoneSkill();
}

void IceMissiles::SpawnIcePile(Vec3 position) { Blast(MiddleOfPile(position), PileRadius()); }

Routine IceMissiles::IESpawnIceBurst(Vec3 position) {
  co_await Seconds(iceBurstDelayTime);
  Bear().SpawnIceBurst(MiddleOfPile(position));
}

}  // namespace Varnholt
