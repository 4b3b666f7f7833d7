/// Named numbers and textures that shaders read.
#pragma once
#include "engine/graphics/textures/texture.h"

namespace Engine {

/// Name of a parameter, looked up once: `static const Parameter progress("_Progress");`
class Parameter {
public:
  Parameter(std::string_view name);
  Parameter(const char* name) : Parameter(std::string_view(name)) {}
  Parameter(const std::string& name) : Parameter(std::string_view(name)) {}
  const std::string& Name() const;
  bool operator==(const Parameter&) const = default;

private:
  int number;
};

/// Values by name. A renderer can lay some over those of its material, which stays as it is:
///
///   bar.SetFloat("_Progress", 0.4f);
///   renderer->SetValues(bar);
class ParameterValues {
public:
  bool Holds(Parameter name) const { return Find(name) != nullptr; }
  bool IsEmpty() const { return values.empty(); }
  bool HasTextures() const;
  void Clear();

  void SetFloat(Parameter name, float value) { SetVector(name, Vec4(value, 0, 0, 0)); }
  void SetColor(Parameter name, Color value) { SetVector(name, {value.r, value.g, value.b, value.a}); }
  void SetVector(Parameter name, Vec4 value);
  void SetVectors(Parameter name, std::span<const Vec4> value);
  void SetTexture(Parameter name, Texture* value);

  // Zero, white or none when it is not there.
  float GetFloat(Parameter name) const { return GetVector(name).x; }
  Vec4 GetVector(Parameter name) const;

  struct Value {
    Parameter name = "";
    Vec4 vector{0};
    std::vector<Vec4> vectors{};
    Ref<Texture> texture{};
    FIELDS(Value, name, vector, vectors, texture)
  };
  const Value* Find(Parameter name) const;
  const std::vector<Value>& All() const { return values; }
  /// Differs whenever anything in it does.
  uint32_t Version() const { return version; }

private:
  Value& Make(Parameter name);

  std::vector<Value> values;
  uint32_t version = 0;
  FIELDS(ParameterValues, values, version)
};

template <>
struct TextForm<Parameter> {
  static std::string ToText(const Parameter& parameter) { return parameter.Name(); }
  static bool FromText(Parameter& parameter, std::string_view text) { return parameter = Parameter(text), true; }
};

/// Read by every shader that names them and whose material has no value of its own.
ParameterValues& GlobalValues();

}  // namespace Engine
