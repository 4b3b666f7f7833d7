/*
 * Fills a draw list: boxes and images are placed on the canvas with the place and alpha in force
 * at that moment. Items go into the last batch. A new batch starts when the texture slots are full
 * or when a material paints an image by itself, so the order of calls stays the order in the list.
 * Clear returns to one empty batch and the mask that cuts nothing.
 */
#include "engine/ui/draw.h"

#include "engine/base/color.h"
#include "engine/base/log.h"
#include "engine/ui/draw_items.h"

namespace Engine {

// ---- paint as people write it

std::string TextForm<Paint>::ToText(const Paint& paint) {
  std::string text = Engine::ToText(paint.top);
  return paint.top == paint.bottom ? text : text + " " + Engine::ToText(paint.bottom);
}

bool TextForm<Paint>::FromText(Paint& paint, std::string_view text) {
  size_t gap = text.find(' ');
  // Without a space, substr takes the whole text and both colours are the same. If either colour
  // fails to parse, `paint` stays as it was.
  auto top = ColorFromText(text.substr(0, gap));
  auto bottom = gap == text.npos ? top : ColorFromText(text.substr(gap + 1));
  if (top && bottom) paint = {*top, *bottom};
  return top && bottom;
}

// ---- items

void DrawItem::SetRegion(const Rect& part) {
  Vec4 sides = glm::clamp(Vec4(part.min, part.Max()), 0.0f, 1.0f);
  // Adding 0.5 before the cut to whole numbers rounds to the nearest: a side at 0.5 becomes 32768.
  region = glm::u16vec4(sides * 65535.0f + 0.5f);
}

void DrawItem::SetColors(const Corners& colors, float alpha) {
  topLeft = Pack(colors.topLeft.Faded(alpha));
  topRight = colors.topRight == colors.topLeft ? topLeft : Pack(colors.topRight.Faded(alpha));
  bottomLeft = Pack(colors.bottomLeft.Faded(alpha));
  bottomRight = colors.bottomRight == colors.bottomLeft ? bottomLeft : Pack(colors.bottomRight.Faded(alpha));
}

DrawList::Content::Batch& DrawList::Content::BeginBatch() {
  Batch& batch = batches.emplace_back();
  batch.first = items.size();
  return batch;
}

uint8_t DrawList::Content::SlotOf(const Texture& texture) {
  Batch* batch = &batches.back();
  for (size_t i = 0; i < batch->textureCount; ++i)
    if (batch->textures[i] == &texture) return uint8_t(i);
  // With 6 slots, a seventh texture starts a new batch and takes slot 0 in it.
  if (batch->textureCount == imageSlots) batch = &BeginBatch();
  batch->textures[batch->textureCount] = &texture;
  return uint8_t(batch->textureCount++);
}

// ---- the list

DrawList::DrawList() : content(std::make_unique<Content>()) {}
DrawList::~DrawList() = default;
DrawList::DrawList(DrawList&&) noexcept = default;
DrawList& DrawList::operator=(DrawList&&) noexcept = default;

void DrawList::Clear() {
  content->items.clear();
  // Shape 0 stays, since items without a mask refer to it.
  content->masks.resize(1);
  content->batches.clear();
  // SlotOf looks at the last batch, so there must be one before the first image.
  content->BeginBatch();
  content->looks.clear();
  content->isUploaded = false;
  place = Mat4(1);
  alpha = 1;
  mask = 0;
}

MaskNumber DrawList::AddMask(const Rect& box, float radius, MaskNumber within) {
  std::vector<MaskShape>& masks = content->masks;
  // The shapes include number 0, so 255 can be added, and the highest number still fits the byte
  // that an item has for its mask.
  if (masks.size() == mostMasks) {
    LogError("a canvas has more than " + std::to_string(mostMasks - 1) + " masks: the rest cuts nothing");
    return within;
  }
  Vec3 across(place[0]), upright(place[1]);
  float width = glm::length(across), height = glm::length(upright);
  Vec3 middle(place * Vec4(box.Center(), 0, 1));
  masks.push_back({middle, radius * height, Normalized(across), box.size.x / 2 * width, Normalized(upright),
                   box.size.y / 2 * height, Vec4(within, 0, 0, 0)});
  return MaskNumber(masks.size() - 1);
}

// The reference holds only until the next item is added, as the vector may then move its items.
DrawItem& DrawList::Add(const Rect& box) {
  DrawItem& item = content->items.emplace_back();
  item.corner = Vec3(place * Vec4(box.min, 0, 1));
  item.across = Vec3(place[0]) * box.size.x;
  item.upright = Vec3(place[1]) * box.size.y;
  item.mask = uint8_t(mask);
  content->isUploaded = false;
  return item;
}

/// Radii and the like are in the element's units, the shader wants those of the canvas.
float DrawList::Scale() const { return glm::length(Vec3(place[1])); }

void DrawList::Box(const Rect& box, const BoxLook& look) {
  DrawItem& item = Add(box);
  item.SetColors(look.fill, alpha);
  item.edge = Pack(look.borderColor.Faded(alpha));
  item.numbers =
      Vec4(look.roundTop ? look.radius : 0, look.roundBottom ? look.radius : 0, look.border, look.soft) * Scale();
}

void DrawList::Image(const Rect& box, const Texture& texture, const ImageLook& look, const Rect& region) {
  // The slot comes before Add: if it opens a new batch, that batch starts at the current number of
  // items and must include this one.
  uint8_t slot = content->SlotOf(texture);
  DrawItem& item = Add(box);
  item.shown = Shown::Image;
  item.texture = slot;
  item.SetRegion(region);
  item.SetColors(look.tint, alpha);
  item.how = uint8_t(int(look.filled) | (look.grey ? 8 : 0));
  float radius = look.radius * Scale();
  item.numbers = {radius, radius, look.amount, 0};
}

void DrawList::Image(const Rect& box, const Texture& texture, const Material& material, Color tint,
                     const Rect& region) {
  if (material.GetShader().paints != Geometry::Image) {
    LogError("the material " + material.key + " is not made for the interface");
    ImageLook plain;
    plain.tint = tint;
    return Image(box, texture, plain, region);
  }
  Content::Batch& batch = content->BeginBatch();
  batch.textures[0] = &texture;
  batch.material = &material;
  batch.place = place;
  batch.box = box;
  batch.region = region;
  batch.tint = tint.Faded(alpha);
  // Later items need a batch without this material. `batch` must not be used after this call, as
  // the vector may have moved.
  content->BeginBatch();
}

void DrawList::Image(const Rect& box, const Sprite& sprite, const ImageLook& look) {
  if (!sprite.texture) return;
  const Texture& texture = *sprite.texture;
  if (sprite.edges == Vec4(0) || look.filled != Filled::Whole) return Image(box, texture, look, sprite.Region());

  // Nine pieces: corners as they are, sides stretched one way, the middle both ways.
  Rect whole = sprite.Region();
  Vec2 pixel = whole.size / sprite.Pixels();
  Vec4 edges = sprite.edges * look.sliceScale;
  // Edges too large for the box shrink together: 30 on each side of a box 40 wide give 40 / 60, so
  // both become 20 and the middle has no width.
  float shrink = std::min(
      {1.0f, box.size.x / std::max(edges.x + edges.z, 1e-6f), box.size.y / std::max(edges.y + edges.w, 1e-6f)});
  edges *= shrink;
  float x[] = {box.min.x, box.min.x + edges.x, box.Max().x - edges.z, box.Max().x};
  float y[] = {box.min.y, box.min.y + edges.y, box.Max().y - edges.w, box.Max().y};
  // The texture side uses the sprite's own edges, without scale or shrinking, so a shrunk corner
  // still shows its whole picture.
  float u[] = {whole.min.x, whole.min.x + sprite.edges.x * pixel.x, whole.Max().x - sprite.edges.z * pixel.x,
               whole.Max().x};
  float v[] = {whole.min.y, whole.min.y + sprite.edges.y * pixel.y, whole.Max().y - sprite.edges.w * pixel.y,
               whole.Max().y};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      Rect piece{{x[column], y[row]}, {x[column + 1] - x[column], y[row + 1] - y[row]}};
      Rect part{{u[column], v[row]}, {u[column + 1] - u[column], v[row + 1] - v[row]}};
      if (piece.size.x > 0 && piece.size.y > 0) Image(piece, texture, look, part);
    }
}

}  // namespace Engine
