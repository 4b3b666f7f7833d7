#pragma once
#include "engine/scenes/component.h"
#include "engine/ui/pointer.h"
#include "game/core/names.h"

namespace Varnholt {

/// Whoever stands on its object shows off when a finger touches them.
class HeroGreeting : public Component, public Pressable {
public:
  void OnClick(const Pointer&) override;

private:
  std::vector<std::string> gestures{"IdleShop", "Rage"};  // triggers of the hero's animator, one after the other
  FIELDS(HeroGreeting, gestures)

  size_t next = 0;
};

}  // namespace Varnholt
