#include "game/devtools/sandbox/cheat_mode_ui.h"

#include "game/devtools/sandbox/cheat_skill_button.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

void CheatModeUI::ToggleHero(int id) { CharacterGroupController::instance->AddOrRemoveHeroToTeam(id); }

void CheatModeUI::ToggleObjectPanel() { objectPanel->SetActive(!objectPanel->ActiveSelf()); }

void CheatModeUI::LoadListSkillHero(const std::vector<Ref<BaseHeroController>>& listHeroes) {
  for (Node* button : listSkillParent->Children()) Destroy(button);
  for (const Ref<BaseHeroController>& hero : listHeroes)
    for (const Ref<BaseHeroSkill>& skill : hero->skillManager->AllSkills())
      Copy(skillButtonPrefab, listSkillParent.Get())
          ->SetData(hero->id, skill->skillData->id, {skill.Get(), [skill] {
                                                       if (!skill->baseHeroOwner->IsDead()) skill->UseSkill();
                                                     }});
}

}  // namespace Varnholt
