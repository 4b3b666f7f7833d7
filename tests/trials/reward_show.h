#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// For developers: everything that shows what was received.
class RewardShow : public Component {
public:
  void OnStart() override;

  /// The first `count` of a mixed list.
  void List(int count);
  /// Shards that make a hero, who then waits in the list.
  void Shards();
  /// Two new heroes, one after the other.
  void Heroes(int first, int second);
  void Gears(int count);
  void Features();

private:
  void SayDone();

  Ref<Label> message;
  FIELDS(RewardShow, message)
  METHODS(RewardShow, List, Shards, Heroes, Gears, Features)

  int timesDone = 0;
};

}  // namespace Varnholt
