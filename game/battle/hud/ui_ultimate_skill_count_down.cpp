/*
 * Shows the ultimate of one hero. LoadData binds the hero and starts loading the icon,
 * UnlockUltimate lifts the lock, and OnLate redraws everything from the hero's state. Once the
 * hero is gone, the object hides until LoadData is called again.
 */
#include "game/battle/hud/ui_ultimate_skill_count_down.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/heroes/base_hero_controller.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

int UIUltimateSkillCountDown::HeroId() const { return hero ? hero->id : -1; }

void UIUltimateSkillCountDown::LoadData(BaseHeroController& owner) {
  hero = &owner;
  isUnlocked = false;
  node->SetActive(true);
  Refresh();
  LoadIcon();
}

Task<> UIUltimateSkillCountDown::LoadIcon() {
  if (!HeroCollectionDB::instance) co_return;
  Ref<BaseHeroController> owner = hero;
  Sprite* icon = co_await HeroCollectionDB::instance->GetCooldownIconHero(owner->id);
  // Loading takes time, in which this object may have been destroyed or given to another hero,
  // whose icon mustn't be replaced.
  if (IsAlive() && hero == owner) backImg->SetSprite(icon);
}

void UIUltimateSkillCountDown::UnlockUltimate(int heroId) {
  if (HeroId() == heroId) isUnlocked = true;
}

void UIUltimateSkillCountDown::OnLate() { hero ? Refresh() : node->SetActive(false); }

void UIUltimateSkillCountDown::Refresh() {
  bool isUsable = isUnlocked && !hero->IsDead() && hero->skillManager;
  bool isCounting = isUsable && (!RoguelikeSystem::instance || RoguelikeSystem::instance->ReadyToPlay());
  float left = isCounting ? hero->skillManager->GetPercentCooldownUltimateSkill() : 0;
  lockObj->SetActive(!isUnlocked);
  frame->SetGrey(!isUsable);
  backImg->SetGrey(!isUsable);
  fillImg->SetAmount(left);
  txtCountdown->SetText(left > 0 ? hero->skillManager->GetStringCooldownUltimateSkill() : "");
  // Zero alone doesn't mean ready: left is also 0 while the ultimate is locked, the hero is dead
  // or play hasn't begun.
  vfx->SetActive(isCounting && left <= 0);
}

}  // namespace Varnholt
