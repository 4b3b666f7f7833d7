#include "game/monsters/skills/aoe_indicator.h"

#include "engine/scenes/node.h"

namespace Varnholt {

void AOEIndicator::Init(AOEIndicatorType type, Vec3 size, float time, std::function<void()> onComplete) {
  if (Ref<Node> shape = dictIndicator.Get(type)) {
    shape->SetLocalScale(size);
    shape->SetActive(true);
  }
  StartRoutine(Warn(time, std::move(onComplete)));
}

Routine AOEIndicator::Warn(float time, std::function<void()> onComplete) {
  co_await Seconds(time);
  if (onComplete) onComplete();
  Destroy(node);
}

}  // namespace Varnholt
