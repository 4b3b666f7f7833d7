#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/profile/battle_records.h"

namespace Engine {
class Bar;
class ImageView;
class Label;

}  // namespace Engine

namespace Varnholt {

/// How a hero came out of a raid.
class ItemUIHeroDefenseBattleLog : public Component {
public:
  /// The picture comes later.
  Task<> Show(BattleHeroResultDto dto);

private:
  Ref<ImageView> heroAvatar;
  Ref<Node> deathSection, liveSection;
  Ref<Bar> labelHp;
  Ref<Label> labelLevel;
  FIELDS(ItemUIHeroDefenseBattleLog, heroAvatar, deathSection, liveSection, labelHp, labelLevel)
};

}  // namespace Varnholt
