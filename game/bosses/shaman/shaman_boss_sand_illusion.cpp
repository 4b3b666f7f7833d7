/*
 * Places the boss and copies of him around his target and lets them strike with the hand of sand
 * in turn, himself first. UseSkill clears the copies of an earlier use and starts MakeIllusions,
 * which waits for the clips, calls Surround and then gives each copy its command. bonusBoss holds
 * the copies: SummonIllusion adds one when its summon completes, and RemoveIllusion takes out one
 * that falls. Their time runs in OnFrame once isUsing is set, after the last command.
 */
#include "game/bosses/shaman/shaman_boss_sand_illusion.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/bosses/shaman/shaman_animator_controller.h"
#include "game/bosses/shaman/shaman_boss.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/skills/summon_helper.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

ShamanBoss& ShamanBossSandIllusion::Boss() const { return static_cast<ShamanBoss&>(*monster); }

void ShamanBossSandIllusion::Configure(const Value& params) {
  using namespace SkillConfigExtensions;
  BaseSimpleMonsterSkill::Configure(params);
  timeEffect = Float(params, "illusionDuration", 10);
  summonCount = Count(params, "numIllusion", 4);
  summonRadius = Float(params, "summonRadius", 5);
  illusionHP = Float(params, "illusionHP", 1000);
  illusionRateDmg = Float(params, "illusionRateDmg", 1.5f);
  timeIllusionSkillCharge = Float(params, "illusionSkillChargeTime", timeIllusionSkillCharge);
  // Replaces the charge time set on the component only when a positive one is given.
  if (jsonChargeTime > 0) timeCharging = jsonChargeTime;
}

bool ShamanBossSandIllusion::ShouldTriggerSandTornado() const { return engineRandom.Chance(triggerTornadoRate); }

// ---- they come

void ShamanBossSandIllusion::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  FallApart();  // those of an earlier use
  StartRoutine(MakeIllusions());
}

Routine ShamanBossSandIllusion::MakeIllusions() {
  Show(buffVFX, true);
  Boss().AnimatorControl().PlaySandIllusionStart();
  co_await Seconds(timeCharging);
  Boss().AnimatorControl().PlaySandIllusionEnd();
  co_await Seconds(timeSummonFrame);
  Show(buffVFX, false);
  if (!Surround()) {
    // Without a place to stand the skill ends here, before any hand is called.
    ReturnIdleAfterSkill();
    co_return;
  }
  co_await Seconds(timeUseHandOfDesert);
  Boss().UseHandDesert(true);
  Boss().ChangeState(Boss().attackState.Get());
  if (isIllusionAttack) co_await Seconds(delayIllusionAttackSandHand);
  // Walks a copy of the list, because an illusion that falls during a wait is erased from
  // bonusBoss, which would upset the loop. Each one is checked after the wait, as it may be gone
  // by then.
  for (const Ref<BaseMonster>& illusion : std::vector(bonusBoss)) {
    if (!isIllusionAttack || !illusion || illusion->IsDead()) continue;
    Command(*illusion);
    co_await Seconds(delayIllusionAttackSandHand);
  }
  isUsing = true;
}

bool ShamanBossSandIllusion::Surround() {
  if (!SummonHelper::instance) return false;
  const Vec3 target = monster->HasTarget() ? monster->TargetAttack()->Position() : SquadPosition();
  const std::vector<Vec3> points = SummonHelper::GetSpawnablePoints(target, summonCount, summonRadius);
  if (points.empty()) return false;
  SummonHelper::instance->FakeSpawnVfx(points.front());
  monster->node->SetPosition(points.front());
  monster->LookAt(target, true);
  // Starts at 1, as the boss has taken the first point: 4 points make him and three illusions.
  for (size_t i = 1; i < points.size(); ++i) SummonIllusion(points[i]);
  return true;
}

Task<> ShamanBossSandIllusion::SummonIllusion(Vec3 point) {
  // Taken before the wait and compared after it. If the boss has died or begun another life
  // meanwhile, the new illusion is killed at once and doesn't join the list.
  const int life = monster->LifeNumber();
  const Ref<BaseMonster> illusion = co_await SummonHelper::instance->SummonSingleMinion(
      point, summonMonsterId, monster->level, [skill = Ref<ShamanBossSandIllusion>(this)](BaseMonster& fallen) {
        if (skill) skill->RemoveIllusion(fallen);
      });
  if (!illusion) co_return;
  if (!IsAlive() || monster->LifeNumber() != life || monster->IsDead())
    co_return illusion->ChangeToDead(DeathType::Normal);
  bonusBoss.push_back(illusion);
  CharacterStasConfig& stats = illusion->characterStasController->generalConfig;
  stats.hp = illusionHP;
  stats.dmg = monster->GetBasicDamage();
  illusion->characterHeath->SetHP(illusionHP, illusionHP);
  illusion->ChangeState(illusion->pendingCommandState.Get());
}

void ShamanBossSandIllusion::Command(BaseMonster& illusion) {
  // The cast is unchecked, so summonMonsterId has to name a monster that is a ShamanBoss.
  auto& shaman = static_cast<ShamanBoss&>(illusion);
  shaman.SetHandOfDesertTimeCharging(timeIllusionSkillCharge);
  shaman.SetHandOfDesertDmg(illusionRateDmg);
  shaman.UseHandDesert(true);
  shaman.ChangeState(shaman.attackState.Get());
}

// ---- they go

void ShamanBossSandIllusion::OnFrame() {
  BaseSimpleMonsterSkill::OnFrame();
  // Counts frame times from the end of the commands on: with 10 for timeEffect, the illusions have
  // ten more seconds.
  if (isUsing && (cooldownEffect += Time::Frame()) >= timeEffect) FallApart();
}

void ShamanBossSandIllusion::FallApart() {
  isUsing = false;
  cooldownEffect = 0;
  // Empties the list before the first kill, since a falling illusion calls RemoveIllusion, which
  // would erase from the list under the loop.
  for (const Ref<BaseMonster>& illusion : std::exchange(bonusBoss, {}))
    if (illusion) illusion->ChangeToDead(DeathType::Normal);
}

void ShamanBossSandIllusion::PutAway() {
  Show(buffVFX, false);
  FallApart();
}

}  // namespace Varnholt
