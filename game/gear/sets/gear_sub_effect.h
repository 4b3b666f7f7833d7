#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;

/// What four pieces of one set of gear do in a battle.
class GearSubEffect : public Asset {
public:
  std::string id, slug;

  virtual void Activate(BaseHeroController* /*owner*/) {}

private:
  FIELDS(GearSubEffect, id, slug)
};

class GearSubEffectDatabase : public Asset {
public:
  std::vector<Ref<GearSubEffect>> subEffects;

  /// By id or slug; none when there is none.
  GearSubEffect* GetEffect(std::string_view id) const;

private:
  FIELDS(GearSubEffectDatabase, subEffects)
};

}  // namespace Varnholt
