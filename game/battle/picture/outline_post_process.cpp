/*
 * Writes thickness and blur into the material copy each frame, so changed values show at once.
 */
#include "game/battle/picture/outline_post_process.h"

namespace Varnholt {

void OutlinePostProcess::OnFrame() {
  static const Parameter width("_OutlineThickness"), blur("_OutlineBlurSize");
  if (!matInstance) return;
  matInstance->SetFloat(width, thickness);
  matInstance->SetFloat(blur, blurSize);
}

}  // namespace Varnholt
