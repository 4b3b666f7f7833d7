#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

/// One thing of a list, of which one is selected.
class SelectItemButton : public Component {
public:
  void SetName(const std::string& name);
  void Select();
  void DeSelect();
  void AddOnClick(Component* listener, std::function<void(SelectItemButton&)> call);
  void OnButtonClick() { onClick(*this); }

  void OnWake() override;

private:
  Ref<Node> selectedIcon;
  Ref<Label> txtName;
  FIELDS(SelectItemButton, selectedIcon, txtName)

  Event<SelectItemButton&> onClick;
};

}  // namespace Varnholt
