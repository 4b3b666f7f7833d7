/// What a DrawList holds, as the graphics processor takes it; see draw.glsl.
#pragma once
#include "engine/graphics/material.h"
#include "engine/graphics/meshes/mesh_data.h"
#include "engine/graphics/textures/texture.h"
#include "engine/text/text.h"
#include "engine/ui/draw.h"

namespace Engine {

constexpr size_t imageSlots = 6;   // textures in one draw call; the glyphs come behind them
constexpr size_t mostMasks = 256;  // in one list

enum class Shown : uint8_t { Box, Image, Glyph, GlyphRim, SmallGlyph };

struct DrawItem {
  Vec3 corner{0}, across{0}, upright{0};  // on the canvas: its bottom left corner, and its sides
  glm::u16vec4 region{0};                 // of the texture: left, bottom, right, top
  uint32_t topLeft = 0, topRight = 0, bottomLeft = 0, bottomRight = 0;
  uint32_t edge = 0;
  Vec4 numbers{0};
  Shown shown = Shown::Box;
  uint8_t texture = 0;  // its slot, or the page of a glyph
  uint8_t mask = 0;
  uint8_t how = 0;  // a Filled, and 8 for grey

  void SetRegion(const Rect& part);
  void SetColors(const Corners& colors, float alpha);
};

struct MaskShape {
  Vec3 middle{0};
  float radius = 0;
  Vec3 across{1, 0, 0};  // with a length of 1, as `upright`
  float halfWidth = 0;
  Vec3 upright{0, 1, 0};
  float halfHeight = 0;
  Vec4 within{0};
};

struct DrawList::Content {
  /// One draw call.
  struct Batch {
    size_t first = 0;
    std::array<Ref<const Texture>, imageSlots> textures;
    size_t textureCount = 0;

    // A single image that is painted by its own material.
    Ref<const Material> material;
    Mat4 place{1};
    Rect box, region;
    Color tint;
  };

  /// Items of a batch that one program draws.
  struct Run {
    enum Program { Mixed, Boxes, Images };
    Program program = Mixed;
    size_t first = 0, count = 0;
  };

  std::vector<DrawItem> items;
  std::vector<MaskShape> masks{1};
  std::vector<Batch> batches{1};
  std::vector<std::pair<Ref<const TextLook>, LetterLook>> looks;  // in use, and what they were then

  // On the graphics processor, since the last change.
  unsigned itemBuffer = 0, maskBuffer = 0;
  int context = 0;
  bool isUploaded = false;
  std::vector<Run> runs;

  ~Content();
  Batch& BeginBatch();
  uint8_t SlotOf(const Texture& texture);
  void Upload();
  /// Large areas get a program that does only what they need; it would cost more than it saves for small ones.
  void FindRuns();
  Run RunAt(size_t first, size_t end) const;
};

}  // namespace Engine
