/// Puts what Dear ImGui made of a frame onto the screen.
#pragma once

struct ImDrawData;

namespace Engine {

void PaintGui(const ImDrawData& data);

}  // namespace Engine
