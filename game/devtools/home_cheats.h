#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// For developers: comes home as after a battle, without one.
class HomeCheats : public Component {
public:
  /// The next chapter is reached, and opens what waits for it.
  void NextChapter();
  void WinResources();

private:
  FIELDS(HomeCheats)
  METHODS(HomeCheats, NextChapter, WinResources)
};

}  // namespace Varnholt
