/// Draws what Parts gathered: one call for each shape and detail.
#pragma once
#include "engine/graphics/gl.h"
#include "engine/graphics/painters/batches.h"
#include "engine/graphics/painters/sheets.h"

namespace Engine {

class PartPainter : public SheetPainter {
public:
  Parts parts;

  void Upload();
  void DrawSolid(SeenBy seenBy, Pass pass);
  /// Adds those that are not in the list yet.
  void AddOutlines(SeenBy seenBy, std::vector<const OutlineRenderer*>& outlines) const;
  void DrawChosen(SeenBy seenBy, const OutlineRenderer* outline);
  void AddSheets(SeenBy seenBy, Vec3 eye, std::vector<Sheet>& sheets);
  void DrawSheet(size_t index) override;

private:
  struct ShapeBuffers {
    GLuint vertices = 0;
    int corners = 0, points = 0;
    int context = 0;
  };
  /// `faint` are those that something shines through.
  void Draw(const Parts::Batch& batch, Pass pass, bool faint);
  void DrawList(const ShapeBuffers& shape, size_t offset, size_t count);
  const ShapeBuffers& Buffers(int shape, Detail detail);

  Gpu::Stream stream;
  std::vector<std::byte> packed;
  std::array<std::array<ShapeBuffers, detailCount>, shapeCount> shapes;
};

}  // namespace Engine
