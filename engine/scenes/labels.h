/// Tags and layers: short names for kinds of objects. A name gets its number when it is first mentioned; which layers
/// meet each other stands in content/settings/layers.yaml.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

class Tag {
public:
  Tag() = default;  // "Untagged"
  Tag(std::string_view name);
  Tag(const char* name) : Tag(std::string_view(name)) {}
  const std::string& Name() const;
  bool operator==(const Tag&) const = default;

private:
  uint8_t number = 0;
};

class Layer {
public:
  Layer() = default;  // "Default"
  Layer(std::string_view name);
  Layer(const char* name) : Layer(std::string_view(name)) {}
  static Layer Numbered(int number);
  const std::string& Name() const;
  int Number() const { return number; }
  bool operator==(const Layer&) const = default;

private:
  uint8_t number = 0;  // 0 to 31
};

/// A choice of layers; in content a list of their names.
struct LayerMask {
  uint32_t bits = 0;

  LayerMask() = default;
  explicit LayerMask(uint32_t bits) : bits(bits) {}
  LayerMask(std::initializer_list<Layer> layers) {
    for (Layer layer : layers) bits |= 1u << layer.Number();
  }
  static LayerMask All() { return LayerMask(~0u); }
  bool Has(Layer layer) const { return bits >> layer.Number() & 1; }
  bool operator==(const LayerMask&) const = default;
};

/// Whether colliders on these two layers notice each other at all.
bool LayersMeet(Layer a, Layer b);
LayerMask LayersThatMeet(Layer layer);
void SetLayersMeet(Layer a, Layer b, bool meet);

template <>
struct TextForm<Tag> {
  static std::string ToText(const Tag& tag) { return tag.Name(); }
  static bool FromText(Tag& tag, std::string_view text) { return tag = Tag(text), true; }
};
template <>
struct TextForm<Layer> {
  static std::string ToText(const Layer& layer) { return layer.Name(); }
  static bool FromText(Layer& layer, std::string_view text) { return layer = Layer(text), true; }
};
/// "Enemy, Building", or "All"
template <>
struct TextForm<LayerMask> {
  static std::string ToText(const LayerMask& mask);
  static bool FromText(LayerMask& mask, std::string_view text);
};

}  // namespace Engine

template <>
struct std::hash<Engine::Layer> {
  size_t operator()(Engine::Layer layer) const { return size_t(layer.Number()); }
};
