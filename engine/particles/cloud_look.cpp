/*
 * Turns the particles of a cloud into things to draw, in one of three ways. In the world an
 * emitter with a solid shape goes to the Parts version and the others to the Quads version; each
 * returns at once for what belongs to the other, so a caller may offer the same cloud to both. The
 * canvas version takes either kind and draws solids as flat pictures. All three get colour and
 * size from ColorOf and SizeOf.
 */
#include "engine/graphics/quads.h"
#include "engine/particles/cloud.h"
#include "engine/ui/draw.h"

namespace Engine {

constexpr uint8_t shining = 230, bright = 170;  // of solid particles: they would look dirty in plain light
constexpr float flatness = 0.4f;                // how high a ring on the ground looks on a canvas

// Multiplied channel by channel, so the particle's own colour tints the emitter's. A particle of
// age 0.1 and life 0.4 reads the gradient at 0.25; without keys the plain palette colour serves
// for the whole life.
Color Cloud::ColorOf(const Particle& particle) const {
  Color base = emitter->colors.keys.empty() ? emitter->plain : emitter->colors.At(particle.age / particle.life);
  const Color& own = particle.color;
  return {base.r * own.r, base.g * own.g, base.b * own.b, base.a * own.a};
}

float Cloud::SizeOf(const Particle& particle) const {
  return emitter->sizes.IsEmpty() ? particle.size : particle.size * emitter->sizes.At(particle.age / particle.life);
}

Bounds Cloud::Reach(const Affine& space) const {
  // Starts inside out, so the first Include sets both corners. Without particles it would stay so,
  // which is why both callers return first when the cloud is empty.
  Bounds reach{Vec3(1e9f), Vec3(-1e9f)};
  for (const Particle& particle : particles) {
    float around = particle.size * std::max({emitter->form.x, emitter->form.y, 1.0f}) * 2;
    around += glm::length(particle.speed) * emitter->stretch;
    Vec3 at = space.Point(particle.at);
    reach.Include({at - around, at + around});
  }
  return reach;
}

// ---- in the world

void Cloud::Show(const Affine& object, Layer layer, Quads& quads) const {
  if (particles.empty() || emitter->solid) return;
  const Affine space = emitter->follows ? object : Affine();
  const Bounds reach = Reach(space);
  QuadLook look{nullptr, emitter->shines ? Blend::Add : Blend::Alpha};
  look.order = emitter->order;
  look.throughWalls = emitter->inFront;
  // Tails and streaks go without a texture, so they come before look gets one; the change to
  // throughWalls below reaches the pictures alone.
  if (emitter->tail && quads.Begin(look, reach, layer)) ShowTails(space, quads);
  if (emitter->stretch > 0) {
    if (quads.Begin(look, reach, layer)) ShowStreaks(space, quads);
    return;
  }
  look.texture = sprite ? sprite->texture.Get() : &StampTexture();
  look.throughWalls |= emitter->shines && emitter->look == Stamp::Glow;  // the ground would cut it in two
  if (quads.Begin(look, reach, layer)) ShowPictures(space, quads);
}

void Cloud::ShowPictures(const Affine& space, Quads& quads) const {
  const float scale = glm::length(space.x);
  const Vec3 right = emitter->lies ? Normalized(space.x) : Vec3(1, 0, 0);
  const Vec3 top = emitter->lies ? Normalized(space.z) : Vec3(0, 1, 0);
  Quad quad;
  quad.region = sprite ? sprite->Region() : StampRegion(emitter->look);
  quad.facesCamera = !emitter->lies;
  for (const Particle& particle : particles) {
    float angle = particle.turn * toRadians, half = SizeOf(particle) * scale / 2;
    Vec2 across(std::cos(angle), std::sin(angle));
    quad.at = space.Point(particle.at);
    quad.x = (right * across.x + top * across.y) * (half * emitter->form.x);
    quad.y = (top * across.x - right * across.y) * (half * emitter->form.y);
    quad.color = ColorOf(particle);
    quads.Add(quad);
  }
}

/// Pointed at both ends, thickest behind the head.
void Cloud::ShowStreaks(const Affine& space, Quads& quads) const {
  for (const Particle& particle : particles) {
    Vec3 head = space.Point(particle.at), back = space.Direction(particle.speed) * emitter->stretch;
    Color color = ColorOf(particle);
    float width = SizeOf(particle) * glm::length(space.x);
    // At speed 4 and stretch 0.1, in an unscaled space, the streak is 0.4 long and widest 0.1
    // behind the head.
    RibbonPoint points[] = {
        {head - back, 0, color.Faded(0.2f), 0}, {head - back * 0.25f, width, color, 0.75f}, {head, 0, color, 1}};
    quads.AddRibbon(points);
  }
}

void Cloud::ShowTails(const Affine& space, Quads& quads) const {
  std::array<RibbonPoint, tailPoints> points;
  for (size_t i = 0; i < particles.size(); ++i) {
    Color color = ColorOf(particles[i]);
    // The tail's width is meant for the largest starting size: with width 0.1 and sizes up to 0.2,
    // a particle of 0.1 drags a tail 0.05 wide. The floor keeps a size of 0 from dividing by zero.
    float width = emitter->tail->width * SizeOf(particles[i]) / std::max(size.most, 0.001f);
    for (size_t point = 0; point < points.size(); ++point) {
      float left = 1 - float(point) / float(points.size() - 1);
      points[point] = {space.Point(tails[i].points[point]), width * left, color.Faded(left), left};
    }
    quads.AddRibbon(points);
  }
}

/// Each tumbles about an axis of its own.
static Vec3 AxisOf(const Particle& particle) {
  // The fractions come from life and size, so the axis needs no field and holds still as long as
  // these two do. Life 0.5 gives 18.5 and so 0.5, size 0.2 gives 18.2 and so 0.2; the fixed 0.6
  // keeps the vector from being zero.
  auto any = [](float number) { return number - std::floor(number); };
  return Normalized(Vec3(any(particle.life * 37), 0.6f, any(particle.size * 91)));
}

void Cloud::Show(const Affine& object, Layer layer, Parts& parts) const {
  if (particles.empty() || !emitter->solid) return;
  const Affine space = emitter->follows ? object : Affine();
  if (!parts.Begin(Reach(space), layer, {.castsShadow = false})) return;
  for (const Particle& particle : particles) {
    Affine place =
        space * Affine(particle.at, TurnAbout(AxisOf(particle), particle.turn), emitter->form * SizeOf(particle));
    Color color = ColorOf(particle);
    Part part;
    part.x = place.x, part.y = place.y, part.z = place.z, part.at = place.at;
    part.color = Pack({color.r, color.g, color.b, 1});
    // Clamped first, since a float outside the range of uint8_t has no defined conversion; 0.5
    // becomes 127.
    part.opacity = uint8_t(std::clamp(color.a, 0.0f, 1.0f) * 255);
    part.glow = emitter->shines ? shining : bright;
    part.rim = 0;
    parts.Add(*emitter->solid, part);
  }
}

// ---- on a canvas

/// The picture that stands for a solid shape.
static Stamp Flattened(Shape shape) {
  switch (shape) {
    case Shape::Box:
    case Shape::Torso:
      return Stamp::Square;
    case Shape::Cone:
      return Stamp::Shard;
    case Shape::Torus:
      return Stamp::Ring;
    default:
      return Stamp::Disc;
  }
}

void Cloud::Show(DrawList& list, Color tint) const {
  const Mat4 before = list.place;
  Stamp stamp = emitter->stretch > 0 ? Stamp::Streak : emitter->look;
  if (emitter->solid) stamp = Flattened(*emitter->solid);
  // OnLoaded paints only the emitter's own look, and none for solids, while the stamp chosen here
  // may be another.
  PaintStamp(stamp);
  for (const Particle& particle : particles) {
    Vec2 half = Vec2(emitter->form) * (SizeOf(particle) / 2);
    float turn = particle.turn * toRadians;
    if (emitter->stretch > 0) {
      half = {half.x * 2, std::max(half.y, glm::length(particle.speed) * emitter->stretch / 2)};
      // The streak stamp is long along y, so a particle flying straight up, at 90 degrees, needs
      // no turn.
      turn = std::atan2(particle.speed.y, particle.speed.x) - pi / 2;
    }
    if (emitter->lies) half.y *= flatness;
    list.place = glm::rotate(glm::translate(before, Vec3(Vec2(particle.at), 0)), turn, Vec3(0, 0, 1));
    Color color = ColorOf(particle);
    ImageLook look;
    look.tint = Color{color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
    if (sprite)
      list.Image({-half, half * 2.0f}, *sprite, look);
    else
      list.Image({-half, half * 2.0f}, StampTexture(), look, StampRegion(stamp));
  }
  list.place = before;
}

}  // namespace Engine
