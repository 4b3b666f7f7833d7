/// The texts in engine/graphics/shaders/, built into the program.
#pragma once

namespace Engine {

struct ShaderText {
  const char* name;
  const char* text;
};
extern const char* const viewBlock;  // what every shader knows
extern const char* const vertexFrame;
extern const char* const fragmentFrame;
extern const char* const quadVertices;
extern const char* const quadPixels;
extern const ShaderText shaderTexts[2];

}  // namespace Engine
