#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lets the sea and the like move on while the game is paused.
class SetUnscaledTimeInShader : public Component {
public:
  void OnFrame() override;

private:
  FIELDS(SetUnscaledTimeInShader)
};

}  // namespace Varnholt
