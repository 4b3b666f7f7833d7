#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// The team on pedestals in the shop, where one after the other shows what they can.
class HeroShopAnimController : public Component {
public:
  /// Brings the team; each appears when its look has loaded.
  void Init();
  void AddOutlineRenderers();
  void PlayAnim();
  void DestroyHero(int slotIndex);

private:
  FIELDS(HeroShopAnimController)
};

}  // namespace Varnholt
