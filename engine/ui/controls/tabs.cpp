/*
 * Keeps one tab chosen: a click goes through Show, which updates looks and pages in Refresh before
 * it runs the bound calls and `changed`.
 */
#include "engine/ui/controls/tabs.h"

namespace Engine {

void Tabs::OnWake() {
  if (buttons.empty())
    for (Button* button : node->GetAllInChildren<Button>(true)) buttons.push_back(button);
  Listen();
}

void Tabs::SetTabs(std::vector<Ref<Button>> nextButtons, std::vector<Ref<Node>> nextPages) {
  // The old buttons must let go of their handlers before the list is replaced, or they would still
  // choose tabs by their old index.
  for (const Ref<Button>& button : buttons)
    if (button) button->clicked.RemoveAll(this);
  buttons = std::move(nextButtons);
  pages = std::move(nextPages);
  Listen();
}

void Tabs::Listen() {
  for (size_t i = 0; i < buttons.size(); ++i) buttons[i]->clicked.Add(this, [this, i] { Show(int(i)); });
  Refresh();
}

void Tabs::Show(int tab) {
  if (std::exchange(chosen, tab) == tab) return;
  Refresh();
  change.Run(*node, chosen);
  changed(chosen);
}

void Tabs::Refresh() {
  for (int i = 0; i < int(buttons.size()); ++i)
    if (Panel* panel = buttons[i]->Get<Panel>()) panel->SetLook(i == chosen ? chosenLook : otherLook);
  for (int i = 0; i < int(pages.size()); ++i)
    if (pages[i]) pages[i]->SetActive(i == chosen);
}

}  // namespace Engine
