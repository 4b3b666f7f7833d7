/// Buttons of which one is chosen, and what each of them shows.
#pragma once
#include "engine/ui/controls/control.h"

namespace Engine {

class Tabs : public Component {
public:
  int Chosen() const { return chosen; }
  void Show(int tab);
  void SetTabs(std::vector<Ref<Button>> buttons, std::vector<Ref<Node>> pages);
  /// With the tab that shows from now on.
  Event<int> changed;

  void OnWake() override;

private:
  void Listen();
  void Refresh();

  std::vector<Ref<Button>> buttons;  // none: those among its children
  std::vector<Ref<Node>> pages;      // in the same order; only that of the chosen tab is active
  int chosen = 0;
  Ref<PanelLook> chosenLook, otherLook;
  BoundCalls change;
  FIELDS(Tabs, buttons, pages, chosen, chosenLook, otherLook, change)
  METHODS(Tabs, Show)
};

}  // namespace Engine
