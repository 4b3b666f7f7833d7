#pragma once
#include "engine/scenes/labels.h"
#include "game/core/helpers/random_helper.h"

namespace Varnholt::TallowendUtils {

/// Active ones only.
void DestroyAllObjectsWithTag(Tag tag);
/// The game's own page in the store of this device.
void GoToAppStore();

/// Shuffles in place, and gives back the same list.
template <class T>
std::vector<T>& SuffleList(std::vector<T>& list) {
  RandomSource random;
  RandomHelper::Shuffle(list, random);
  return list;
}

}  // namespace Varnholt::TallowendUtils
