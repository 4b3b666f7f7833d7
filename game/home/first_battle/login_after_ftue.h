#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Signs a player in who has fought the first battle, and leads home.
class LoginAfterFTUE : public Component {
public:
  /// One at a time. When it fails, the player may try again.
  Task<> Login();
  /// Where no such component is: it only waits.
  static Task<> LoginStatic();

  void OnStart() override;

private:
  void AskToRetry();

  Ref<Node> loading;
  float timeTrack = 0;  // seconds from the start of the app until here
  FIELDS(LoginAfterFTUE, loading, timeTrack)
};

}  // namespace Varnholt
