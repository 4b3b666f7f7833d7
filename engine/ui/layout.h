/// Elements that find their own place and size: rows, columns and grids hold their children.
///
/// An element has the size that content gives it. In a direction where that is 0, it is as large as the text or the
/// group that it shows; only across a row or column it takes all the room there is. FitSize makes it hug what it shows
/// anyway.
///
/// What changed is laid out anew before the frame is drawn, and nothing else. `Layout::Rebuild` does it in the call.
#pragma once
#include "engine/text/text.h"
#include "engine/ui/rectangle.h"

namespace Engine {

/// Something to show that knows how much room it takes.
class Measured {
public:
  virtual ~Measured() = default;
  /// The height is asked for when the width is known.
  virtual float WantedSize(Axis axis) = 0;
  /// It gives way in a row that is too short.
  virtual bool CanShrink() const { return false; }
};

/// Gives its children their places, except those that are inactive, destroyed or floating, or have nothing to show.
class Group : public Component, public Measured {
public:
  virtual void Arrange(Axis axis) = 0;

  void OnEnable() override;

protected:
  friend class Layout;
  const std::vector<Rectangle*>& FindHeld();
  void Changed();
  Rectangle& Own() const { return AreaOf(*node); }
  /// Where the room for the children begins and ends, in its own units.
  Vec2 Least() const { return Own().Box().min + padding.Least(); }
  Vec2 Room() const { return Own().Size() - padding.Sum(); }
  float Aligned(Axis axis) const;

  std::vector<Rectangle*> held;
  Edges padding;
  AlignX alignX = AlignX::Center;
  AlignY alignY = AlignY::Middle;
  FIELDS(Group, padding, alignX, alignY)
};

/// Children in one line, the first at the left or at the top.
class LineGroup : public Group {
public:
  void SetSpacing(float spacing);

  float WantedSize(Axis axis) override;
  void Arrange(Axis axis) override;

protected:
  explicit LineGroup(Axis direction) : direction(direction) {}

private:
  void ArrangeAlong();
  void ArrangeAcross();

  Axis direction;
  float spacing = 0;
  bool fill = false;  // the children share all the room, whatever their own sizes
  FIELDS(LineGroup, spacing, fill)
};

class Row : public LineGroup {
public:
  Row() : LineGroup(Axis::Horizontal) {}
  FIELDS(Row)
};

class Column : public LineGroup {
public:
  Column() : LineGroup(Axis::Vertical) {}
  FIELDS(Column)
};

/// Cells of one size, filled line by line from the top left.
class Grid : public Group {
public:
  int ColumnCount();
  /// Of the cells that there is room for now.
  Vec2 CellSize();

  float WantedSize(Axis axis) override;
  void Arrange(Axis axis) override;

private:
  Vec2 cell{100};  // a width of 0 shares the room among the columns, a height of 0 is the same as the width
  Vec2 spacing{0};
  int columns = 0;  // 0: as many as fit
  FIELDS(Grid, cell, spacing, columns)
};

/// Keeps its own rectangle as large as what it shows, whatever its size in content.
class FitSize : public Component {
public:
  bool width = true, height = true;
  /// Measures along one direction, at once.
  void Apply(Axis axis);

  void OnEnable() override;
  FIELDS(FitSize, width, height)
};

class Layout {
public:
  /// Everything in `top` and whatever depends on it, in this call.
  static void Rebuild(Rectangle& top);
  /// All that waits for its layout.
  static void Run();

  /// What it shows wants another size now: those who depend on that follow before the frame is drawn.
  static void Remeasure(Rectangle& element);
  static void Resized(Rectangle& element);

  /// Content, or code, gives it a size; else it is as large as what it shows.
  static bool HasOwnSize(const Rectangle& element, Axis axis);

  // For groups.
  static float Wanted(Rectangle& child, Axis axis);
  /// It wants a size across the line of its group, instead of all the room.
  static bool HasBreadth(const Rectangle& child, Axis axis);
  /// `least` is its left or lower edge in the units of the group.
  static void Give(Rectangle& child, Axis axis, float least, float size);

private:
  friend class Group;
  friend class FitSize;
  static Group* GroupOf(const Rectangle& element);
  static Rectangle* HolderOf(const Rectangle& element);
  static bool Fits(const Rectangle& element, Axis axis);
  static float WantedContent(Rectangle& element, Axis axis);
  static void Forget(Rectangle& element);
  static void Wait(Rectangle& element);
  static void SetLength(Rectangle& element, Axis axis, float length);
  static void Arrange(Rectangle& element, Axis axis);
};

}  // namespace Engine
