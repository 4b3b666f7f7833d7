/// What the last frame asked of the graphics processor.
#pragma once

namespace Engine {

struct FrameCosts {
  int passes = 0;  // changes of the program that draws
  int drawCalls = 0, triangles = 0, vertices = 0;
};
const FrameCosts& CostsOfFrame();
/// Called as drawing begins.
void StartCounting();

}  // namespace Engine
