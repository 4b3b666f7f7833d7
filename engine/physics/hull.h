/// The smallest convex body around some points: what a mesh collider is made of.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class Hull {
public:
  struct Face {
    Vec3 normal;     // outward
    float distance;  // along the normal, from the origin
  };

  /// What lies in one plane, on one line or in one point gets a hair of thickness.
  explicit Hull(std::span<const Vec3> points);

  const std::vector<Vec3>& Points() const { return points; }
  const std::vector<Face>& Faces() const { return faces; }
  /// Three places in Points for each triangle, seen from outside anticlockwise.
  const std::vector<uint32_t>& Triangles() const { return triangles; }

private:
  std::vector<Vec3> points;
  std::vector<Face> faces;
  std::vector<uint32_t> triangles;
};

}  // namespace Engine
