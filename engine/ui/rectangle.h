/// Where an element of the interface is: a rectangle held by anchors in its parent's. Its object stands at the pivot.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

enum class Axis : uint8_t { Horizontal, Vertical };

/// Which part of the parent holds a rectangle, from (0, 0) at its bottom left to (1, 1). In content a place such as
/// "top left", "right" or "center", a stretch such as "fill" or "fill top", or four numbers.
struct Anchors {
  Vec2 min{0.5f}, max{0.5f};
  bool operator==(const Anchors&) const = default;
};
template <>
struct TextForm<Anchors> {
  static std::string ToText(const Anchors& anchors);
  static bool FromText(Anchors& anchors, std::string_view text);
};

/// Room along the edges. In content "20" for all, "20 10" for the sides and for top and bottom, or "20 10 20 10" for
/// left, top, right and bottom.
struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;
  bool operator==(const Edges&) const = default;
  Vec2 Least() const { return {left, bottom}; }
  Vec2 Most() const { return {right, top}; }
  Vec2 Sum() const { return {left + right, top + bottom}; }
};
template <>
struct TextForm<Edges> {
  static std::string ToText(const Edges& edges);
  static bool FromText(Edges& edges, std::string_view text);
};

class Rectangle : public Component {
public:
  Vec2 Size() const { return Settled().now; }
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  /// Whatever its anchors are. In a group it is the size that it wants from now on.
  void SetSize(Vec2 size);
  void SetWidth(float width) { SetSize({width, Height()}); }
  void SetHeight(float height) { SetSize({Width(), height}); }
  /// Around its object, in its own units.
  Rect Box() const { return {-Pivot() * Size(), Size()}; }
  /// (0, 0) is its bottom left corner, (1, 1) the top right one. In pixels on an overlay canvas.
  Vec3 WorldPoint(Vec2 part) const { return node->ToWorld({Box().min + Size() * part, 0}); }

  /// From where the anchors hold it to its pivot.
  Vec2 AnchoredPosition() const;
  void SetAnchoredPosition(Vec2 position);
  const Anchors& GetAnchors() const { return anchors; }
  void SetAnchors(const Anchors& anchors);
  /// Where in the rectangle its object stands, as parts of the size: the middle of the anchors unless told otherwise.
  Vec2 Pivot() const { return pivot ? *pivot : (anchors.min + anchors.max) * 0.5f; }
  void SetPivot(Vec2 pivot);
  void SetMargin(const Edges& margin);

  /// Its share of the room that is left, or missing, in a row or column.
  float Grow() const { return grow; }
  void SetGrow(float share);
  /// Groups leave it alone.
  bool IsFloating() const { return floating; }

  /// Of the element that it lies in; none at the top.
  Rectangle* Parent() const;

  void OnWake() override { Settled(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnChildrenChange() override;
  void OnEdited() override;

private:
  friend class Layout;
  static void Mark(FieldMarks& marks) { marks.Hide("put"); }

  const Rectangle& Settled() const;
  void Place();
  void PlaceChildren();
  Vec2 FindAnchorPoint() const;
  void TakeOverMove(Vec2 heldAt);
  void PutObject(Vec2 place);
  bool IsStretched(int axis) const { return anchors.min[axis] != anchors.max[axis]; }
  /// The part of its size that follows its parent's.
  Vec2 Span() const;
  void Resize(Vec2 next);

  Anchors anchors;
  std::optional<Vec2> pivot;
  Vec2 position{0};
  Vec2 size{0};  // beyond the part of the parent that the anchors span
  Edges margin;  // to what holds it
  float grow = 0;
  bool floating = false;

  Vec2 put{0};          // where it put its object last: when that is elsewhere, somebody has moved it since
  Vec2 anchorPoint{0};  // in force when it did
  Vec2 now{0};          // its size
  Vec2 given{-1};       // the size that a group or fitter gives it
  const Node* placedIn = nullptr;
  bool isPlaced = false;

  // What Layout knows of it.
  Vec2 content{0};  // the size that what it shows wants
  bool isMeasured[2] = {false, false};
  bool isArranged = false;  // with all that groups hold below it
  bool isWaiting = false;

  FIELDS(Rectangle, anchors, pivot, position, size, margin, grow, floating, put)
};

/// Throws when the object has none, and so is no element.
Rectangle& AreaOf(const Node& node);

}  // namespace Engine
