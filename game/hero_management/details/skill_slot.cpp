/*
 * Switches a slot between its locked and its open look and passes taps on to whatever callback was
 * set last. SetUI keeps the callback and picks the look, and SetHeroLevelUpUI reduces its case to
 * that one.
 */
#include "game/hero_management/details/skill_slot.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

void SkillSlot::OnStart() { Get<Button>()->clicked.Add(this, &SkillSlot::OnClickSkillButton); }

void SkillSlot::OnClickSkillButton() {
  // A slot without a callback ignores taps.
  if (_onClickSkill) _onClickSkill();
}

void SkillSlot::SetUI(int unlockLevel, int skillLevel, const Ref<Sprite>& sprite, std::function<void()> onClick) {
  _onClickSkill = std::move(onClick);
  skillLevel != 0 ? UnlockSkill(sprite) : LockSkill(unlockLevel, sprite);
}

void SkillSlot::SetHeroLevelUpUI(int unlockLevel, int currentHeroLevel, const Ref<Sprite>& sprite,
                                 std::function<void()> onClick) {
  // The comparison serves as a skill level of 1 or 0: with an unlock level of 10, a hero of level
  // 12 opens the slot and one of level 9 leaves it locked.
  SetUI(unlockLevel, currentHeroLevel >= unlockLevel, sprite, std::move(onClick));
}

void SkillSlot::LockSkill(int unlockLevel, const Ref<Sprite>& sprite) {
  unlockObj->SetActive(false);
  lockObj->SetActive(true);
  icon->SetSprite(sprite);
  fgIcon->SetSprite(sprite);
  // Either the lock or the level is shown, never both.
  lockIcon->SetActive(unlockLevel == lockedForGood);
  unlockLevelText->node->SetActive(unlockLevel != lockedForGood);
  unlockLevelText->SetText(Localized("HERO_SKILL_UNLOCKS", {unlockLevel}));
}

void SkillSlot::UnlockSkill(const Ref<Sprite>& sprite) {
  unlockObj->SetActive(true);
  lockObj->SetActive(false);
  icon->SetSprite(sprite);
  fgIcon->SetSprite(sprite);
}

}  // namespace Varnholt
