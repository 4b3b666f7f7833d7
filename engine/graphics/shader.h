/// How surfaces are painted. A shader is a short text in engine/graphics/shaders/ that shader_texts.cpp lists:
///
///   // A picture that lies on the ground.
///   blend alpha                             // or add, multiply; without it nothing shows through
///   order -30                               // the higher ones later
///   each float _Opacity = 1                 // every single thing has its own; all are still drawn together
///   uniform sampler2D _MainTex = white      // shared by all that are painted with one material
///   vec4 Paint() { return texture(_MainTex, uv) * vec4(1, 1, 1, _Opacity); }
///
/// Also: `faces both`, `cast no` shadow, `outline yes`, `light corners` and not each pixel, `cuts yes` with a function
/// Cut() that leaves holes, `tag NAME`, `paints screen` or `paints image` for what is no thing in the world. Paint()
/// knows place, normal, uv, tint and all that fragment.glsl offers.
#pragma once
#include "engine/graphics/parameters.h"

namespace Engine {

enum class Blend : uint8_t {
  Off,
  Alpha,     // over what is there
  Add,       // light on top
  Multiply,  // darkens
};
enum class Faces : uint8_t { Front, Back, Both };

/// What a program is fed with, and what it is for.
enum class Geometry : uint8_t {
  Mesh,    // many of one mesh, each with its own place and `each` parameters
  Plain,   // the same where all textures are white
  Part,    // many of one basic shape
  Face,    // the same with faces or gloss on them
  Screen,  // one triangle over the whole picture
  Image,   // a rectangle of the interface
};
enum class Pass : uint8_t {
  Color,
  Shadow,   // depth alone
  Outline,  // the back, grown a little
  Mask,     // one colour, grown as far as somebody says
};

struct ShaderParameter {
  enum class Kind : uint8_t { Float, Vector, Vectors, Texture };
  Parameter name;
  Kind kind;
  Vec4 value{0};  // of textures x: 1 is white, 0 black
  int most = 1;   // of vector lists
  int slot = -1;  // of `each` parameters: in which of the numbers that come with every single thing
  int textureSlot = 0;
  const char* ofParts = nullptr;  // where parts have it, if every single one does
};

class Shader {
public:
  /// None, with an error in the log, when there is none of that name.
  static const Shader* Find(std::string_view name);
  /// Compiles everything that will be needed, so that nothing stalls at its first use.
  static void WarmUp();
  /// Lines put before every shader; what is compiled already is compiled anew at its next use.
  static void SetDefines(std::string defines);

  const std::string& Name() const { return name; }
  const ShaderParameter* FindParameter(Parameter name) const;
  const std::vector<ShaderParameter>& Parameters() const { return parameters; }
  bool HasTag(std::string_view tag) const;

  Blend blend = Blend::Off;
  Faces faces = Faces::Front;
  bool castsShadow = true;
  bool hasOutline = false;
  bool hasHoles = false;  // which its function Cut leaves open
  bool isLitAtCorners = false;
  bool canBePlain = false;           // has a cheaper form without textures
  Geometry paints = Geometry::Mesh;  // and parts, or something of the interface or the whole screen
  int order = 0;                     // within the frame: higher ones later

  static constexpr int eachSlots = 4;  // numbers of 4 that come with every single thing

  /// For the .cpp files that draw.
  struct Program {
    unsigned name = 0;
    std::vector<int> places;  // of the parameters, in their order; -1 when unused
    std::vector<int> countPlaces;
    int lineColor = -1, lineWidth = -1;
    std::array<int, 4> image{};
    mutable uint32_t family = 0, globals = 0;  // whose values it holds
  };
  const Program& For(Geometry geometry, Pass pass) const;

  Shader(std::string_view name, std::string_view text);

private:
  struct Directive;
  static const Directive directives[];
  std::string ReadParameter(std::string_view line);
  void PlaceEach(ShaderParameter& parameter);
  std::string Declarations(Geometry geometry) const;
  std::string PixelText(Geometry geometry, Pass pass) const;
  void FindPlaces(Program& program) const;
  Program Compile(Geometry geometry, Pass pass) const;

  std::string name, body;
  std::vector<std::string> tags;
  std::vector<ShaderParameter> parameters;
  struct Compiled {
    Program program;
    int context = 0, defines = 0;
  };
  mutable std::array<std::array<Compiled, 4>, 6> compiled;
};

}  // namespace Engine
