#include "game/battle/hud/boss_health_ui_shake.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/rectangle.h"

namespace Varnholt {

void BossHealthUIShake::OnWake() { originalPos = AreaOf(*node).AnchoredPosition(); }

void BossHealthUIShake::Shake() {
  if (!node->IsActive()) return;
  currentShake.Stop();
  AreaOf(*node).SetAnchoredPosition(originalPos);  // around which it shakes, and where that ends
  currentShake = Tween::Shake(&AreaOf(*node), Vec2(strength), duration, {.vibrato = vibrato});
}

}  // namespace Varnholt
