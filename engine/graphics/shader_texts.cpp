#include "engine/graphics/shader_texts.h"

namespace Engine {

const char* const viewBlock =
#include "engine/graphics/shaders/view.glsl"
    ;
const char* const vertexFrame =
#include "engine/graphics/shaders/vertex.glsl"
    ;
const char* const fragmentFrame =
#include "engine/graphics/shaders/fragment.glsl"
    ;

const char* const quadVertices =
#include "engine/graphics/shaders/quads.glsl"
    ;
const char* const quadPixels =
    "in vec2 uv; in vec4 tint; uniform sampler2D picture; out vec4 result;\n"
    "void main() { result = texture(picture, uv) * tint; if (result.a < .004) discard; }\n";

const ShaderText shaderTexts[] = {
    {
        "unit",
#include "engine/graphics/shaders/unit.glsl"
    },
    {
        "ground",
#include "engine/graphics/shaders/ground.glsl"
    },
};

}  // namespace Engine
