#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Bar;
class Label;
}  // namespace Engine

namespace Varnholt {

/// The bar of the loading screens, which runs after what is really done.
class LoadingBar : public Component {
public:
  using Action = std::function<void()>;

  void SetStatus(const std::string& status);
  /// Stops there.
  void SetPercent(const std::string& status, float percent);
  // From 0 to 1. `onComplete` is called when the bar arrives; without one, nobody is.
  void RunToPercent(const std::string& status, float percent, Action onComplete);
  void RunToPercent(const std::string& status, float percent) { RunToPercent(status, percent, nullptr); }
  void RunToPercent(float percent) { RunToPercent(percent, nullptr); }
  void RunToPercent(float percent, float newSpeed);
  void RunToPercent(float percent, Action onComplete);
  void SetCurrentPercent(float percent);
  /// Whether one is on its way to where something begins: until then the player knows enough.
  static bool IsArriving();

  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override { lastOnWay = -1; }

private:
  Ref<Node> star;
  Ref<Bar> loadingSlider;
  Ref<Label> labelPercent, labelStatus;
  float speed = 3;  // part of the way that is left, each second
  float targetPercent = 0;
  bool run = false;
  FIELDS(LoadingBar, star, loadingSlider, labelPercent, labelStatus, speed, targetPercent, run)

  Action onComplete;
  static inline int lastOnWay = -1;  // the frame in which any of them was
};

}  // namespace Varnholt
