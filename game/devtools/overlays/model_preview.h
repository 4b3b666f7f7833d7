#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A turntable.
class ModelPreview : public Component {
public:
  void RotateModel();

  void OnFrame() override { RotateModel(); }

private:
  float rotateSpeed = 0;  // degrees a second
  FIELDS(ModelPreview, rotateSpeed)
};

}  // namespace Varnholt
