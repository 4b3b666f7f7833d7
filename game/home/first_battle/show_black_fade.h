#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Engine {
class AlphaGroup;
}

namespace Varnholt {

/// A black curtain within a battle, in the player's time.
class ShowBlackFade : public Component {
public:
  /// Closes it.
  void FadeIn(Callback<> onComplete);
  /// Opens it.
  void FadeOut(Callback<> onFade);

private:
  Ref<AlphaGroup> cv;
  float fadeDuration = 0.5f;  // seconds
  FIELDS(ShowBlackFade, cv, fadeDuration)

  Tween fading;
};

}  // namespace Varnholt
