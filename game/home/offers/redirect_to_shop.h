#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Whose counter the shortcut belongs to.
ENUM(TypePos, coin, gem, wood, soul, Ticket)

/// A counter's way to more: the shop, where it sells resources.
class RedirectToShop : public Component {
public:
  void OnStart() override;

private:
  void Redirect();

  TypePos typePos{};
  FIELDS(RedirectToShop, typePos)
};

}  // namespace Varnholt
