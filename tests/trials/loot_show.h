#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class RelicCardUI;

/// For developers: all that can lie on the ground, and every relic's card; a tap lets it act.
class LootShow : public Component {
public:
  void OnStart() override;

private:
  void DropOrbs();
  void DropChestsAndItems();
  void ListRelics();

  Ref<Node> relics;  // where the cards lie
  Ref<Node> cell;    // a button around a card
  FIELDS(LootShow, relics, cell)
};

}  // namespace Varnholt
