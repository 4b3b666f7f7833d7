/*
 * Acts on skills at set moments: the start of the battle, a second after being enabled, waking,
 * and a key press. The first two end in InstantReady, the third hands the skills their own data,
 * and the last calls UseSkill without asking whether the skill is ready.
 */
#include "game/monsters/skills/skill_starters.h"

#include "engine/input/keys.h"
#include "game/battle/battle_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

constexpr float readyAfter = 1;  // seconds
constexpr size_t skillKeys = 6;

void InstantReadyOnStart::OnStart() {
  auto* monsterSkill = Get<BaseSimpleMonsterSkill>();
  if (monsterSkill && BattleController::instance)
    BattleController::instance->onBattleStart.Add(monsterSkill, &BaseSimpleMonsterSkill::InstantReady);
}

Routine SetSkilsReadyAtStart::MakeReady() {
  co_await Seconds(readyAfter);
  for (const Ref<BaseSimpleMonsterSkill>& skill : skills)
    if (skill) skill->InstantReady();
}

void SetOwnDataFromLocalConfig::OnWake() {
  auto* monster = node->GetInParents<BaseMonster>();
  for (auto* skill : node->GetAllInChildren<BaseSimpleMonsterSkill>()) skill->SetItOwnData(monster);
}

void MonsterSkillDebugger::OnFrame() {
  // Counts on the digit keys having consecutive values from Digit0 on. Skills past the sixth have
  // no key.
  for (size_t i = 0; i < std::min(skills.size(), skillKeys); ++i)
    if (WasKeyPressed(Key(size_t(Key::Digit0) + i)) && skills[i]) skills[i]->UseSkill();
}

}  // namespace Varnholt
