/// The few rounded shapes that every figure, building and prop is made of. Each fills the unit cube around its middle.
#pragma once
#include "engine/graphics/meshes/mesh_data.h"
#include "engine/reflection/type.h"

namespace Engine {

ENUM(Shape, Sphere,
     Capsule,     // upright, half as wide as high
     Box,         // with rounded edges
     Torso,       // a box that is very round and narrower at the top
     Cone,        // with a soft rim, like a hat of straw
     HalfSphere,  // dome over the middle, with a soft rim
     Cylinder,
     Torus,  // lying flat
     Block,  // a box with crisp edges: walls, beams, planks
     Wedge,  // a roof, whose ridge runs along z
     Quad)   // upright, without thickness, seen by who looks along z
constexpr int shapeCount = int(Shape::Quad) + 1;

/// Fewer triangles for what is small on the screen.
enum class Detail : uint8_t {
  High,
  Middle,
  Low,
  Lowest,
  Shadow,  // enough for what small things throw on the ground
};
constexpr int detailCount = 5;

const MeshData& ShapeMesh(Shape shape, Detail detail);

}  // namespace Engine
