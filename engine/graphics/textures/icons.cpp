/// The icons of content/icons.yaml, as sprites of one texture.
#include "engine/assets/files.h"
#include "engine/data/json.h"
#include "engine/graphics/textures/texture.h"

namespace Engine {

/// Where each lies: left, top, width and height in pixels.
static const Value& Places() {
  static const Value places = [] {
    auto file = PackedFile("icons/icons.json");
    return file ? ParseJson({reinterpret_cast<const char*>(file->data()), file->size()}) : Value();
  }();
  return places;
}

static Texture* Picture() {
  static Ref<Texture> picture;
  if (!picture) {
    picture = NewAsset<Texture>();
    picture->file = "icons/icons.png";
    picture->shrinks = true;
    picture->OnLoaded();
  }
  return picture.Get();
}

static bool Exists(std::string_view name) { return Places().Find(name); }

static Asset* Make(std::string_view name) {
  const Value& place = Places()[name];
  auto number = [&](size_t index) { return float(place[index].Number()); };
  auto* icon = new Sprite;
  icon->texture = Picture();
  icon->region = {{number(0), number(1)}, {number(2), number(3)}};
  return icon;
}

static std::vector<std::string> Names() {
  std::vector<std::string> names;
  for (const auto& [name, place] : Places().Entries()) names.push_back(name);
  return names;
}

ASSET_MAKER(icons, Sprite, Exists, Make, Names)

}  // namespace Engine
