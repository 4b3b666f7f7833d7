/*
 * Active figures enter one crowd when enabled and leave it when disabled. As parts are collected,
 * the crowd goes through them, skips those out of sight, poses each remaining one from the current
 * moment of its clip, and adds the parts of its model with the figure's own tint and effects. The
 * model is shared and stays unchanged here; what differs from figure to figure is in the figure.
 */
#include "engine/figures/figure.h"

#include "engine/animation/clip_event.h"
#include "engine/graphics/picture.h"
#include "engine/time/clock.h"

namespace Engine {

constexpr float clipFade = 0.1f;      // seconds from one clip to the next
constexpr float reachOfClips = 0.4f;  // how far limbs swing out of the resting body, as a part of its size

// ---- what it plays

void Figure::SetModel(const Ref<FigureModel>& other) {
  // A copy, because the name belongs to a clip of the old model, which may go with it. The new
  // model is asked for the clip by name and plays it from its start, or stays at rest without it.
  std::string current = CurrentClip();
  playback.Stop();
  model = other;
  // They belong to the joints of the old model.
  looseEnds = LooseEnds();
  if (model && !current.empty()) Play(current);
}

float Figure::PlayFrom(const std::string& name, float progress) {
  const Clip* found = model ? FindClip(name) : nullptr;
  // An unknown name leaves the clip that is playing as it is.
  if (!found) return 0;
  // Fades only from something that was on show. A progress of 0.25 in a clip of 2 seconds begins
  // at 0.5.
  playback.Play(*found, isReady && node->IsActive() ? clipFade : 0, progress * found->length);
  return found->length;
}

void Figure::Stop() { playback.Stop(); }

// A pause is a speed of 0 in the playback, while `speed` keeps the wanted one for Resume. SetSpeed
// comes through here too, so a new speed during a pause waits for its end.
void Figure::SetPaused(bool on) {
  isPaused = on;
  playback.SetSpeed(on ? 0 : speed);
}

void Figure::SetSpeed(float factor) {
  speed = factor;
  SetPaused(isPaused);
}

// With a leader, this is the leader's clip. The static empty text lets a reference be returned
// when there is none.
const std::string& Figure::CurrentClip() const {
  static const std::string none;
  const Clip* current = Now().clip;
  return current ? current->name : none;
}

const Clip* Figure::FindClip(std::string_view name) const {
  return model && model->clips ? model->clips->Find(name) : nullptr;
}

float Figure::ClipLength(std::string_view name) const {
  const Clip* found = FindClip(name);
  return found ? found->length : 0;
}

void Figure::OnClipEvent(const std::string& operation) { TellClipEvent(*node, operation); }

// ---- all that are active

/// Draws every active figure that somebody can see.
class FigureCrowd {
public:
  void Add(Figure& figure) {
    figure.placeInCrowd = int(figures.size());
    figures.push_back(&figure);
  }
  // The last figure takes the free place, so removing costs the same in any crowd but changes the
  // order: of five, removing number 1 puts number 4 there. The figure must be in the crowd, as its
  // place is used unchecked.
  void Remove(Figure& figure) {
    figures.back()->placeInCrowd = figure.placeInCrowd;
    figures[size_t(figure.placeInCrowd)] = figures.back();
    figures.pop_back();
  }
  void Collect(Parts& parts) {
    for (Figure* figure : figures)
      if (figure->model && figure->opacity > 0) Show(*figure, parts);
  }

private:
  void Show(Figure& figure, Parts& parts);

  std::vector<Figure*> figures;
  // Used for one figure after the other, to keep its memory; its joints are valid only until the
  // next Begin.
  Stance stance;
};

static FigureCrowd crowd;
void Figure::ShowAll(Parts& parts) { crowd.Collect(parts); }
static const AtCollect figuresShow([](Parts& parts) { Figure::ShowAll(parts); });

/// With room for limbs that swing.
static Bounds Widened(const Bounds& bounds) {
  // The bounds are those of the resting body, and a raised arm must not vanish at the edge of the
  // view. A body 2 high gets 0.8 more above and below.
  Vec3 room = bounds.Size() * reachOfClips;
  return {bounds.min - room, bounds.max + room};
}

static uint8_t Byte(float share) { return uint8_t(std::clamp(share, 0.0f, 1.0f) * 255); }

// Multiplies the three lower bytes, so 200 by 0.5 becomes 100, and keeps the top one: the tint's
// alpha goes into the opacity instead.
static uint32_t Tinted(uint32_t color, const Color& tint) {
  auto part = [color](int shift, float by) {
    return uint32_t(std::clamp(float(color >> shift & 255) * by, 0.0f, 255.0f)) << shift;
  };
  return part(0, tint.r) | part(8, tint.g) | part(16, tint.b) | (color & 0xff000000);
}

void FigureCrowd::Show(Figure& figure, Parts& parts) {
  const FigureModel& model = *figure.model;
  // Comes before all work on joints, so a figure out of sight costs no more than this test.
  if (!parts.Begin(Widened(figure.WorldBounds()), figure)) return;
  Affine place = figure.Place();
  LooseEnds* looseEnds = model.HasLooseJoints() ? &figure.looseEnds : nullptr;
  if (looseEnds) looseEnds->Begin(Time::FrameCount(), Time::Frame());
  stance.Begin(model);
  stance.Add(figure.Now());
  stance.Settle(place, looseEnds);

  const bool isTinted = !(figure.tint == Color());
  const uint8_t hit = Byte(figure.hit), poisoned = Byte(figure.poisoned), frozen = Byte(figure.frozen),
                opacity = Byte(figure.opacity * figure.tint.a);
  for (const FigureModel::BodyPart& piece : model.Body()) {
    Affine at = stance.Joints()[size_t(piece.joint)] * piece.place;
    // A copy, since the look belongs to the model and other figures use it too.
    Part part = piece.look;
    part.x = at.x, part.y = at.y, part.z = at.z, part.at = at.at;
    if (isTinted) part.color = Tinted(part.color, figure.tint);
    part.hit = hit, part.poisoned = poisoned, part.frozen = frozen, part.opacity = opacity;
    parts.Add(piece.shape, part);
  }
}

// ---- its life

void Figure::OnWake() {
  playback.SetRealTime(inRealTime);
  playback.SetSpeed(speed);
}

void Figure::OnEnable() {
  // The first clip starts only once, and only if nobody asked for another while the object was
  // inactive. It must come before `isReady` is set, or it would fade in.
  if (!isReady && !playback.Current()) Play(clip);
  isReady = true;
  playback.SetOn(true);
  crowd.Add(*this);
}

void Figure::OnDisable() {
  playback.SetOn(false);
  // The crowd holds bare pointers, so a figure has to leave it before it is destroyed.
  crowd.Remove(*this);
}

Affine Figure::Place() const {
  return {node->Position(), node->Rotation(), node->Scale() * (model ? model->scale : 1)};
}

Bounds Figure::WorldBounds() const {
  // Without the model's scale, unlike Place(), because the model's size has it already.
  Affine place(node->Position(), node->Rotation(), node->Scale());
  Bounds size = model ? model->Size() : Bounds();
  Vec3 half = size.Size() * 0.5f, middle = place.Point(size.Center());
  // The upright box around the turned one: each axis adds its absolute share. A cube with half
  // sides of 1, turned by 45 degrees around y, reaches 1.41 along x and z.
  Vec3 reach = glm::abs(place.x) * half.x + glm::abs(place.y) * half.y + glm::abs(place.z) * half.z;
  return {middle - reach, middle + reach};
}

Affine Figure::JointPlace(std::string_view joint) {
  int number = model ? model->FindJoint(joint) : -1;
  if (number < 0) return Place();
  static Stance stance;
  // Poses the whole body anew, so it also works for figures that are not drawn, but costs more
  // than a look-up. Loose ends are left out: a trailing joint is given where the clip has it.
  stance.Begin(*model);
  stance.Add(Now());
  stance.Settle(Place());
  return stance.Joints()[size_t(number)];
}

}  // namespace Engine
