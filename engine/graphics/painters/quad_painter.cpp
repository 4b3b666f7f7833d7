/*
 * Draws the gathered quads with one program and one vertex array. Upload puts the corners of all
 * batches into a single buffer and must run before DrawSheet, which points the attributes at the
 * start of its batch. One index buffer serves every batch, since each counts its corners from 0.
 */
#include "engine/graphics/painters/quad_painter.h"

#include "engine/graphics/shader_texts.h"
#include "engine/graphics/textures/texture.h"

namespace Engine {

void QuadPainter::Prepare() {
  if (context == Gpu::Context()) return;
  context = Gpu::Context();
  program = Gpu::Link("quads", quadVertices, quadPixels);
  glGenVertexArrays(1, &vertices);
  glGenBuffers(1, &indices);
  // The new index buffer is empty, so FillIndices must not take the old count for granted.
  indexedQuads = 0;
}

/// Each quad as two triangles of its four corners.
void QuadPainter::FillIndices(size_t count) {
  if (count <= indexedQuads) return;
  // Half as much again is made, so that slow growth does not refill the buffer each time: 100
  // quads make room for 150.
  indexedQuads = count * 3 / 2;
  std::vector<uint32_t> corners;
  for (uint32_t i = 0; i < indexedQuads; ++i)
    for (uint32_t corner : {0u, 1u, 2u, 2u, 1u, 3u}) corners.push_back(i * 4 + corner);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(corners.size() * 4), corners.data(), GL_STATIC_DRAW);
}

void QuadPainter::Upload() {
  using Corner = Quads::Batch::Corner;
  if (quads.used == 0) return;
  Prepare();
  size_t corners = 0, most = 0;
  for (size_t i = 0; i < quads.used; ++i) {
    Quads::Batch& batch = *quads.batches[i];
    batch.first = corners;
    corners += batch.corners.size();
    most = std::max(most, batch.corners.size());
  }
  // The binding of an index buffer is kept in the vertex array, so this has to be in use before
  // FillIndices binds one.
  Gpu::UseVertices(vertices);
  // The largest batch sets the need, not the sum: batches of 40 and 100 corners take indices for
  // 25 quads.
  FillIndices(most / 4);
  stream.Reserve(GL_ARRAY_BUFFER, corners * sizeof(Corner));
  for (size_t i = 0; i < quads.used; ++i) {
    const Quads::Batch& batch = *quads.batches[i];
    stream.Fill(GL_ARRAY_BUFFER, batch.first * sizeof(Corner), std::as_bytes(std::span(batch.corners)));
  }
}

void QuadPainter::AddSheets(SeenBy seenBy, std::vector<Sheet>& sheets) {
  for (size_t i = 0; i < quads.used; ++i) {
    const Quads::Batch& batch = *quads.batches[i];
    if (batch.seenBy & seenBy && !batch.corners.empty()) sheets.push_back({batch.look.order, 0, this, i});
  }
}

void QuadPainter::DrawSheet(size_t index) {
  using Corner = Quads::Batch::Corner;
  constexpr std::tuple<GLint, GLenum, size_t> attributes[] = {{3, GL_FLOAT, offsetof(Corner, at)},
                                                              {2, GL_FLOAT, offsetof(Corner, side)},
                                                              {3, GL_FLOAT, offsetof(Corner, along)},
                                                              {2, GL_FLOAT, offsetof(Corner, uv)},
                                                              {4, GL_UNSIGNED_BYTE, offsetof(Corner, color)}};
  const Quads::Batch& batch = *quads.batches[index];
  Gpu::UseProgram(program);
  Gpu::UseVertices(vertices);
  Gpu::SetFaces(Faces::Both);
  Gpu::SetBlend(batch.look.blend);
  Gpu::SetDepth(!batch.look.throughWalls, false);
  Gpu::BindTexture(0, batch.look.texture ? batch.look.texture->Number() : Gpu::WhiteTexture());
  glBindBuffer(GL_ARRAY_BUFFER, stream.Name());
  for (GLuint i = 0; i < std::size(attributes); ++i) {
    auto [count, type, offset] = attributes[i];
    glEnableVertexAttribArray(i);
    // Colour bytes are normalized, so 255 reaches the shader as 1; the floats go as they are.
    glVertexAttribPointer(i, count, type, type == GL_UNSIGNED_BYTE, sizeof(Corner),
                          reinterpret_cast<void*>(batch.first * sizeof(Corner) + offset));
  }
  int count = int(batch.corners.size());
  // Four corners make six indices: 8 corners are 2 quads, 12 indices and 4 triangles, which is the
  // count / 2 below.
  glDrawElements(GL_TRIANGLES, count / 4 * 6, GL_UNSIGNED_INT, nullptr);
  Gpu::CountDraw(count, count / 2);
}

}  // namespace Engine
