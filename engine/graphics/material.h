/// What things are painted with: a shader and values for its parameters.
///
///   # content/materials/lava.yaml
///   shader: water
///   values: { _ColorA: "#ff5a1f", _ColorB: "#c92a10", _Pace: 0.3 }
#pragma once
#include "engine/assets/asset.h"
#include "engine/data/value.h"
#include "engine/graphics/shader.h"

namespace Engine {

class Material : public Asset {
public:
  Material();
  explicit Material(std::string_view shader) : Material() { SetShader(shader); }
  /// What everything solid is painted with that names no material.
  static Material& Usual();

  /// The same shader and values from now on.
  void CopyFrom(const Material& other);

  const std::string& ShaderName() const { return shader; }
  /// Values that the new one knows too stay.
  void SetShader(std::string_view name);
  const Shader& GetShader() const { return *used; }

  /// Whether its shader knows the parameter; setting any other changes nothing that can be seen.
  bool Has(Parameter name) const { return used->FindParameter(name) != nullptr; }
  float GetFloat(Parameter name) const { return GetVector(name).x; }
  Color GetColor(Parameter name) const;
  Vec4 GetVector(Parameter name) const;
  std::span<const Vec4> GetVectors(Parameter name) const;
  Texture* GetTexture(Parameter name) const;

  void SetFloat(Parameter name, float value) { Change(name).SetFloat(name, value); }
  void SetColor(Parameter name, Color value) { Change(name).SetColor(name, value); }
  void SetVector(Parameter name, Vec4 value) { Change(name).SetVector(name, value); }
  void SetVectors(Parameter name, std::span<const Vec4> value) { Change(name).SetVectors(name, value); }
  void SetTexture(Parameter name, Texture* value) { Change(name).SetTexture(name, value); }

  const ParameterValues& Values() const { return set; }
  /// For the .cpp files that draw: everything from now on is painted with it.
  void Use(Geometry geometry, Pass pass) const;
  /// One shader takes the place of all others, until it is called with an empty name.
  static void Replace(std::string_view shader, std::string_view tag);
  static const Shader* Replacement();
  /// Not drawn while another shader takes the place of its own, which has the tag.
  bool IsLeftOut() const;
  /// Materials of one family differ only in what every single thing has of its own: they are drawn together.
  uint32_t Family() const { return family; }
  uint32_t PartFamily() const { return partFamily; }  // parts have less of their own
  void OnLoaded() override;

private:
  ParameterValues& Change(Parameter name);
  void SetParameter(const ShaderParameter& parameter, int place, int countPlace, bool isSet) const;

  std::string shader = "unit";
  Map<std::string, Value> values;  // as content names them; empty once they are set
  ParameterValues set;
  uint32_t family, partFamily;
  FIELDS(Material, shader, values, set, family, partFamily)
  static void Mark(FieldMarks& marks) { marks.Hide("set"), marks.Hide("family"), marks.Hide("partFamily"); }

  const Shader* used;
};
ASSET_FOLDER(materials, Material)

}  // namespace Engine
