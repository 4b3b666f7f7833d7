/// The texts in engine/graphics/shaders/, built into the program.
#pragma once
#include <span>

namespace Engine {

struct ShaderText {
  const char* name;
  const char* text;
};
std::span<const ShaderText> ShaderTexts();

extern const char* const viewBlock;  // what every shader knows
extern const char* const shading;    // light, for both stages
extern const char* const vertexFrame;
extern const char* const fragmentFrame;
extern const char* const quadVertices;
extern const char* const quadPixels;

}  // namespace Engine
