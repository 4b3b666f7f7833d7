/// Asking what is where. Queries see whatever was made, moved or changed before them, also in the same call. They find
/// triggers too, but nothing that is switched off, inactive or destroyed; an object once for each of its colliders.
#pragma once
#include "engine/base/found.h"
#include "engine/physics/collider.h"

namespace Engine {

struct RayHit {
  Collider* collider = nullptr;
  Vec3 point{0};
  Vec3 normal{0};
  float distance = 0;
};

constexpr float endless = 1e6f;

// Rays: nearest first. One that begins inside a collider doesn't hit it; one without a direction hits nothing.
std::optional<RayHit> Raycast(const Ray& ray, float distance = endless, LayerMask layers = LayerMask::All());
Found<RayHit> RaycastAll(const Ray& ray, float distance = endless, LayerMask layers = LayerMask::All());
/// The nearest ones, as many as there is room for; gives the part of `into` that is used.
std::span<RayHit> RaycastInto(std::span<RayHit> into, const Ray& ray, float distance = endless,
                              LayerMask layers = LayerMask::All());
/// Against one collider alone, active or not.
std::optional<RayHit> Raycast(const Collider& collider, const Ray& ray, float distance = endless);

// Whatever touches a body, oldest collider first.
Found<Collider*> OverlapSphere(Vec3 center, float radius, LayerMask layers = LayerMask::All());
Found<Collider*> OverlapBox(Vec3 center, Vec3 half, Quat rotation = Quat(1, 0, 0, 0),
                            LayerMask layers = LayerMask::All());
Found<Collider*> OverlapBody(const Body& body, LayerMask layers = LayerMask::All());

}  // namespace Engine
