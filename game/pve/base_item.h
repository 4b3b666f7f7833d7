#pragma once
#include "engine/events/event.h"
#include "game/core/names.h"

namespace Varnholt {

/// A component that lies on a map until the squad picks it up.
class BaseItem {
public:
  virtual ~BaseItem() = default;

  /// Once. Being hidden for any other reason doesn't count.
  Event<BaseItem&> onCollected;

protected:
  void TellCollected() {
    onCollected(*this);
    onCollected.RemoveAll();
  }
};

}  // namespace Varnholt
