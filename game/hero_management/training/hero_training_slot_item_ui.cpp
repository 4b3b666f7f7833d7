/*
 * Draws one training place from what TrainingHeroManager holds for its id: locked with a price,
 * free, or occupied with levels and a bar. Taps go to UITrainingHeroManager together with this
 * item. A hero who is merely picked is kept here in heroSelected and does not reach the manager's
 * slot data from this class.
 */
#include "game/hero_management/training/hero_training_slot_item_ui.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/sprite_data_manager.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/hero_management/training/ui_training_hero_manager.h"

namespace Varnholt {

void HeroTrainingSlotItemUI::OnStart() {
  for (const Ref<Button>& choice : {btnAddHero, btnHero})
    choice->clicked.Add(this, [this] { UITrainingHeroManager::Instance()->ShowListHero(*this); });
  lockObject->clicked.Add(this, [this] { UITrainingHeroManager::Instance()->UnLockSlot(*this); });
}

void HeroTrainingSlotItemUI::SetData(int id) {
  slotId = id;
  const TrainingHeroSlotData* slot = TrainingHeroManager::Instance()->GetSlotData(id);
  // An id without slot data counts as locked too, so the branches below may use slot once isOpen
  // is true.
  const bool isOpen = slot && slot->hasUnlocked;
  lockObject->node->SetActive(!isOpen);
  if (!isOpen)
    LoadDataLocked();
  else if (slot->heroId != 0)
    LoadDataHero(*slot);
  else
    Refresh();
}

void HeroTrainingSlotItemUI::LoadDataLocked() {
  contentHero->SetActive(false);
  btnAddHero->node->SetActive(false);
  const SlotTrainingHeroData* row = TrainingHeroManager::Instance()->GetSlotDataTraining(slotId);
  price->SetActive(row != nullptr);
  // Without a row in the config there is no price to show, and the place just stays locked.
  if (!row) return;
  txtPrice->SetText(std::to_string(row->resourceUnlock.amount));
  PriceText::Follow(*txtPrice, CurrencyType(row->resourceUnlock.id), row->resourceUnlock.amount);
  LoadPriceIcon(row->resourceUnlock);
}

// The cost is taken by value, so it lives on in the coroutine while the icon loads.
Task<> HeroTrainingSlotItemUI::LoadPriceIcon(GameResource cost) {
  const Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(cost);
  if (IsAlive()) iconPrice->SetSprite(icon);
}

void HeroTrainingSlotItemUI::Refresh() {
  btnAddHero->node->SetActive(true);
  contentHero->SetActive(false);
  slideProgress->SetValue(0);
}

void HeroTrainingSlotItemUI::LoadHero(int heroId) {
  btnAddHero->node->SetActive(false);
  contentHero->SetActive(true);
  SetDataHero(heroId);
}

void HeroTrainingSlotItemUI::SelectHero(int heroId) {
  heroSelected = heroId;
  LoadHero(heroId);
  // Training has not begun, so there are no levels to show yet, and texts left by an earlier hero
  // must go.
  txtLevelPre->SetText("");
  txtLevelNext->SetText("");
}

void HeroTrainingSlotItemUI::LoadDataHero(const TrainingHeroSlotData& slot) {
  LoadHero(slot.heroId);
  const TrainingProgress progress = TrainingHeroManager::Instance()->GetProgress(slot.timeStartTraining, slot.heroId);
  ShowLevels(progress.level, progress.next ? std::optional(progress.level + 1) : std::nullopt);
  // Halfway from level 7 to 8, next is 0.5 and the bar is half full. With no next level the bar is
  // full and the second text empty.
  slideProgress->SetValue(progress.next.value_or(1));
}

}  // namespace Varnholt
