#pragma once
#include "game/core/random_helper.h"

namespace Varnholt::TallowendUtils {

/// Shuffles in place, and gives back the same list.
template <class T>
std::vector<T>& SuffleList(std::vector<T>& list) {
  RandomSource random;
  RandomHelper::Shuffle(list, random);
  return list;
}

}  // namespace Varnholt::TallowendUtils
