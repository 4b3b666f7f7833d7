#pragma once
#include "game/core/popups/base_popup.h"
#include "game/data/shared_types.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class HeroCardUI;

/// A hero who has become rarer, and can rise further for it.
class PopupRarityUp : public BasePopup {
public:
  void Show(int heroId, GameRarity previous, GameRarity current, const std::function<Color(GameRarity)>& colorOf);

private:
  Ref<HeroCardUI> previousCard, currentCard;
  Ref<Label> previousRarityText, currentRarityText, newLevelMaxText;
  FIELDS(PopupRarityUp, previousCard, currentCard, previousRarityText, currentRarityText, newLevelMaxText)
};

}  // namespace Varnholt
