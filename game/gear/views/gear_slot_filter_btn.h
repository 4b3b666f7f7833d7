#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Varnholt {

/// Leaves only gear of one slot in a list, or all of it.
class GearSlotFilterBtn : public Component {
public:
  GearType slot = GearType::All;

  void SetCallback(GearType activeSlot, Callback<GearType> callback);
  void OnUpdateSlot(GearType activeSlot);
  void OnStart() override;

private:
  Ref<Node> onStatus, offStatus;
  FIELDS(GearSlotFilterBtn, slot, onStatus, offStatus)

  Callback<GearType> onFilterUpdateCb;
};

}  // namespace Varnholt
