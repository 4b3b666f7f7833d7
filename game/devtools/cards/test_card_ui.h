#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class BaseCard;

/// A card in words; a tap gives it to the squad.
class TestCardUI : public Component {
public:
  void SetData(const Ref<BaseCard>& shown);
  void ApplyCardOnHero();

  void OnWake() override;

private:
  Ref<Label> txtCardType, txtCardName, txtCardDescription;
  FIELDS(TestCardUI, txtCardType, txtCardName, txtCardDescription)

  Ref<BaseCard> card;
  Ref<Button> button;
};

}  // namespace Varnholt
