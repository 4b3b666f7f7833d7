/// What a canvas shows: rounded boxes, images and text, in the order in which they were added, drawn in one go as far
/// as their textures allow. Filled when something changed, drawn every frame.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

class Material;
class Sprite;
class Texture;
class TextLayout;
class TextLook;
struct DrawItem;

/// One colour, or two that blend from top to bottom. In content: "#FFC13B", "white", or both "white #DFE9FF".
struct Paint {
  Color top, bottom;

  Paint(Color color = {}) : top(color), bottom(color) {}
  Paint(Color top, Color bottom) : top(top), bottom(bottom) {}
  bool operator==(const Paint&) const = default;
};
template <>
struct TextForm<Paint> {
  static std::string ToText(const Paint& paint);
  static bool FromText(Paint& paint, std::string_view text);
};

/// A colour for each corner of what is painted.
struct Corners {
  Color topLeft, topRight, bottomLeft, bottomRight;

  Corners(Color color = {}) : Corners(Paint(color)) {}
  Corners(const Paint& paint)
      : topLeft(paint.top), topRight(paint.top), bottomLeft(paint.bottom), bottomRight(paint.bottom) {}
  bool operator==(const Corners&) const = default;
  FIELDS(Corners, topLeft, topRight, bottomLeft, bottomRight)
};

/// A rounded box; also a disc, a bar, and their soft shadows.
struct BoxLook {
  Paint fill{};
  float radius = 0;  // at most half of the shorter side
  float border = 0;  // lies inside the box
  Color borderColor = Color::Hex(0x1b2340);
  float soft = 0;  // the edge fades over this distance to both sides
  bool roundTop = true, roundBottom = true;

  bool operator==(const BoxLook&) const = default;
  FIELDS(BoxLook, fill, radius, border, borderColor, soft, roundTop, roundBottom)
};

/// Which part of an image shows. Clockwise and Anticlockwise go round its middle, from the top.
ENUM(Filled, Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise, Anticlockwise)

struct ImageLook {
  Paint tint{};
  Filled filled = Filled::Whole;
  float amount = 1;  // how much of it shows, unless it shows whole
  bool grey = false;
  float radius = 0;      // of its corners
  float sliceScale = 1;  // of the edges that keep their size, in canvas units to a pixel of the image

  bool operator==(const ImageLook&) const = default;
  FIELDS(ImageLook, tint, filled, amount, grey, radius, sliceScale)
};

/// A region that cuts off what lies outside. Number 0 cuts nothing.
using MaskNumber = int;

class DrawList {
public:
  struct Content;

  DrawList();
  ~DrawList();
  DrawList(DrawList&&) noexcept;
  DrawList& operator=(DrawList&&) noexcept;

  void Clear();

  // In force for everything that is added from now on.
  Mat4 place{1};    // from an element's own units to those of the canvas
  float alpha = 1;  // of the groups it is in
  MaskNumber mask = 0;
  /// Of the canvas, if its units lie straight on the screen: small letters are then drawn exactly for their pixels.
  float pixelsPerUnit = 0;

  /// Shows what lies in `box` and in `within`. Valid until Clear.
  MaskNumber AddMask(const Rect& box, float radius = 0, MaskNumber within = 0);
  void Box(const Rect& box, const BoxLook& look);
  /// Edges of the sprite that keep their size (nine-slice) are the sprite's own.
  void Image(const Rect& box, const Sprite& sprite, const ImageLook& look = {});
  /// `region` in parts of the texture, from its bottom left corner.
  void Image(const Rect& box, const Texture& texture, const ImageLook& look = {},
             const Rect& region = {Vec2(0), Vec2(1)});
  /// `corner` is the bottom left one of the room that the text was laid out into.
  /// Painted by a material made for images, in its colours of that moment. Masks do not cut it.
  void Image(const Rect& box, const Texture& texture, const Material& material, Color tint = {},
             const Rect& region = {Vec2(0), Vec2(1)});
  /// Each letter is painted from its top to its base line.
  void Text(Vec2 corner, const TextLayout& text, const TextLook& look, const Corners& colors = {});

  /// A look that texts were drawn with has changed since: it is time to fill the list anew.
  bool IsOld() const;

  /// `toClip` takes canvas units to the screen's -1 to 1; `pixels` is the size of what is drawn into.
  void Draw(const Mat4& toClip, Int2 pixels);

private:
  friend class TextPainter;
  DrawItem& Add(const Rect& box);
  float Scale() const;

  std::unique_ptr<Content> content;
};

}  // namespace Engine
