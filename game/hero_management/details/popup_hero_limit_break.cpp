#include "game/hero_management/details/popup_hero_limit_break.h"

namespace Varnholt {

void PopupHeroLimitBreak::Show(const HeroData& /*hero*/, int /*oldLevelLimit*/, int /*newLevelLimit*/,
                               Callback<> /*onConfirm*/, Callback<> /*onDecline*/) {}

}  // namespace Varnholt
