#pragma once
#include "game/core/popups/base_popup.h"

namespace Varnholt {

class HeroStatLines;

/// All the numbers of a hero, with what he wears.
class PopupHeroStats : public BasePopup {
public:
  void Show(int heroId);

private:
  Ref<HeroStatLines> lines;
  FIELDS(PopupHeroStats, lines)
};

}  // namespace Varnholt
