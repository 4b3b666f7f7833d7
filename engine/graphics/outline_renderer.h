/// Draws a line around chosen renderers, also where something stands before them; never across another chosen one.
#pragma once
#include "engine/graphics/renderer.h"

namespace Engine {

class OutlineRenderer : public Component {
public:
  ~OutlineRenderer() override { ClearTargets(); }
  /// A renderer has one outline: that of the last who took it.
  void AddTarget(Renderer& renderer);
  void RemoveTarget(Renderer& renderer);
  void ClearTargets();
  const std::vector<Ref<Renderer>>& Targets() const { return targets; }

  Color color = Color::Hex(0xffffff);
  float width = 3;  // in pixels of a picture 540 wide
  FIELDS(OutlineRenderer, color, width)

private:
  std::vector<Ref<Renderer>> targets;
};

}  // namespace Engine
