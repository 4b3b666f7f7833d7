#include "engine/particles/cloud.h"

#include "engine/graphics/quads.h"
#include "engine/physics/physics.h"

namespace Engine {

constexpr uint8_t shining = 230, bright = 120;  // of solid particles: they would look dirty in plain light

// Chance of its own: how an effect looks never changes what the game draws.
static float Chance() {
  static uint32_t state = 2463534242u;
  state ^= state << 13, state ^= state >> 17, state ^= state << 5;
  return float(state >> 8) / float(1 << 24);
}
static float Between(float from, float to) { return from + (to - from) * Chance(); }
static float Draw(const Range& range) { return range.At(Chance()); }

Cloud::Cloud(const Emitter& emitter)
    : size(emitter.size),
      life(emitter.life),
      burst(emitter.burst),
      rate(emitter.rate),
      perMetre(emitter.perMetre),
      originSize(emitter.from.size),
      sprite(emitter.sprite),
      emitter(&emitter) {}

// ---- how they begin

struct Beginning {
  Vec3 at, direction;  // in the space of the object
};

static Vec3 AnyDirection() {
  float y = Between(-1, 1), angle = Between(0, 2 * pi), flat = std::sqrt(1 - y * y);
  return {flat * std::cos(angle), y, flat * std::sin(angle)};
}

static Vec3 InCone(float degrees) {
  float away = degrees * toRadians * std::sqrt(Chance()), angle = Between(0, 2 * pi);
  return {std::sin(away) * std::cos(angle), std::cos(away), std::sin(away) * std::sin(angle)};
}

static Vec3 OnDisc(bool rim) {
  float angle = Between(0, 2 * pi), away = rim ? 1 : std::sqrt(Chance());
  return {away * std::cos(angle), 0, away * std::sin(angle)};
}

static Beginning Begin(const ParticleOrigin& origin, Vec3 size) {
  Vec3 half = size * 0.5f;
  switch (origin.shape) {
    case Origin::Sphere:
    case Origin::Dome: {
      Vec3 outward = AnyDirection();
      if (origin.shape == Origin::Dome) outward.y = std::abs(outward.y);
      return {outward * half * std::cbrt(Chance()), outward};
    }
    case Origin::Rim: {
      Vec3 outward = OnDisc(true);
      return {outward * half, outward};
    }
    case Origin::Disc:
      return {OnDisc(false) * half, up};
    case Origin::Box:
      return {Vec3(Between(-1, 1), Between(-1, 1), Between(-1, 1)) * half, up};
    case Origin::Jet: {
      Vec3 direction = InCone(origin.angle), start = OnDisc(false);
      return {Vec3(start.x, start.z, 0) * half, {direction.x, direction.z, direction.y}};
    }
    case Origin::Cone:
      break;
  }
  return {OnDisc(false) * half, InCone(origin.angle)};
}

void Cloud::Make(const Affine& place, Vec3 at) {
  auto [start, direction] = Begin(emitter->from, originSize);
  Affine space = emitter->follows ? Affine() : place;
  space.at = emitter->follows ? Vec3(0) : at;
  float scale = glm::length(space.x);
  Particle particle;
  particle.at = space.Point(start);
  particle.speed = space.Direction(direction) * Draw(emitter->speed);
  particle.life = std::max(Draw(life), 0.01f);
  particle.size = Draw(size) * scale;
  particle.turn = Draw(emitter->turn);
  particle.spin = Draw(emitter->spin);
  if (!emitter->choice.empty()) particle.color = emitter->choice[size_t(Chance() * float(emitter->choice.size()))];
  particles.push_back(particle);
  if (!emitter->tail) return;
  tails.emplace_back().points.fill(particle.at);
}

void Cloud::Emit(float from, float to, const Affine& place, Vec3 way) {
  auto isNow = [&](float moment) { return moment >= from && moment < to; };
  int count = isNow(emitter->wait) ? burst : 0;
  for (auto& [moment, number] : emitter->bursts) count += isNow(emitter->wait + moment) ? number : 0;
  if (to > emitter->wait) owed += rate * (to - std::max(from, emitter->wait)) + perMetre * glm::length(way);
  int flowing = int(owed);
  owed -= float(flowing);
  for (int i = 0; i < count; ++i) Make(place, place.at);
  for (int i = 0; i < flowing; ++i) Make(place, place.at - way * Chance());
}

// ---- how they fly

void Cloud::Move(float step, std::vector<ParticleTouch>& touches) {
  const bool swirls = emitter->swirl != 0;
  const Quat swirl = swirls ? TurnAbout(up, emitter->swirl * step) : Quat(1, 0, 0, 0);
  const float slower = std::max(0.0f, 1 - emitter->drag * step);
  for (size_t i = 0; i < particles.size();) {
    Particle& particle = particles[i];
    particle.age += step;
    particle.speed.y -= emitter->gravity * step;
    particle.speed *= slower;
    particle.turn += particle.spin * step;
    Vec3 way = particle.speed * step;
    if (!emitter->speeds.IsEmpty()) way *= emitter->speeds.At(particle.age / particle.life);
    bool ends = particle.age >= particle.life;
    if (!ends && emitter->hits.bits && Touch(particle, way, touches))
      ends = emitter->bounce < 0;
    else
      particle.at += way;
    if (swirls) particle.at = swirl * particle.at;
    if (ends) {  // the last one takes its place
      particle = particles.back();
      particles.pop_back();
      if (emitter->tail) tails[i] = tails.back(), tails.pop_back();
      continue;
    }
    if (emitter->tail) {
      std::array<Vec3, 8>& points = tails[i].points;
      float closer = std::min(1.0f, step * float(points.size()) / std::max(emitter->tail->time, 0.01f));
      for (size_t point = points.size() - 1; point > 0; --point)
        points[point] += (points[point - 1] - points[point]) * closer;
      points[0] = particle.at;
    }
    ++i;
  }
}

bool Cloud::Touch(Particle& particle, Vec3 way, std::vector<ParticleTouch>& touches) const {
  std::optional<RayHit> hit = Raycast({particle.at, Normalized(way)}, glm::length(way), emitter->hits);
  if (!hit) return false;
  touches.push_back({hit->collider, hit->point, hit->normal});
  particle.at = hit->point + hit->normal * 0.01f;
  Vec3 inward = hit->normal * glm::dot(particle.speed, hit->normal);
  particle.speed = (particle.speed - 2.0f * inward) * std::max(emitter->bounce, 0.0f);
  return true;
}

// ---- how they look

Color Cloud::ColorOf(const Particle& particle) const {
  Color base = emitter->colors.keys.empty() ? emitter->plain : emitter->colors.At(particle.age / particle.life);
  const Color& own = particle.color;
  return {base.r * own.r, base.g * own.g, base.b * own.b, base.a * own.a};
}

float Cloud::SizeOf(const Particle& particle) const {
  return emitter->sizes.IsEmpty() ? particle.size : particle.size * emitter->sizes.At(particle.age / particle.life);
}

Bounds Cloud::Reach(const Affine& space) const {
  Bounds reach{Vec3(1e9f), Vec3(-1e9f)};
  for (const Particle& particle : particles) {
    float around = particle.size * std::max({emitter->form.x, emitter->form.y, 1.0f}) * 2;
    around += glm::length(particle.speed) * emitter->stretch;
    Vec3 at = space.Point(particle.at);
    reach.Include({at - around, at + around});
  }
  return reach;
}

void Cloud::Show(const Affine& object, Layer layer, Quads& quads) const {
  if (particles.empty() || emitter->solid) return;
  const Affine space = emitter->follows ? object : Affine();
  const float scale = glm::length(space.x);
  const bool hasPicture = sprite && sprite->texture;
  QuadLook look{hasPicture ? sprite->texture.Get() : &StampTexture(), emitter->shines ? Blend::Add : Blend::Alpha};
  look.order = emitter->order;
  look.throughWalls = emitter->shines && emitter->look == Stamp::Glow;  // the ground would cut it in two
  const Bounds reach = Reach(space);
  if (emitter->stretch <= 0 && quads.Begin(look, reach, layer)) {
    Quad quad;
    quad.region = hasPicture ? sprite->Region() : StampRegion(emitter->look);
    quad.facesCamera = !emitter->lies;
    for (const Particle& particle : particles) {
      float angle = particle.turn * toRadians, half = SizeOf(particle) * scale / 2;
      Vec3 across(std::cos(angle), std::sin(angle), 0), upward(-across.y, across.x, 0);
      if (emitter->lies) across = {across.x, 0, across.y}, upward = {upward.x, 0, upward.y};
      quad.at = space.Point(particle.at);
      quad.x = across * (half * emitter->form.x), quad.y = upward * (half * emitter->form.y);
      quad.color = ColorOf(particle);
      quads.Add(quad);
    }
  }
  if (emitter->stretch <= 0 && !emitter->tail) return;
  look.texture = nullptr;
  if (!quads.Begin(look, reach, layer)) return;
  for (size_t i = 0; i < particles.size(); ++i) {
    if (emitter->stretch > 0) ShowStreak(particles[i], SizeOf(particles[i]) * scale, space, quads);
    if (emitter->tail) ShowTail(tails[i], SizeOf(particles[i]) / size.most, ColorOf(particles[i]), space, quads);
  }
}

/// Pointed at both ends, thickest behind its head.
void Cloud::ShowStreak(const Particle& particle, float width, const Affine& space, Quads& quads) const {
  Vec3 head = space.Point(particle.at), back = space.Direction(particle.speed) * emitter->stretch;
  Color color = ColorOf(particle);
  RibbonPoint points[] = {
      {head - back, 0, color.Faded(0.2f), 0}, {head - back * 0.25f, width, color, 0.75f}, {head, 0, color, 1}};
  quads.AddRibbon(points);
}

void Cloud::ShowTail(const Tail& tail, float size, Color color, const Affine& space, Quads& quads) const {
  std::array<RibbonPoint, 8> points;
  for (size_t i = 0; i < points.size(); ++i) {
    float left = 1 - float(i) / float(points.size() - 1);
    points[i] = {space.Point(tail.points[i]), emitter->tail->width * size * left, color.Faded(left), left};
  }
  quads.AddRibbon(points);
}

void Cloud::Show(const Affine& object, Layer layer, Parts& parts) const {
  if (particles.empty() || !emitter->solid) return;
  const Affine space = emitter->follows ? object : Affine();
  if (!parts.Begin(Reach(space), layer, {.castsShadow = false})) return;
  for (const Particle& particle : particles) {
    // Each tumbles about an axis of its own.
    Vec3 axis = Normalized(Vec3(particle.life * 37 - std::floor(particle.life * 37), 0.6f,
                                particle.size * 91 - std::floor(particle.size * 91)));
    Affine place = space * Affine(particle.at, TurnAbout(axis, particle.turn), emitter->form * SizeOf(particle));
    Color color = ColorOf(particle);
    Part part;
    part.x = place.x, part.y = place.y, part.z = place.z, part.at = place.at;
    part.color = Pack({color.r, color.g, color.b, 1});
    part.opacity = uint8_t(std::clamp(color.a, 0.0f, 1.0f) * 255);
    part.glow = emitter->shines ? shining : bright;
    part.rim = 0;
    parts.Add(*emitter->solid, part);
  }
}

}  // namespace Engine
