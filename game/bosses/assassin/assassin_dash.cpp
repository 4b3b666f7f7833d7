/*
 * Watches distance and damage and asks the boss to dash, towards the target or away from it. Both
 * triggers wait for Configure and for the cooldown.
 */
#include "game/bosses/assassin/assassin_dash.h"

#include "engine/time/clock.h"
#include "game/bosses/assassin/assassin_boss.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/health_component.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/states/dash_state.h"

namespace Varnholt {

AssassinBoss& AssassinDash::Boss() const { return static_cast<AssassinBoss&>(*monster); }

void AssassinDash::OnStart() { monster->characterHeath->onPlayerGetHit.Add(this, &AssassinDash::OnPlayerGetHit); }

void AssassinDash::ResetForReuse() {
  BaseSimpleMonsterSkill::ResetForReuse();
  _isActivated = false;
  _listHitsData.clear();
}

void AssassinDash::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);
  _dashDistance = SkillConfigExtensions::Float(params, "dashDistance") * ConstValue::TILE_TO_MET;
  _triggerHealthPercent = SkillConfigExtensions::Float(params, "triggerHealthPercent");
  _triggerTime = SkillConfigExtensions::Float(params, "triggerTime");
  // The dash state gets the cooldown reset as a callback, so a dash that the boss refuses doesn't
  // use up the cooldown here.
  Boss().dashState->SetData(_dashDistance, [this] { ResetCooldown(); });
  _isActivated = true;
}

void AssassinDash::OnFrame() {
  BaseSimpleMonsterSkill::OnFrame();
  if (_isActivated && IsSkillReady() && monster->HasTarget() &&
      monster->characterAttackLogic->DistanceToTarget() > _dashDistance)
    Boss().Dash(DashingState::TOWARDS_TARGET);
}

void AssassinDash::OnPlayerGetHit(IDamageable*, bool, float damage) {
  // Hits taken during the cooldown are not recorded and never count later.
  if (!_isActivated || !IsSkillReady()) return;
  const double now = Time::Game();
  _listHitsData.push_back({damage, now});
  // Keeps a sliding window: with a trigger time of 3, at second 10 a hit from 6.9 goes and one
  // from 7 stays.
  std::erase_if(_listHitsData, [&](const HitData& hit) { return hit.time < now - _triggerTime; });
  float sum = 0;
  for (const HitData& hit : _listHitsData) sum += hit.damage;
  // With 1000 health and 0.2, the hits in the window must add up to 200.
  if (sum >= monster->characterHeath->maxHp * _triggerHealthPercent) Boss().Dash(DashingState::AWAY_FROM_TARGET);
}

}  // namespace Varnholt
