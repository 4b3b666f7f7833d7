/*
 * Keeps what an image shows and hands it to the draw list. Setters return early on an equal value
 * and otherwise ask for a redraw. A sprite goes before a texture throughout.
 */
#include "engine/ui/image_view.h"

#include "engine/ui/layout.h"

namespace Engine {

void ImageView::SetSprite(const Ref<Sprite>& next) {
  if (sprite == next) return;
  // Read before the assignment: groups skip an image without a picture, so only gaining or losing
  // one calls for a new layout.
  bool tookRoom = TakesRoom();
  sprite = next;
  if (tookRoom != TakesRoom()) Layout::Remeasure(Area());
  Redraw();
}
void ImageView::SetTexture(const Ref<Texture>& next) {
  if (texture == next) return;
  bool tookRoom = TakesRoom();
  texture = next;
  if (tookRoom != TakesRoom()) Layout::Remeasure(Area());
  Redraw();
}
void ImageView::SetAmount(float part) {
  part = std::clamp(part, 0.0f, 1.0f);
  if (amount == part) return;
  amount = part;
  Redraw();
}
void ImageView::SetGrey(bool isGrey) {
  if (grey == isGrey) return;
  grey = isGrey;
  Redraw();
}
void ImageView::SetMaterial(const Ref<Material>& next) {
  if (material == next) return;
  material = next;
  Redraw();
}
void ImageView::KeepShape(bool keep) {
  if (keepShape == keep) return;
  keepShape = keep;
  Redraw();
}

Vec2 ImageView::Pixels() const {
  if (sprite) return sprite->Pixels();
  return texture ? Vec2(texture->Size()) : Vec2(0);
}

void ImageView::SetNativeSize() { Area().SetSize(Pixels()); }

void ImageView::Draw(DrawList& list) {
  Vec2 pixels = Pixels();
  // Past this check there is a sprite or a texture, which the last branch relies on.
  if (pixels.x <= 0 || pixels.y <= 0) return;
  Rect box = Box();
  if (keepShape && (!sprite || sprite->edges == Vec4(0))) {
    // A picture of 200 x 100 in a box of 100 x 100 is scaled by min(0.5, 1) to 100 x 50 and
    // centred.
    Vec2 fit = pixels * std::min(box.size.x / pixels.x, box.size.y / pixels.y);
    box = {box.Center() - fit * 0.5f, fit};
  }
  // A material gets only the top colour; fill, amount, grey and radius have no effect on this way.
  if (material) {
    const Texture* picture = sprite ? sprite->texture.Get() : texture.Get();
    if (picture)
      list.Image(box, *picture, *material, GetPaint().top, sprite ? sprite->Region() : Rect{Vec2(0), Vec2(1)});
    return;
  }
  ImageLook look{GetPaint(), filled, amount, grey, radius, 1};
  if (sprite)
    list.Image(box, *sprite, look);
  else
    list.Image(box, *texture, look);
}

}  // namespace Engine
