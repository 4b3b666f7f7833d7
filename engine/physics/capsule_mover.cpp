/*
 * Moves the capsule on a copy of its body and sets the node at the end. Move gathers the solids
 * around it once, pushes the body out of those it overlaps, then casts it forward and turns what
 * is left of the step along the walls met so far, for at most `mostTurns` rounds.
 */
#include "engine/physics/capsule_mover.h"

#include "engine/base/found.h"
#include "engine/physics/touching.h"

namespace Engine {

constexpr float skin = 0.01f;  // kept between it and a wall
constexpr int mostTurns = 4;   // in one move

static Found<Body> ObstaclesFor(const Collider& mover, const Body& body, Vec3 step) {
  // Sliding changes the direction, so the area grows by the whole step on every side.
  float reach = glm::length(step) + skin;
  Bounds area = BoundsOf(body);
  area = {area.min - reach, area.max + reach};
  Found<Body> obstacles;
  Touching::Get().Near(area, LayersThatMeet(mover.node->GetLayer()), [&](Collider& other, const Body& solid) {
    if (!other.IsTrigger() && !other.node->IsChildOf(*mover.node)) obstacles.push_back(solid);
  });
  return obstacles;
}

static void LeaveWalls(Body& body, const Found<Body>& obstacles) {
  for (const Body& obstacle : obstacles) {
    Vec3 way = WayOut(body, obstacle);
    if (way != Vec3(0)) body.center += way + Normalized(way) * skin;
  }
}

/// What is left of a step that may not go into any of these walls.
static Vec3 Along(Vec3 step, std::span<const Vec3> walls) {
  // Only the part going into the wall is taken off: (1, 0, -1) against the normal (0, 0, 1) leaves
  // (1, 0, 0).
  Vec3 wall = walls.back(), slid = step - wall * std::min(glm::dot(step, wall), 0.0f);
  for (Vec3 other : walls.first(walls.size() - 1)) {
    if (glm::dot(slid, other) >= 0) continue;
    // Between two walls only the line along both is free; if another wall blocks that too, the
    // move ends.
    Vec3 corner = Normalized(glm::cross(wall, other));
    slid = corner * glm::dot(step, corner);
    for (Vec3 third : walls)
      if (glm::dot(slid, third) < -1e-4f) return Vec3(0);
  }
  return slid;
}

void CapsuleMover::Move(Vec3 step) {
  if (!IsActive()) return;
  Body body = WorldBody();
  Vec3 start = body.center;
  Found<Body> obstacles = ObstaclesFor(*this, body, step);
  LeaveWalls(body, obstacles);
  std::array<Vec3, mostTurns> walls;
  for (int turn = 0; turn < mostTurns && step != Vec3(0); ++turn) {
    float distance = glm::length(step);
    Vec3 direction = step / distance;
    std::optional<SurfaceHit> first;
    for (const Body& obstacle : obstacles)
      if (auto hit = Cast(body, direction, distance + skin, obstacle);
          hit && (!first || hit->distance < first->distance))
        first = hit;
    // With 1 to go and a wall at 0.5, the body moves 0.49 and 0.51 is left for sliding. A wall
    // nearer than `skin` gives 0, not a step back.
    float gone = first ? std::clamp(first->distance - skin, 0.0f, distance) : distance;
    body.center += direction * gone;
    if (!first) break;
    walls[turn] = first->normal;
    step = Along(direction * (distance - gone), {walls.data(), size_t(turn) + 1});
  }
  node->SetPosition(node->Position() + body.center - start);
}

}  // namespace Engine
