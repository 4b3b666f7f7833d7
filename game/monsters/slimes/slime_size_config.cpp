/*
 * Finds the factors of one slime size for the getters in the header.
 */
#include "game/monsters/slimes/slime_size_config.h"

#include "engine/base/log.h"

namespace Varnholt {

SlimeSizeParam SlimeSizeConfig::Of(SlimeSize size) const {
  if (const SlimeSizeParam* row = sizeInfo.Find(size)) return *row;
  LogError(key + " lacks the size " + EnumToText(TypeOf<SlimeSize>(), int(size)));
  // A missing row gives factors of 1, which change nothing.
  return {};
}

}  // namespace Varnholt
