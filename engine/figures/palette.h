/// Names for colours, the same in all figures and effects: content/settings/palette.yaml.
#pragma once
#include "engine/assets/asset.h"

namespace Engine {

class Palette : public Asset {
public:
  static const Palette& Get() { return GetAsset<Palette>("palette"); }
  /// "cloth", "gold dark", "gold light" or "#ff8800", where `own` names come before those of the palette. Throws
  /// DataError when there is no such colour.
  Color Find(const std::string& name, const Map<std::string, std::string>* own = nullptr) const;

private:
  Color Find(const std::string& name, const Map<std::string, std::string>* own, int depth) const;

  Map<std::string, Color> colors;
  FIELDS(Palette, colors)
};

}  // namespace Engine
