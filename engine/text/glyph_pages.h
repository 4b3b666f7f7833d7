/// Pictures of all glyphs in use, side by side on pages that grow in number.
#pragma once
#include "engine/text/distance.h"
#include "engine/text/typeface.h"

namespace Engine {

struct GlyphPicture {
  uint8_t page = 0;
  glm::u16vec2 from{0}, size{0};  // on the page, in pixels from its top left; nothing to see when the size is 0
  Vec2 corner{0};                 // from the pen to its bottom left, in pixels
};

class GlyphPages {
public:
  static constexpr int pageSize = 1024;
  // Those with distances serve every size. They are made for this one.
  static constexpr int size = 48, spread = 10;

  static GlyphPages& All();

  /// Where a glyph is or soon will be: its picture is drawn by one of the next calls of DrawWaiting.
  const GlyphPicture& Find(Typeface& face, uint16_t glyph);
  /// Small ones look crisp only when drawn at their exact size. `shift` moves them to the right by quarters of a pixel.
  const GlyphPicture& FindSmall(Typeface& face, uint16_t glyph, int pixels, int shift);

  /// Will be drawn in one of the next frames, a few in each.
  void Prepare(Typeface& face, uint16_t glyph) { ahead.emplace_back(&face, glyph); }
  /// At most so many, the oldest first.
  void DrawWaiting(size_t most = SIZE_MAX);
  /// Unless others wait.
  void DrawPrepared(size_t most);

  struct Page {
    std::vector<uint8_t> pixels = std::vector<uint8_t>(pageSize * pageSize);
    int changedFrom = pageSize, changedTo = 0;  // rows that the graphics processor has not seen yet
  };
  std::vector<Page>& Pages() { return pages; }

private:
  struct Waiting {
    Typeface* face;
    uint16_t glyph;
    int pixels, shift;  // 0 pixels: with distances
    GlyphPicture picture;
  };
  GlyphPicture Place(Typeface& face, uint16_t glyph, int pixels, int shift);
  void Reserve(GlyphPicture& picture);
  void Draw(const Waiting& next);
  void DrawDistances(const Waiting& next);

  std::vector<Page> pages;
  Int2 free{0};  // the next one goes here, on the last page
  int rowHeight = 0;

  std::vector<std::vector<int>> places;  // of each face and glyph in `pictures`, -1 when unknown
  std::vector<GlyphPicture> pictures;
  std::unordered_map<uint64_t, GlyphPicture> small;
  std::vector<Waiting> waiting;
  size_t drawn = 0;
  std::vector<std::pair<Typeface*, uint16_t>> ahead;
  DistanceMaker distances;
};

}  // namespace Engine
