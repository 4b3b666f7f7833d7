#pragma once

namespace Varnholt {

class BaseMonster;

/// Hurts every hero who stands so near to a bomber.
void BlastAround(BaseMonster& bomber, float range);

}  // namespace Varnholt
