/*
 * Builds the GLSL sources into the program, so that no file has to be read when it runs. Each
 * #include stands where a string is expected, so the included files have to be C++ string literals
 * themselves; neighbouring literals merge into one text, which is how an entry is put together
 * from several files. A part can serve many entries: a change to face.glsl reaches unit, crowd,
 * dissolve, shade, tree and glow. ShaderTexts() gives a view of a static table, which stays valid
 * as long as the program runs.
 */
#include "engine/graphics/shader_texts.h"

namespace Engine {

// Constants like this one are visible to other .cpp files because the header declares them extern
// first; without that include they would be private to this file. The semicolon has its own line
// because an #include takes up the whole of its line.
const char* const viewBlock =
#include "engine/graphics/shaders/view.glsl"
    ;
const char* const shading =
#include "engine/graphics/shaders/shading.glsl"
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
// Has no #version line, though `in`, `out` and texture() need a newer GLSL than the default, so
// one has to be put before it. The vertex stage has to give out uv and tint under these names. An
// alpha of 1/255 is about .0039 and is dropped, 2/255 stays; dropped pixels write no depth or
// stencil either.
const char* const quadPixels =
    "in vec2 uv; in vec4 tint; uniform sampler2D picture; out vec4 result;\n"
    "void main() { result = texture(picture, uv) * tint; if (result.a < .004) discard; }\n";

// Several texts in one entry follow each other in this order.
// clang-format off
static const ShaderText texts[] = {
    {"unit",
#include "engine/graphics/shaders/face.glsl"
#include "engine/graphics/shaders/unit.glsl"
    },
    {"crowd",
#include "engine/graphics/shaders/face.glsl"
#include "engine/graphics/shaders/crowd.glsl"
    },
    {"dissolve",
#include "engine/graphics/shaders/dissolve.glsl"
#include "engine/graphics/shaders/face.glsl"
#include "engine/graphics/shaders/unit.glsl"
    },
    {"shade",
#include "engine/graphics/shaders/shade.glsl"
#include "engine/graphics/shaders/face.glsl"
#include "engine/graphics/shaders/unit.glsl"
    },
    {"tree",
#include "engine/graphics/shaders/tree.glsl"
#include "engine/graphics/shaders/face.glsl"
#include "engine/graphics/shaders/unit.glsl"
    },
    {"glow",
#include "engine/graphics/shaders/face.glsl"
#include "engine/graphics/shaders/glow.glsl"
    },
    {"ice",
#include "engine/graphics/shaders/ice.glsl"
    },
    {"preview",
#include "engine/graphics/shaders/preview.glsl"
    },
    {"land",
#include "engine/graphics/shaders/shore.glsl"
#include "engine/graphics/shaders/land.glsl"
    },
    {"water",
#include "engine/graphics/shaders/shore.glsl"
#include "engine/graphics/shaders/water.glsl"
    },
    {"painted_shadow",
#include "engine/graphics/shaders/painted_shadow.glsl"
    },
    {"ring",
#include "engine/graphics/shaders/ring.glsl"
    },
    {"placement_grid",
#include "engine/graphics/shaders/placement_grid.glsl"
    },
    {"telegraph",
#include "engine/graphics/shaders/telegraph.glsl"
    },
    {"picture",
#include "engine/graphics/shaders/texture.glsl"
#include "engine/graphics/shaders/picture.glsl"
    },
    {"light",
#include "engine/graphics/shaders/texture.glsl"
#include "engine/graphics/shaders/light.glsl"
    },
    {"portal",
#include "engine/graphics/shaders/portal.glsl"
    },
    {"portal_simple",
#include "engine/graphics/shaders/portal_simple.glsl"
    },
    {"health_bar",
#include "engine/graphics/shaders/health_bar.glsl"
    },
    {"screen_outline",
#include "engine/graphics/shaders/screen_outline.glsl"
    },
    {"occlusion",
#include "engine/graphics/shaders/occlusion.glsl"
    },
    {"image_blend",
#include "engine/graphics/shaders/image_blend.glsl"
    },
    {"image_shine",
#include "engine/graphics/shaders/image_shine.glsl"
    },
    {"image_sea",
#include "engine/graphics/shaders/image_sea.glsl"
    },
    {"image_island",
#include "engine/graphics/shaders/image_island.glsl"
    },
};
// clang-format on
std::span<const ShaderText> ShaderTexts() { return texts; }

}  // namespace Engine
