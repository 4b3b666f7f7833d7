/*
 * Shows a long list through a few cells that change their item as it scrolls. SetCount fits the
 * content's height, pulls the offset back into its limits and forces a new arrangement. After that
 * OnFrame calls Arrange, which returns at once while the visible range stays the same. Cells in
 * `made` are kept for reuse, and an item of -1 marks one as free.
 */
#include "engine/ui/controls/recycling_grid.h"

namespace Engine {

int AnyRecyclingGrid::ColumnCount() const {
  float width = ViewportSize().x - padding.Sum().x, step = Step().x;
  // A step of 0 would keep the loop below from ending.
  if (width <= 0 || step <= 0) return 0;
  int steps = 0;
  for (float sum = 0; sum < width; sum += step) ++steps;
  return steps - 1;
}

void AnyRecyclingGrid::SetCells(const Ref<Node>& model, Vec2 size, Vec2 gaps) {
  cell = model;
  cellSize = size;
  spacing = gaps;
}

float AnyRecyclingGrid::MiddleOf(int item) const {
  return padding.top + float(item / std::max(ColumnCount(), 1)) * Step().y + cellSize.y / 2;
}

void AnyRecyclingGrid::SetCount(int items) {
  count = items;
  FitContent();
  Rect limits = Limits();
  SetOffset(glm::clamp(Offset(), limits.min, limits.Max()));
  Refresh();
}

void AnyRecyclingGrid::Refresh() {
  // No column count equals -1, so the check for an unchanged range fails and all visible items are
  // bound anew.
  columnsShown = -1;
  Arrange();
}

void AnyRecyclingGrid::OnFrame() {
  ScrollView::OnFrame();
  Arrange();
}

/// A cell that shows nothing now, or a new one.
AnyRecyclingGrid::Made& AnyRecyclingGrid::TakeCell() {
  for (Made& one : made)
    if (one.item < 0) return one;
  if (!cell->IsTemplate()) cell->SetActive(false);
  Made& one = made.emplace_back(Copy(*cell, Content()->node));
  Create(*one.node);
  return one;
}

void AnyRecyclingGrid::ShowItem(int item, int columns) {
  Made& taken = TakeCell();
  taken.item = item;
  Rectangle& place = AreaOf(*taken.node);
  // Half of the width left over goes before the first column, which centres the rows: 350 without
  // padding, with 3 cells of 100 and gaps of 10, leaves 30, so 15 on the left.
  float unused = ViewportSize().x - padding.Sum().x - float(columns) * Step().x + spacing.x;
  place.SetAnchors({{0, 1}, {0, 1}});
  place.SetSize(cellSize);
  place.SetAnchoredPosition(
      {padding.left + unused / 2 + float(item % columns) * Step().x, -padding.top - float(item / columns) * Step().y});
  if (!std::exchange(taken.isVisible, true)) SetVisible(*taken.node, true);
  Bind(*taken.node, item);
}

void AnyRecyclingGrid::FitContent() {
  int columns = ColumnCount(), rows = columns > 0 ? (count + columns - 1) / columns : 0;
  float height = padding.Sum().y + (rows > 0 ? float(rows) * Step().y - spacing.y : 0);
  if (Content() && Content()->Height() != height) Content()->SetHeight(height);
}

/// Cells that scrolled out of sight take over the items that came into it.
void AnyRecyclingGrid::Arrange() {
  if (!cell || !Content()) return;
  int columns = ColumnCount();
  if (columns != columnsShown) FitContent();

  float top = Offset().y + ContentSize().y - ViewportSize().y - padding.top;
  // Adding the gap skips a row of which only the gap below it is in view: with cells 100 high and
  // gaps of 20, a top of 225 gives 245 / 120, so row 2.
  int firstRow = std::max(int(std::floor((top + spacing.y) / Step().y)), 0);
  int lastRow = int(std::floor((top + ViewportSize().y) / Step().y));
  int first = std::min(firstRow * columns, count), end = std::clamp((lastRow + 1) * columns, first, count);
  if (first == firstShown && end == endShown && columns == columnsShown) return;

  for (Made& one : made)
    if (one.item < first || one.item >= end || columns != columnsShown) one.item = -1;
  for (int item = first; item < end; ++item)
    if (std::none_of(made.begin(), made.end(), [&](const Made& one) { return one.item == item; }))
      ShowItem(item, columns);
  // Hiding waits until the new items have taken their cells, so a reused cell is not switched off
  // and on again.
  for (Made& one : made)
    if (one.item < 0 && std::exchange(one.isVisible, false)) SetVisible(*one.node, false);
  firstShown = first, endShown = end, columnsShown = columns;
}

}  // namespace Engine
