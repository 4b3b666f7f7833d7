#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

GearSubEffect* GearSubEffectDatabase::GetEffect(std::string_view id) const {
  for (const Ref<GearSubEffect>& effect : subEffects)
    if (effect->id == id || effect->slug == id) return effect.Get();
  return nullptr;
}

}  // namespace Varnholt
