#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Engine {
class Sprite;
}

namespace Varnholt::Extensions {

/// 0.1234 is "12.34%", 0.5 "50%".
std::string ToPercentage(float f);

/// Whether there is nothing, or only what is left of a destroyed object.
template <class T>
bool IsDestroyed(const T& value) {
  if constexpr (std::is_pointer_v<T> && std::is_base_of_v<Object, std::remove_pointer_t<T>>)
    return !Ref<const Object>(value);
  else if constexpr (requires {
                       !value;
                       value == nullptr;
                     })
    return !value;
  else
    return false;
}

/// Loaded for the scene: they go with it. Throw when they can't be had.
Task<Sprite*> LoadIcon(AssetId<Sprite> icon);
Task<Node*> LoadObject(AssetId<Node> object);  // the template itself

}  // namespace Varnholt::Extensions
