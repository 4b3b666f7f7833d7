#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class CharacterGroupController;

/// An arrow a little ahead of the squad, which shows where it is being steered.
class DirectionIndicatorUI : public Component {
public:
  void OnFrame() override;

private:
  void Follow(const CharacterGroupController& squad, bool wasShown);

  float moveSpeed = 12;  // share of the way, for each second
  Ref<Node> visual;
  float singlePlayerOffset = 3.5f, multiPlayerOffset = 5;  // ahead of a lone hero, and of several
  FIELDS(DirectionIndicatorUI, moveSpeed, visual, singlePlayerOffset, multiPlayerOffset)
};

}  // namespace Varnholt
