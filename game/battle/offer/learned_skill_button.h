#pragma once
#include "game/battle/offer/base_card_view.h"

namespace Engine {
class Graphic;
}

namespace Varnholt {

enum class CardRarity : int;

/// A card that the squad holds, small, with the stars that its skill has reached.
class LearnedSkillButton : public BaseCardView {
public:
  void SetData(const BaseCard& card);
  void LoadStar(const std::string& rootSkillId, int startStar);

protected:
  void ShowCard(const BaseCard& card, CardRarity rarity);

private:
  Ref<ImageView> imgIcon;
  Ref<Graphic> borderImg;
  std::vector<Color> borderColor;  // by rarity
  Ref<Node> starGroup;
  std::vector<Ref<ImageView>> imgStars;
  FIELDS(LearnedSkillButton, imgIcon, borderImg, borderColor, starGroup, imgStars)
};

}  // namespace Varnholt
