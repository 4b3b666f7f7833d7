/// Draws what Quads gathered: one call for each look.
#pragma once
#include "engine/graphics/gl.h"
#include "engine/graphics/painters/batches.h"
#include "engine/graphics/painters/sheets.h"

namespace Engine {

class QuadPainter : public SheetPainter {
public:
  Quads quads;

  void Upload();
  void AddSheets(SeenBy seenBy, std::vector<Sheet>& sheets);
  void DrawSheet(size_t index) override;

private:
  void Prepare();
  void FillIndices(size_t count);

  Gpu::Stream stream;
  GLuint program = 0, vertices = 0, indices = 0;
  size_t indexedQuads = 0;
  int context = 0;
};

}  // namespace Engine
