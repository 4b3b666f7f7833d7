/*
 * Fills the scroll view at the start with one copy of the prefab for each card.
 */
#include "game/roguelike/views/card_collection.h"

#include "game/battle/offer/battle_card_ui.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

void CardCollection::OnStart() {
  std::vector<Ref<BaseCard>> shown;
  if (cardDb) shown = cardDb->GetAllCards();
  // A card that is in the database and in this list shows up twice.
  shown.insert(shown.end(), cards.begin(), cards.end());
  for (const Ref<BaseCard>& card : shown) Copy(testCardUiPrefab, scrollViewContent.Get())->SetSkillData(card, nullptr);
}

}  // namespace Varnholt
