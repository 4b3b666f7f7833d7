/// For developers: how the phone and the services of other companies behave, so that every way through the start and
/// the sign-in can be played.
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class DropDown;
class Toggle;
}  // namespace Engine

namespace Varnholt {

/// With --dev, what was chosen on this device holds from the start, also after the player's data was deleted.
class StandIns : public Component {
public:
  void OnWake() override;

private:
  FIELDS(StandIns)
};

/// The window in which it is chosen.
class StandInsWindow : public Component {
public:
  /// The player is back before the first battle, without a team.
  void BeginTutorialAnew();
  /// The next sign-in leads home.
  void SkipTutorial();

  void OnStart() override;
  void OnDisable() override { Destroy(node->Parent()); }

private:
  void ListServices();

  Ref<Node> services, serviceRow;
  Ref<Toggle> network, maintenance, oldApp, heroChoice;
  Ref<DropDown> owner;  // the first is the phone's own
  FIELDS(StandInsWindow, services, serviceRow, network, maintenance, oldApp, heroChoice, owner)
  METHODS(StandInsWindow, BeginTutorialAnew, SkipTutorial)
};

class StandInsDoor : public Component {
public:
  void OpenStandIns();

private:
  FIELDS(StandInsDoor)
  METHODS(StandInsDoor, OpenStandIns)
};

}  // namespace Varnholt
