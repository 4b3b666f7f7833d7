/// Texts with markup, laid out into a room and ready to be drawn. These tags are known:
///
///   <color=red> <color="green"> <color=#FFC13B>   <size=41.4> <size=105%>   <b>   <br>
///   <sprite=0> <sprite name="lock off">           </color> </size> </b>
///
/// A tag that is not closed runs to the end; what is no tag shows as it is written.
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
  Ref<Font> font{};    // none: Font::Default
  float size = 36;     // of the letters, in canvas units
  float smallest = 0;  // above 0: shrinks down to this until the text fits its room
  bool wrap = true;    // at the room's width
  bool markup = true;  // else tags show as they are written, as in what a player types
  bool bold = false;
  bool upperCase = false;
  AlignX alignX = AlignX::Center;
  AlignY alignY = AlignY::Middle;
  Overflow overflow = Overflow::Show;
  float lineSpacing = 1;
  float letterSpacing = 0;  // in parts of the size

  bool operator==(const TextStyle&) const = default;
  FIELDS(TextStyle, font, size, smallest, wrap, markup, bold, upperCase, alignX, alignY, overflow, lineSpacing,
         letterSpacing)
};

/// A letter or a picture in a text, where it stands. Effects may move and tint it until the next layout.
struct TextGlyph {
  Vec2 pen{0};  // left end of its base line; (0, 0) is the bottom left corner of the room
  float size = 0;
  float width = 0;      // to the next pen
  uint32_t letter = 0;  // 0 is a picture
  uint8_t picture = 0;  // which of the layout's
  uint8_t face = 0;     // see Typeface::Numbered
  uint16_t index = 0;   // in that face
  bool bold = false;
  bool isColored = false;  // by markup: keeps its colour whatever that of the text is
  Color color;             // its alpha always counts
  uint16_t number = 0;     // of its letter in the text

  /// As Hebrew is, in which a name may be written.
  bool IsReadFromRight() const { return letter >= 0x590 && letter < 0x600; }
};

/// A text with every glyph at its place.
class TextLayout {
public:
  /// True when something changed; costs nothing when all is as it was.
  bool Set(std::string_view text, const TextStyle& style, Vec2 room);

  /// The space that its lines take in the room.
  const Rect& Box() const { return box; }
  /// The style's size, or less when it had to shrink.
  float Size() const { return size; }
  int LineCount() const { return lineCount; }
  bool IsCut() const { return isCut; }

  std::vector<TextGlyph>& Glyphs() { return glyphs; }
  const std::vector<TextGlyph>& Glyphs() const { return glyphs; }
  const std::vector<Ref<Sprite>>& Pictures() const { return pictures; }

private:
  friend class TextSetter;
  std::string text;
  TextStyle style;
  Vec2 room{0};
  Ref<Font> font;  // none: not set yet

  std::vector<TextGlyph> glyphs;
  std::vector<Ref<Sprite>> pictures;
  Rect box;
  float size = 0;
  int lineCount = 0;
  bool isCut = false;
};

/// The size a text wants: all in one line when `width` is 0, else wrapped at that width.
Vec2 PreferredSize(std::string_view text, const TextStyle& style, float width = 0);
/// What can be read: without markup, line breaks as '\n'.
std::string PlainText(std::string_view text);

/// How letters are drawn. Sizes are parts of theirs.
struct LetterLook {
  float outline = 0.07f;
  Color outlineColor = Color::Hex(0x1b2340);
  float dilation = 0;  // -1 thins the letters to nothing, 0 is their normal weight
  Vec2 shadow{0};      // how far it falls; none at 0
  float shadowSoftness = 0;
  Color shadowColor{0, 0, 0, 0.5f};

  bool operator==(const LetterLook&) const = default;
};

/// The same as an asset, to be shared by many labels or owned by one. What is written to it shows in the next frame.
class TextLook : public Asset, public LetterLook {
public:
  FIELDS(TextLook, outline, outlineColor, dilation, shadow, shadowSoftness, shadowColor)
};

}  // namespace Engine
