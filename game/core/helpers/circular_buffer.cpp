/*
 * Instantiates the template for `int`, so its members are compiled here.
 */
#include "game/core/helpers/circular_buffer.h"

namespace Varnholt {

template struct CircularBuffer<int>;

}  // namespace Varnholt
