/// Draws what Parts gathered: one call for each shape and detail.
#pragma once
#include "engine/graphics/batches.h"
#include "engine/graphics/gl.h"

namespace Engine {

class PartPainter {
public:
  Parts parts;

  void Upload();
  /// `faint` are those that something shines through.
  void Draw(SeenBy seenBy, Pass pass, bool faint);

private:
  struct ShapeBuffers {
    GLuint vertices = 0;
    int corners = 0, points = 0;
    int context = 0;
  };
  void DrawList(const ShapeBuffers& shape, size_t offset, size_t count);
  const ShapeBuffers& Buffers(int shape, int detail);

  Gpu::Stream stream;
  std::vector<std::byte> packed;
  std::array<std::array<ShapeBuffers, detailCount>, shapeCount> shapes;
};

}  // namespace Engine
