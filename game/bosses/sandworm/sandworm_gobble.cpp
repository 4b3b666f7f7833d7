/*
 * Swallows a hero, keeps him while the gobble state runs, and throws him out again. A trigger
 * gathers heroes who come near, and the first of them within reach is chosen when charging begins.
 * The gobble state then takes over and calls Release with the damage it has summed up; Finish
 * plays the end and spits him out. Every other way out, such as PutAway or OnDisable, goes through
 * SpitOut as well, which lets go of a hero only once.
 */
#include "game/bosses/sandworm/sandworm_gobble.h"

#include "engine/scenes/scenes.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/sandworm/sandworm_boss.h"
#include "game/bosses/sandworm/sandworm_boss_animation_controller.h"
#include "game/bosses/sandworm/sandworm_boss_states.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

// Added to the range because reach is measured to the hero's centre: a range of 3 takes him up to
// 3.6 away.
constexpr float bodyRadius = 0.6f;  // of a hero who stands on the rim

/// A hero who has left the ground for a skill can't be swallowed.
static bool IsThere(const BaseHeroController& hero) { return !hero.IsDead() && hero.col->IsActive(); }

// Works on a SandwormBoss only; for any other monster the cast throws.
SandwormBoss& SandwormGobble::Boss() const { return dynamic_cast<SandwormBoss&>(*monster); }
SandwormBossAnimationController& SandwormGobble::Clips() const {
  return *Boss().Get<SandwormBossAnimationController>();
}

// ---- who is near

void SandwormGobble::OnWake() {
  Base4PhaseMonsterSkill::OnWake();
  rangeChecker->onTriggerEnter.Add(this, &SandwormGobble::OnRangeEnter);
  rangeChecker->onTriggerExit.Add(this, &SandwormGobble::OnRangeExit);
}

void SandwormGobble::SetData(const SkillData& data) {
  Base4PhaseMonsterSkill::SetData(data);
  range->SetRadius(data.ConvertRangeAttack());
}

void SandwormGobble::OnRangeEnter(Collider& other) {
  auto* hero = other.Get<BaseHeroController>();
  // A hero may enter again without having left, so he is looked up first and is listed once.
  if (hero && std::ranges::find(_targets, hero) == _targets.end()) _targets.emplace_back(hero);
}

void SandwormGobble::OnRangeExit(Collider& other) { std::erase(_targets, other.Get<BaseHeroController>()); }

bool SandwormGobble::IsWithinReach(const BaseHeroController& hero) const {
  const float reach = skillData.value().ConvertRangeAttack() + bodyRadius;
  return IsThere(hero) && hero.CanBeTargeted() && glm::length(Flat(hero.Position() - monster->Position())) <= reach;
}

BaseHeroController* SandwormGobble::FirstWithinReach() const {
  // Takes the one who came first, not the nearest. The list may hold heroes who are dead or gone,
  // hence the checks at each look.
  const auto near = std::ranges::find_if(_targets, [&](const auto& hero) { return hero && IsWithinReach(*hero); });
  return near == _targets.end() ? nullptr : near->Get();
}

bool SandwormGobble::IsSkillReady() const { return Base4PhaseMonsterSkill::IsSkillReady() && FirstWithinReach(); }

// ---- in

void SandwormGobble::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  _target = FirstWithinReach();
  if (_target) monster->LookAt(_target->Position(), true);
  ShowChargingVFX();
  Clips().PlayGobbleCharge();
}

void SandwormGobble::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  // He may have died or left the ground during the charge. His distance isn't measured again, so
  // walking away doesn't save him.
  if (!_target || !IsThere(*_target)) {
    Clips().PlayGobbleEnd();
    return ReturnIdleAfterSkill();
  }
  // Prepare has to run before the change of state, which starts the gobble with its values.
  Boss().gobbleState->Prepare(*_target, *this);
  _target->OnGobble();
  monster->ChangeState(Boss().gobbleState.Get());
}

void SandwormGobble::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  // When the battle ends in the meantime, he mustn't stay inside.
  if (HoldsHero() && !BattleController::IsGamePlaying()) BreakOff();
}

// ---- and out

bool SandwormGobble::HoldsHero() const { return _target && _target->IsSwallowed() && !_target->IsDead(); }

void SandwormGobble::Release(float damage) {
  if (HoldsHero()) {
    // Switched on before he takes the damage, but he still counts as swallowed until SpitOut,
    // after releaseDuration.
    _target->node->SetActive(true);
    _target->CheckTakeDamage(damage, false, false, monster.Get());
  }
  if (!monster->IsDead()) StartRoutine(Finish());  // of damage that was thrown back
}

Routine SandwormGobble::Finish() {
  Clips().PlayGobbleEnd();
  co_await Seconds(releaseDuration);
  SpitOut();
  // The hero is out by now, and the gobble state's Exit finds its release under way, so it doesn't
  // break the skill off.
  monster->ChangeState(monster->attackState.Get());
  ReturnIdleAfterSkill();
}

void SandwormGobble::SpitOut() {
  // Emptying _target first makes further calls harmless: the PutAway that follows a finished
  // release finds nobody.
  const Ref<BaseHeroController> hero = std::exchange(_target, {});
  if (!hero || !hero->IsSwallowed()) return;
  const Vec3 away = Normalized(Flat(hero->Position() - monster->Position()));
  // A hero exactly above the worm's centre gives no direction, so he is thrown to where the worm
  // looks.
  hero->OnRelease(away == Vec3(0) ? monster->node->Forward() : away, knockbackDistance, knockbackDuration);
}

void SandwormGobble::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  SpitOut();
}

void SandwormGobble::OnDisable() {
  if (!IsSceneClosing()) SpitOut();
}

void SandwormGobble::ResetForReuse() {
  Base4PhaseMonsterSkill::ResetForReuse();
  // A worm that is used again must not remember the heroes of its former life.
  _targets.clear();
}

}  // namespace Varnholt
