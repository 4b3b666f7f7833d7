/*
 * Heals the monster at intervals once it has gone unhurt for a while. Each hit starts the wait
 * afresh: with a wait of 5 s, hits at 0 s and 3 s put the first healing at 8 s.
 */
#include "game/bosses/rhino/rhino_boss_regenerator.h"

#include "game/combat/character/health_component.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void RhinoBossRegenerator::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  _percentHpHealthPerSecond = SkillConfigExtensions::PercentHealing(params);
}

void RhinoBossRegenerator::OnStart() {
  monster->characterHeath->onPlayerGetHit.Add(this, &RhinoBossRegenerator::OnGetHit);
}

void RhinoBossRegenerator::OnGetHit(IDamageable*, bool, float) {
  // Without this, each hit would add another chain of calls beside the first.
  CancelCalls("OnRegen");
  if (!monster->IsDead()) After("OnRegen", skillData.value().timeActiveSkill);
}

void RhinoBossRegenerator::OnRegen() {
  HealthComponent& health = *monster->characterHeath;
  // Comes before the return, so that a tick without healing does not end the chain.
  After("OnRegen", interval);
  if (health.IsFullHealth() || _percentHpHealthPerSecond <= 0) return;
  health.HealingByPercentage(_percentHpHealthPerSecond);
  if (regenVfx) regenVfx->Play();
}

}  // namespace Varnholt
