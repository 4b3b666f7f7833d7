/*
 * Keeps what a renderer is painted with, and tells the painter of meshes when that changes. The
 * setters store the value and call Changed, which MeshRenderer passes on under the place it got in
 * OnEnable. While it is disabled, its place is -1 and changes are only stored.
 */
#include "engine/graphics/renderer.h"

#include "engine/graphics/meshes/mesh.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/graphics/painters/mesh_painter.h"

namespace Engine {

Material& Renderer::GetMaterial() const { return material ? *material : Material::Usual(); }

Material& Renderer::OwnMaterial() {
  Material& shared = GetMaterial();
  // When it is already painted with a copy of its own, that one is not copied again.
  for (const Copy& copy : copies)
    if (copy.own == &shared) return shared;
  auto copy = std::find_if(copies.begin(), copies.end(), [&](const Copy& one) { return one.of == &shared; });
  if (copy == copies.end()) copy = copies.insert(copy, {&shared, NewAsset<Material>()});
  // Also runs for a copy made earlier: coming back to the same shared material overwrites what was
  // set on its copy.
  copy->own->CopyFrom(shared);
  SetMaterial(*copy->own);
  return *copy->own;
}

void Renderer::SetMaterial(Material& newMaterial) {
  material = &newMaterial;
  Changed();
}

void Renderer::SetOutline(const OutlineRenderer* by) {
  outline = by;
  Changed();
}

void Renderer::SetValues(const ParameterValues& newValues) {
  values = newValues;
  Changed();
}

MeshRenderer::~MeshRenderer() {
  if (place >= 0) MeshPainter::Get().Remove(place);
}

void MeshRenderer::SetMesh(MeshData data) {
  auto* own = NewAsset<Mesh>();
  own->Set(std::move(data));
  SetMesh(own);
}

Bounds MeshRenderer::WorldBounds() const {
  Bounds around{node->Position(), node->Position()};
  if (!mesh) return around;
  Vec3 half = mesh->Size().Size() * 0.5f * glm::abs(node->Scale());
  glm::mat3 axes = glm::mat3_cast(node->Rotation());
  Vec3 middle = node->ToWorld(mesh->Size().Center());
  // How far the rotated box reaches along each axis of the world: half sizes (1, 2, 0.5) turned by
  // 90 degrees about z give (2, 1, 0.5).
  Vec3 reach = glm::abs(axes[0]) * half.x + glm::abs(axes[1]) * half.y + glm::abs(axes[2]) * half.z;
  return {middle - reach, middle + reach};
}

void MeshRenderer::OnEnable() { place = MeshPainter::Get().Add(*this); }

void MeshRenderer::OnDisable() {
  MeshPainter::Get().Remove(place);
  place = -1;
}

void MeshRenderer::Changed() {
  if (place >= 0) MeshPainter::Get().Change(place);
}

}  // namespace Engine
