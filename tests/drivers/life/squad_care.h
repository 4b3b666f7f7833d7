#pragma once

class Testbed;

namespace Varnholt {

/// From the home screen: whatever makes the team stronger and can be paid, with an equal part for each hero.
void CareForSquad(Testbed& game);

}  // namespace Varnholt
