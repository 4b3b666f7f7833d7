/*
 * Simulates the particles of one emitter: Emit works out how many begin in a span of time, Make
 * places each of them, and Move ages and flies them and drops those whose life is over. With a
 * tail, tails runs parallel to particles by index, so Make and Remove change both together.
 * Positions are in the object's space when the emitter follows, else in the world's. The emitter
 * is kept by pointer and has to outlive its use here.
 */
#include "engine/particles/cloud.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"

namespace Engine {

constexpr float mostAtOnce = 1000;  // that flow

// Chance of its own: how an effect looks never changes what the game draws.
static uint32_t state = 2463534242u;
// A xorshift, whose state must not become 0 or it would stay there; the | 1 in Emit sees to that.
// The upper 24 bits fit a float exactly, so the result is at least 0 and below 1, and the index
// into choice stays in range.
static float Chance() {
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
  // The root spreads points evenly over the area: a chance of 0.25 lands at half the radius, which
  // encloses a quarter of the disc. Begin takes the cube root for the same reason in a volume.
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
      // Y and z change places, so that a jet leaves along z where a cone leaves along y.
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
  particle.at = space.Point(start + emitter->from.at);
  particle.speed = space.Direction(direction) * Draw(emitter->speed);
  particle.life = std::max(Draw(life), 0.01f);
  particle.size = Draw(size) * scale;
  particle.turn = Draw(emitter->turn);
  if (emitter->lies) particle.turn += std::atan2(space.x.z, space.x.x) / toRadians;
  particle.spin = Draw(emitter->spin);
  if (!emitter->choice.empty()) particle.color = emitter->choice[size_t(Chance() * float(emitter->choice.size()))];
  particles.push_back(particle);
  if (!emitter->tail) return;
  tails.emplace_back().points.fill(particle.at);
}

void Cloud::Emit(float from, float to, const Affine& place, Vec3 way) {
  // Half open, so that a burst on the border of two steps is made once.
  auto isNow = [&](float moment) { return moment >= from && moment < to; };
  int count = isNow(emitter->wait) ? burst : 0;
  for (auto& [moment, number] : emitter->bursts) count += isNow(emitter->wait + moment) ? number : 0;
  // Only time after the wait counts: with a rate of 50 and a wait of 1, the step from 0.9 to 1.1
  // owes 5. The fraction is carried over, so 0.5 a step makes one particle every second step.
  if (to > emitter->wait) owed += rate * (to - std::max(from, emitter->wait)) + perMetre * glm::length(way);
  owed = std::max(0.0f, std::min(mostAtOnce, owed));  // whoever is thrown far away leaves no endless trail
  int flowing = int(owed);
  owed -= float(flowing);
  // What hits things is part of the game, and falls as its seed says.
  if (emitter->hits != LayerMask() && count + flowing > 0) state = uint32_t(engineRandom.Integer()) * 2654435761u | 1;
  for (int i = 0; i < count; ++i) Make(place, place.at);
  for (int i = 0; i < flowing; ++i) Make(place, place.at - way * Chance());
}

// ---- how they fly

/// Each point is drawn toward the one before it.
void Cloud::Tail::Follow(Vec3 head, float closer) {
  // From the end forward, so that each point is drawn to where the one before it was, not to where
  // it has just gone.
  for (size_t i = points.size() - 1; i > 0; --i) points[i] += (points[i - 1] - points[i]) * closer;
  points[0] = head;
}

void Cloud::Move(float step, Vec3 object, std::vector<ParticleTouch>& touches) {
  const Vec3 middle = emitter->follows ? Vec3(0) : object;
  const Quat swirl = TurnAbout(up, emitter->swirl * step);
  const float closer = emitter->tail ? std::min(1.0f, step * tailPoints / std::max(emitter->tail->time, 0.01f)) : 0;
  for (size_t i = 0; i < particles.size();) {
    bool lives = Fly(particles[i], step, touches);
    if (emitter->swirl != 0) particles[i].at = middle + swirl * (particles[i].at - middle);
    if (emitter->tail) tails[i].Follow(particles[i].at, closer);
    // After Remove the same index holds what was the last particle, which still has to fly, so i
    // stays.
    if (lives)
      ++i;
    else
      Remove(i);
  }
}

/// False at the end of its life.
bool Cloud::Fly(Particle& particle, float step, std::vector<ParticleTouch>& touches) const {
  particle.age += step;
  if (particle.age >= particle.life) return false;
  particle.speed.y -= emitter->gravity * step;
  // Held at 0, so that strong drag or a long step stops a particle and doesn't turn it round.
  particle.speed *= std::max(0.0f, 1 - emitter->drag * step);
  particle.turn += particle.spin * step;
  Vec3 way = particle.speed * step;
  if (!emitter->speeds.IsEmpty()) way *= emitter->speeds.At(particle.age / particle.life);
  // A bounce below 0 ends the particle at its first touch; 0 takes its speed and lets it live on.
  if (emitter->hits.bits && Touch(particle, way, touches)) return emitter->bounce >= 0;
  particle.at += way;
  return true;
}

/// The last one takes its place.
void Cloud::Remove(size_t number) {
  particles[number] = particles.back();
  particles.pop_back();
  if (!emitter->tail) return;
  tails[number] = tails.back();
  tails.pop_back();
}

bool Cloud::Touch(Particle& particle, Vec3 way, std::vector<ParticleTouch>& touches) const {
  std::optional<RayHit> hit = Raycast({particle.at, Normalized(way)}, glm::length(way), emitter->hits);
  if (!hit) return false;
  touches.push_back({hit->collider, hit->point, hit->normal});
  particle.at = hit->point + hit->normal * 0.01f;
  // With a bounce of 0.5 and a normal straight up, a speed of (2, -4, 0) is mirrored to (2, 4, 0)
  // and becomes (1, 2, 0).
  Vec3 inward = hit->normal * glm::dot(particle.speed, hit->normal);
  particle.speed = (particle.speed - 2.0f * inward) * std::max(emitter->bounce, 0.0f);
  return true;
}

}  // namespace Engine
