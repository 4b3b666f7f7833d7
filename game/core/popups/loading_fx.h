#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class AlphaGroup;
class Button;
class Graphic;
class Label;
}  // namespace Engine

namespace Varnholt {

/// Keeps the player from touching anything while the game waits for the backend.
class LoadingFX : public Singleton<LoadingFX> {
public:
  bool IsLoading() const;
  /// Without the spinner nobody sees it.
  void ToggleLoading(bool state, bool rotateLoadingEnable = true);
  /// Whoever has waited for some seconds is offered to call that off. Holds until the overlay goes.
  void OfferCancel(Cancellation cancellation);
  bool OffersCancel() const { return !offered.empty(); }
  /// Where no overlay is, as in the first scene, nothing happens.
  static void ToggleIfThere(bool state) {
    if (Exists()) Instance()->ToggleLoading(state);
  }
  /// Only developers get to see errors.
  void ToggleError(bool state, const std::string& msg);

  void OnWake() override;
  void OnLate() override;

private:
  Ref<Node> root, error, rotateLoading;
  Ref<Graphic> bg;
  Ref<Label> errorText;
  Ref<AlphaGroup> fade;
  Ref<Button> cancelButton;
  FIELDS(LoadingFX, root, error, rotateLoading, bg, errorText, fade, cancelButton)

  float waited = 0;  // seconds
  std::vector<Cancellation> offered;
  Color originColor, transparentColor{1, 1, 1, 0};
};

}  // namespace Varnholt
