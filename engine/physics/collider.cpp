/*
 * Keeps Touching informed about colliders and gives their shapes in the world. Setters store the
 * new value first and then call Changed, which passes on only a collider whose `number` is not
 * `outside`. WorldBody works from the node's current place, turn and scale.
 */
#include "engine/physics/collider.h"

#include "engine/graphics/meshes/mesh_data.h"
#include "engine/physics/touching.h"

namespace Engine {

static uint32_t created = 0;

Collider::Collider() : age(++created) {}

void Collider::OnEnable() { Touching::Get().Add(*this); }
void Collider::OnDisable() { Touching::Get().Remove(*this); }
void Collider::OnStart() {
  hasStarted = true;
  Changed();
}

void Collider::Changed() {
  if (number != outside) Touching::Get().Change(*this);
}

void Collider::SetTrigger(bool on) {
  if (on == trigger) return;
  bool wasIn = number != outside;
  // Taken out under the old flag and added under the new one, so the flag doesn't change in
  // between unnoticed.
  if (wasIn) Touching::Get().Remove(*this);
  trigger = on;
  if (wasIn) Touching::Get().Add(*this);
}

void Collider::SetCenter(Vec3 next) { center = next, Changed(); }
void SphereCollider::SetRadius(float next) { radius = next, Changed(); }
void CapsuleCollider::SetRadius(float next) { radius = next, Changed(); }
void CapsuleCollider::SetHeight(float next) { height = next, Changed(); }
void BoxCollider::SetSize(Vec3 next) { size = next, Changed(); }
void MeshCollider::SetPoints(std::span<const Vec3> corners) {
  // Bodies made earlier by WorldBody hold a plain pointer to the old hull, so Changed has to
  // follow.
  hull = std::make_shared<Hull>(corners);
  Changed();
}

void MeshCollider::SetMesh(const MeshData& mesh) {
  std::vector<Vec3> corners;
  for (const Vertex& vertex : mesh.vertices) corners.push_back(vertex.place);
  SetPoints(corners);
}

const Hull& MeshCollider::GetHull() const {
  // `points` counts only until there is a hull; SetPoints replaces the hull and leaves `points` as
  // it was.
  if (!hull) hull = std::make_shared<Hull>(points);
  return *hull;
}

Body SphereCollider::WorldBody() const {
  Vec3 scale = glm::abs(node->Scale());
  // A sphere stays a sphere, so the largest scale counts: radius 0.5 under (1, 3, 1) gives 1.5.
  return Body::Sphere(node->ToWorld(Center()), radius * std::max({scale.x, scale.y, scale.z}));
}
Body CapsuleCollider::WorldBody() const {
  Vec3 scale = glm::abs(node->Scale());
  return Body::Capsule(node->ToWorld(Center()), radius * std::max(scale.x, scale.z), height * scale.y,
                       node->Rotation());
}
Body BoxCollider::WorldBody() const {
  return Body::Box(node->ToWorld(Center()), glm::abs(node->Scale() * size) * 0.5f, node->Rotation());
}
Body MeshCollider::WorldBody() const {
  // The scale travels in the body, so the hull need not be built again when the node is resized.
  return Body::Mesh(GetHull(), node->ToWorld(Center()), node->Scale(), node->Rotation());
}

}  // namespace Engine
