/// An eye in the world. Cameras draw one over the other, the lowest depth first; what they see goes to the screen or
/// into a texture that others show.
#pragma once
#include "engine/graphics/material.h"
#include "engine/graphics/textures/texture.h"
#include "engine/graphics/view.h"
#include "engine/scenes/component.h"

namespace Engine {

class Target;

/// A texture that a camera draws into.
class CameraTexture : public Texture {
public:
  CameraTexture();
  ~CameraTexture() override;
  /// An empty side is that of the screen.
  void Resize(Int2 wanted);
  unsigned Number() const override;
  /// For drawing into it.
  const Target& Prepare() const;
  /// What was drawn last.
  Image Read() const;
  FIELDS(CameraTexture)

private:
  std::unique_ptr<Target> target;
};

/// What a camera draws over before it begins.
ENUM(Clearing, Everything, Depth, Nothing)

class Camera : public Component {
public:
  bool main = false;  // the one that MainCamera finds
  int depth = 0;
  LayerMask layers = LayerMask::All();
  Clearing clearing = Clearing::Everything;
  Color background{0.66f, 0.88f, 0.95f};
  bool isFlat = false;   // without perspective
  float angle = 35;      // from the bottom to the top of the picture, in degrees
  float halfHeight = 5;  // of what a flat one shows
  float near = 0.3f, far = 300;
  Ref<CameraTexture> texture;  // none: the screen
  /// Painted over all that is solid in its picture, and under what shines through.
  Ref<Material> effect;
  bool keepsDepth = false;  // an effect shows only where something stands before it
  Ref<Camera> effectNear;   // an effect is painted only around what that one sees; none: everywhere
  /// Draws all that is solid with one shader, and leaves out what has a shader with the tag.
  std::string replacement, replacementTag;
  FIELDS(Camera, main, depth, layers, clearing, background, isFlat, angle, halfHeight, near, far, texture, effect,
         keepsDepth, effectNear, replacement, replacementTag)

  /// As it stands now.
  View GetView() const;
  // Pixels from the bottom left of the screen, or of its texture.
  Vec3 ToScreen(Vec3 point) const { return GetView().ToScreen(point); }
  Ray ToRay(Vec2 pixel) const { return GetView().ToRay(pixel); }
  Vec3 ToWorld(Vec2 pixel, float distance) const { return GetView().ToWorld(pixel, distance); }
  bool Sees(const Bounds& bounds) const { return GetView().Sees(bounds); }

  void OnEnable() override;
  void OnDisable() override;
};

/// None while it is off.
Camera* MainCamera();

/// Something that lies over everything leaves nothing to see of what cameras bring to the screen: they rest.
void CoverScreen(bool isCovered);

}  // namespace Engine
