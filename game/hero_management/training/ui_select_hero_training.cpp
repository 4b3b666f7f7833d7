/*
 * Builds a fresh card for each hero whenever the panel is enabled, and passes the chosen one to
 * the training screen before it hides itself.
 */
#include "game/hero_management/training/ui_select_hero_training.h"

#include "engine/graphics/textures/texture.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/controls/control.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/hero_management/training/slot_training_card.h"
#include "game/hero_management/training/ui_training_hero_manager.h"

namespace Varnholt {

void UISelectHeroTraining::OnStart() { btnClose->clicked.Add(this, &UISelectHeroTraining::Close); }

void UISelectHeroTraining::InitListCard() {
  const HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  for (Node* card : parentListCard->Children()) Destroy(card);
  size_t announced = 0;
  for (int id : HeroManagementUI::HeroesInOrder()) {
    SlotTrainingCard* card = Copy(slotTrainingCard, parentListCard.Get());
    // Announced heroes take the icons in turn: with 3 icons, the fourth gets the first again.
    // There must be at least one icon as soon as there is such a hero, as the remainder needs a
    // divisor.
    if (heroes.IsFakeHero(id))
      card->SetData(id, lockHeroIcons.at(announced++ % lockHeroIcons.size()));
    else
      card->SetData(id, heroes.IsUnlockedHero(id));
  }
}

void UISelectHeroTraining::OnBtnClick(int heroId) {
  UITrainingHeroManager::Instance()->SetHeroIdToCurrentSlot(heroId);
  Close();
}

}  // namespace Varnholt
