#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Asks before gear is taken from the hero who wears it.
class PopupGearChange : public Component {
public:
  void Load(const std::string& actionMsg, int ownerId, Callback<> onConfirm);

private:
  FIELDS(PopupGearChange)
};

}  // namespace Varnholt
