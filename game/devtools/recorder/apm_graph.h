#pragma once
#include "engine/graphics/textures/texture.h"
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class ImageView;
}

namespace Varnholt {

/// Draws series of numbers as lines, from left to right and as high as the largest one allows.
class APMGraph : public Component {
public:
  void Clear();
  /// Nothing for less than two values.
  void DrawSeries(const std::vector<float>& series, const Color& col);
  /// Between two pixels, counted from the bottom left; what lies outside is left out.
  void DrawLine(Int2 a, Int2 b, const Color& c);

  /// Of what is drawn so far.
  Color PixelAt(Int2 place) const;

  void OnWake() override;
  void OnLate() override;

private:
  size_t IndexOf(Int2 place) const;
  bool IsInside(Int2 place) const;
  void SetPixel(Int2 place, const Color& color);

  Ref<ImageView> target;
  SerializedVector2Int size{600, 160};
  int rightPadding = 4;
  float secondsPerPixel = 1;
  FIELDS(APMGraph, target, size, rightPadding, secondsPerPixel)

  Ref<Texture> tex;
  Image drawn;
  bool isShown = false;
};

}  // namespace Varnholt
