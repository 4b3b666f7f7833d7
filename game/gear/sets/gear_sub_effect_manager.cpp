/*
 * Turns a shared effect definition into a hero's own running copy, and keeps all copies so that
 * they can be found by slug.
 */
#include "game/gear/sets/gear_sub_effect_manager.h"

#include "game/combat/projectiles/evil_spirits_attack.h"
#include "game/combat/projectiles/ice_meteor_controller.h"
#include "game/combat/projectiles/stone_shards_attack.h"
#include "game/gear/sets/gear_sub_effect.h"
#include "game/gear/sets/lightning_line.h"
#include "game/gear/sets/tornado.h"
#include "game/gear/sets/tsunami.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

GearSubEffect* GearSubEffectManager::AddEffect(std::string_view id, BaseHeroController* owner, float remoteValue) {
  const GearSubEffect* definition = gearSubEffectDatabase ? gearSubEffectDatabase->GetEffect(id) : nullptr;
  if (!definition) return nullptr;
  // A copy, because owner, timers and flags belong to one hero, while the definition is shared.
  GearSubEffect* effect = Clone(*definition);
  liveEffects.push_back(effect);
  // Before Activate, which needs the manager that this sets.
  effect->Setup(*this, remoteValue);
  effect->SetHeroOwner(*owner);
  // For a fallen hero the effect waits; the revival listener from SetHeroOwner activates it.
  if (!owner->IsDead()) effect->Activate();
  return effect;
}

std::vector<GearSubEffect*> GearSubEffectManager::CopiesOf(std::string_view slug) const {
  std::vector<GearSubEffect*> copies;
  for (const Ref<GearSubEffect>& effect : liveEffects)
    if (effect->slug == slug) copies.push_back(effect.Get());
  return copies;
}

}  // namespace Varnholt
