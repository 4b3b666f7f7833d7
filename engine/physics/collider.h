/// What can be touched. Several may sit on one object; all follow its scale.
#pragma once
#include "engine/physics/body.h"
#include "engine/scenes/node.h"

namespace Engine {

struct MeshData;

/// Queries find it; contacts are told when it or the other one is a trigger.
class Collider : public Component {
public:
  bool IsTrigger() const { return trigger; }
  void SetTrigger(bool on);
  /// In the space of its object.
  Vec3 Center() const { return center; }
  void SetCenter(Vec3 center);

  // Right now, also while it is switched off, on an inactive object, or on a template.
  virtual Body WorldBody() const = 0;
  Bounds WorldBounds() const { return BoundsOf(WorldBody()); }
  /// The nearest point of its body: `point` itself when that is inside.
  Vec3 ClosestPoint(Vec3 point) const { return Engine::ClosestPoint(WorldBody(), point); }

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

protected:
  Collider();
  /// To be called when its size is another.
  void Changed();

private:
  friend class Touching;
  static constexpr uint32_t outside = UINT32_MAX;

  bool trigger = false;
  Vec3 center{0};
  uint32_t age;
  uint32_t number = outside;  // in the space of all active ones
  bool hasStarted = false;
  FIELDS(Collider, trigger, center)
};

class SphereCollider : public Collider {
public:
  float Radius() const { return radius; }
  void SetRadius(float radius);
  Body WorldBody() const override;

private:
  float radius = 0.5f;
  FIELDS(SphereCollider, radius)
};

/// Upright in the space of its object.
class CapsuleCollider : public Collider {
public:
  float Radius() const { return radius; }
  void SetRadius(float radius);
  /// With both round ends.
  float Height() const { return height; }
  void SetHeight(float height);
  Body WorldBody() const override;

private:
  float radius = 0.5f, height = 2;
  FIELDS(CapsuleCollider, radius, height)
};

class BoxCollider : public Collider {
public:
  Vec3 Size() const { return size; }
  void SetSize(Vec3 size);
  Body WorldBody() const override;

private:
  Vec3 size{1};
  FIELDS(BoxCollider, size)
};

/// The convex body around the corners of a mesh.
class MeshCollider : public Collider {
public:
  void SetPoints(std::span<const Vec3> points);
  void SetMesh(const MeshData& mesh);
  const Hull& GetHull() const;
  Body WorldBody() const override;
  static void Mark(FieldMarks& marks) { marks.Hide("hull"); }

private:
  std::vector<Vec3> points;                  // as authored
  mutable std::shared_ptr<const Hull> hull;  // shared by all copies
  FIELDS(MeshCollider, points, hull)
};

}  // namespace Engine
