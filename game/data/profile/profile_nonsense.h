#pragma once

namespace Varnholt {

struct VnUserProfile;

/// For a copy that comes from outside. A level, rank or place that no play can reach counts as missing: the rules can
/// reckon with what is left, and another copy that knows better wins the merge.
void ForgetNonsense(VnUserProfile& profile);

}  // namespace Varnholt
