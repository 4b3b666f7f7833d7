#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class FitSize;
class Label;
}  // namespace Engine

namespace Varnholt {

/// Keeps a label as wide as its text.
class PreferMinSize : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;

private:
  void Fit();

  Ref<Label> richLabel;
  Ref<FitSize> csf;
  FIELDS(PreferMinSize)
};

}  // namespace Varnholt
