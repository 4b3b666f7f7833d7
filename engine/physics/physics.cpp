/*
 * Answers ray and overlap queries in two steps: Touching::Near brings its moved colliders up to
 * date and offers those with bounds close by, then an exact test against the body decides. Near
 * has no order, so the results are sorted here, with the age of the collider making ties come out
 * the same way.
 */
#include "engine/physics/physics.h"

#include "engine/physics/touching.h"

namespace Engine {

namespace {

/// Sorted by how far they are, equally far ones by the age of the collider.
bool IsNearer(const RayHit& a, const RayHit& b) {
  if (a.distance != b.distance) return a.distance < b.distance;
  return Touching::AgeOf(*a.collider) < Touching::AgeOf(*b.collider);
}

Bounds BoundsOf(const Ray& ray, float distance) {
  Vec3 end = ray.At(distance);
  return {glm::min(ray.origin, end), glm::max(ray.origin, end)};
}

template <class Visit>
void EachHit(Ray ray, float distance, LayerMask layers, Visit&& visit) {
  ray.direction = Normalized(ray.direction);
  // The cap keeps the searched box finite even for an infinite distance. The direction has length
  // 1 by now, so that distance is a true length along the ray.
  distance = std::min(distance, endless);
  if (ray.direction == Vec3(0)) return;
  Touching::Get().Near(BoundsOf(ray, distance), layers, [&](Collider& collider, const Body& body) {
    if (auto hit = Raycast(body, ray, distance)) visit(RayHit{&collider, hit->point, hit->normal, hit->distance});
  });
}

}  // namespace

std::optional<RayHit> Raycast(const Ray& ray, float distance, LayerMask layers) {
  std::optional<RayHit> nearest;
  EachHit(ray, distance, layers, [&](const RayHit& hit) {
    if (!nearest || IsNearer(hit, *nearest)) nearest = hit;
  });
  return nearest;
}

Found<RayHit> RaycastAll(const Ray& ray, float distance, LayerMask layers) {
  Found<RayHit> found;
  EachHit(ray, distance, layers, [&](const RayHit& hit) { found.push_back(hit); });
  std::sort(found.begin(), found.end(), IsNearer);
  return found;
}

std::span<RayHit> RaycastInto(std::span<RayHit> into, const Ray& ray, float distance, LayerMask layers) {
  // All hits are gathered and sorted before any are cut off, otherwise a nearer one could be
  // missing. With 5 hits and room for 3, the nearest 3 are given; with 2 hits, the result has
  // length 2.
  Found<RayHit> all = RaycastAll(ray, distance, layers);
  size_t count = std::min(all.size(), into.size());
  std::copy_n(all.begin(), count, into.begin());
  return into.first(count);
}

std::optional<RayHit> Raycast(const Collider& collider, const Ray& ray, float distance) {
  Ray along{ray.origin, Normalized(ray.direction)};
  // Works on a freshly made body instead of the space, so the collider needn't be in it.
  auto hit = Raycast(collider.WorldBody(), along, std::min(distance, endless));
  if (!hit || along.direction == Vec3(0)) return {};
  return RayHit{const_cast<Collider*>(&collider), hit->point, hit->normal, hit->distance};
}

Found<Collider*> OverlapBody(const Body& body, LayerMask layers) {
  Found<Collider*> found;
  // Overlapping bounds aren't enough: a sphere near the corner of a box can share its bounds
  // without touching it.
  Touching::Get().Near(BoundsOf(body), layers, [&](Collider& collider, const Body& other) {
    if (Overlap(body, other)) found.push_back(&collider);
  });
  std::sort(found.begin(), found.end(),
            [](Collider* a, Collider* b) { return Touching::AgeOf(*a) < Touching::AgeOf(*b); });
  return found;
}

Found<Collider*> OverlapSphere(Vec3 center, float radius, LayerMask layers) {
  return OverlapBody(Body::Sphere(center, radius), layers);
}

Found<Collider*> OverlapBox(Vec3 center, Vec3 half, Quat rotation, LayerMask layers) {
  return OverlapBody(Body::Box(center, half, rotation), layers);
}

}  // namespace Engine
