/// One font file: which letters it has, how wide they are, and what they look like. Sizes are parts of the letters'
/// size.
#pragma once
#include "engine/precompiled.h"

struct FT_FaceRec_;
struct hb_font_t;
struct hb_buffer_t;

namespace Engine {

class Typeface {
public:
  /// Opened once, and kept. None, with an error in the log, when it can't be read.
  static Typeface* Open(const std::string& file);
  static Typeface& Numbered(int number);
  /// A letter and the accent that follows it as one letter; 0 when they are none.
  static uint32_t Join(uint32_t letter, uint32_t accent);

  int Number() const { return number; }

  float Ascent() const { return ascent; }
  float Descent() const { return descent; }  // below the base line, as a positive number
  float CapitalHeight() const { return capitalHeight; }

  /// 0 when it has none.
  uint16_t Find(uint32_t letter) const;
  float Width(uint16_t glyph) const;
  /// How much the second letter moves when it follows the first: mostly 0, or closer.
  float Kerning(uint32_t first, uint32_t second);

  /// Its drawing at that many pixels a size, moved to the right by quarters of a pixel. Good until the next one; none
  /// when there is nothing to see.
  struct Drawing {
    const uint8_t* pixels = nullptr;  // coverage, rows from the top
    int pitch = 0;
    Int2 size{0};
    Int2 from{0};  // from the pen to its top left corner, y up
  };
  Drawing Draw(uint16_t glyph, int pixels, int shift);
  /// What Draw will give, without drawing.
  Drawing Measure(uint16_t glyph, int pixels, int shift);

private:
  Typeface(const std::string& file, std::span<const std::byte> data);
  bool Load(uint16_t glyph, int pixels, int shift);

  std::string file;
  int number = 0;
  FT_FaceRec_* outlines = nullptr;
  hb_font_t* shaper = nullptr;
  hb_buffer_t* buffer = nullptr;
  int loadedPixels = 0;
  float ascent = 1, descent = 0.3f, capitalHeight = 0.7f, unit = 0.001f;
  std::unordered_map<uint64_t, float> kerning;
};

}  // namespace Engine
