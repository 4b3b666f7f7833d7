#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class PopIn;
}

namespace Varnholt {

class AbstractAutoShowPopup;

/// Shows by itself what has waited for the player to come home, one thing after the other: new heroes, notices, offers.
/// Whatever opens asks for the next one when it closes.
class HomePopupShowingManager : public FastSingleton<HomePopupShowingManager> {
public:
  HomePopupShowingManager();
  ~HomePopupShowingManager() override;

  /// Once the player looks at the first tab, and nothing lies over it. Does nothing while it waits for that, and within
  /// a second of the last time.
  void CheckAndShowHomePopup();
  /// Closes a window that has a scene of its own over the home, and asks for the next one.
  static Task<> Leave(Ref<PopIn> window);

  // For the links of the chain.
  void WalkFrom(AbstractAutoShowPopup& link);
  /// The one after `link` is asked when there is no such scene.
  Task<> Open(std::string scene, AbstractAutoShowPopup& link);

  void OnWake() override;

private:
  void InitPopupShowingChain();
  void SetCanShow() { canShow = true; }
  Routine Walk(AbstractAutoShowPopup& link);
  bool IsHomeFree() const;

  std::vector<std::unique_ptr<AbstractAutoShowPopup>> chain;  // the first one is asked first
  bool canShow = true;
  bool isOpening = false;
  RoutineHandle walking;
  FIELDS(HomePopupShowingManager)
  METHODS(HomePopupShowingManager, SetCanShow)
};

}  // namespace Varnholt
