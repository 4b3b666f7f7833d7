/// Assets for tests, written where they are used.
#pragma once
#include "engine/assets/asset.h"
#include "engine/data/json.h"

namespace Engine {

template <class T>
T& WrittenAsset(std::string_view json) {
  auto& asset = static_cast<T&>(*NewAsset(TypeOf<T>()));
  FromValue(TypeOf<T>(), &asset, ParseJson(json));
  asset.OnLoaded();
  return asset;
}

}  // namespace Engine
