#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// Texts by key, as a list.
struct LocalizationItem {
  std::string key, value;
  FIELDS(LocalizationItem, key, value)
};
struct LocalizationData {
  std::vector<LocalizationItem> items;
  FIELDS(LocalizationData, items)
};

/// Texts from the network that replace built-in ones: for each language one text for each key, in the same order.
struct RemoteLocalizationText {
  std::string version;
  std::vector<std::string> keys;
  Map<std::string, std::vector<std::string>> langs;
  FIELDS(RemoteLocalizationText, version, keys, langs)
};

}  // namespace Varnholt
