/*
 * Drives the dilation of the label's own look. FadeIn and FadeOut each start a routine that moves
 * it frame by frame, between -1 for nothing and the 0 that OnWake sets.
 */
#include "game/core/look/text_mesh_appear_effect.h"

#include "engine/time/clock.h"
#include "engine/ui/label.h"

namespace Varnholt {

void TextMeshAppearEffect::OnWake() {
  label = Get<Label>();
  SetDilation(0);
}

void TextMeshAppearEffect::FadeIn() { StartRoutine(Grow()); }
void TextMeshAppearEffect::FadeOut() { StartRoutine(ThinOut()); }

Routine TextMeshAppearEffect::Grow() {
  // At 0.05 a frame, the way from -1 to 0 takes about 20 frames.
  for (float dilation = -1; dilation < 0; co_await NextFrame()) SetDilation(dilation += fadeSpeed * Time::Scale());
}

Routine TextMeshAppearEffect::ThinOut() {
  for (float dilation = 0; dilation > -1; co_await NextFrame()) SetDilation(dilation -= fadeSpeed * Time::Scale());
}

void TextMeshAppearEffect::SetDilation(float value) { label->OwnLook().dilation = value; }

}  // namespace Varnholt
