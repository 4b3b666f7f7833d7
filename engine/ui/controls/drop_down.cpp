/*
 * Keeps a list of options, shows the chosen one in the label and offers all of them in a list of
 * copied buttons. Open builds the lines anew each time, raises the list above the canvas of the
 * field and then fits it to the screen. A tap on a line goes through Choose to SetValue, which
 * tells the listeners. SetOptions may move the value too, but tells nobody.
 */
#include "engine/ui/controls/drop_down.h"

#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"

namespace Engine {

constexpr float listMargin = 16;  // units to the ends of the screen

void DropDown::OnWake() {
  Control::OnWake();
  if (model) model->node->SetActive(false);
  if (list) list->SetActive(false);
  // Passes the options through itself, which brings the value into range and fills the label. The
  // list is already hidden, so this does not open it.
  SetOptions(std::move(options));
}

void DropDown::SetOptions(std::vector<std::string> next) {
  options = std::move(next);
  // Without options the size less one is -1, and the outer bound makes the value 0.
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
  // A list without an order on a field of order 3 gets 4; one that has 10 already keeps it.
  if (over && own) over->SetOrder(std::max(over->Order().value_or(0), own->Order().value_or(0) + 1));
}

/// Below the field, or higher where the screen ends. One that is longer than the screen ends within a line, so that it
/// is seen to go on.
void DropDown::PlaceList() {
  Rectangle &area = AreaOf(*list), &column = AreaOf(*model->node->Parent());
  Layout::Rebuild(column);
  const Window::Edges covered = Window::SafeEdges();
  const Canvas* canvas = Canvas::Of(*node);
  const float unit = canvas ? canvas->PixelsPerUnit() : 1;
  const float room = (float(Window::Size().y) - covered.top - covered.bottom) / unit - 2 * listMargin;
  // What the list needs around the part that scrolls, and the height of one line with its share of
  // the gaps.
  const float edges = area.Height() - column.Parent()->Height(), line = column.Height() / float(lines.size());
  const bool isTooLong = column.Height() + edges > room;
  // With room for 500, edges of 20 and ten lines of 60, 620 is too long: 480 / 60 = 8, less a half
  // is 7.5 lines, so 470 in all. Rounding first and then taking off a half never exceeds the room.
  area.SetHeight(edges + (isTooLong ? line * (std::round((room - edges) / line) - 0.5f) : column.Height()));
  if (!below) below = area.AnchoredPosition();
  // Back to the remembered place before measuring, or a list that was raised once would be
  // measured from there.
  area.SetAnchoredPosition(*below);
  const auto end = canvas ? Canvases::ToPixel(*canvas, area.WorldPoint(Vec2(0))) : std::nullopt;
  // Pixels become units here: an end at 10 with 30 covered and 2 pixels to a unit moves it up by
  // 20 / 2 + 16 = 26. It never moves down.
  if (end) area.SetAnchoredPosition(*below + Vec2(0, std::max(0.0f, (covered.bottom - end->y) / unit + listMargin)));
}

void DropDown::Close() {
  if (list) list->SetActive(false);
}

void DropDown::Choose(int option) {
  // Closed first, so that a listener which sets new options does not rebuild the lines while one
  // of them is still handling its click.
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
  // The field itself counts as inside, or the tap that opens the list would close it in the next
  // frame. No selection at all counts as elsewhere.
  if (selected != node && !(selected && selected->IsChildOf(*list))) Close();
}

}  // namespace Engine
