/*
 * Packs the gathered lists of parts into one buffer and draws each list as instances of one shape.
 * Upload comes after gathering and before Draw, as it sets the offsets that Draw uses.
 */
#include "engine/graphics/part_painter.h"

namespace Engine {

void PartPainter::Upload() {
  packed.clear();
  for (size_t b = 0; b < parts.used; ++b) {
    Parts::Batch& batch = *parts.batches[b];
    for (size_t i = 0; i < batch.lists.size(); ++i) {
      batch.offsets[i] = packed.size();
      auto bytes = std::as_bytes(std::span(batch.lists[i]));
      packed.insert(packed.end(), bytes.begin(), bytes.end());
    }
  }
  if (!packed.empty()) stream.Upload(GL_ARRAY_BUFFER, packed.data(), packed.size());
}

// Made when first needed, and again in a new context.
const PartPainter::ShapeBuffers& PartPainter::Buffers(int shape, int detail) {
  ShapeBuffers& buffers = shapes[size_t(shape)][size_t(detail)];
  if (buffers.context == Gpu::Context()) return buffers;
  const MeshData& mesh = ShapeMesh(Shape(shape), Detail(detail));
  // Drawn with 16 bit indices, so a shape can have at most 65536 points.
  std::vector<uint16_t> indices(mesh.indices.begin(), mesh.indices.end());
  buffers = {Gpu::MakeVertices(mesh.vertices, std::as_bytes(std::span(indices))), int(indices.size()),
             int(mesh.vertices.size()), Gpu::Context()};
  return buffers;
}

void PartPainter::DrawList(const ShapeBuffers& shape, size_t offset, size_t count) {
  Gpu::UseVertices(shape.vertices);
  // Must be bound before the pointers are set, since each remembers the buffer bound at that
  // moment.
  glBindBuffer(GL_ARRAY_BUFFER, stream.Name());
  auto at = [&](size_t place) { return reinterpret_cast<void*>(offset + place); };
  // Reads Part as it lies in memory: four vectors in slots 4 to 7, then from `color` on four
  // groups of four bytes in slots 8 to 11, as 0..1. Moving a field in Part changes what shaders
  // get.
  for (GLuint i = 0; i < 4; ++i) {
    glVertexAttribPointer(4 + i, 3, GL_FLOAT, GL_FALSE, sizeof(Part), at(i * sizeof(Vec3)));
    glVertexAttribPointer(8 + i, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Part), at(offsetof(Part, color) + i * 4));
  }
  glDrawElementsInstanced(GL_TRIANGLES, shape.corners, GL_UNSIGNED_SHORT, nullptr, GLsizei(count));
  Gpu::CountDraw(shape.points, shape.corners / 3, int(count));
}

void PartPainter::Draw(SeenBy seenBy, Pass pass, bool faint) {
  static const Shader* usual = Shader::Find("unit");
  for (size_t b = 0; b < parts.used; ++b) {
    const Parts::Batch& batch = *parts.batches[b];
    if (!(batch.seenBy & seenBy)) continue;
    Gpu::UseProgram(usual->For(Geometry::Part, pass).name);
    for (int i = 0; i < shapeCount * detailCount; ++i) {
      // Details count fastest, then shapes; the faint lists follow after all others. Dividing `i`
      // by `detailCount` gives the shape, the remainder the detail.
      size_t list = size_t(i + faint * shapeCount * detailCount);
      if (batch.lists[list].empty()) continue;
      // A shadow shows little of the shape, so the coarsest mesh does for each list.
      int detail = pass == Pass::Shadow ? int(Detail::Lowest) : i % detailCount;
      DrawList(Buffers(i / detailCount, detail), batch.offsets[list], batch.lists[list].size());
    }
  }
}

}  // namespace Engine
