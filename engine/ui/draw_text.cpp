/*
 * Turns laid out text into items of a draw list. DrawList::Text notes the look and hands over to a
 * TextPainter, which goes through the glyphs for shadows, outlines, letters and last for sprites
 * set in the text. Plain letters that stand straight and come out small take a picture made for
 * their pixel size; the others are scaled from a shared one. IsOld later compares the noted looks
 * with their present state.
 */
#include "engine/text/glyph_pages.h"
#include "engine/text/text.h"
#include "engine/ui/draw_items.h"

namespace Engine {

// In parts of a letter's size.
constexpr float fullThinning = 0.12f;  // half of the thickest stroke
constexpr float boldGrowth = 0.015f;
constexpr float capitalHeight = 0.7f;  // colours blend from there down to the base line

// In pixels.
constexpr int largestSmallSize = 16;  // up to there a letter is drawn for exactly this size
constexpr float thinnestOutline = 1.25f;

/// Adds the glyphs of one text. Shadows lie under all outlines, and these under all letters, so that no letter covers
/// its neighbour.
class TextPainter {
public:
  TextPainter(DrawList& list, DrawList::Content& content, Vec2 corner, const TextLook& look, const Corners& colors)
      : list(list), content(content), corner(corner), look(look), colors(colors) {
    origin = Vec3(list.place * Vec4(corner, 0, 1));
    across = Vec3(list.place[0]), upright = Vec3(list.place[1]);
    scale = glm::length(upright);
  }

  void Add(const TextLayout& text) {
    // The comparisons are exact: a turned, mirrored or unevenly scaled place keeps letters from
    // being fitted to pixels.
    bool isStraight = across.y == 0 && upright.x == 0 && across.x == upright.y && across.x > 0;
    bool hasRim = look.outline > 0 && look.outlineColor.a > 0;
    bool hasShadow = look.shadowColor.a > 0 && (look.shadow != Vec2(0) || look.shadowSoftness > 0);
    // With 0 here AddLetter gets 0 pixels for each size and so takes the scaled picture.
    smallScale = isStraight && !hasRim && !hasShadow && look.dilation == 0 ? scale * list.pixelsPerUnit : 0;
    if (hasShadow) AddAll(text, &TextPainter::AddShadow);
    if (hasRim) AddAll(text, &TextPainter::AddOutline);
    AddAll(text, &TextPainter::AddLetter);
    for (const TextGlyph& glyph : text.Glyphs())
      if (glyph.letter == 0) AddSprite(text, glyph);
  }

private:
  void AddAll(const TextLayout& text, void (TextPainter::*add)(const TextGlyph&)) {
    // This passes over spaces, control characters and sprites, whose letter is 0, as well as
    // glyphs with index 0.
    for (const TextGlyph& glyph : text.Glyphs())
      if (glyph.letter > ' ' && glyph.index) (this->*add)(glyph);
  }

  // Adds an item with the change in thickness in numbers.y and the base line in numbers.z.
  // AddShadow and AddOutline replace z and w afterwards, so their meaning depends on `shown`.
  DrawItem& Place(const TextGlyph& glyph, Vec2 moved = Vec2(0)) {
    const GlyphPicture& picture = GlyphPages::All().Find(Typeface::Numbered(glyph.face), glyph.index);
    float unit = glyph.size / GlyphPages::size;
    Vec2 corner = glyph.pen + moved * glyph.size + picture.corner * unit, size = Vec2(picture.size) * unit;
    DrawItem& item = content.items.emplace_back();
    item.corner = origin + across * corner.x + upright * corner.y;
    item.across = across * size.x, item.upright = upright * size.y;
    SetPicture(item, picture);
    item.numbers.x = 255.0f / 127 * GlyphPages::spread * unit * scale;
    item.numbers.y = (look.dilation * fullThinning + (glyph.bold ? boldGrowth : 0)) * glyph.size * scale;
    // Height of the base line as a part of the picture: one 50 high that starts 10 below the line
    // gives 0.2.
    item.numbers.z = -picture.corner.y / float(picture.size.y);
    item.numbers.w = float(picture.size.y) / (capitalHeight * GlyphPages::size);
    return item;
  }

  void SetPicture(DrawItem& item, const GlyphPicture& picture) {
    Vec2 from = Vec2(picture.from) / float(GlyphPages::pageSize),
         size = Vec2(picture.size) / float(GlyphPages::pageSize);
    item.SetRegion({{from.x, from.y}, size});
    std::swap(item.region.y, item.region.w);  // pages begin at the top
    item.texture = picture.page;
    item.mask = uint8_t(list.mask);
  }

  void AddShadow(const TextGlyph& glyph) {
    DrawItem& item = Place(glyph, look.shadow);
    item.shown = Shown::GlyphRim;
    item.SetColors(look.shadowColor, Opacity(glyph));
    item.numbers.y += OutlineOf(glyph);
    item.numbers.z = look.shadowSoftness * glyph.size * scale;
    item.numbers.w = 0;
  }

  void AddOutline(const TextGlyph& glyph) {
    DrawItem& item = Place(glyph);
    item.shown = Shown::GlyphRim;
    item.SetColors(look.outlineColor, Opacity(glyph));
    item.numbers.y += OutlineOf(glyph);
    item.numbers.z = 0;
    item.numbers.w = Opacity(glyph) < 1 ? OutlineOf(glyph) : 0;
  }

  void AddLetter(const TextGlyph& glyph) {
    // With a smallScale of 1.25, size 12 gives 15 pixels and a small picture, while size 14 gives
    // 18 and a scaled one.
    int pixels = int(std::lround(glyph.size * smallScale));
    if (pixels > 0 && pixels <= largestSmallSize) return AddSmall(glyph, pixels);
    DrawItem& item = Place(glyph);
    item.shown = Shown::Glyph;
    SetColors(item, glyph);
  }

  /// On whole pixels, so that nothing between them blurs it.
  void AddSmall(const TextGlyph& glyph, int pixels) {
    Vec2 pen = (Vec2(origin) + glyph.pen * scale) * list.pixelsPerUnit;
    // The pen goes to the nearest quarter of a pixel: 10.3 gives 41, which is pixel 10 and the
    // picture for quarter 1. This also holds left of 0, where -0.3 gives -1: pixel -1 and quarter
    // 3.
    int quarters = int(std::floor(pen.x * 4 + 0.5f));
    const GlyphPicture& picture =
        GlyphPages::All().FindSmall(Typeface::Numbered(glyph.face), glyph.index, pixels, quarters & 3);
    if (picture.size.x == 0) return;
    Vec2 corner = Vec2(quarters >> 2, std::floor(pen.y + 0.5f)) + picture.corner;
    DrawItem& item = content.items.emplace_back();
    item.corner = Vec3(corner / list.pixelsPerUnit, origin.z);
    item.across.x = float(picture.size.x) / list.pixelsPerUnit;
    item.upright.y = float(picture.size.y) / list.pixelsPerUnit;
    item.shown = Shown::SmallGlyph;
    SetPicture(item, picture);
    SetColors(item, glyph);
  }

  void AddSprite(const TextLayout& text, const TextGlyph& glyph) {
    const Sprite* sprite = text.Pictures()[glyph.picture].Get();
    if (!sprite) return;
    Vec2 size{glyph.width, glyph.width * sprite->Pixels().y / sprite->Pixels().x};
    // Centres the sprite on the height of a capital: at size 40 that is 28, so a sprite 36 high
    // starts 4 below the base line.
    Vec2 corner = glyph.pen + Vec2(0, (capitalHeight * glyph.size - size.y) / 2);
    ImageLook white;
    // The list's own alpha is left out, because Image applies it.
    white.tint = Color(1, 1, 1, colors.topLeft.a * glyph.color.a);
    list.Image({this->corner + corner, size}, *sprite, white);
  }

  /// Of what lies under a letter.
  float Opacity(const TextGlyph& glyph) const { return list.alpha * colors.topLeft.a * glyph.color.a; }
  /// Goes together with a letter that is thinned to nothing.
  float OutlineOf(const TextGlyph& glyph) const {
    // Before thinning, an outline has at least 1.25 pixels: at 0.5 pixels to a unit that is 2.5
    // units, even where the look asks for 1. If pixelsPerUnit is 0 there is no minimum.
    float least = list.pixelsPerUnit > 0 ? thinnestOutline / list.pixelsPerUnit : 0;
    return std::max(look.outline * glyph.size * scale, least) * (1 + look.dilation);
  }
  void SetColors(DrawItem& item, const TextGlyph& glyph) const {
    if (glyph.isColored)
      item.SetColors(glyph.color, list.alpha * colors.topLeft.a);
    else
      item.SetColors(colors, list.alpha * glyph.color.a);
  }

  DrawList& list;
  DrawList::Content& content;
  Vec2 corner;
  const TextLook& look;
  const Corners& colors;
  Vec3 origin, across, upright;
  float scale = 1;       // canvas units to one of the text
  float smallScale = 0;  // pixels to one of the text, where small letters are drawn for their pixels
};

void DrawList::Text(Vec2 corner, const TextLayout& text, const TextLook& look, const Corners& colors) {
  // The painter adds glyphs to the items directly and not through DrawList::Add, which would mark
  // the change itself.
  content->isUploaded = false;
  auto& looks = content->looks;
  // Each look is noted once and its first copy stays, so a look that changes between two texts
  // makes the list old too.
  if (std::none_of(looks.begin(), looks.end(), [&](auto& used) { return used.first == &look; }))
    looks.emplace_back(&look, look);
  TextPainter(*this, *content, corner, look, colors).Add(text);
}

bool DrawList::IsOld() const {
  return std::any_of(content->looks.begin(), content->looks.end(),
                     [](auto& used) { return used.first && *used.first != used.second; });
}

}  // namespace Engine
