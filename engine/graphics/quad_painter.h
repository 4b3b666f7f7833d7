/// Draws what Quads gathered: one call for each look.
#pragma once
#include "engine/graphics/batches.h"
#include "engine/graphics/gl.h"

namespace Engine {

class QuadPainter {
public:
  Quads quads;

  void Upload();
  void Draw(SeenBy seenBy);

private:
  void Prepare();
  void FillIndices(size_t count);

  Gpu::Stream stream;
  std::vector<Quads::Batch*> order;
  GLuint program = 0, vertices = 0, indices = 0;
  size_t indexedQuads = 0;
  int context = 0;
};

}  // namespace Engine
