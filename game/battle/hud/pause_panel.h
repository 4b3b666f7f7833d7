#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

/// Holds the time while its object is active: behind its window, and behind the question before quitting.
class PausePanel : public Component {
public:
  void ToggleBtnGroup(bool state) { btnGroup->SetActive(state); }
  /// Goes home. The run is lost, and nothing is paid.
  void QuitGame();

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void Resume();
  void AskToQuit();
  void Close() { node->SetActive(false); }

  Ref<Node> window;  // makes way for the question
  Ref<Button> btnResume, btnQuit;
  Ref<Node> btnGroup;
  FIELDS(PausePanel, window, btnResume, btnQuit, btnGroup)
  METHODS(PausePanel, ToggleBtnGroup, QuitGame)
};

}  // namespace Varnholt
