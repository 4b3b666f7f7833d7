#include "game/gear/sets/gear_sub_effect_manager.h"

#include "game/gear/sets/gear_sub_effect.h"
#include "game/gear/sets/lightning_line.h"

namespace Varnholt {

GearSubEffect* GearSubEffectManager::AddEffect(std::string_view id, BaseHeroController* owner, float) {
  GearSubEffect* definition = gearSubEffectDatabase ? gearSubEffectDatabase->GetEffect(id) : nullptr;
  if (!definition) return nullptr;
  GearSubEffect* effect = Clone(*definition);
  liveEffects.push_back(effect);
  effect->Activate(owner);
  return effect;
}

}  // namespace Varnholt
