/*
 * Lays out elements whose sizes depend on their content or on the group that holds them. A change
 * clears the measures of an element and of its holders, up to the outermost one, which is queued.
 * Run takes the queue in the layout phase and arranges each entry from the top down, all widths
 * before all heights, because a height may follow from a width. Groups ask for sizes through
 * Layout::Wanted and place children through Layout::Give.
 */
#include "engine/ui/layout.h"

#include "engine/base/log.h"
#include "engine/loop/loop.h"
#include "engine/ui/graphic.h"

namespace Engine {

constexpr int mostRounds = 8;  // one layout may change what another one depends on

// ---- groups

const std::vector<Rectangle*>& Group::FindHeld() {
  // Refilled in place: arranging a group and then descending into its children both read this
  // list, so it has to be current before either.
  held.clear();
  for (int i = 0; i < node->ChildCount(); ++i) {
    Node& child = *node->Child(i);
    Rectangle* element = child.ActiveSelf() ? child.Get<Rectangle>() : nullptr;
    if (!element || element->IsFloating()) continue;
    Graphic* shown = child.Get<Graphic>();
    if (!shown || shown->TakesRoom()) held.push_back(element);
  }
  return held;
}

void Group::Changed() {
  if (Rectangle* own = Get<Rectangle>()) Layout::Remeasure(*own);
}
void Group::OnEnable() { Changed(); }

/// How much of the free room lies before the children, counted from the left and from the bottom.
float Group::Aligned(Axis axis) const { return axis == Axis::Horizontal ? float(alignX) / 2 : 1 - float(alignY) / 2; }

void LineGroup::SetSpacing(float next) {
  spacing = next;
  Changed();
}

float LineGroup::WantedSize(Axis axis) {
  float wanted = 0;
  for (Rectangle* child : FindHeld()) {
    float one = Layout::Wanted(*child, axis);
    wanted = axis == direction ? wanted + one + spacing : std::max(wanted, one);
  }
  // Each child added a spacing, one too many: three of 50 with a spacing of 10 make 180, less 10
  // is 170.
  if (axis == direction && !held.empty()) wanted -= spacing;
  return wanted + padding.Sum()[int(axis)];
}

void LineGroup::Arrange(Axis axis) {
  FindHeld();
  if (held.empty()) return;
  if (axis == direction)
    ArrangeAlong();
  else
    ArrangeAcross();
}

void LineGroup::ArrangeAlong() {
  int axis = int(direction);
  // A room of 300, a spacing of 10 and three children of 50 leave 130. With `fill` their sizes are
  // not taken off, and each gets a third of 280.
  float left = Room()[axis] - spacing * float(held.size() - 1), growth = 0;
  for (Rectangle* child : held)
    if (!fill) left -= Layout::Wanted(*child, direction);
  auto shareOf = [&](const Rectangle& child) {
    if (fill) return 1.0f;
    // In a row that is too narrow, children that can shrink take part with a share of at least 1.
    // As `left` is negative then, a share makes them smaller.
    const Measured* shown = left < 0 && direction == Axis::Horizontal ? child.Get<Measured>() : nullptr;
    return std::max(child.Grow(), shown && shown->CanShrink() ? 1.0f : 0);
  };
  for (Rectangle* child : held) growth += shareOf(*child);
  bool downward = direction == Axis::Vertical;
  float at = Least()[axis] + (growth > 0 ? 0 : left * Aligned(direction));
  // A column starts at its upper edge and counts down. When children grow they use up the free
  // room, so there is nothing to align.
  if (downward) at = Least()[axis] + Room()[axis] - (growth > 0 ? 0 : left * (1 - Aligned(direction)));
  for (Rectangle* child : held) {
    float size = fill ? 0 : Layout::Wanted(*child, direction);
    // With 130 left, a single growing child of 50 becomes 180. Shrinking stops at 0.
    if (growth > 0) size = std::max(size + left * shareOf(*child) / growth, 0.0f);
    Layout::Give(*child, direction, downward ? at - size : at, size);
    at += downward ? -size - spacing : size + spacing;
  }
}

void LineGroup::ArrangeAcross() {
  Axis across = direction == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
  float room = Room()[int(across)], least = Least()[int(across)];
  for (Rectangle* child : held) {
    // A child without a breadth of its own is stretched over the whole room.
    float size = Layout::HasBreadth(*child, across) ? Layout::Wanted(*child, across) : room;
    Layout::Give(*child, across, least + (room - size) * Aligned(across), size);
  }
}

int Grid::ColumnCount() {
  if (columns > 0) return columns;
  // The last column needs no spacing, so one is added to the room: 320 with cells of 100 and a
  // spacing of 10 gives 330 / 110 = 3.
  return std::max(int((Room().x + spacing.x) / (cell.x + spacing.x)), 1);
}

Vec2 Grid::CellSize() {
  Vec2 size = cell;
  int count = ColumnCount();
  // A room of 430 with four columns and a spacing of 10 gives cells of 400 / 4 = 100.
  if (size.x == 0) size.x = (Room().x - spacing.x * float(count - 1)) / float(count);
  if (size.y == 0) size.y = size.x;
  return size;
}

float Grid::WantedSize(Axis axis) {
  int count = int(FindHeld().size());
  int cells = columns > 0 ? std::min(columns, count) : count;
  // Rounds up: 7 children in 3 columns need (7 + 2) / 3 = 3 lines.
  if (axis == Axis::Vertical) cells = (count + ColumnCount() - 1) / ColumnCount();
  // The width counts `cell.x` as it is set, since CellSize would derive a missing one from the
  // very room that is being asked for.
  float one = axis == Axis::Vertical ? CellSize().y : cell.x;
  return padding.Sum()[int(axis)] + (cells > 0 ? float(cells) * (one + spacing[int(axis)]) - spacing[int(axis)] : 0);
}

void Grid::Arrange(Axis axis) {
  int count = int(FindHeld().size()), lineLength = ColumnCount(), a = int(axis);
  if (count == 0) return;
  float size = CellSize()[a], step = size + spacing[a];
  int cells = axis == Axis::Horizontal ? std::min(lineLength, count) : (count + lineLength - 1) / lineLength;
  float least = Least()[a] + (Room()[a] - float(cells) * step + spacing[a]) * Aligned(axis);
  for (int i = 0; i < count; ++i) {
    // Places count from the bottom, so the first of three lines gets place 2.
    int place = axis == Axis::Horizontal ? i % lineLength : cells - 1 - i / lineLength;
    Layout::Give(*held[i], axis, least + float(place) * step, size);
  }
}

void FitSize::OnEnable() {
  if (Rectangle* own = Get<Rectangle>()) Layout::Remeasure(*own);
}

void FitSize::Apply(Axis axis) {
  Rectangle& own = AreaOf(*node);
  Layout::Forget(own);
  Layout::SetLength(own, axis, Layout::WantedContent(own, axis));
  Layout::Arrange(own, axis);
  // Arranging the vertical axis marks the element as arranged. This takes the mark back, so that
  // the next Run does not pass over it.
  Layout::Remeasure(own);
}

// ---- who depends on whom

static std::vector<Ref<Rectangle>> waiting, working;

Group* Layout::GroupOf(const Rectangle& element) {
  Group* group = element.Get<Group>();
  return group && group->IsEnabled() ? group : nullptr;
}

Rectangle* Layout::HolderOf(const Rectangle& element) {
  // A floating element, or one in a disabled group, has no holder and is laid out by itself.
  Rectangle* parent = element.IsFloating() ? nullptr : element.Parent();
  return parent && GroupOf(*parent) ? parent : nullptr;
}

bool Layout::Fits(const Rectangle& element, Axis axis) {
  FitSize* fitter = element.Get<FitSize>();
  return fitter && fitter->IsEnabled() && (axis == Axis::Horizontal ? fitter->width : fitter->height);
}

bool Layout::HasOwnSize(const Rectangle& element, Axis axis) {
  int a = int(axis);
  return element.size[a] > 0 || element.IsStretched(a);
}

void Layout::Wait(Rectangle& element) {
  element.isArranged = false;
  // The flag keeps an element from being queued twice.
  if (!std::exchange(element.isWaiting, true)) waiting.push_back(&element);
}

void Layout::Remeasure(Rectangle& element) {
  element.isMeasured[0] = element.isMeasured[1] = element.isArranged = false;
  // What a holder wants may depend on this element, so its measures are cleared too.
  if (Rectangle* holder = HolderOf(element))
    Remeasure(*holder);
  else if (element.Get<Measured>())
    Wait(element);
}

void Layout::Resized(Rectangle& element) {
  if (!GroupOf(element)) return;
  element.isArranged = false;  // its holder comes to it by itself
  if (!HolderOf(element)) Wait(element);
}

// ---- measuring and arranging

float Layout::WantedContent(Rectangle& element, Axis axis) {
  int a = int(axis);
  // Marked before measuring: a nested request for the same size gets the stored value instead of
  // recursing.
  if (!std::exchange(element.isMeasured[a], true)) {
    Measured* shown = element.Get<Measured>();
    element.content[a] = shown ? shown->WantedSize(axis) : 0;
  }
  return element.content[a];
}

bool Layout::HasBreadth(const Rectangle& child, Axis axis) {
  return Fits(child, axis) || (HasOwnSize(child, axis) && !child.IsStretched(int(axis)));
}

float Layout::Wanted(Rectangle& child, Axis axis) {
  bool hasOwn = HasOwnSize(child, axis) && !child.IsStretched(int(axis)) && !Fits(child, axis);
  // A fixed size counts only if the element is neither stretched nor fitted to its content.
  return hasOwn ? child.size[int(axis)] : WantedContent(child, axis);
}

void Layout::SetLength(Rectangle& element, Axis axis, float length) {
  Vec2 size = element.Size();
  element.given[int(axis)] = size[int(axis)] = length;
  element.Resize(size);
}

void Layout::Give(Rectangle& child, Axis axis, float least, float size) {
  int a = int(axis);
  SetLength(child, axis, size);
  Vec2 place = child.node->LocalPosition();
  // With a pivot of 0.5, a least of 20 and a size of 100 the place is 70. The other axis keeps its
  // own.
  place[a] = least + child.Pivot()[a] * size;
  child.position = place - child.anchorPoint;
  child.PutObject(place);
}

void Layout::Arrange(Rectangle& element, Axis axis) {
  bool hugs = Fits(element, axis) || (element.Get<Measured>() && !HasOwnSize(element, axis));
  // A held element has already been given its length by its group.
  if (hugs && !HolderOf(element)) SetLength(element, axis, WantedContent(element, axis));
  if (Group* group = GroupOf(element)) {
    group->Arrange(axis);
    for (Rectangle* child : group->held)
      if (!child->isArranged) Arrange(*child, axis);
  }
  // Set only after the second axis; after the first one, the vertical turn would skip the
  // children.
  if (axis == Axis::Vertical) element.isArranged = true;
}

void Layout::Run() {
  for (int round = 0; round < mostRounds && !waiting.empty(); ++round) {
    working.clear();
    // What gets queued during this round waits for the next one. Whatever is left after the last
    // round stays queued for the next Run.
    working.swap(waiting);
    for (const Ref<Rectangle>& element : working) {
      if (!element) continue;
      // Cleared before arranging, so that the element can be queued again meanwhile.
      element->isWaiting = false;
      // An earlier entry may have arranged it on its way down.
      if (element->isArranged) continue;
      try {
        Arrange(*element, Axis::Horizontal);
        Arrange(*element, Axis::Vertical);
      } catch (...) {
        // One that throws is logged, and the rest are still laid out.
        LogError("laying out " + element->node->name, std::current_exception());
      }
    }
  }
}

void Layout::Forget(Rectangle& element) {
  element.isMeasured[0] = element.isMeasured[1] = element.isArranged = false;
  for (int i = 0; i < element.node->ChildCount(); ++i)
    if (Rectangle* child = element.node->Child(i)->Get<Rectangle>()) Forget(*child);
}

void Layout::Rebuild(Rectangle& top) {
  Forget(top);
  Remeasure(top);
  // Works off everything that waits, not just this element.
  Run();
}

static const AtPhase layouts(Phase::Layout, &Layout::Run);

}  // namespace Engine
