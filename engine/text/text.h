/// Texts with markup, laid out into a room and ready to be drawn:
///
///   <color=red> <color="green"> <color=#FFC13B>  <size=41.4> <size=105%>  <b>  <br>  <sprite=0> <sprite name="lock
///   off">
///
/// and </color>, </size>, </b>. A tag that is not closed runs to the end; what is no tag shows as it is written.
#pragma once
#include "engine/text/font.h"

namespace Engine {

class Sprite;

ENUM(AlignX, Left, Center, Right)
ENUM(AlignY, Top, Middle, Bottom)
/// What happens to a text that is larger than its room.
ENUM(Overflow, Show, Cut, Dots)

/// Everything that decides where glyphs stand. Colours and outlines don't: changing them needs no new layout.
struct TextStyle {
  Ref<Font> font;      // none: the one of the chosen language
  float size = 36;     // of the letters, in canvas units
  float smallest = 0;  // above 0: shrinks down to this until the text fits its room
  bool wrap = true;    // at the room's width
  bool bold = false;
  bool upperCase = false;
  AlignX alignX = AlignX::Center;
  AlignY alignY = AlignY::Middle;
  Overflow overflow = Overflow::Show;
  float lineSpacing = 1;
  float letterSpacing = 0;  // in parts of the size

  bool operator==(const TextStyle&) const = default;
  FIELDS(TextStyle, font, size, smallest, wrap, bold, upperCase, alignX, alignY, overflow, lineSpacing, letterSpacing)
};

/// A letter or a picture in a text, where it stands. Effects may move and tint it until the next layout.
struct TextGlyph {
  Vec2 pen{0};  // left end of its base line
  float size = 0;
  float width = 0;  // to the next pen
  uint32_t letter = 0;
  uint32_t color = 0;  // 0xRRGGBB, when the markup names one
  bool hasColor = false;
  uint8_t face = 0;    // of the font's files
  uint16_t index = 0;  // in that face
  float heavier = 0;   // <b>
  const Sprite* sprite = nullptr;
};

/// A text with every glyph at its place. The room's bottom left corner is (0, 0).
class TextLayout {
public:
  /// True when something changed; costs nothing when all is as it was.
  bool Set(std::string_view text, const TextStyle& style, Vec2 room);

  /// The space the lines take, and where it lies in the room.
  const Rect& Box() const { return box; }
  float Size() const { return size; }  // that of the style, or smaller when it had to shrink
  int LineCount() const { return lineCount; }
  bool IsCut() const { return isCut; }
  std::vector<TextGlyph>& Glyphs() { return glyphs; }
  const std::vector<TextGlyph>& Glyphs() const { return glyphs; }
  Font& UsedFont() const { return *font; }

private:
  std::string text;
  TextStyle style;
  Vec2 room{-1};
  std::vector<TextGlyph> glyphs;
  Ref<Font> font;
  Rect box;
  float size = 0;
  int lineCount = 0;
  bool isCut = false;
};

/// The size a text wants: all in one line when `width` is 0, else wrapped at that width.
Vec2 PreferredSize(std::string_view text, const TextStyle& style, float width = 0);
/// What can be read: without markup, line breaks as '\n'.
std::string PlainText(std::string_view text);

/// How glyphs are drawn. A label has its own or shares one; sizes are parts of the letters' size.
class TextLook : public Asset {
public:
  float outline = 0.07f;
  Color outlineColor = Color::Hex(0x1b2340);
  float dilation = 0;  // -1 thins the glyphs to nothing, 0 is their normal weight
  Vec2 shadow{0};      // how far it falls; none at 0
  float shadowSoftness = 0;
  Color shadowColor{0, 0, 0, 0.5f};
  FIELDS(TextLook, outline, outlineColor, dilation, shadow, shadowSoftness, shadowColor)
};

}  // namespace Engine
