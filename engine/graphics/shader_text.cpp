/*
 * Takes the short text of a shader apart into settings, parameters and the GLSL that is left. The
 * constructor goes line by line: a known first word runs a Directive, a parameter goes through
 * ReadParameter, and other lines join body unchanged. Texture slots and the places of `each`
 * parameters are counted from the parameters already recorded, so changing the order of lines in a
 * text moves them.
 */
#include <sstream>

#include "engine/base/log.h"
#include "engine/graphics/shader.h"

namespace Engine {

/// The lines that say how a shader is drawn, by their first word.
struct Shader::Directive {
  std::string_view word;
  void (*obey)(Shader& shader, std::string_view value);
};
// The functions may reach the private tags because this table is itself a static member. `faces`,
// `cast`, `outline`, `light` and `cuts` don't look at their value: the word alone switches.
const Shader::Directive Shader::directives[] = {
    {"blend",
     [](Shader& shader, std::string_view value) {
       shader.blend = value == "alpha" ? Blend::Alpha : value == "add" ? Blend::Add : Blend::Multiply;
       shader.castsShadow = false;
     }},
    {"faces", [](Shader& shader, std::string_view) { shader.faces = Faces::Both; }},
    {"cast", [](Shader& shader, std::string_view) { shader.castsShadow = false; }},
    {"outline", [](Shader& shader, std::string_view) { shader.hasOutline = true; }},
    {"light", [](Shader& shader, std::string_view) { shader.isLitAtCorners = true; }},
    {"cuts", [](Shader& shader, std::string_view) { shader.hasHoles = true; }},
    {"paints", [](Shader& shader,
                  std::string_view value) { shader.paints = value == "screen" ? Geometry::Screen : Geometry::Image; }},
    {"order", [](Shader& shader, std::string_view value) { shader.order = std::stoi(std::string(value)); }},
    {"tag", [](Shader& shader, std::string_view value) { shader.tags.emplace_back(value); }},
};

Shader::Shader(std::string_view name, std::string_view text) : name(name) {
  std::istringstream lines{std::string(text)};
  // Directives and `each` lines still leave a line break in body, so its line numbers match those
  // of the text.
  for (std::string line; std::getline(lines, line); body += '\n') {
    // A line indented with spaces has an empty first word and so goes to body, whatever follows.
    std::string_view all = line, word = all.substr(0, all.find(' '));
    auto directive = std::find_if(std::begin(directives), std::end(directives),
                                  [&](const Directive& one) { return one.word == word; });
    if (directive != std::end(directives))
      directive->obey(*this, all.substr(word.size() + 1));
    else if (word == "each" || (word == "uniform" && all.find(" _") != all.npos))
      body += ReadParameter(all);
    else
      body += line;
  }
  canBePlain = body.find("Picture(") != std::string::npos;
}

/// Parts carry these in a byte each.
constexpr std::pair<const char*, const char*> ofParts[] = {
    {"_IsGetHit", "effects.x"}, {"_IsPoisoned", "effects.y"}, {"_IsFreezed", "effects.z"}, {"_Opacity", "effects.w"}};

/// Finds room for it among the numbers that come with every single thing.
void Shader::PlaceEach(ShaderParameter& parameter) {
  // Counts single floats. Slots rise along the list, so the last `each` parameter decides. A
  // vector starts at a multiple of 4: after one float, next is 1 and becomes (1 + 3) / 4 * 4 = 4;
  // a float after that vector gets 8.
  int next = 0;
  for (const ShaderParameter& other : parameters)
    if (other.slot >= 0) next = other.slot + (other.kind == ShaderParameter::Kind::Float ? 1 : 4);
  if (parameter.kind == ShaderParameter::Kind::Vector) next = (next + 3) / 4 * 4;
  if (next >= eachSlots * 4) LogError("shader " + name + " has too many `each` parameters");
  parameter.slot = next;
  for (auto [known, place] : ofParts)
    if (parameter.name == known) parameter.ofParts = place;
}

/// "uniform vec4 _Areas[16]", "uniform sampler2D _MainTex = white" or "each float _Progress = 1". Gives the line as the
/// compiler wants it; where `each` parameters come from depends on the thing that is painted.
std::string Shader::ReadParameter(std::string_view line) {
  std::istringstream words{std::string(line)};
  std::string kind, type, called, equals;
  words >> kind >> type >> called >> equals;
  size_t bracket = called.find('[');
  ShaderParameter parameter{Parameter(std::string_view(called).substr(0, bracket)), ShaderParameter::Kind::Vector};
  if (type == "float") parameter.kind = ShaderParameter::Kind::Float;
  if (type == "sampler2D") {
    parameter.kind = ShaderParameter::Kind::Texture;
    parameter.value.x = line.ends_with("white");
    // Counts the textures before this one: the first gets 0, the second 1.
    for (const ShaderParameter& other : parameters) parameter.textureSlot += other.kind == parameter.kind;
  } else {
    for (int i = 0; i < 4 && words >> parameter.value[i];) ++i;
  }
  std::string declared = "uniform " + type + " " + called + ";";
  if (bracket != std::string::npos) {
    parameter.kind = ShaderParameter::Kind::Vectors;
    // For `_Areas[16]`, std::stoi reads "16]" up to the bracket and gives 16; `_AreasCount` is
    // declared next to the list.
    parameter.most = std::stoi(called.substr(bracket + 1));
    declared += " uniform int " + parameter.name.Name() + "Count;";
  }
  // PlaceEach has to run before push_back, or the parameter would count itself among the others.
  if (kind == "each") PlaceEach(parameter), declared.clear();
  parameters.push_back(parameter);
  return declared;
}

}  // namespace Engine
