/*
 * Runs a channelled attack that moves health from one or several victims to the monster. Entering
 * the skill gathers the living heroes and starts a routine, which checks the target, redraws the
 * lines and drains at intervals, frame by frame. The list of victims is shared by the drawing and
 * the draining. When the time is up or the target is lost, the routine hides the lines, waits for
 * the closing animation, releases movement and returns to idle.
 */
#include "game/bosses/skeleton_king/soul_siphon_skill.h"

#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/bosses/skeleton_king/soul_line_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/health_component.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void SoulSiphonSkill::Configure(const Value& params) {
  Base4PhaseSkeletonKingMonsterSkill::Configure(params);
  numHero = SkillConfigExtensions::NumTarget(params);
  _soulSiphonDuration = SkillConfigExtensions::Float(params, "duration", _soulSiphonDuration);
  _soulSiphonPercentHp = SkillConfigExtensions::Float(params, "percentHP", _soulSiphonPercentHp);
  _slowdownSpeedMultiplier =
      std::clamp(SkillConfigExtensions::Float(params, "slowdown", _slowdownSpeedMultiplier), 0.0f, 1.0f);
}

void SoulSiphonSkill::ChargingPhase() {
  Base4PhaseSkeletonKingMonsterSkill::ChargingPhase();
  SkeletonKing().AnimatorControl().SetTrigger("SoulSiphonStart");
  Announce(AOEIndicatorType::CIRCLE, _soulSiphonRange, 1);
}

void SoulSiphonSkill::EnterSkillPhase() {
  Base4PhaseSkeletonKingMonsterSkill::EnterSkillPhase();
  StandFast();
  SkeletonKing().AnimatorControl().SetTrigger("SoulSiphon");
  // The list is filled whatever numHero is. With a numHero of 1, HoldTarget puts the current
  // target in its place before anything is drawn or drained.
  listTyingHero.clear();
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
    if (hero && !hero->IsDead()) listTyingHero.emplace_back(hero.Get());
  StartRoutine(UseSoulSiphon());
}

Routine SoulSiphonSkill::UseSoulSiphon() {
  // The first drain falls at time 0, and a frame drains at most once. With a duration of 5 and an
  // interval of 1, drains come due at 0, 1, 2, 3 and 4 seconds; none comes at 5, since the loop
  // has ended by then.
  for (float time = 0, nextDrain = 0; time < _soulSiphonDuration && HoldTarget(); time += Time::Frame()) {
    ShowSoulLine();
    if (time >= nextDrain) CauseDamageSoulSiphon(), nextDrain += _soulSiphonInterval;
    co_await NextFrame();
  }
  co_await Seconds(PlayEndSoulSiphonAnim());
  OnEndSoulSiphon();
}

/// False when it has none within reach.
bool SoulSiphonSkill::HoldTarget() {
  if (!monster->HasTarget() || monster->characterAttackLogic->DistanceToTarget() >= _soulSiphonRange) return false;
  FaceTarget();
  IDamageable* target = monster->TargetAttack();
  // Assigned anew in each frame, so the line and the drain follow the monster when it changes its
  // target.
  if (numHero == 1) listTyingHero.assign(1, Ref<IDamageable>(target));
  auto* character = dynamic_cast<BaseCharacterController*>(target);
  // Only the monster's own target is slowed, even when several heroes are drained. A frame of zero
  // length leaves its speed alone.
  if (character && Time::Frame() > 0) character->SetMoveEffectMultiplier(_slowdownSpeedMultiplier);
  return true;
}

void SoulSiphonSkill::ShowSoulLine() {
  // Victims beyond the number of lines get no line, but CauseDamageSoulSiphon still drains them.
  for (size_t i = 0; i < std::min(listTyingHero.size(), soulLineController.size()); ++i) {
    if (listTyingHero[i] && !listTyingHero[i]->IsDead())
      soulLineController[i]->Show(*soulSiphonPoint, *listTyingHero[i]->Transform());
    else
      soulLineController[i]->Hide();
  }
}

void SoulSiphonSkill::CauseDamageSoulSiphon() {
  if (BattleController::IsCheatMode()) return;
  for (const Ref<IDamageable>& victim : listTyingHero) {
    if (!victim || victim->IsDead()) continue;
    const float amount = victim->GetPercentOfMaxHP(_soulSiphonPercentHp);
    victim->CheckTakeDamage(amount, true, false, monster.Get(), true, false, {.isDamageOverTime = numHero != 1});
    if (monster->IsDead()) return;  // of damage that was thrown back
    monster->characterHeath->AddHP(amount);
  }
}

float SoulSiphonSkill::PlayEndSoulSiphonAnim() {
  StopUsingSoulSiphon();
  return SkeletonKing().AnimatorControl().SetTrigger("EndSoulSiphon");
}

void SoulSiphonSkill::OnEndSoulSiphon() {
  monster->ReleaseMovement();
  ReturnIdleAfterSkill();
}

void SoulSiphonSkill::StopUsingSoulSiphon() {
  for (const Ref<SoulLineController>& line : soulLineController)
    if (line) line->Hide();
}

void SoulSiphonSkill::PutAway() {
  Base4PhaseSkeletonKingMonsterSkill::PutAway();
  StopUsingSoulSiphon();
}

}  // namespace Varnholt
