/*
 * Holds a shader with values for its parameters and hands both to the graphics library before
 * something is drawn. Changes that must keep things from being drawn together take a new family
 * number. Use() picks the program for a geometry and a pass, and sends the numbers again only when
 * the family or the version of the global values differs from what that program received last. The
 * material's own value goes first, then a global one, then the shader's default.
 */
#include "engine/graphics/material.h"

#include "engine/base/color.h"
#include "engine/base/log.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/textures/texture.h"

namespace Engine {

// Counts up from 1 and is shared by all materials, so a new number matches no family handed out
// before.
static uint32_t NextFamily() {
  static uint32_t last = 0;
  return ++last;
}

Material::Material() : family(NextFamily()), partFamily(family), used(Shader::Find("unit")) {}

Material& Material::Usual() {
  static auto* material = new Material;
  return *material;
}

// The family numbers come along, so both can be drawn together until a change gives one of them a
// new number.
void Material::CopyFrom(const Material& other) {
  shader = other.shader, used = other.used, set = other.set, family = other.family, partFamily = other.partFamily;
}

// An unknown name leaves everything as it was, and naming the present shader again costs no new
// family.
void Material::SetShader(std::string_view name) {
  const Shader* found = Shader::Find(name);
  if (!found || found == used) return;
  shader = name, used = found, family = partFamily = NextFamily();
}

// Called before each value is written. A parameter without a slot, or an unknown one, splits off
// both families. One with a slot leaves the family alone, and only if parts don't carry it does
// the part family change.
ParameterValues& Material::Change(Parameter name) {
  const ShaderParameter* parameter = used->FindParameter(name);
  if (!parameter || parameter->slot < 0)
    family = partFamily = NextFamily();
  else if (!parameter->ofParts)
    partFamily = NextFamily();
  return set;
}

// Falls back to the shader's default and then to zeros; global values are not looked at here,
// though drawing does use them.
Vec4 Material::GetVector(Parameter name) const {
  if (const auto* value = set.Find(name)) return value->vector;
  const ShaderParameter* parameter = used->FindParameter(name);
  return parameter ? parameter->value : Vec4(0);
}

Color Material::GetColor(Parameter name) const {
  Vec4 value = GetVector(name);
  return {value.x, value.y, value.z, value.w};
}

std::span<const Vec4> Material::GetVectors(Parameter name) const {
  const auto* value = set.Find(name);
  return value ? std::span<const Vec4>(value->vectors) : std::span<const Vec4>();
}

Texture* Material::GetTexture(Parameter name) const {
  const auto* value = set.Find(name);
  return value ? value->texture.Get() : nullptr;
}

// A lone number lands in x. A list fills from x onwards and the rest stays 0: [1, 2] gives (1, 2,
// 0, 0), and a fifth number is ignored.
static Vec4 ReadVector(const Value& value) {
  if (value.IsText())
    if (std::optional<Color> color = ColorFromText(value.Text())) return {color->r, color->g, color->b, color->a};
  if (!value.IsList()) return {float(value.Number()), 0, 0, 0};
  Vec4 vector{0};
  for (size_t i = 0; i < std::min<size_t>(value.Size(), 4); ++i) vector[int(i)] = float(value[i].Number());
  return vector;
}

// The shader has to be found first, since its parameters decide how each value is read.
void Material::OnLoaded() {
  if (const Shader* found = Shader::Find(shader)) used = found;
  for (const auto& [name, value] : values) {
    const ShaderParameter* parameter = used->FindParameter(name);
    if (!parameter)
      LogError("material " + key + ": shader " + shader + " has no parameter " + name);
    else if (parameter->kind == ShaderParameter::Kind::Texture)
      SetTexture(name, &GetAsset<Texture>(value.Text()));
    else if (parameter->kind == ShaderParameter::Kind::Vectors) {
      std::vector<Vec4> vectors;
      for (const Value& one : value.Items()) vectors.push_back(ReadVector(one));
      SetVectors(name, vectors);
    } else
      SetVector(name, ReadVector(value));
  }
  values.Clear();
}

static void SetNumbers(const ShaderParameter& parameter, int place, int countPlace,
                       const ParameterValues::Value* value) {
  const Vec4& vector = value ? value->vector : parameter.value;
  if (parameter.kind == ShaderParameter::Kind::Float) glUniform1f(place, vector.x);
  if (parameter.kind == ShaderParameter::Kind::Vector) glUniform4fv(place, 1, &vector.x);
  if (parameter.kind != ShaderParameter::Kind::Vectors) return;
  // With room for 16 vectors, 20 given ones are cut to 16. Without any, only the count of 0 is
  // sent, because there is no first element to point at.
  int count = value ? std::min(int(value->vectors.size()), parameter.most) : 0;
  if (count > 0) glUniform4fv(place, count, &value->vectors[0].x);
  glUniform1i(countPlace, count);
}

static const Shader* replacement = nullptr;
static std::string replacementTag;

const Shader* Material::Replacement() { return replacement; }
void Material::Replace(std::string_view shader, std::string_view tag) {
  replacement = shader.empty() ? nullptr : Shader::Find(shader);
  replacementTag = tag;
}

bool Material::IsLeftOut() const { return replacement && used->HasTag(replacementTag); }

void Material::Use(Geometry geometry, Pass pass) const {
  const Shader& shown = replacement ? *replacement : *used;
  // A replacing shader draws faces with its program for parts.
  if (replacement && geometry == Geometry::Face) geometry = Geometry::Part;
  if (geometry == Geometry::Mesh && pass == Pass::Color && shown.canBePlain && !set.HasTextures())
    geometry = Geometry::Plain;
  const Shader::Program& program = shown.For(geometry, pass);
  Gpu::UseProgram(program.name);
  if (pass == Pass::Mask) {
    glUniform4fv(program.lineColor, 1, &Gpu::line.color.x);
    glUniform2fv(program.lineWidth, 1, &Gpu::line.width.x);
  }
  // Passes that write no color need the values only when these decide where the holes are.
  if (pass != Pass::Color && !shown.hasHoles) return;  // outline and shadow have the holes too
  if (replacement) return;
  // Has to be compared before the next line overwrites what the program remembers.
  bool isSet = program.family == family && program.globals == GlobalValues().Version();
  program.family = family, program.globals = GlobalValues().Version();
  for (size_t i = 0; i < shown.Parameters().size(); ++i)
    if (program.places[i] >= 0) SetParameter(shown.Parameters()[i], program.places[i], program.countPlaces[i], isSet);
}

void Material::SetParameter(const ShaderParameter& parameter, int place, int countPlace, bool isSet) const {
  bool isTexture = parameter.kind == ShaderParameter::Kind::Texture;
  // Numbers stay in their program, but texture slots are shared by all programs, so textures are
  // bound each time.
  if (isSet && !isTexture) return;
  const ParameterValues::Value* value = set.Find(parameter.name);
  if (!value) value = GlobalValues().Find(parameter.name);
  if (!isTexture) return SetNumbers(parameter, place, countPlace, value);
  const Texture* texture = value ? value->texture.Get() : nullptr;
  GLuint usual = parameter.value.x > 0 ? Gpu::WhiteTexture() : Gpu::BlackTexture();
  Gpu::BindTexture(parameter.textureSlot, texture ? texture->Number() : usual);
}

}  // namespace Engine
