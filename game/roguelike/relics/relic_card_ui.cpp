/*
 * Paints one relic card from its data and switches between front and back. SetData fills the front
 * and turns it up, while Turn fakes a flip by narrowing the node and swapping sides.
 */
#include "game/roguelike/relics/relic_card_ui.h"

#include "engine/tweens/tween.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/texts/localization_manager.h"
#include "game/roguelike/relics/base_relic_card.h"
#include "game/roguelike/relics/relic_card_star_group.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

void RelicCardUI::SetData(const RelicUnlockedData& data, bool isPreviousLevel) {
  const BaseRelicCard& card = *RelicDatabase::Instance()->GetCardConfig(data.id);
  // The bool counts as 0 or 1, so level 3 shows as 2, with one star less.
  const int level = data.level - isPreviousLevel;
  frame->SetLook(frames.Get(card.rarity));
  frontImg->SetSprite(card.cardIconSprite);
  txtCardTitle->SetText(card.Title());
  txtLevel->SetText(Localized("RELIC_LEVEL", {level}));
  starGroup->SetStars(level);
  ShowFront(true);
}

void RelicCardUI::ShowFront(bool isFront) {
  front->SetActive(isFront);
  back->SetActive(!isFront);
}

// At 60 degrees the cosine is 0.5, so the front shows at half width; at 120 it is -0.5 and the
// back shows at half width.
void RelicCardUI::Turn(float degrees, float size) {
  const float facing = std::cos(degrees * toRadians);
  node->SetLocalScale({size * std::abs(facing), size, 1});
  ShowFront(facing >= 0);
}

void RelicCardUI::AnimateCardShine() {
  frontImg->SetMaterial(shineMaterial);
  Tween::Value(this, startValue, startValue + 1, duration,
               [this](float part) { shineMaterial->SetFloat("_AnimationPercent", part); })
      .InRealTime()
      .OnEnd([this] { frontImg->SetMaterial(nullptr); });
}

}  // namespace Varnholt
