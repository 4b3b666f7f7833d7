#pragma once
#include "game/battle/offer/base_card_view.h"

namespace Engine {
class Graphic;
class Label;
}  // namespace Engine

namespace Varnholt {

/// One of several picks in a row: its number, and then the card that it brought.
class SlotSKillBattle : public BaseCardView {
public:
  void SetIndex(int index);
  /// For a card that has been chosen: the stars are those that its skill has reached.
  void SetData(const BaseCard& card);
  void LoadStar(const std::string& rootSkillId, int startStar);

private:
  Ref<ImageView> imgIcon;
  std::vector<Ref<ImageView>> imgStars;
  Ref<Graphic> borderImg;
  std::vector<Color> borderColor;  // by rarity
  Ref<Node> starGroup, contentSelected, contentNotSelected;
  Ref<Label> txtIndex;
  FIELDS(SlotSKillBattle, imgIcon, imgStars, borderImg, borderColor, starGroup, contentSelected, contentNotSelected,
         txtIndex)
};

}  // namespace Varnholt
