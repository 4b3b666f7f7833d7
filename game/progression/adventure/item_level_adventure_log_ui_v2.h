#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/progression/adventure/adventure_log_data.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class UIAdventureLogManagerV2;

/// A level of the adventure log as a card.
class ItemLevelAdventureLogUIV2 : public Component {
public:
  void SetData(UIAdventureLogManagerV2& screen, const AdventureLogLevelData& data);
  void UpdateScale();
  const AdventureLogLevelData& Data() const { return cacheData; }
  /// From the left, as the screen counts.
  float Place() const;

  void OnFrame() override { UpdateScale(); }

private:
  Ref<Node> content;
  Ref<Label> txtMedal;
  FIELDS(ItemLevelAdventureLogUIV2, content, txtMedal)

  Ref<UIAdventureLogManagerV2> manager;
  AdventureLogLevelData cacheData;
};

}  // namespace Varnholt
