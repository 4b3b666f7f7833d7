/*
 * Checks when the loading overlay may darken the screen. The curtain and a running loading bar
 * each keep its veil at 0, although the overlay counts as loading all the while.
 */
#include "game/core/popups/loading_fx.h"

#include "engine/ui/graphic.h"
#include "game/core/scenes/loading_bar.h"
#include "game/core/scenes/transition_fx.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(
    TestInterface,
    "the curtain says enough: no veil darkens it, unless the wait can be called off; nor a bar on its way") {
  Copy(GetAsset<Node>("core/curtain"));
  LoadingFX& overlay = *Copy(GetAsset<Node>("core/loading_overlay"))->Get<LoadingFX>();
  const auto seen = [&] { return overlay.node->GetInChildren<AlphaGroup>(true)->Alpha(); };

  TransitionFX::Instance()->StartFade();
  overlay.ToggleLoading(true);
  Pass(3);
  CHECK(overlay.IsLoading());
  CHECK(seen() == 0);
  // An offer to cancel has to be seen, so it brings up the veil in spite of the curtain.
  overlay.OfferCancel({});
  Pass(0.1f);
  CHECK(seen() == 1);

  overlay.ToggleLoading(false);
  TransitionFX::Instance()->EndFade();
  Pass(1);
  overlay.ToggleLoading(true);
  Pass(0.5f);
  CHECK(seen() == 1);

  overlay.ToggleLoading(false);
  bool isFull = false;
  Copy(GetAsset<Node>("startup/loading_bar"), canvas)->Get<LoadingBar>()->RunToPercent(1, [&] { isFull = true; });
  overlay.ToggleLoading(true);
  Pass(0.5f);
  CHECK(!isFull);
  CHECK(seen() == 0);
  // Once the bar is full, nothing else shows the wait, and the overlay that is still loading must
  // appear without another call.
  Pass(3);
  CHECK(isFull);
  CHECK(seen() == 1);
}
