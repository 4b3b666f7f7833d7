/*
 * Plays clips on numbered tracks and draws the pose they add up to inside the graphic's rectangle.
 * Drawing starts a stance at rest, lets each track add its present moment from the lowest up,
 * places the result on the canvas and paints it as stickers. After Clear the tracks stay at speed
 * 0, until Play or PutBack stops them and gives them their speed again.
 */
#include "engine/figures/flat_figure.h"

#include "engine/animation/clip_event.h"
#include "engine/figures/sticker.h"

namespace Engine {

constexpr float fromAbove = 18;  // degrees: heads look up a little

Playback& FlatFigure::Track(int number) {
  while (tracks.size() <= size_t(number)) {
    tracks.push_back(std::make_unique<Playback>(static_cast<ClipListener&>(*this)));
    tracks.back()->SetOn(IsActive());
    tracks.back()->SetRealTime(inRealTime);
    tracks.back()->SetSpeed(speed);
    tracks.back()->TellMoves(true);
  }
  return *tracks[size_t(number)];
}

float FlatFigure::Play(int track, const std::string& name, bool loop) {
  const Clip* found = model && model->clips ? model->clips->Find(name) : nullptr;
  if (!found) return 0;
  // Has to come before the new clip starts: after Clear it stops all tracks, and would stop this
  // one too.
  PutBack();
  Track(track).Play(*found);
  Track(track).SetLoops(loop);
  Redraw();
  return found->length;
}

void FlatFigure::PlayNothing(int track, float fade) {
  Track(track).Stop(fade);
  Redraw();
}

void FlatFigure::Clear() {
  for (auto& track : tracks) track->SetSpeed(0);
  isHeld = true;
}

void FlatFigure::PutBack() {
  if (!std::exchange(isHeld, false)) return;
  for (auto& track : tracks) track->Stop(), track->SetSpeed(speed);
  Redraw();
}

void FlatFigure::SetSpeed(float factor) {
  speed = factor;
  for (auto& track : tracks) track->SetSpeed(isHeld ? 0 : speed);
}

void FlatFigure::SetModel(const Ref<FigureModel>& other) {
  tracks.clear();
  model = other;
  Play(0, clip, true);
  Redraw();
}

void FlatFigure::OnClipEvent(const std::string& operation) { TellClipEvent(*node, operation); }

void FlatFigure::OnEnable() {
  Graphic::OnEnable();
  if (tracks.empty()) Play(0, clip, true);
  for (auto& track : tracks) track->SetOn(true);
}

void FlatFigure::OnDisable() {
  Graphic::OnDisable();
  for (auto& track : tracks) track->SetOn(false);
}

void FlatFigure::Draw(DrawList& list) {
  if (!model) return;
  Rect box = Box();
  // A box 200 high and a model whose top is at 2 give 100 canvas units for each unit of the model.
  float size = box.size.y / std::max(model->Size().max.y, 0.01f);
  Vec2 ground(box.Center().x, box.min.y);
  static Stance stance;
  stance.Begin(*model);
  for (auto& track : tracks) stance.Add(track->Now());
  // The viewer looks along z, so the half turn brings the front towards them; the tilt is applied
  // after it.
  stance.Settle(
      {Vec3(ground, 0), TurnAbout(right, -fromAbove) * TurnAbout(up, 180 + facing), Vec3(size * model->scale)});
  DrawStickers(*model, stance, {.outline = outline, .tint = GetPaint().top}, list);
}

}  // namespace Engine
