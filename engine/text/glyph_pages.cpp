/*
 * Gives each glyph a place on a page at once and draws its pixels later. Find and FindSmall look
 * the glyph up or have Place measure it, reserve room and queue it; DrawWaiting then works off the
 * queue. A glyph is stored either as distances that serve all sizes or as plain coverage for one
 * small size. DrawPrepared does the same ahead of need at the end of each frame.
 */
#include "engine/text/glyph_pages.h"

#include "engine/loop/loop.h"

namespace Engine {

constexpr int gap = 1;                  // pixels between neighbours
constexpr size_t preparedPerFrame = 8;  // each takes about 0.2 ms

GlyphPages& GlyphPages::All() {
  static GlyphPages pages;
  return pages;
}

const GlyphPicture& GlyphPages::Find(Typeface& face, uint16_t glyph) {
  size_t number = size_t(face.Number());
  if (number >= places.size()) places.resize(number + 1);
  std::vector<int>& placesOfFace = places[number];
  // Grows with some to spare: glyph 65 makes 321 entries, so neighbours need no new resize.
  if (glyph >= placesOfFace.size()) placesOfFace.resize(glyph + 256u, -1);
  int& place = placesOfFace[glyph];
  if (place < 0) {
    place = int(pictures.size());
    pictures.push_back(Place(face, glyph, 0, 0));
  }
  // Refers into a vector that a later Find may move, so use or copy it before then.
  return pictures[size_t(place)];
}

const GlyphPicture& GlyphPages::FindSmall(Typeface& face, uint16_t glyph, int pixels, int shift) {
  // The fields must not overlap: `shift` has 4 bits, `pixels` 12 and the glyph 16, with the face
  // above them.
  uint64_t key = uint64_t(face.Number()) << 32 | uint64_t(glyph) << 16 | uint64_t(pixels) << 4 | uint64_t(shift);
  auto [place, isNew] = small.try_emplace(key);
  if (isNew) place->second = Place(face, glyph, pixels, shift);
  return place->second;
}

// Rounds down for negative values too: -17 becomes -9, where a division would give -8.
static int HalfDown(int value) { return value >> 1; }

GlyphPicture GlyphPages::Place(Typeface& face, uint16_t glyph, int pixels, int shift) {
  GlyphPicture picture;
  Typeface::Drawing drawing = face.Measure(glyph, pixels ? pixels : 2 * size, shift);
  // A glyph without a visible shape, like a space, takes no room and is not queued.
  if (drawing.size.x <= 0 || drawing.size.y <= 0) return picture;
  Int2 min{drawing.from.x, drawing.from.y - drawing.size.y}, max{drawing.from.x + drawing.size.x, drawing.from.y};
  if (!pixels) {  // drawn at double size, then halved
    // The margin is doubled because these are pixels at double size. The extra 1 below rounds the
    // far side up: edges at 3 and 40 become -9 and 30.
    min = {HalfDown(min.x - 2 * spread), HalfDown(min.y - 2 * spread)};
    max = {HalfDown(max.x + 2 * spread + 1), HalfDown(max.y + 2 * spread + 1)};
  }
  picture.corner = min;
  picture.size = max - min;
  Reserve(picture);
  // Holds a copy of the picture, as `pictures` may move before it is drawn. The face must live
  // until then.
  waiting.push_back({&face, glyph, pixels, shift, picture});
  return picture;
}

/// Rows from left to right, pages from top to bottom.
void GlyphPages::Reserve(GlyphPicture& picture) {
  Int2 room = Int2(picture.size) + gap;
  if (free.x + room.x > pageSize) free = {0, free.y + rowHeight}, rowHeight = 0;
  // What is left of the former page stays unused, since only the last page is filled.
  if (pages.empty() || free.y + room.y > pageSize) {
    pages.emplace_back();
    free = {0, 0}, rowHeight = 0;
  }
  picture.page = uint8_t(pages.size() - 1);
  picture.from = free;
  free.x += room.x;
  rowHeight = std::max(rowHeight, room.y);
}

void GlyphPages::DrawWaiting(size_t most) {
  for (; most > 0 && drawn < waiting.size(); --most) Draw(waiting[drawn++]);
  // The queue is emptied only when all is drawn; until then `drawn` marks the next one.
  if (drawn == waiting.size()) waiting.clear(), drawn = 0;
}

void GlyphPages::DrawPrepared(size_t most) {
  if (!waiting.empty()) return;
  for (; most > 0 && !ahead.empty(); ahead.pop_back()) {
    size_t known = pictures.size();
    Find(*ahead.back().first, ahead.back().second);
    // Only glyphs that were new count against the limit; known ones cost no drawing.
    most -= pictures.size() - known;
  }
  DrawWaiting();
}

static const AtPhase preparing(Phase::EndOfFrame, [] { GlyphPages::All().DrawPrepared(preparedPerFrame); });

void GlyphPages::Draw(const Waiting& next) {
  const GlyphPicture& picture = next.picture;
  Page& page = pages[picture.page];
  page.changedFrom = std::min(page.changedFrom, int(picture.from.y));
  page.changedTo = std::max(page.changedTo, picture.from.y + picture.size.y);
  if (!next.pixels) return DrawDistances(next);

  Typeface::Drawing drawing = next.face->Draw(next.glyph, next.pixels, next.shift);
  // Keeps a drawing larger than measured from running into its neighbours.
  Int2 size = glm::min(drawing.size, Int2(picture.size));
  for (int y = 0; y < size.y; ++y)
    std::copy_n(drawing.pixels + y * drawing.pitch, size.x,
                &page.pixels[size_t((picture.from.y + y) * pageSize + picture.from.x)]);
}

void GlyphPages::DrawDistances(const Waiting& next) {
  const GlyphPicture& picture = next.picture;
  Typeface::Drawing drawing = next.face->Draw(next.glyph, 2 * size, 0);
  if (!drawing.pixels) return;
  std::span<const uint8_t> large = distances.Make(drawing.pixels, drawing.pitch, drawing.size, 2 * spread);
  Int2 largeSize = drawing.size + 4 * spread;
  // Where the large picture begins, seen from the top left of ours.
  Int2 top{drawing.from.x - 2 * spread, drawing.from.y + 2 * spread};
  // Measured downwards from the top of our picture at double size; rounding can make it 1 instead
  // of 0.
  Int2 start{top.x - 2 * int(picture.corner.x), 2 * int(picture.corner.y + picture.size.y) - top.y};
  auto at = [&](int x, int y) {
    x -= start.x, y -= start.y;
    // Beyond the large picture everything counts as farthest outside.
    return x < 0 || y < 0 || x >= largeSize.x || y >= largeSize.y ? 0 : int(large[size_t(y * largeSize.x + x)]);
  };
  uint8_t* pixels = &pages[picture.page].pixels[size_t(picture.from.y * pageSize + picture.from.x)];
  for (int y = 0; y < picture.size.y; ++y)
    for (int x = 0; x < picture.size.x; ++x) {
      // Averages four pixels into one, rounding to the nearest: a sum of 42 gives 11.
      int sum = at(2 * x, 2 * y) + at(2 * x + 1, 2 * y) + at(2 * x, 2 * y + 1) + at(2 * x + 1, 2 * y + 1);
      pixels[y * pageSize + x] = uint8_t((sum + 2) / 4);
    }
}

}  // namespace Engine
