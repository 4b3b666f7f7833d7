/*
 * Flies straight for its lifetime, then spawns a ring of smaller projectiles and ends. It needs
 * SetBoss after each spawn, because the burst takes its speed and its attacker from the boss; with
 * the boss dead or gone it ends without bursting.
 */
#include "game/bosses/sandworm/sandworm_boss_projectile.h"

#include "engine/time/clock.h"
#include "game/bosses/sandworm/sandworm_boss.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"

namespace Varnholt {

void SandwormBossProjectile::OnEnable() {
  ArrowAttackBox::OnEnable();
  // Pooled projectiles are used again, and an old time would make the next one burst at once.
  _elapsed = 0;
}

void SandwormBossProjectile::OnFrame() {
  if (!_boss || _boss->IsDead()) return Explore();
  if (_elapsed >= lifetime) {
    Burst();
    return Explore();
  }
  _elapsed += Time::Frame();
  node->SetPosition(node->Position() + node->Forward() * speed * Time::Frame());
}

void SandwormBossProjectile::Burst() {
  const float childSpeed = _boss->characterStasController->generalConfig.attackProjectileSpeed;
  for (int i = 0; i < directions; ++i) {
    // Eight directions lie 45 degrees apart, and the first is straight ahead.
    const Vec3 way = TurnAbout(up, 360.0f / float(directions) * float(i)) * node->Forward();
    ArrowAttackBox* child =
        PrefabPoolSpawner::instance->Spawn(childProjectile, node->Position(), LookRotation(way), directions);
    child->SetData(1, _boss.Get(), nullptr);
    child->SetMove(childSpeed);
  }
}

}  // namespace Varnholt
