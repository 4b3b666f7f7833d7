#pragma once
#include "engine/graphics/renderer.h"
#include "game/core/names.h"

namespace Varnholt {

/// The bar above whoever can be hurt; a paler part follows slowly what was lost.
class HealthUI : public Component {
public:
  /// A full bar.
  void Init(float maxHealth);
  /// Nothing while the bar is hidden.
  void UpdateHealth(float newHealth);
  /// The paler part still moves.
  bool IsAnimating() const { return isAnimating; }

  void OnEnable() override { SetWhiteAmount(newWhiteProgress); }
  void OnDisable() override { isAnimating = false; }

  Ref<Renderer> healthSlider;

private:
  void SetWhiteAmount(float progress);
  void Show(Parameter name, float progress);
  Routine IEAnimateProgress();

  float whiteAnimSpeed = 4;      // part of the gap that closes in a second
  float thresholdValue = 0.01f;  // a gap that is not worth a further step
  FIELDS(HealthUI, healthSlider, whiteAnimSpeed, thresholdValue)

  float max = 1;
  float currentWhiteProgress = 1, newWhiteProgress = 1;
  bool isAnimating = false;
  ParameterValues shown;
};

}  // namespace Varnholt
