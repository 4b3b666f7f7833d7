#pragma once

class Testbed;

namespace Varnholt {

/// From the home screen: free gear goes into what the heroes wear, as the marks of the list propose, and what is left
/// merges by itself.
void VisitSmith(Testbed& game);

}  // namespace Varnholt
