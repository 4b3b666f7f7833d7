#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Offers a fallen squad to get up again. The game stands while it counts down; without an answer the battle is lost.
class PopupRevive : public Component {
public:
  void Revive();
  void OnClose();

  /// Of their health that heroes get back: `shares` lists it for one hero, for two, and so on.
  static float HealthShare(std::string_view shares, int numHeroes);

  void OnEnable() override;
  void OnDisable() override;

private:
  Routine IECountdown();

  Ref<Label> txtCountdown;
  FIELDS(PopupRevive, txtCountdown)
  METHODS(PopupRevive, Revive, OnClose)
};

}  // namespace Varnholt
