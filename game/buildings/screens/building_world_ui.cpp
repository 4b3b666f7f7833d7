/*
 * Drives a building's health bar by giving its renderer the share of health left: 30 of 120 makes
 * 0.25.
 */
#include "game/buildings/screens/building_world_ui.h"

namespace Varnholt {

void BuildingWorldUI::Init(float maxHealth) {
  // Set first, because UpdateHealth divides by it.
  _maxHealth = maxHealth;
  UpdateHealth(maxHealth);
}

void BuildingWorldUI::UpdateHealth(float health) {
  static const Parameter progress("_Progress");
  _currentHealth = health;
  ParameterValues values;
  values.SetFloat(progress, health / _maxHealth);
  healthSlider->SetValues(values);
}

}  // namespace Varnholt
