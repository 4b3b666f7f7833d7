/// What the last frame asked of the graphics processor.
#pragma once

namespace Engine {

struct FrameCosts {
  int drawCalls = 0, triangles = 0, vertices = 0;
};
const FrameCosts& CostsOfFrame();
/// Called as drawing begins.
void StartCounting();

}  // namespace Engine
