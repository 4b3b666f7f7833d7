#pragma once
#include "engine/graphics/renderer.h"
#include "game/core/names.h"

namespace Varnholt {

/// A bar over a building for whoever tells it what to show.
class BuildingWorldUI : public Component {
public:
  void Init(float maxHealth);
  void UpdateHealth(float health);
  /// Whether no more than that part is left.
  bool CheckValueHp(float part) const { return part >= _currentHealth / _maxHealth; }

private:
  Ref<MeshRenderer> healthSlider;
  FIELDS(BuildingWorldUI, healthSlider)

  float _maxHealth = 1, _currentHealth = 1;
};

}  // namespace Varnholt
