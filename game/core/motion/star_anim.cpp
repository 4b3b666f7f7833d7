/*
 * Starts a scale tween whenever it is enabled; disabling stops it.
 */
#include "game/core/motion/star_anim.h"

namespace Varnholt {

void StarAnim::OnEnable() { breathing = Tween::Scale(node, 1, 1).With(Ease::InOutBack).BackAndForth(); }

}  // namespace Varnholt
