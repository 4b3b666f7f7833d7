/*
 * Builds tabs and buttons for panels by copying template nodes. CheatPages makes one tab for each
 * child node, and CheatPage gives derived pages a way to add and clear their buttons.
 */
#include "tests/trials/cheat_pages.h"

#include "engine/ui/controls/tabs.h"
#include "engine/ui/label.h"

namespace Varnholt {

// The model needs a Button on its root and a Label on it or below.
static Button* NewButton(Node& model, Node* parent, const std::string& text) {
  Node* copy = Copy(model, parent);
  copy->GetInChildren<Label>()->SetText(text);
  return copy->Get<Button>();
}

void CheatPages::OnStart() {
  std::vector<Ref<Button>> buttons;
  std::vector<Ref<Node>> pages;
  for (Node* page : node->Children()) {
    buttons.push_back(NewButton(*tab, tabs->node, page->name));
    pages.push_back(page);
  }
  // Tab and page belong together by index, so both lists are filled in the same loop.
  tabs->SetTabs(std::move(buttons), std::move(pages));
}

void CheatPage::AddButton(const std::string& text, std::function<void()> click) {
  NewButton(*button, buttons.Get(), text)->clicked.Add(this, std::move(click));
}

void CheatPage::ClearButtons() {
  for (Node* shown : buttons->Children()) Destroy(shown);
}

}  // namespace Varnholt
