/// Pictures of the interface.
#pragma once
#include "engine/graphics/material.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/graphic.h"

namespace Engine {

/// Shows a sprite, or a texture as it is.
class ImageView : public Graphic {
public:
  const Ref<Sprite>& GetSprite() const { return sprite; }
  void SetSprite(const Ref<Sprite>& sprite);
  void SetTexture(const Ref<Texture>& texture);

  /// How much of it shows, from 0 to 1, unless it shows whole.
  float Amount() const { return amount; }
  void SetAmount(float part);
  void SetGrey(bool isGrey);
  /// Paints it in a way of its own, such as `paints image` shaders do; none for the usual way. What is written to it
  /// shows at once.
  void SetMaterial(const Ref<Material>& material);
  const Ref<Material>& GetMaterial() const { return material; }
  /// Fits into its rectangle with the proportions of its picture.
  void KeepShape(bool keep);
  /// Makes its rectangle as large as the picture, one unit to a pixel.
  void SetNativeSize();

  bool TakesRoom() const override { return sprite || texture; }
  void Draw(DrawList& list) override;

private:
  Vec2 Pixels() const;

  Ref<Sprite> sprite;
  Ref<Texture> texture;
  Ref<Material> material;
  Filled filled = Filled::Whole;
  float amount = 1;
  bool grey = false;
  bool keepShape = true;
  float radius = 0;  // of its corners
  FIELDS(ImageView, sprite, texture, material, filled, amount, grey, keepShape, radius)
};

}  // namespace Engine
