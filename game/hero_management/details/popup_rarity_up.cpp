/*
 * Shows the same hero twice, once in his previous rarity and once in the current one, and the
 * highest level that the current one allows. One lambda fills both sides, so they can't drift
 * apart.
 */
#include "game/hero_management/details/popup_rarity_up.h"

#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/hero_management/hero_card_ui.h"

namespace Varnholt {

void PopupRarityUp::Show(int heroId, GameRarity previous, GameRarity current,
                         const std::function<Color(GameRarity)>& colorOf) {
  node->SetActive(true);
  auto show = [&](HeroCardUI& card, Label& name, GameRarity rarity) {
    card.SetData(heroId, rarity, colorOf(rarity));
    // The key ends in the name of the enum value.
    name.SetText(Localized("RARITY_" + EnumToText(TypeOf<GameRarity>(), int64_t(rarity))));
    name.SetColor(colorOf(rarity));
  };
  show(*previousCard, *previousRarityText, previous);
  show(*currentCard, *currentRarityText, current);
  newLevelMaxText->SetText(Localized("HERO_NEW_LEVEL_MAX", {HeroCollectionManager::Instance()->GetMaxLevel(current)}));
}

}  // namespace Varnholt
