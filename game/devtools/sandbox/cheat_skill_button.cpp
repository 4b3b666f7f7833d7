/*
 * Ties a button to the skill action it was given, and fetches the icon in the background. The
 * action is stored before the load begins, so casting does not wait for the picture.
 */
#include "game/devtools/sandbox/cheat_skill_button.h"

#include "engine/base/log.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "game/data/heroes/hero_collection_db.h"

namespace Varnholt {

void CheatSkillButton::OnStart() { button->clicked.Add(this, &CheatSkillButton::UseSkill); }

void CheatSkillButton::SetData(int heroId, int skillSlot, Callback<> skillAction) {
  actionSkill = std::move(skillAction);
  LoadIcon(heroId, skillSlot);
}

Task<> CheatSkillButton::LoadIcon(int heroId, int skillSlot) {
  try {
    const Ref<Sprite> sprite = co_await HeroCollectionDB::instance->GetIconSkill(heroId, skillSlot);
    // The skill list may have been rebuilt during the load, which destroys this button.
    if (!IsAlive()) co_return;
    icon->SetSprite(sprite);
    iconLoad->SetSprite(sprite);
  } catch (...) {
    // The failure ends here: the button keeps the pictures it had and can still cast.
    Log("cant load icon skill");
  }
}

}  // namespace Varnholt
