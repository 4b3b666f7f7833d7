/*
 * Covers the screen while something loads. ToggleLoading switches the overlay, and OnLate measures
 * the wait and derives from it the opacity and whether the cancel button shows. That button
 * triggers all the cancellations gathered by OfferCancel.
 */
#include "game/core/popups/loading_fx.h"

#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/scenes/loading_bar.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/saves/core_data.h"

namespace Varnholt {

constexpr float unseenTime = 0.25f, fadeTime = 0.15f;  // seconds: a short wait doesn't make the screen flicker
constexpr float patience = 2;

static std::string Spelled(bool state) { return state ? "True" : "False"; }

void LoadingFX::OnWake() {
  Singleton::OnWake();
  originColor = bg->GetColor();
  if (!cancelButton) return;
  // The list stays filled after a tap; switching the overlay off empties it.
  cancelButton->clicked.Add(this, [this] {
    for (Cancellation& one : offered) one.Cancel();
  });
}

static bool IsCurtainClosing() { return TransitionFX::Exists() && TransitionFX::Instance()->isClosing; }

/// The curtain says enough by itself, and so does a bar.
void LoadingFX::OnLate() {
  // Only an unbroken wait counts: it falls back to 0 when the overlay goes or a bar arrives.
  waited = IsLoading() && !LoadingBar::IsArriving() ? waited + Time::FrameUnscaled() : 0;
  // Once cancelling is on offer, the overlay shows even while the curtain closes.
  const bool canCancel = waited > patience && !offered.empty(), isSeen = canCancel || !IsCurtainClosing();
  // At 0.325 seconds the alpha is 0.075 / 0.15 = 0.5, and from 0.4 on it is full.
  if (fade && IsLoading()) fade->SetAlpha(isSeen ? std::clamp((waited - unseenTime) / fadeTime, 0.0f, 1.0f) : 0);
  if (cancelButton) cancelButton->node->SetActive(canCancel);
}

bool LoadingFX::IsLoading() const { return root->IsActive(); }

void LoadingFX::ToggleLoading(bool state, bool rotateLoadingEnable) {
  Log("Toggle loading " + Spelled(state));
  root->SetActive(state);
  bg->SetColor(rotateLoadingEnable ? originColor : transparentColor);
  rotateLoading->SetActive(rotateLoadingEnable);
  if (!state) offered.clear();
}

void LoadingFX::OfferCancel(Cancellation cancellation) { offered.push_back(cancellation); }

void LoadingFX::ToggleError(bool state, const std::string& msg) {
  Log("Toggle Error: " + Spelled(state) + "\n" + msg);
  bool isDebug = CoreData::Exists() && CoreData::Instance()->globalData.isDebug;
  error->SetActive(isDebug && state);
  errorText->SetText(isDebug ? msg : "");
}

}  // namespace Varnholt
