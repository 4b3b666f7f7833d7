/// Puts what Dear ImGui made of a frame onto the screen.
#pragma once

struct ImDrawData;

namespace Engine {

void Paint(const ImDrawData& data);

}  // namespace Engine
