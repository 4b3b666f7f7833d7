#include "engine/ui/controls/drop_down.h"

#include "engine/ui/canvas.h"

namespace Engine {

void DropDown::OnWake() {
  Control::OnWake();
  if (model) model->node->SetActive(false);
  if (list) list->SetActive(false);
  SetOptions(std::move(options));
}

void DropDown::SetOptions(std::vector<std::string> next) {
  options = std::move(next);
  value = std::clamp(value, 0, std::max(int(options.size()) - 1, 0));
  if (label) label->SetText(options.empty() ? "" : options[value]);
  if (IsOpen()) Open();
}

void DropDown::SetValue(int option) {
  option = std::clamp(option, 0, std::max(int(options.size()) - 1, 0));
  if (std::exchange(value, option) == option) return;
  if (label) label->SetText(options[value]);
  change.Run(*node, value);
  changed(value);
}

void DropDown::Open() {
  if (!list || !model) return;
  for (const Ref<Button>& line : lines)
    if (line) Destroy(line->node);
  lines.clear();
  for (int i = 0; i < int(options.size()); ++i) {
    Button* line = Copy(model, model->node->Parent());
    line->node->SetActive(true);
    if (Label* text = line->node->GetInChildren<Label>(true)) text->SetText(options[i]);
    line->clicked.Add(this, [this, i] { Choose(i); });
    lines.push_back(line);
  }
  RaiseList();
  list->SetActive(true);
  PlaceList();
}

/// In front of whatever the drop-down itself lies on.
void DropDown::RaiseList() {
  Canvas *over = list->Get<Canvas>(), *own = Canvas::Of(*node);
  if (over && own) over->SetOrder(std::max(over->Order().value_or(0), own->Order().value_or(0) + 1));
}

/// As high as its lines, or as it may be; above the field when it would end below the screen.
void DropDown::PlaceList() {
  Rectangle &area = AreaOf(*list), &column = AreaOf(*model->node->Parent());
  Layout::Rebuild(column);
  float edges = area.Height() - column.Parent()->Height();
  area.SetHeight(std::min(column.Height() + edges, highest));
  if (!below) below = area.AnchoredPosition();
  area.SetPivot({0.5f, 1});
  area.SetAnchoredPosition(*below);
  Canvas* canvas = Canvas::Of(*node);
  std::optional<Vec2> end = canvas ? Canvases::ToPixel(*canvas, area.WorldPoint(Vec2(0))) : std::nullopt;
  if (!end || end->y >= 0) return;
  area.SetPivot({0.5f, 0});
  area.SetAnchoredPosition({below->x, -below->y - AreaOf(*node).Height()});
}

void DropDown::Close() {
  if (list) list->SetActive(false);
}

void DropDown::Choose(int option) {
  Close();
  SetValue(option);
}

void DropDown::OnClick(const Pointer&) {
  if (!IsInteractable()) return;
  if (IsOpen())
    Close();
  else
    Open();
}

/// A tap elsewhere closes the list.
void DropDown::OnFrame() {
  if (!IsOpen()) return;
  Node* selected = SelectedElement();
  if (selected != node && !(selected && selected->IsChildOf(*list))) Close();
}

}  // namespace Engine
