#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
class Panel;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

/// A way to something that is missing, or the chapter that opens it.
class NavigationCardUI : public Component {
public:
  void AddListener(std::function<void()> action);
  /// Chapters count from 0.
  void Show(int levelUnlock);

private:
  Ref<Label> txtUnlock;
  std::string defaultText;  // the key of what it says while it can be used
  Ref<Button> button;
  Ref<Panel> surface;
  Ref<PanelLook> onSpr, offSpr;
  FIELDS(NavigationCardUI, txtUnlock, defaultText, button, surface, onSpr, offSpr)
};

}  // namespace Varnholt
