#include "engine/ui/rectangle.h"

#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace Engine {

// ---- as people write it

static std::vector<std::string_view> Words(std::string_view text) {
  std::vector<std::string_view> words;
  for (size_t at = text.find_first_not_of(' '); at < text.size(); at = text.find_first_not_of(' ', at)) {
    size_t end = std::min(text.find(' ', at), text.size());
    words.push_back(text.substr(at, end - at));
    at = end;
  }
  return words;
}

static bool Numbers(const std::vector<std::string_view>& words, std::array<float, 4>& numbers) {
  if (words.size() > numbers.size()) return false;
  for (size_t i = 0; i < words.size(); ++i) {
    std::string word(words[i]);
    char* end = nullptr;
    numbers[i] = std::strtof(word.c_str(), &end);
    if (*end || word.empty()) return false;
  }
  return true;
}

static std::string Shortest(float number) {
  char text[32];
  std::snprintf(text, sizeof text, "%g", double(number));
  return text;
}

struct AnchorWord {
  std::string_view name;
  int axis;
  float at;
};
constexpr AnchorWord anchorWords[] = {{"left", 0, 0}, {"right", 0, 1}, {"bottom", 1, 0}, {"top", 1, 1}};

std::string TextForm<Anchors>::ToText(const Anchors& anchors) {
  const Vec2 &min = anchors.min, &max = anchors.max;
  return Shortest(min.x) + " " + Shortest(min.y) + " " + Shortest(max.x) + " " + Shortest(max.y);
}

bool TextForm<Anchors>::FromText(Anchors& anchors, std::string_view text) {
  std::vector<std::string_view> words = Words(text);
  std::array<float, 4> numbers;
  if (words.size() == 4 && Numbers(words, numbers)) {
    anchors = {{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
    return true;
  }
  Anchors read;
  if (!words.empty() && words[0] == "fill") {
    read = {Vec2(0), Vec2(1)};
    words.erase(words.begin());
  }
  for (std::string_view word : words) {
    if (word == "center") continue;
    auto known = std::find_if(std::begin(anchorWords), std::end(anchorWords), [&](auto& w) { return w.name == word; });
    if (known == std::end(anchorWords)) return false;
    read.min[known->axis] = read.max[known->axis] = known->at;
  }
  anchors = read;
  return true;
}

std::string TextForm<Edges>::ToText(const Edges& edges) {
  return Shortest(edges.left) + " " + Shortest(edges.top) + " " + Shortest(edges.right) + " " + Shortest(edges.bottom);
}

bool TextForm<Edges>::FromText(Edges& edges, std::string_view text) {
  std::vector<std::string_view> words = Words(text);
  std::array<float, 4> n;
  if (!Numbers(words, n)) return false;
  if (words.size() == 1)
    edges = {n[0], n[0], n[0], n[0]};
  else if (words.size() == 2)
    edges = {n[0], n[1], n[0], n[1]};
  else if (words.size() == 4)
    edges = {n[0], n[1], n[2], n[3]};
  else
    return false;
  return true;
}

// ---- place

Rectangle& AreaOf(const Node& node) {
  if (Rectangle* area = node.Get<Rectangle>()) return *area;
  throw std::logic_error(node.name + " is no element of the interface: it needs a Rectangle");
}

Rectangle* Rectangle::Parent() const { return node->Parent() ? node->Parent()->Get<Rectangle>() : nullptr; }

/// Placed under the parent that it has now.
const Rectangle& Rectangle::Settled() const {
  if (!isPlaced || placedIn != node->Parent()) const_cast<Rectangle*>(this)->Place();
  return *this;
}

Vec2 Rectangle::FindAnchorPoint() const {
  Vec2 part = Pivot(), held = glm::mix(anchors.min, anchors.max, part);
  Vec2 point = glm::mix(margin.Least(), -margin.Most(), part);
  if (const Rectangle* parent = Parent()) point += parent->Size() * (held - parent->Pivot());
  return point;
}

Vec2 Rectangle::Span() const {
  const Rectangle* parent = Parent();
  if (!parent) return Vec2(0);
  Vec2 span = parent->Size() * (anchors.max - anchors.min);
  for (int axis = 0; axis < 2; ++axis)
    if (IsStretched(axis)) span[axis] -= margin.Sum()[axis];
  return span;
}

/// Whoever moves the object itself changes its position.
void Rectangle::TakeOverMove(Vec2 heldAt) {
  Vec2 here = node->LocalPosition();
  if (here != put) position = here - heldAt;
}

void Rectangle::PutObject(Vec2 place) {
  put = place;
  Vec3 here = node->LocalPosition();
  if (Vec2(here) != place) node->SetLocalPosition({place, here.z});
}

void Rectangle::Place() {
  Vec2 point = FindAnchorPoint();
  TakeOverMove(placedIn == node->Parent() ? anchorPoint : point);
  placedIn = node->Parent();
  anchorPoint = point;
  PutObject(point + position);
  Vec2 next = size + Span();
  for (int axis = 0; axis < 2; ++axis)
    if (given[axis] >= 0) next[axis] = given[axis];
  if (std::exchange(isPlaced, true)) return Resize(next);
  now = glm::max(next, Vec2(0));
  PlaceChildren();
}

void Rectangle::PlaceChildren() {
  for (int i = 0; i < node->ChildCount(); ++i)
    if (Rectangle* child = node->Child(i)->Get<Rectangle>()) child->Place();
}

void Rectangle::Resize(Vec2 next) {
  next = glm::max(next, Vec2(0));
  if (next == now) return;
  if (next.x != now.x) isMeasured[int(Axis::Vertical)] = false;  // texts wrap at the width
  now = next;
  PlaceChildren();
  Layout::Resized(*this);
  Canvas::Redraw(*node);
}

void Rectangle::SetSize(Vec2 wanted) {
  Settled();
  size = wanted - Span();
  given = Vec2(-1);
  Resize(wanted);
  Layout::Remeasure(*this);
}

Vec2 Rectangle::AnchoredPosition() const {
  Settled();
  return Vec2(node->LocalPosition()) - anchorPoint;
}

void Rectangle::SetAnchoredPosition(Vec2 next) {
  Settled();
  position = next;
  PutObject(anchorPoint + next);
}

void Rectangle::SetAnchors(const Anchors& next) {
  position = AnchoredPosition();
  put = node->LocalPosition();
  const Vec2 before = Pivot();
  anchors = next;
  Place();
  if (Pivot() == before) return;
  PlaceChildren();
  Canvas::Redraw(*node);
}

void Rectangle::SetPivot(Vec2 next) {
  position = AnchoredPosition();
  put = node->LocalPosition();
  pivot = next;
  Place();
  PlaceChildren();
  Canvas::Redraw(*node);
}

void Rectangle::SetMargin(const Edges& next) {
  position = AnchoredPosition();
  put = node->LocalPosition();
  margin = next;
  Place();
}

void Rectangle::SetGrow(float share) {
  grow = share;
  Layout::Remeasure(*this);
}

void Rectangle::OnEnable() {
  Layout::Remeasure(*this);
  Canvas::Redraw(*node);
}

void Rectangle::OnEdited() {
  Place();
  Layout::Remeasure(*this);
}

void Rectangle::OnDisable() { Canvas::Redraw(*node); }

void Rectangle::OnChildrenChange() {
  for (int i = 0; i < node->ChildCount(); ++i)
    if (Rectangle* child = node->Child(i)->Get<Rectangle>()) child->Settled();
  Layout::Remeasure(*this);
  Canvas::Redraw(*node);
}

}  // namespace Engine
