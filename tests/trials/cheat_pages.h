#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Tabs;
}

namespace Varnholt {

/// Gives each of its children a tab that bears its name.
class CheatPages : public Component {
public:
  void OnStart() override;

private:
  Ref<Tabs> tabs;
  Ref<Node> tab;  // template
  FIELDS(CheatPages, tabs, tab)
};

/// A page that makes its buttons itself.
class CheatPage : public Component {
protected:
  void AddButton(const std::string& text, std::function<void()> click);
  void ClearButtons();

private:
  Ref<Node> buttons;  // where they go
  Ref<Node> button;   // template
  FIELDS(CheatPage, buttons, button)
};

}  // namespace Varnholt
