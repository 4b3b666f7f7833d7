/*
 * Turns its node about y, scaled by the frame's length.
 */
#include "game/devtools/overlays/model_preview.h"

#include "engine/time/clock.h"

namespace Varnholt {

void ModelPreview::RotateModel() { node->Turn({0, rotateSpeed * Time::Frame(), 0}); }

}  // namespace Varnholt
