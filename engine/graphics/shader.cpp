/*
 * Builds GLSL programs from the shader texts and keeps them by geometry and pass. For returns a
 * kept program or has Compile make one: that joins the defines, the numbers handed over by
 * PassedOn and the text from PixelText, lets Gpu::Link compile and link them, and looks up the
 * uniforms in FindPlaces. All shaders share one text of extra defines; a change of it, or of the
 * context, makes For build again. Compile and link errors go to the log, and the program is kept
 * all the same.
 */
#include "engine/graphics/shader.h"

#include "engine/base/log.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/shader_texts.h"

namespace Engine {

// Made at the first call and never removed, so pointers from Find stay good until the process
// ends.
static std::vector<std::unique_ptr<Shader>>& AllShaders() {
  static std::vector<std::unique_ptr<Shader>> shaders = [] {
    std::vector<std::unique_ptr<Shader>> made;
    for (const ShaderText& text : ShaderTexts()) made.push_back(std::make_unique<Shader>(text.name, text.text));
    return made;
  }();
  return shaders;
}

const Shader* Shader::Find(std::string_view name) {
  for (const auto& shader : AllShaders())
    if (shader->name == name) return shader.get();
  LogError("there is no shader \"" + std::string(name) + "\"");
  return nullptr;
}

const ShaderParameter* Shader::FindParameter(Parameter name) const {
  for (const ShaderParameter& parameter : parameters)
    if (parameter.name == name) return &parameter;
  return nullptr;
}

bool Shader::HasTag(std::string_view tag) const { return std::find(tags.begin(), tags.end(), tag) != tags.end(); }

// ---- compiling

static bool IsMesh(Geometry geometry) { return geometry == Geometry::Mesh || geometry == Geometry::Plain; }

/// Where the parameters that every single thing has of its own come from.
std::string Shader::Declarations(Geometry geometry) const {
  std::string text;
  for (const ShaderParameter& parameter : parameters) {
    if (parameter.slot < 0) continue;
    const std::string& called = parameter.name.Name();
    bool isFloat = parameter.kind == ShaderParameter::Kind::Float;
    std::string from;
    if (!IsMesh(geometry) && parameter.ofParts) from = parameter.ofParts;
    // Four slots share one vector: a float in slot 6 reads each1.z, while other kinds take the
    // whole vector, such as each1 for slot 4.
    if (IsMesh(geometry))
      from =
          "each" + std::to_string(parameter.slot / 4) + (isFloat ? std::string(".") + "xyzw"[parameter.slot % 4] : "");
    text += from.empty() ? "uniform " + std::string(isFloat ? "float " : "vec4 ") + called + ";\n"
                         : "#define " + called + " " + from + "\n";
  }
  return text;
}

static std::string defines;
static int definesNumber = 0;

// The same text again changes nothing. New text only raises the number, and a program is rebuilt
// when For is next asked for it.
void Shader::SetDefines(std::string newDefines) {
  if (defines == newDefines) return;
  defines = std::move(newDefines);
  ++definesNumber;
}

struct Passed {
  std::string attributes, out, in, copy;
};

/// Numbers of every single thing, handed from the vertex to the pixels.
static Passed PassedOn(Geometry geometry, int eachCount) {
  Passed passed;
  // Locations count up from 8: with two vectors, each0In gets 8 and each1In gets 9.
  auto add = [&, slot = 8](const std::string& type, const std::string& name) mutable {
    passed.attributes += "layout(location = " + std::to_string(slot++) + ") in " + type + name + "In;\n";
    passed.out += "flat out " + type + name + ";\n";
    passed.in += "flat in " + type + name + ";\n";
    // No line break here, since Compile puts all of this into the one-line macro PASS_ON.
    passed.copy += name + " = " + name + "In;";
  };
  if (geometry == Geometry::Part || geometry == Geometry::Face) {
    add("uvec4 ", "bytes");
    // Lowest byte first: 0xFF000080 becomes (128/255, 0, 0, 1).
    constexpr const char* unpacking =
        "vec4 Unpack(uint b) { return vec4(b & 255u, b >> 8 & 255u, b >> 16 & 255u, b >> 24) / 255.; }\n"
        "#define tint Unpack(bytes.x)\n#define accent Unpack(bytes.y)\n"
        "#define look Unpack(bytes.z)\n#define effects Unpack(bytes.w)\n";
    passed.out += unpacking, passed.in += unpacking;
  }
  // Here tint is handed over by the vertex stage, for parts it is a macro, so PixelText can use
  // the same name for both.
  if (IsMesh(geometry)) {
    for (int i = 0; i < eachCount; ++i) add("vec4 ", "each" + std::to_string(i));
    passed.out += "out vec4 tint;\n", passed.in += "in vec4 tint;\n", passed.copy += "tint = vertexColor;";
  }
  return passed;
}

static GLuint CompileStage(GLenum stage, const std::string& text, const std::string& name) {
  GLuint shader = glCreateShader(stage);
  const char* source = text.c_str();
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint compiled;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (!compiled) {
    char message[2048];
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    LogError("shader " + name + ": " + message);
  }
  // Returned even after a failure; linking then fails too and logs its own message.
  return shader;
}

GLuint Gpu::Link(const std::string& name, const std::string& vertex, const std::string& fragment) {
  const std::string head = "#version 300 es\nprecision highp float;\nprecision highp int;\n" + defines + viewBlock;
  GLuint program = glCreateProgram();
  // A deleted shader lives on while it is attached, so both go away with the program.
  for (GLuint stage :
       {CompileStage(GL_VERTEX_SHADER, head + vertex, name), CompileStage(GL_FRAGMENT_SHADER, head + fragment, name)})
    glAttachShader(program, stage), glDeleteShader(stage);
  glLinkProgram(program);
  GLint linked;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  if (!linked) {
    char message[2048];
    glGetProgramInfoLog(program, sizeof message, nullptr, message);
    LogError("shader " + name + ": " + message);
  }
  // glUniform1i acts on the program in use, so this has to come before those calls, here and in
  // FindPlaces.
  UseProgram(program);
  glUniformBlockBinding(program, glGetUniformBlockIndex(program, "View"), 0);
  // A program without this block gives GL_INVALID_INDEX, which must not be bound.
  if (GLuint faces = glGetUniformBlockIndex(program, "Faces"); faces != GL_INVALID_INDEX)
    glUniformBlockBinding(program, faces, faceTableSlot);
  glUniform1i(glGetUniformLocation(program, "shadowMap"), shadowSlot);
  return program;
}

std::string Shader::PixelText(Geometry geometry, Pass pass) const {
  // Indexed by Pass, so it has to keep the order of that enum, as does ofPass in Compile.
  constexpr const char* results[] = {"Paint()", "", "vec4(tint.rgb * vec3(.22, .2, .34), 1)", "lineColor"};
  std::string text;
  // The shader's own body is needed only for its colors or its holes. A shadow without holes comes
  // down to an empty main.
  if (pass == Pass::Color || hasHoles)
    text = fragmentFrame + Declarations(geometry) + "#line 1\n" + body;
  else if (pass != Pass::Shadow)
    text = "out vec4 result;\n";
  if (pass == Pass::Mask) text += "uniform vec4 lineColor;\n";
  text += "void main() {\n";
  if (hasHoles) text += "Cut();\n";
  if (pass != Pass::Shadow) text += std::string("result = ") + results[size_t(pass)] + ";\n";
  return text + "}\n";
}

void Shader::FindPlaces(Program& program) const {
  auto find = [&](const std::string& called) { return glGetUniformLocation(program.name, called.c_str()); };
  program.lineColor = find("lineColor"), program.lineWidth = find("lineWidth");
  program.image = {find("toPicture"), find("box"), find("region"), find("imageTint")};
  // places and countPlaces run parallel to parameters, so each parameter gets an entry even when
  // nothing is found: -1, which the glUniform calls ignore.
  for (const ShaderParameter& parameter : parameters) {
    const std::string& called = parameter.name.Name();
    bool isList = parameter.kind == ShaderParameter::Kind::Vectors;
    program.places.push_back(find(called));
    program.countPlaces.push_back(isList ? find(called + "Count") : -1);
    // A program remembers its uniforms, so the texture unit is set once, right after linking.
    if (parameter.kind == ShaderParameter::Kind::Texture) glUniform1i(program.places.back(), parameter.textureSlot);
  }
}

Shader::Program Shader::Compile(Geometry geometry, Pass pass) const {
  constexpr const char* ofGeometry[] = {"#define MESH\n",   "#define MESH\n#define PLAIN\n",
                                        "#define PART\n",   "#define PART\n#define FACE\n",
                                        "#define SCREEN\n", "#define IMAGE\n"};
  constexpr const char* ofPass[] = {"", "#define SHADOW_PASS\n", "#define OUTLINE_PASS\n", "#define MASK_PASS\n"};
  std::string head = std::string(ofGeometry[size_t(geometry)]) + ofPass[size_t(pass)] + shading;
  if (isLitAtCorners) head += "#define LIT_AT_CORNERS\n";
  int eachCount = 0;
  // The highest slot decides: 6 needs 6 / 4 + 1 = 2 vectors, and without slots there are none.
  for (const ShaderParameter& parameter : parameters)
    if (parameter.slot >= 0) eachCount = std::max(eachCount, parameter.slot / 4 + 1);
  Passed passed = PassedOn(geometry, eachCount);
  Program program;
  program.name =
      Gpu::Link(name, head + passed.attributes + passed.out + "#define PASS_ON " + passed.copy + "\n" + vertexFrame,
                head + passed.in + PixelText(geometry, pass));
  FindPlaces(program);
  return program;
}

// Calling For is enough, since it keeps what it builds. Only the Color pass is prepared; other
// passes are compiled when first asked for.
void Shader::WarmUp() {
  for (const auto& shader : AllShaders()) {
    if (!shader->isLitAtCorners) shader->For(shader->paints, Pass::Color);
    if (shader->canBePlain) shader->For(Geometry::Plain, Pass::Color);
    if (!shader->hasOutline) continue;  // what has one is also painted on figures
    shader->For(Geometry::Part, Pass::Color), shader->For(Geometry::Face, Pass::Color);
  }
}

const Shader::Program& Shader::For(Geometry geometry, Pass pass) const {
  Compiled& known = compiled[size_t(geometry)][size_t(pass)];
  if (known.context == Gpu::Context() && known.defines == definesNumber) return known.program;
  // Only programs of the present context are deleted: a name from an earlier one may by now belong
  // to something else.
  if (known.context == Gpu::Context()) glDeleteProgram(known.program.name);
  known = {Compile(geometry, pass), Gpu::Context(), definesNumber};
  return known.program;
}

}  // namespace Engine
