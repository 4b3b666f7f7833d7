/// Texts and tables that come with the game: content/texts and content/tables.
#pragma once
#include "engine/assets/asset.h"
#include "engine/data/json.h"

namespace Engine {

class TextAsset : public Asset {
public:
  std::string text;
  FIELDS(TextAsset, text)

  static TextAsset* From(std::string text);
};

/// The file content/tables/KEY.json as a record, or as a list of records.
template <class T>
T ReadTable(std::string_view key) {
  return FromJson<T>(GetAsset<TextAsset>(key).text);
}

}  // namespace Engine
