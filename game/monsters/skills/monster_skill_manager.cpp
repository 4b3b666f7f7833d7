/*
 * Picks which skill a monster uses from an ordered chain, and passes commands on to the whole
 * chain. The search stops at the first skill that is ready, so the order of the list is the
 * priority. OnWake keeps a copy of the chain and ResetForReuse puts it back, so changes through
 * AddSkill and Clear last for one life; waking has to come before the first reset.
 */
#include "game/monsters/skills/monster_skill_manager.h"

#include "engine/base/log.h"
#include "game/battle/battle_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

constexpr float breathAfterRevival = 5;  // seconds

void MonsterSkillManager::OnWake() {
  firstChain = skills;
  if (vfxPoolItemSo && VFXPoolManager::instance) VFXPoolManager::instance->Register(vfxPoolItemSo);
}

BaseSimpleMonsterSkill* MonsterSkillManager::GetSkillReady() const {
  for (const Ref<BaseSimpleMonsterSkill>& skill : skills) {
    if (!skill)
      LogError("skill null roi!");
    else if (skill->IsSkillReady())
      return skill.Get();
  }
  return nullptr;
}

BaseSimpleMonsterSkill* MonsterSkillManager::GetSkillToUse() const {
  // A list without heroes doesn't count as a fallen squad, so a skill can still be chosen then.
  const bool hasSquadFallen = !BattleController::ListHeroesAll().empty() && BattleController::IsAllHeroDie();
  return hasSquadFallen ? nullptr : GetSkillReady();
}

void MonsterSkillManager::UseSkill() {
  if (BaseSimpleMonsterSkill* skill = GetSkillToUse()) skill->UseSkill();
}

void MonsterSkillManager::AddSkill(BaseSimpleMonsterSkill* skill, int index) {
  // An index beyond the end appends too: with three skills, both 3 and 7 put the new one last.
  skills.emplace(index < 0 || index > int(skills.size()) ? skills.end() : skills.begin() + index, skill);
}

bool MonsterSkillManager::CheckIsInSkillChain(const BaseSimpleMonsterSkill* skill) const {
  return skill && std::find(skills.begin(), skills.end(), skill) != skills.end();
}

void MonsterSkillManager::ToggleAllSkill(bool isOn) {
  for (const Ref<BaseSimpleMonsterSkill>& skill : skills) {
    if (!skill) continue;
    if (!isOn) skill->BreakOff();
    // Switching off the object that the monster itself sits on would take the monster with it, so
    // there only the component is switched.
    if (skill->Get<BaseMonster>())
      skill->SetEnabled(isOn);
    else
      skill->node->SetActive(isOn);
  }
}

void MonsterSkillManager::ResetAllCooldown() {
  for (const Ref<BaseSimpleMonsterSkill>& skill : skills)
    if (skill) skill->ResetCooldown();
}

void MonsterSkillManager::AllSkillReady() {
  for (const Ref<BaseSimpleMonsterSkill>& skill : skills)
    if (skill) skill->InstantReady();
}

void MonsterSkillManager::OnRevival() {
  for (const Ref<BaseSimpleMonsterSkill>& skill : skills)
    if (skill) skill->IncreaseCooldown(breathAfterRevival);
}

}  // namespace Varnholt
