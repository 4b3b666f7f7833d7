#pragma once
#include "engine/tweens/tween.h"
#include "game/battle/offer/base_card_view.h"

namespace Engine {
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

/// All that a card says about itself: its words, frame and picture, whom it serves, and the stars that it would bring.
class CardFace : public BaseCardView {
public:
  void SetSkillData(const Ref<BaseCard>& card);
  const Ref<BaseCard>& CardData() const { return cardData; }

  // Parts of the filling.
  void LoadCardIcon();
  void LoadCardTypeIcon();
  void LoadStar(const std::string& rootSkillId, int startStar, bool isMythic);

protected:
  Ref<ImageView> cardTypeIcon;

private:
  void LoadFrame();
  void LoadClassHeroes();

  Ref<Label> txtSkillName, txtCardType, txtSkillDescription;
  Ref<Label> txtHeroName;  // names the rarity
  Ref<ImageView> imgCardIcon;
  Ref<Panel> bgBack, bgFront, fadeImg;
  Ref<Node> imgBgClassSupportCard, heroIconListParent, starGroup, newTag;
  std::vector<Ref<ImageView>> listHeroIconInClassCard, imgStars;
  FIELDS(CardFace, cardTypeIcon, txtSkillName, txtCardType, txtSkillDescription, txtHeroName, imgCardIcon, bgBack,
         bgFront, fadeImg, imgBgClassSupportCard, heroIconListParent, starGroup, newTag, listHeroIconInClassCard,
         imgStars)

  Ref<BaseCard> cardData;
  Tween starFadeTween;
};

}  // namespace Varnholt
