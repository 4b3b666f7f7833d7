/*
 * Makes TextAssets, either from a string at hand or by key from a file of the pack.
 */
#include "engine/assets/text_asset.h"

#include "engine/assets/files.h"

namespace Engine {

static std::optional<Bytes> FindText(std::string_view key) {
  auto text = PackedFile("texts/" + std::string(key));
  // When both folders have the key, the one in texts wins.
  return text ? text : PackedFile("tables/" + std::string(key));
}

TextAsset* TextAsset::From(std::string text) {
  auto* asset = NewAsset<TextAsset>();
  asset->text = std::move(text);
  return asset;
}

ASSET_MAKER(
    texts, TextAsset, [](std::string_view key) { return FindText(key).has_value(); },
    [](std::string_view key) -> Asset* {
      Bytes text = *FindText(key);
      auto* asset = new TextAsset;
      // A copy, so the text can be changed while the mapped file can't.
      asset->text.assign(reinterpret_cast<const char*>(text.data()), text.size());
      return asset;
    })

}  // namespace Engine
