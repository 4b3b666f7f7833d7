#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Takes the last stage out of the battle scene and puts the current one in.
class PVEMapLoader : public Component {
public:
  bool stopMusic = false;  // a boss is being introduced: the stage's music waits

  /// Nobody needs to await it: when it fails, the player is shown the way home.
  virtual Task<> LoadCurrentMap();
  void ClearCurrentMap();

  void OnStart() override { LoadCurrentMap(); }

private:
  Task<> ChangeStage();

  FIELDS(PVEMapLoader)
};

}  // namespace Varnholt
