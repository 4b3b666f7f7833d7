#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class RelicCardUI;
struct RelicUnlockedData;

/// One of the player's relics full size, and what it gives at its level.
class CardDetailPanel : public Component {
public:
  void SHowCardDetails(const RelicUnlockedData& data);

  void OnStart() override;

private:
  Ref<RelicCardUI> cardUI;
  Ref<Label> txtCardDescription;
  Ref<Button> btnClose;
  FIELDS(CardDetailPanel, cardUI, txtCardDescription, btnClose)
};

}  // namespace Varnholt
