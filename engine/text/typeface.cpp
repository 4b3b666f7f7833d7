/*
 * Reads a font through two libraries over the same bytes: FreeType gives outlines and pixels,
 * HarfBuzz gives glyph numbers, widths, kerning and joined accents. Open returns the face it
 * already has for a file or builds one, and the place of a face in the list of opened ones is its
 * number. Draw and Measure both go through Load, which leaves the glyph in the one slot that
 * FreeType has for a face, so each call replaces what the last one left.
 */
#include "engine/text/typeface.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/assets/files.h"
#include "engine/base/log.h"

namespace Engine {

static std::vector<Typeface*>& Opened() {
  static auto* faces = new std::vector<Typeface*>;  // outlive whoever still shows a text when the program ends
  return *faces;
}

static FT_Library Library() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    if (FT_Init_FreeType(&made)) throw std::runtime_error("can't start FreeType");
    return made;
  }();
  return library;
}

// A file that failed is not in the list, so asking for it again tries, and logs, again.
Typeface* Typeface::Open(const std::string& file) {
  for (Typeface* face : Opened())
    if (face->file == file) return face;
  try {
    if (auto data = PackedFile(file)) return new Typeface(file, *data);
    LogError("there is no font " + file);
  } catch (...) {
    LogError("opening the font " + file, std::current_exception());
  }
  return nullptr;
}

Typeface& Typeface::Numbered(int number) { return *Opened()[size_t(number)]; }

// The number is the list's size before the face joins it, so nothing may be added to the list
// until the push_back at the end. Neither library copies `data`: the bytes must stay in place as
// long as the face is used.
Typeface::Typeface(const std::string& file, std::span<const std::byte> data)
    : file(file), number(int(Opened().size())) {
  auto* bytes = reinterpret_cast<const FT_Byte*>(data.data());
  if (FT_New_Memory_Face(Library(), bytes, FT_Long(data.size()), 0, &outlines) || !FT_IS_SCALABLE(outlines))
    throw std::runtime_error("it is damaged, or no font");
  unit = 1.0f / float(outlines->units_per_EM);
  ascent = float(outlines->ascender) * unit;
  // FreeType counts the descender upward, so it is negative below the base line: -250 of 1000
  // units becomes 0.25.
  descent = -float(outlines->descender) * unit;

  hb_blob_t* blob = hb_blob_create(reinterpret_cast<const char*>(bytes), unsigned(data.size()), HB_MEMORY_MODE_READONLY,
                                   nullptr, nullptr);
  hb_face_t* tables = hb_face_create(blob, 0);
  shaper = hb_font_create(tables);
  // The font holds on to the face and the face to the blob, so this only gives up our own
  // references.
  hb_face_destroy(tables);
  hb_blob_destroy(blob);
  buffer = hb_buffer_create();
  // At 1000 pixels a size, a top edge 716 pixels above the base line gives 0.716. Find and Measure
  // need `shaper` and `outlines`, so this comes after both; if nothing is drawn, the default
  // stays.
  if (Drawing capital = Measure(Find('H'), 1000, 0); capital.size.y > 0) capitalHeight = float(capital.from.y) / 1000;
  Opened().push_back(this);
}

uint16_t Typeface::Find(uint32_t letter) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(shaper, letter, &glyph) ? uint16_t(glyph) : 0;
}

float Typeface::Width(uint16_t glyph) const { return float(hb_font_get_glyph_h_advance(shaper, glyph)) * unit; }

float Typeface::Kerning(uint32_t first, uint32_t second) {
  // The key holds both letters in their order, as "AV" and "VA" may differ. The 0 put in first
  // remains the answer when shaping doesn't give two glyphs, as with a ligature.
  auto [pair, isNew] = kerning.try_emplace(uint64_t(first) << 32 | second, 0.0f);
  if (!isNew) return pair->second;
  uint32_t letters[] = {first, second};
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_codepoints(buffer, letters, 2, 0, 2);
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(shaper, buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
  // What shaping made of the first letter's advance, less its plain width: 580 units instead of
  // 600, at 1000 a size, give -0.02.
  if (count == 2) pair->second = float(positions[0].x_advance) * unit - Width(Find(first));
  return pair->second;
}

uint32_t Typeface::Join(uint32_t letter, uint32_t accent) {
  hb_codepoint_t joined = 0;
  // Only combining accents go on: 'e' and 0x301 become 'é'. Other pairs that Unicode composes,
  // such as the parts of Hangul syllables, stay apart.
  if (accent < 0x300 || accent >= 0x370) return 0;
  return hb_unicode_compose(hb_unicode_funcs_get_default(), letter, accent, &joined) ? joined : 0;
}

bool Typeface::Load(uint16_t glyph, int pixels, int shift) {
  if (loadedPixels != pixels && FT_Set_Pixel_Sizes(outlines, 0, FT_UInt(pixels))) return false;
  loadedPixels = pixels;
  // Unhinted outlines keep to the widths from HarfBuzz, which know no pixel size. An embedded
  // bitmap would have no outline to move or measure.
  constexpr auto how = FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP;
  if (FT_Load_Glyph(outlines, glyph, how) || outlines->glyph->outline.n_points == 0) return false;
  if (shift) FT_Outline_Translate(&outlines->glyph->outline, shift * 16, 0);  // 64 to a pixel
  return true;
}

Typeface::Drawing Typeface::Measure(uint16_t glyph, int pixels, int shift) {
  if (!Load(glyph, pixels, shift)) return {};
  FT_BBox box;
  FT_Outline_Get_CBox(&outlines->glyph->outline, &box);
  // From 64ths to whole pixels, rounded outward: -10 to 70 becomes -1 to 2, three pixels wide.
  Int2 min{box.xMin >> 6, box.yMin >> 6}, max{(box.xMax + 63) >> 6, (box.yMax + 63) >> 6};
  return {nullptr, 0, max - min, {min.x, max.y}};
}

Typeface::Drawing Typeface::Draw(uint16_t glyph, int pixels, int shift) {
  if (!Load(glyph, pixels, shift) || FT_Render_Glyph(outlines->glyph, FT_RENDER_MODE_NORMAL)) return {};
  const FT_GlyphSlot drawn = outlines->glyph;
  const FT_Bitmap& bitmap = drawn->bitmap;
  return {bitmap.buffer, bitmap.pitch, {bitmap.width, bitmap.rows}, {drawn->bitmap_left, drawn->bitmap_top}};
}

}  // namespace Engine
