#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

struct HeroData;

/// Asks before a limit break: the highest level before and after, and what it brings.
class PopupHeroLimitBreak : public Component {
public:
  void Show(const HeroData& hero, int oldLevelLimit, int newLevelLimit, Callback<> onConfirm,
            Callback<> onDecline = nullptr);

private:
  FIELDS(PopupHeroLimitBreak)
};

}  // namespace Varnholt
