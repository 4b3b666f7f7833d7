#include "engine/text/text_setter.h"

#include "engine/graphics/textures/texture.h"
#include "engine/text/letters.h"
#include "engine/text/markup.h"
#include "engine/text/typeface.h"

namespace Engine {

constexpr float smallestStep = 0.01f;   // of the scale that makes a text fit
constexpr float roundingRoom = 0.001f;  // of the letters' size: a room of just the preferred size is large enough
constexpr float pictureSize = 1.1f;     // of pictures in texts, in parts of the letters' size
constexpr uint32_t dots = 0x2026;
constexpr float endless = 1e9f;

static bool IsSpace(uint32_t letter) { return letter == ' ' || letter == '\t' || letter == 0x200B || letter == 0x3000; }
/// Scripts without spaces, whose lines may end after every letter.
static bool EndsAnywhere(uint32_t letter) {
  return letter >= 0x2E80 && letter < 0xFF00 && !(letter >= 0xAC00 && letter < 0xD7B0);
}
static bool NeverBeginsLine(uint32_t letter) {
  static constexpr std::u32string_view signs = U"!?:;»、。，．！？：；）」』】〉》ーっッゃャゅュょョ";
  return signs.find(char32_t(letter)) != signs.npos;
}

TextSetter::TextSetter(TextLayout& layout)
    : layout(layout),
      style(layout.style),
      glyphs(layout.glyphs),
      font(*layout.font),
      face(font.Main()),
      rounding(style.size * roundingRoom) {}

void TextSetter::Run() {
  FindGlyphs();
  layout.size = style.size;
  if (style.smallest > 0 && style.smallest < style.size && !Fits(1))
    Shrink();
  else
    Break(style.wrap ? layout.room.x : endless);
  layout.isCut = false;
  if (style.overflow != Overflow::Show) CutLines();
  Place();
}

// ---- from letters to glyphs

void TextSetter::FindGlyphs() {
  glyphs.clear();
  layout.pictures.clear();
  Markup markup(layout.text, style.size, style.markup);
  MarkupLetter next, following;
  for (bool more = markup.Next(next); more; next = following) {
    // Accents that come as letters of their own join the one before.
    while ((more = markup.Next(following))) {
      uint32_t joined = Typeface::Join(next.letter, following.letter);
      if (!joined) break;
      next.letter = joined;
    }
    if (next.letter)
      AddLetter(next);
    else
      AddPicture(next);
  }
}

void TextSetter::AddLetter(const MarkupLetter& next) {
  TextGlyph& glyph = glyphs.emplace_back();
  glyph.number = uint16_t(glyphs.size() - 1);
  glyph.letter = style.upperCase ? UpperCase(next.letter) : next.letter;
  glyph.size = next.size;
  glyph.bold = next.bold || style.bold;
  glyph.isColored = next.isColored;
  glyph.color = next.color;
  if (glyph.letter < ' ' && glyph.letter != '\t') return;  // ends its line
  SetGlyph(glyph);
  if (glyphs.size() > 1) Kern(glyphs[glyphs.size() - 2], glyph);
}

/// Finds the drawing and the width of its letter.
void TextSetter::SetGlyph(TextGlyph& glyph) {
  bool isBlank = glyph.letter == '\t' || glyph.letter == 0xA0;
  auto [from, index] = font.Find(isBlank ? ' ' : glyph.letter);
  if (!from) return;
  glyph.face = uint8_t(from->Number());
  glyph.index = index;
  glyph.width = (from->Width(index) + style.letterSpacing) * glyph.size;
}

void TextSetter::Kern(TextGlyph& before, const TextGlyph& glyph) {
  if (before.letter <= ' ' || glyph.letter <= ' ' || before.face != glyph.face || before.size != glyph.size) return;
  if (before.IsReadFromRight() || glyph.IsReadFromRight()) return;  // they will stand the other way round
  before.width += Typeface::Numbered(glyph.face).Kerning(before.letter, glyph.letter) * glyph.size;
}

void TextSetter::AddPicture(const MarkupLetter& next) {
  Sprite* sprite = font.FindSprite(next.sprite);
  TextGlyph& glyph = glyphs.emplace_back();
  glyph.size = next.size;
  glyph.picture = uint8_t(layout.pictures.size());
  layout.pictures.push_back(sprite);
  if (sprite) glyph.width = pictureSize * glyph.size * sprite->Pixels().x / sprite->Pixels().y;
}

// ---- from glyphs to lines

/// French has some beside its signs: « Comme ici ! »
bool TextSetter::HoldsTogether(size_t blank) const {
  return (blank > 0 && glyphs[blank - 1].letter == U'«') ||
         (blank + 1 < glyphs.size() && NeverBeginsLine(glyphs[blank + 1].letter));
}

bool TextSetter::Break(float width) {
  lines.clear();
  bool wordsAreWhole = true;
  size_t first = 0, lastChance = 0;  // the line begins with `first`, and may end before `lastChance`
  float used = 0;
  for (size_t i = 0; i < glyphs.size(); ++i) {
    uint32_t letter = glyphs[i].letter;
    if (letter == '\n') {
      EndLine(first, i);
      first = lastChance = i + 1;
      used = 0;
      continue;
    }
    bool mayEndHere = i > first && !NeverBeginsLine(letter) &&
                      (EndsAnywhere(letter) || EndsAnywhere(glyphs[i - 1].letter) || glyphs[i - 1].letter == '-');
    if (mayEndHere) lastChance = i;
    used += glyphs[i].width;
    if (IsSpace(letter)) {
      if (!HoldsTogether(i)) lastChance = i + 1;
      continue;
    }
    if (used <= width + rounding || i == first) continue;
    if (lastChance <= first) lastChance = i, wordsAreWhole = false;
    EndLine(first, lastChance);
    first = i = lastChance;
    used = glyphs[i].width;
  }
  EndLine(first, glyphs.size());
  return wordsAreWhole;
}

void TextSetter::EndLine(size_t first, size_t last) {
  Line line{first, last, 0, 0};
  size_t seen = last;
  while (seen > first && IsSpace(glyphs[seen - 1].letter)) --seen;
  for (size_t i = first; i < seen; ++i) {
    line.width += glyphs[i].width;
    line.size = std::max(line.size, glyphs[i].size);
  }
  if (seen > first) line.width -= style.letterSpacing * glyphs[seen - 1].size;
  if (line.size == 0) line.size = last < glyphs.size() ? glyphs[last].size : layout.size;
  lines.push_back(line);
}

float TextSetter::HeightOf(const Line& line) const {
  float height = face ? face->Ascent() + face->Descent() : 1;
  return height * line.size * style.lineSpacing;
}

Vec2 TextSetter::SizeOfLines() const {
  Vec2 size{0};
  for (const Line& line : lines) size = {std::max(size.x, line.width), size.y + HeightOf(line)};
  return size;
}

// ---- texts that are larger than their room

/// Shrinking the letters does the same as growing the room.
bool TextSetter::Fits(float scale) {
  Vec2 room = layout.room / scale + rounding;
  bool wordsAreWhole = Break(style.wrap ? room.x : endless);
  Vec2 size = SizeOfLines();
  return wordsAreWhole && size.x <= room.x && size.y <= room.y;
}

void TextSetter::Shrink() {
  float fits = style.smallest / style.size, tooLarge = 1;
  while (tooLarge - fits > smallestStep) {
    float middle = (fits + tooLarge) / 2;
    (Fits(middle) ? fits : tooLarge) = middle;
  }
  for (TextGlyph& glyph : glyphs) glyph.size *= fits, glyph.width *= fits;
  layout.size = style.size * fits;
  Break(style.wrap ? layout.room.x : endless);
}

/// Leaves the lines that fit, at least one.
void TextSetter::CutLines() {
  float height = 0;
  size_t count = 0;
  while (count < lines.size() && (height += HeightOf(lines[count])) <= layout.room.y + rounding) ++count;
  count = std::max<size_t>(count, 1);
  const bool hasMore = layout.isCut = count < lines.size();
  lines.resize(count);
  for (Line& line : lines) {
    bool isLast = &line == &lines.back();
    if (line.width <= layout.room.x + rounding && !(isLast && hasMore)) continue;
    layout.isCut = true;
    CutLine(line);
  }
}

/// Leaves the glyphs that fit, and with them the dots that say that there was more.
void TextSetter::CutLine(Line& line) {
  if (line.first == line.last) return;
  TextGlyph end = glyphs[line.first];
  end.letter = dots;
  end.width = 0;
  if (style.overflow == Overflow::Dots) SetGlyph(end);
  size_t last = line.first;
  float width = 0;
  while (last < line.last && width + glyphs[last].width + end.width <= layout.room.x + rounding)
    width += glyphs[last++].width;
  if (style.overflow == Overflow::Dots) {
    while (last > line.first && IsSpace(glyphs[last - 1].letter)) width -= glyphs[--last].width;
    // There is a glyph at `last`: one that did not fit, or what stands between this line and the next.
    glyphs[last++] = end;
  }
  line.last = last;
  line.width = width + end.width;
}

// ---- from lines to places

/// What is read from the right stands so, in one piece with the spaces and signs in it.
static void TurnAround(std::span<TextGlyph> line) {
  static constexpr std::u32string_view signs = U" '’\"”-_.,";
  auto isPart = [](const TextGlyph& glyph) {
    return glyph.IsReadFromRight() || signs.find(char32_t(glyph.letter)) != signs.npos;
  };
  for (auto end = line.begin(); end != line.end();) {
    const auto begin = std::find_if(end, line.end(), std::mem_fn(&TextGlyph::IsReadFromRight));
    end = std::find_if_not(begin, line.end(), isPart);
    auto last = end;
    while (last != begin && !last[-1].IsReadFromRight()) --last;
    std::reverse(begin, last);
  }
}

void TextSetter::Place() {
  Vec2 size = SizeOfLines(), room = layout.room;
  float across = style.alignX == AlignX::Left ? 0 : style.alignX == AlignX::Center ? 0.5f : 1;
  float upward = style.alignY == AlignY::Bottom ? 0 : style.alignY == AlignY::Middle ? 0.5f : 1;
  layout.box = {(room - size) * Vec2(across, upward), size};
  layout.lineCount = int(lines.size());
  float top = layout.box.Max().y;
  size_t kept = 0;
  for (const Line& line : lines) {
    float height = HeightOf(line);
    // Capitals stand in the middle of their line.
    Vec2 pen{(room.x - line.width) * across, top - height / 2 - (face ? face->CapitalHeight() : 0.7f) * line.size / 2};
    top -= height;
    TurnAround({glyphs.begin() + ptrdiff_t(line.first), glyphs.begin() + ptrdiff_t(line.last)});
    for (size_t i = line.first; i < line.last; ++i) {
      TextGlyph& glyph = glyphs[kept++] = glyphs[i];
      glyph.pen = pen;
      pen.x += glyph.width;
    }
  }
  glyphs.resize(kept);
}

// ---- what others see

bool TextLayout::Set(std::string_view newText, const TextStyle& newStyle, Vec2 newRoom) {
  Font* newFont = newStyle.font ? newStyle.font.Get() : &Font::Default();
  if (font == newFont && text == newText && room == newRoom && style == newStyle) return false;
  font = newFont;
  text = newText;
  style = newStyle;
  room = newRoom;
  TextSetter(*this).Run();
  return true;
}

Vec2 PreferredSize(std::string_view text, const TextStyle& style, float width) {
  static TextLayout layout;
  TextStyle whole = style;
  whole.wrap = style.wrap && width > 0;
  whole.smallest = 0;
  whole.overflow = Overflow::Show;
  layout.Set(text, whole, {width, 0});
  return layout.Box().size;
}

}  // namespace Engine
