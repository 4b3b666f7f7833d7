#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class ThemeConfig;

/// Takes the last stage out of the battle scene and puts the current one in. Other modes derive from it to bring their
/// own maps.
class PVEMapLoader : public Component {
public:
  Ref<ThemeConfig> themeConfig;
  bool stopMusic = false;  // a boss is being introduced: the stage's music waits

  /// Nobody needs to await it: when it fails, the stage is given up.
  Task<> LoadCurrentMap();
  void ClearCurrentMap();
  /// For whatever keeps a stage from being played: tells the log, and lets the player try it again or go home.
  static void GiveUpStage(std::exception_ptr error);

  void OnStart() override { LoadCurrentMap(); }

protected:
  /// Done when the curtain begins to open.
  virtual Task<> LoadMap();

private:
  Task<> ChangeStage();
  Task<> StartMusic();
  void Retry();

  FIELDS(PVEMapLoader, themeConfig)
};

}  // namespace Varnholt
