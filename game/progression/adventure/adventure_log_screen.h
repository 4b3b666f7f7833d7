#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class AdventureLogData;
struct AdventureLogLevelData;

/// What the screens of the adventure log have in common: each opens in a scene of its own over the home screen, keeps
/// fingers away until it is filled, and gives the home screen back.
class AdventureLogScreen : public Component {
public:
  /// Runs whenever the screen opens.
  virtual Task<> InitListLevel() = 0;
  Task<> Close();

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

protected:
  static const std::vector<AdventureLogLevelData>& Levels();
  /// Once for each level on this device.
  static void ReportPassed(const AdventureLogLevelData& level);
  /// The player sees it now; the next visit goes on from here.
  static void FinishOpening();

  Ref<Button> backBtn;
  FIELDS(AdventureLogScreen, backBtn)
};

}  // namespace Varnholt
