/*
 * Puts up one button for each skill of the heroes it is given, and passes hero toggles on to the
 * squad controller. A button receives the hero's id and a slot, by which it finds its icon, and an
 * action that casts the skill.
 */
#include "game/devtools/sandbox/cheat_mode_ui.h"

#include "game/devtools/sandbox/cheat_skill_button.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

/// Icons of skills are kept by it.
static int SlotOf(const BaseHeroController& hero, const Ref<BaseHeroSkill>& skill) {
  const std::array slots{hero.skill1, hero.skill2, hero.skill3, hero.ultimateSkill};
  // The ultimate gives 3; a skill that is none of the four gives 4, one past the last slot.
  return int(std::ranges::find(slots, skill) - slots.begin());
}

void CheatModeUI::ToggleHero(int id) { CharacterGroupController::instance->AddOrRemoveHeroToTeam(id); }

void CheatModeUI::ToggleObjectPanel() { objectPanel->SetActive(!objectPanel->ActiveSelf()); }

void CheatModeUI::LoadListSkillHero(const std::vector<Ref<BaseHeroController>>& listHeroes) {
  // The list is replaced, not extended, so the old buttons go before the new ones are made.
  for (Node* button : listSkillParent->Children()) Destroy(button);
  for (const Ref<BaseHeroController>& hero : listHeroes)
    for (const Ref<BaseHeroSkill>& skill : hero->skillManager->AllSkills()) AddSkillButton(*hero, skill);
}

void CheatModeUI::AddSkillButton(const BaseHeroController& hero, const Ref<BaseHeroSkill>& skill) {
  // Death is checked at the press, not when the button is made, since a hero may die in between.
  auto use = [skill] {
    if (!skill->baseHeroOwner->IsDead()) skill->UseSkill();
  };
  CheatSkillButton* button = Copy(skillButtonPrefab, listSkillParent.Get());
  button->node->name = skill->skillData->skillName;
  button->SetData(hero.id, SlotOf(hero, skill), {skill.Get(), use});
}

}  // namespace Varnholt
