#include "game/home/ftue_unlock_hero.h"

namespace Varnholt {

void FtueUnlockHero::CheckToShowBattleTut() {
  if (instance && !std::exchange(instance->hasShowed, true)) instance->onShowBattleTut();
}

}  // namespace Varnholt
