// How cards reach a hero's skills.
#include "engine/random/random.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/hero_battle_particle_player.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

// Passes what cards grant on to the hero's skills and to the skill manager. The plain unlock
// methods only open a skill, while the learn methods also show an effect and give the skill
// priority. Crazy mode and priority are kept by skillManager, which LoadHeroSkill must have built
// before these calls. The ultimate adds its button in the action panel and a ready effect that is
// kept off a dead hero.
constexpr float crazyModeAtkSpeed = 2;
constexpr int unlockEffectDelay = 800;  // milliseconds

void BaseHeroController::UnlockSkill1() { skill1->Unlock(); }
void BaseHeroController::UnlockSkill2() { skill2->Unlock(); }
void BaseHeroController::UnlockSkill3() { skill3->Unlock(); }
void BaseHeroController::UnlockSkill1Mythic() { skill1->UnlockMythic(0, 0); }
void BaseHeroController::UnlockSkill2Mythic() { skill2->UnlockMythic(0, 0); }
void BaseHeroController::UnlockSkill3Mythic() { skill3->UnlockMythic(0, 0); }
void BaseHeroController::UnlockUltimateMythic() { ultimateSkill->UnlockMythic(0, 0); }

void BaseHeroController::LearnSkill(BaseHeroSkill& skill) {
  ShowAppearVFX();
  skill.Unlock();
  // The skill is unlocked before it is given priority, so the manager is not pointed at a locked
  // one.
  SetPrioritySkill(skill);
}

void BaseHeroController::LearnMythic(BaseHeroSkill& skill, float additionalCooldown, float customMythicDmgRate) {
  ShowAppearVFX();
  // The card's own cooldown and damage rate go in here, where the plain mythic unlocks above pass
  // zeros.
  skill.UnlockMythic(additionalCooldown, customMythicDmgRate);
  SetPrioritySkill(skill);
}

Ref<BaseHeroSkill> BaseHeroController::AnyWithoutSignature(Skills skills) {
  // The list is passed by value, so the caller's own keeps its entries. When every skill already
  // has its signature the result is null, which callers have to check.
  std::erase_if(skills, [](const Ref<BaseHeroSkill>& skill) { return skill->hasUnlockSignature; });
  return skills.empty() ? nullptr : skills[size_t(engineRandom.Below(int(skills.size())))];
}

void BaseHeroController::UnlockSignatureAttack() {
  ShowAppearVFX();
  GetHeroAttackLogic()->hasUnlockedSignatureAttack = true;
}

void BaseHeroController::UpgradeAdditionalSkill(BaseHeroSkill& skill, float rate,
                                                AdditionalCardType additionalCardType) {
  ShowAppearVFX();
  skillManager->UpgradeAdditionalSkill(skill, rate, additionalCardType);
}

void BaseHeroController::SetPrioritySkill(BaseHeroSkill& skill) { skillManager->SetPrioritySkill(skill); }

// Clears only the priority; cooldowns are the business of ResetAllSkillCooldown.
void BaseHeroController::ResetAllSkill() { skillManager->ClearPrioritySkill(); }

void BaseHeroController::ResetAllSkillCooldown() { skillManager->ResetAllCooldown(); }

// ---- crazy mode

void BaseHeroController::ActiveCrazyMode(BaseHeroSkill& skill, float cooldown, float duration) {
  skillManager->ActiveCrazyMode(skill, cooldown, duration);
}
void BaseHeroController::ActiveCrazyMode(BaseHeroSkill& skill, float duration) {
  skillManager->ActiveCrazyMode(skill, duration);
}

void BaseHeroController::StartUseContinousSkill() { skillManager->StartUseContinousSkill(); }

void BaseHeroController::SetCrazyAtkSpeed() { characterAttackLogic->SetBuffAtkSpeed(crazyModeAtkSpeed); }
// Hands over the same constant negated, so a change to it keeps both calls in step.
void BaseHeroController::SetNormalAtkSpeed() { characterAttackLogic->SetBuffAtkSpeed(-crazyModeAtkSpeed); }

// ---- the ultimate

void BaseHeroController::UnlockUltimate() {
  HeroUtilSkillActionPanel::UnlockUltimate(id);
  ultimateSkill->Unlock();
}

void BaseHeroController::LearnUltimate() {
  BaseHeroController::UnlockUltimate();  // a kit's own may begin with a cooldown
  SetPrioritySkill(*ultimateSkill);
  ShowUnlockUltimateVFX();
}

bool BaseHeroController::IsUnlockUltimate() const { return !ultimateSkill->IsLocked(); }

void BaseHeroController::ForceRefreshUltimate() {
  ultimateSkill->ForceRefresh();
  // The refresh is passed on even for a locked ultimate, but the effect and the sound are for one
  // that can be used.
  if (!IsUnlockUltimate()) return;
  ShowVFXReady();
  if (SoundManager::instance) SoundManager::instance->PlayUltimateReady();
}

Task<> BaseHeroController::ShowUnlockUltimateVFX() {
  // Set before the wait, so a hero that dies and revives in the meantime still gets its ultimate
  // button back in Revival.
  hasUnlockUltimateSkill = true;
  ShowVFXReady();
  co_await Delay(unlockEffectDelay);
  // Asked again because the hero may have died during the 800 milliseconds.
  if (IsAlive()) heroBattleParticlePlayer->PlayUnlockUltimateVFX();
}

void BaseHeroController::ShowVFXReady() {
  if (!IsDead()) heroBattleParticlePlayer->ToggleUltimateReadyVFX(true);
}

void BaseHeroController::StopVFXReady() { heroBattleParticlePlayer->ToggleUltimateReadyVFX(false); }

}  // namespace Varnholt
