/*
 * Lets the base grid place the cells, then moves those of an incomplete last line sideways by half
 * the room they leave.
 */
#include "game/core/widgets/centered_grid.h"

namespace Varnholt {

static float LeftOf(const Rectangle& cell) { return cell.node->LocalPosition().x + cell.Box().min.x; }

void CenteredGrid::Arrange(Axis axis) {
  Grid::Arrange(axis);
  const size_t columns = size_t(ColumnCount()), missing = columns - held.size() % columns;
  if (axis == Axis::Vertical || held.size() < columns || missing == columns) return;
  // With 4 columns and 6 cells, 2 are missing: the shift is one column step, and the loop starts
  // at cell 4.
  const float shift = (LeftOf(*held[1]) - LeftOf(*held[0])) * float(missing) / 2;
  for (size_t i = held.size() + missing - columns; i < held.size(); ++i)
    Layout::Give(*held[i], axis, LeftOf(*held[i]) + shift, held[i]->Width());
}

}  // namespace Varnholt
