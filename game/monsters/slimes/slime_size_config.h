#pragma once
#include "engine/assets/asset.h"
#include "engine/base/map.h"
#include "game/core/names.h"

namespace Varnholt {

/// A split gives slimes of the next one.
ENUM(SlimeSize, KING, ELITE, NORM, MINI)

struct SlimeSizeParam {
  float scale = 1;
  float stasBuffParam = 1;  // factor on damage and health
  float scaleAttackRange = 1;
  FIELDS(SlimeSizeParam, scale, stasBuffParam, scaleAttackRange)
};

using DictionaryOfSlimeSizeConfig = Map<SlimeSize, SlimeSizeParam>;

/// What each size makes of a slime.
class SlimeSizeConfig : public Asset {
public:
  float GetScale(SlimeSize size) const { return Of(size).scale; }
  float GetStasBuffParam(SlimeSize size) const { return Of(size).stasBuffParam; }
  float GetScaleAttackRange(SlimeSize size) const { return Of(size).scaleAttackRange; }

private:
  SlimeSizeParam Of(SlimeSize size) const;

  DictionaryOfSlimeSizeConfig sizeInfo;
  FIELDS(SlimeSizeConfig, sizeInfo)
};

}  // namespace Varnholt
