/*
 * Draws the Particles of its object on a canvas, with metres scaled to canvas units, and asks for
 * a redraw each frame while they play.
 */
#include "engine/particles/particle_view.h"

namespace Engine {

void ParticleView::SetScale(float unitsPerMetre) {
  scale = unitsPerMetre;
  Redraw();
}

void ParticleView::Clear() {
  if (auto* effect = Get<Particles>()) effect->Clear();
  Redraw();
}

void ParticleView::OnWake() {
  if (auto* effect = Get<Particles>()) effect->SetOnCanvas();
}

void ParticleView::OnLate() {
  auto* effect = Get<Particles>();
  bool isEmpty = !effect || !effect->IsPlaying();
  // Once more after the last particle is gone, or its picture would stay on the canvas.
  if (!isEmpty || !wasEmpty) Redraw();
  wasEmpty = isEmpty;
}

void ParticleView::Draw(DrawList& list) {
  auto* effect = Get<Particles>();
  if (!effect) return;
  const Mat4 before = list.place;
  list.place = glm::scale(before, Vec3(scale));
  effect->Show(list, GetPaint().top);
  list.place = before;
}

}  // namespace Engine
