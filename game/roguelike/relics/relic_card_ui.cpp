#include "game/roguelike/relics/relic_card_ui.h"

#include "engine/tweens/tween.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/roguelike/relics/base_relic_card.h"

namespace Varnholt {

void RelicCardUI::SetData(const BaseRelicCard& card, int level) {
  frame->SetLook(frames.Get(card.rarity));
  frontImg->SetSprite(card.cardIconSprite);
  txtCardTitle->SetText(card.Title());
  for (Node* star : starGroup->Children()) star->SetActive(level-- > 0);
  ShowFront(true);
}

void RelicCardUI::ShowFront(bool isFront) {
  front->SetActive(isFront);
  back->SetActive(!isFront);
}

void RelicCardUI::AnimateCardShine() {
  frontImg->SetMaterial(shineMaterial);
  Tween::Value(this, startValue, startValue + 1, duration,
               [this](float part) { shineMaterial->SetFloat("_AnimationPercent", part); })
      .InRealTime()
      .OnEnd([this] { frontImg->SetMaterial(nullptr); });
}

}  // namespace Varnholt
