/*
 * Fights at range: each attack frame sends one icicle straight ahead, and death sends a ring of
 * them before the base class goes on with the split. Both go through SpawnArrow, which fits the
 * icicle out completely at launch. Hits that the slime takes may switch on its slowing aura.
 */
#include "game/monsters/slimes/ice_slime.h"

#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/monsters/slimes/ice_slime_attack.h"
#include "game/monsters/slimes/slime_auras.h"

namespace Varnholt {

void IceSlime::OnStart() {
  BaseSlimeController::OnStart();
  characterHeath->onPlayerGetHit.Add(this, &IceSlime::CheckActivePassiveEffect);
}

void IceSlime::Init(bool isByThrone, int level, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                    const Heroes* listHeroes, bool, const CharacterStasConfig* newConfig) {
  BaseSlimeController::Init(isByThrone, level, sender, std::move(onRemove), listHeroes, true, newConfig);
  auraSlowTarget->SetData(slowRate, "Player");
}

void IceSlime::CheckActivePassiveEffect(IDamageable*, bool, float) {
  if (!IsDead()) auraSlowTarget->TryFlareUp(passiveFreezeRate);
}

void IceSlime::LogicOnAttackFrame() {
  if (!HasTarget() || IsAttackBrokenOff()) return;
  PlayAttackSound();
  SpawnArrow(posSpawnArrow->Position(), Flat(node->Forward()));
}

ArrowAttackBox* IceSlime::SpawnArrow(Vec3 position, Vec3 direction) {
  auto* icicle = Copy(*iceSlimeAttack->node, position, LookRotation(direction))->Get<IceSlimeAttack>();
  icicle->SetData(1, this, nullptr);
  icicle->SetDataIce(freezeTime, freezeRate);
  icicle->SetMove(characterStasController->generalConfig.attackProjectileSpeed);
  icicle->SetMaxDistanceMove(projectileMaxDistanceMove);
  bool isCrit = false;
  // Worked out anew for each icicle, so that in one ring some may be critical and others not.
  const float damage = GetFinalDamage(1, true, isCrit);
  icicle->SetDmg(damage, isCrit);
  return icicle;
}

Task<> IceSlime::SlimeDead() {
  // The ring is cut evenly: 10 icicles stand 36 degrees apart, the first along the slime's
  // forward. With an amount of 0 the loop body, and with it the division, is never reached.
  for (int i = 0; i < amountIceWhenDead; ++i)
    SpawnArrow(posSpawnArrowDead->Position(),
               TurnAbout(up, 360.0f / float(amountIceWhenDead) * float(i)) * node->Forward());
  return BaseSlimeController::SlimeDead();
}

}  // namespace Varnholt
