/// Finds the glyphs of a text, breaks them into lines and puts each at its place.
#pragma once
#include "engine/text/text.h"

namespace Engine {

class Typeface;
struct MarkupLetter;

class TextSetter {
public:
  explicit TextSetter(TextLayout& layout);
  void Run();

private:
  struct Line {
    size_t first = 0, last = 0;  // `last` is the one behind its end
    float width = 0, size = 0;   // of its largest letter
  };

  void FindGlyphs();
  void AddLetter(const MarkupLetter& next);
  void AddPicture(const MarkupLetter& next);
  void SetGlyph(TextGlyph& glyph);
  void Kern(TextGlyph& before, const TextGlyph& glyph);

  /// Lines no wider than `width`; false when a word had to be cut.
  bool Break(float width);
  bool HoldsTogether(size_t blank) const;
  void EndLine(size_t first, size_t last);
  Vec2 SizeOfLines() const;
  float HeightOf(const Line& line) const;
  bool Fits(float scale);
  void Shrink();
  void CutLines();
  void CutLine(Line& line);
  void Place();

  TextLayout& layout;
  const TextStyle& style;
  std::vector<TextGlyph>& glyphs;
  Font& font;
  Typeface* face;  // the main one; none when no file of the font can be read
  float rounding;

  static inline std::vector<Line> lines;
};

}  // namespace Engine
