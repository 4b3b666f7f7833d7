/*
 * Draws the batches in `parts` as instances of a few shapes. Upload packs the lists of all batches
 * into one buffer and notes where each begins, so it must run after the gathering and before any
 * drawing. DrawSolid takes what hides things behind it, while AddSheets and DrawSheet take the
 * rest. One batch can hold both kinds and is then drawn in both ways. All of them end in Draw,
 * which picks material, detail and list.
 */
#include "engine/graphics/painters/part_painter.h"

#include "engine/graphics/material.h"
#include "engine/graphics/painters/face_table.h"
#include "engine/graphics/quality.h"

namespace Engine {

void PartPainter::Upload() {
  packed.clear();
  for (size_t b = 0; b < parts.used; ++b) {
    Parts::Batch& batch = *parts.batches[b];
    for (size_t i = 0; i < batch.lists.size(); ++i) {
      // Offsets are in bytes, since everything is packed as bytes: after a first list of 10 parts
      // the next starts at 10 * sizeof(Part).
      batch.offsets[i] = packed.size();
      auto bytes = std::as_bytes(std::span(batch.lists[i]));
      packed.insert(packed.end(), bytes.begin(), bytes.end());
    }
  }
  if (packed.empty()) return;
  stream.Upload(GL_ARRAY_BUFFER, packed.data(), packed.size());
  FaceTable::Use();
}

const PartPainter::ShapeBuffers& PartPainter::Buffers(int shape, Detail detail) {
  ShapeBuffers& buffers = shapes[size_t(shape)][size_t(detail)];
  // Buffers are made when a shape is first drawn in a detail, and again after the context has
  // changed.
  if (buffers.context == Gpu::Context()) return buffers;
  const MeshData& mesh = ShapeMesh(Shape(shape), detail);
  // Indices are narrowed to 16 bits, so no shape may have more than 65536 vertices.
  std::vector<uint16_t> indices(mesh.indices.begin(), mesh.indices.end());
  buffers = {Gpu::MakeVertices(mesh.vertices, std::as_bytes(std::span(indices)), 5), int(indices.size()),
             int(mesh.vertices.size()), Gpu::Context()};
  return buffers;
}

void PartPainter::DrawList(const ShapeBuffers& shape, size_t offset, size_t count) {
  Gpu::UseVertices(shape.vertices);
  glBindBuffer(GL_ARRAY_BUFFER, stream.Name());
  auto at = [&](size_t place) { return reinterpret_cast<void*>(offset + place); };
  for (GLuint i = 0; i < 4; ++i)
    glVertexAttribPointer(4 + i, 3, GL_FLOAT, GL_FALSE, sizeof(Part), at(i * sizeof(Vec3)));
  glVertexAttribIPointer(8, 4, GL_UNSIGNED_INT, sizeof(Part), at(offsetof(Part, color)));
  glDrawElementsInstanced(GL_TRIANGLES, shape.corners, GL_UNSIGNED_SHORT, nullptr, GLsizei(count));
  Gpu::CountDraw(shape.points, shape.corners / 3, int(count));
}

static const Material& Painted(const Parts::Batch& batch) {
  static const Material& crowd = *new Material("crowd");
  if (batch.look.material) return *batch.look.material;
  return CurrentQuality().fineLight ? Material::Usual() : crowd;
}

void PartPainter::Draw(const Parts::Batch& batch, Pass pass, bool faint) {
  Gpu::SunlitOnly onlySun(!batch.look.receivesShadow && pass == Pass::Color);
  const bool isRough = pass == Pass::Shadow || Material::Replacement();
  for (size_t withFaces = 0; withFaces < 2; ++withFaces) {
    bool isReady = false;
    for (size_t i = 0; i < Parts::Batch::kindsOfList; ++i) {
      // The lists lie in four blocks: solid, solid with faces, faint, faint with faces. Faint ones
      // with faces start at 3 * kindsOfList, and within a block i is shape * detailSteps + step.
      size_t list = i + (faint * 2 + withFaces) * Parts::Batch::kindsOfList;
      int step = int(i) % Parts::detailSteps;
      // Steps beyond Lowest are drawn in the colour and mask passes with the mesh of Lowest, but
      // give no shadow and no outline.
      bool isTooSmall = step > int(Detail::Lowest) && (isRough || pass == Pass::Outline);
      if (batch.lists[list].empty() || isTooSmall) continue;
      // The material is set at the first list that has something in it, and anew for faces, which
      // may need another geometry.
      if (!std::exchange(isReady, true))
        Painted(batch).Use(withFaces && pass == Pass::Color ? Geometry::Face : Geometry::Part, pass);
      Detail detail = std::min(Detail(step), Detail::Lowest);
      // Rough passes make do with less: High and Middle become Lowest, Low and Lowest become
      // Shadow.
      if (isRough) detail = detail < Detail::Low ? Detail::Lowest : Detail::Shadow;
      DrawList(Buffers(int(i) / Parts::detailSteps, detail), batch.offsets[list], batch.lists[list].size());
    }
  }
}

static bool IsSheet(const Material* material) { return material && material->GetShader().blend != Blend::Off; }

void PartPainter::DrawSolid(SeenBy seenBy, Pass pass) {
  for (size_t b = 0; b < parts.used; ++b) {
    const Parts::Batch& batch = *parts.batches[b];
    if (!(batch.seenBy & seenBy) || IsSheet(batch.look.material)) continue;
    if (pass == Pass::Outline && batch.look.material && !batch.look.material->GetShader().hasOutline) continue;
    if (batch.look.material && batch.look.material->IsLeftOut()) continue;
    Draw(batch, pass, false);
    // Faint parts are otherwise left to the sheets, but they throw shadows like solid ones.
    if (pass == Pass::Shadow) Draw(batch, pass, true);
  }
}

void PartPainter::AddOutlines(SeenBy seenBy, std::vector<const OutlineRenderer*>& outlines) const {
  for (size_t b = 0; b < parts.used; ++b)
    if (parts.batches[b]->seenBy & seenBy) AddOutline(parts.batches[b]->look.outline, outlines);
}

void PartPainter::DrawChosen(SeenBy seenBy, const OutlineRenderer* outline) {
  for (size_t b = 0; b < parts.used; ++b) {
    const Parts::Batch& batch = *parts.batches[b];
    if (!(batch.seenBy & seenBy) || batch.look.outline != outline) continue;
    Draw(batch, Pass::Mask, false);
    Draw(batch, Pass::Mask, true);
  }
}

void PartPainter::AddSheets(SeenBy seenBy, Vec3 eye, std::vector<Sheet>& sheets) {
  for (size_t b = 0; b < parts.used; ++b) {
    const Parts::Batch& batch = *parts.batches[b];
    if (!(batch.seenBy & seenBy)) continue;
    bool isSheet = IsSheet(batch.look.material);
    // The faint lists are the last two of the four blocks.
    bool hasFaint = std::any_of(batch.lists.begin() + 2 * Parts::Batch::kindsOfList, batch.lists.end(),
                                [](auto& list) { return !list.empty(); });
    int order = isSheet ? batch.look.material->GetShader().order : 0;
    // The whole batch is sorted by the place of its first thing, so parts within it are not
    // ordered by distance.
    if (isSheet || hasFaint) sheets.push_back({order, glm::distance(batch.at, eye), this, b});
  }
}

void PartPainter::DrawSheet(size_t index) {
  const Parts::Batch& batch = *parts.batches[index];
  bool isSheet = IsSheet(batch.look.material);
  Gpu::SetFaces(Faces::Front);
  // With a blending material even the solid lists wait until here, as DrawSolid passes over such
  // batches. Otherwise only the faint ones are left to draw.
  if (isSheet) {
    Gpu::SetBlend(batch.look.material->GetShader().blend);
    Gpu::SetDepth(true, false);
    Draw(batch, Pass::Color, false);
  } else {  // its own back must not show through its front
    Gpu::DrawOnlyDepth([&] { Draw(batch, Pass::Mask, true); });
    Gpu::SetBlend(Blend::Alpha);
    Gpu::SetDepth(true, false);
  }
  Draw(batch, Pass::Color, true);
}

}  // namespace Engine
