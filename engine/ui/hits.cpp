#include "engine/ui/hits.h"

#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"

namespace Engine {

constexpr float thumb = 130;  // units, some 9 mm: a smaller control answers around itself, too

/// Where a line of sight meets the plane of an object, in its own units. None when it is too flat to be seen.
static std::optional<Vec2> PointOn(const Node& node, const Ray& ray) {
  Vec3 scale = node.Scale();
  if (scale.x == 0 || scale.y == 0 || scale.z == 0) return std::nullopt;
  Vec3 from = node.ToLocal(ray.origin), way = node.ToLocal(ray.origin + ray.direction) - from;
  if (std::abs(way.z) < 1e-6f) return std::nullopt;
  return Vec2(from - way * (from.z / way.z));
}

/// Not cut off by a mask, and not in a group that fingers reach through.
static bool IsOpenAt(const Node& node, const Ray& ray) {
  for (const Node* outer = node.Parent(); outer; outer = outer->Parent()) {
    if (Mask* mask = outer->Get<Mask>(); mask && mask->IsEnabled()) {
      std::optional<Vec2> point = PointOn(*outer, ray);
      if (!point || !mask->Opening().Contains(*point)) return false;
    }
    if (AlphaGroup* group = outer->Get<AlphaGroup>(); group && group->IsEnabled() && !group->stopsTouches) return false;
    if (Canvas* canvas = outer->Get<Canvas>(); canvas && canvas->Order()) return true;
  }
  return true;
}

/// How far the element lies from there, in its own units: 0 on it. None when that is beyond `reach`, or it can't be
/// met.
static std::optional<float> DistanceTo(const Graphic& element, const Ray& ray, Vec2 reach = Vec2(0)) {
  if (!element.IsActive() || !(element.StopsTouches() || element.Get<Pressable>())) return {};
  std::optional<Vec2> point = PointOn(*element.node, ray);
  if (!point) return {};
  const Vec2 beyond = glm::max(element.Box().min - *point, *point - element.Box().Max());
  if (beyond.x > reach.x || beyond.y > reach.y || !IsOpenAt(*element.node, ray)) return {};
  return glm::length(glm::max(beyond, Vec2(0)));
}

/// From the front to the back until `visit` answers true.
static void WalkShown(Vec2 pixel, auto&& visit) {
  const std::vector<Canvas*>& canvases = Canvases::All();
  for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
    std::optional<Ray> ray = Canvases::RayThrough(**canvas, pixel);
    if (!ray) continue;
    const std::vector<Graphic*>& shown = Canvases::ShownOn(**canvas);
    for (auto element = shown.rbegin(); element != shown.rend(); ++element)
      if (visit(**canvas, **element, *ray)) return;
  }
}

/// The same of what a finger meets there, up to `last` if there is one.
static void WalkHits(Vec2 pixel, const Graphic* last, auto&& visit) {
  WalkShown(pixel, [&](Canvas&, Graphic& element, const Ray& ray) {
    return &element == last || (DistanceTo(element, ray) && visit(element));
  });
}

std::vector<Graphic*> HitsAt(Vec2 pixel) {
  std::vector<Graphic*> hits;
  WalkHits(pixel, nullptr, [&](Graphic& element) {
    hits.push_back(&element);
    return false;
  });
  return hits;
}

/// What a control lacks to the size of a thumb, on each side. Those in the world are met exactly.
static Vec2 ReachOf(const Canvas& canvas, const Graphic& element) {
  if (!element.Get<Pressable>() || canvas.SeenBy()) return Vec2(0);
  return glm::max((Vec2(thumb) - element.Box().size) / 2.0f, Vec2(0));
}

static const Node* ControlAround(const Node* node) {
  while (node && !node->Get<Pressable>()) node = node->Parent();
  return node;
}

/// A small control has to be seen there, and on the other one if there is any.
static bool TakesFrom(const Graphic& near, const Node* other) {
  const std::vector<Graphic*> hits = HitsAt(Vec2(near.Area().WorldPoint(Vec2(0.5f))));
  auto isPartOf = [&](const Node* control) {
    return [control](const Graphic* hit) { return ControlAround(hit->node) == control; };
  };
  return !hits.empty() && isPartOf(near.node)(hits[0]) && (!other || std::ranges::any_of(hits, isPartOf(other)));
}

/// The nearest small control takes what lies around it, but nothing of another one that is beside it.
Graphic* FrontAt(Vec2 pixel) {
  Graphic *front = nullptr, *near = nullptr;
  float least = std::numeric_limits<float>::max();
  WalkShown(pixel, [&](Canvas& canvas, Graphic& element, const Ray& ray) {
    const std::optional<float> distance = DistanceTo(element, ray, ReachOf(canvas, element));
    if (distance == 0) return front = &element, true;
    if (distance && *distance < least) near = &element, least = *distance;
    return false;
  });
  return near && TakesFrom(*near, front ? ControlAround(front->node) : nullptr) ? near : front;
}

std::optional<Vec2> PointUnder(const Node& node, Vec2 pixel) {
  Canvas* canvas = Canvas::Of(node);
  std::optional<Ray> ray = canvas ? Canvases::RayThrough(*canvas, pixel) : std::nullopt;
  return ray ? PointOn(node, *ray) : std::nullopt;
}

// ---- what sessions of play and tests see

/// The smallest upright rectangle on the screen around a box on an object.
static Rect PixelsOf(const Canvas& canvas, const Node& node, const Rect& box) {
  Vec2 least(1e9f), most(-1e9f);
  for (Vec2 corner : {box.min, box.Max(), Vec2(box.min.x, box.Max().y), Vec2(box.Max().x, box.min.y)})
    if (std::optional<Vec2> pixel = Canvases::ToPixel(canvas, node.ToWorld({corner, 0})))
      least = glm::min(least, *pixel), most = glm::max(most, *pixel);
  return {least, glm::max(most - least, Vec2(0))};
}

static Rect Common(const Rect& a, const Rect& b) {
  Vec2 least = glm::max(a.min, b.min), most = glm::min(a.Max(), b.Max());
  return {least, glm::max(most - least, Vec2(0))};
}

/// What is left of an element after the edges of the screen and the masks around it, up to a canvas with its own order.
static Rect VisiblePart(const Canvas& canvas, const Graphic& element, const Rect& box) {
  Rect part = Common(PixelsOf(canvas, *element.node, box), {Vec2(0), Vec2(Window::Size())});
  for (const Node* outer = element.node->Parent(); outer; outer = outer->Parent()) {
    if (Mask* mask = outer->Get<Mask>(); mask && mask->IsEnabled())
      part = Common(part, PixelsOf(canvas, *outer, mask->Opening()));
    if (Canvas* inner = outer->Get<Canvas>(); inner && inner->Order()) break;
  }
  return part;
}

constexpr float faintest = 0.05f;  // that a player notices

static bool IsVisible(const Graphic& element) {
  float alpha = element.GetPaint().top.a;
  for (const Node* outer = element.node; outer; outer = outer->Parent())
    if (AlphaGroup* group = outer->Get<AlphaGroup>(); group && group->IsEnabled()) alpha *= group->Alpha();
  return alpha >= faintest;
}

/// Something else that takes touches lies in front of an element there, other than its own parts.
static bool IsCovered(const Graphic& element, Vec2 pixel) {
  bool isCovered = false;
  WalkHits(pixel, &element, [&](const Graphic& front) {
    isCovered = !front.node->IsChildOf(*element.node);
    return true;
  });
  return isCovered;
}

static void TellSights(std::vector<Sight>& sights) {
  const std::vector<Canvas*>& canvases = Canvases::All();
  for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
    const std::vector<Graphic*>& shown = Canvases::ShownOn(**canvas);
    for (auto one = shown.rbegin(); one != shown.rend(); ++one) {
      Graphic& element = **one;
      auto* label = dynamic_cast<Label*>(&element);
      std::string text = label ? PlainText(label->Text()) : "";
      if (!IsSought(element.node, text)) continue;
      const Rect part = VisiblePart(**canvas, element, label ? label->TextBox() : element.Box());
      if (part.size.x > 0 && part.size.y > 0 && IsVisible(element))
        sights.push_back({element.node, std::move(text), part.Center(), !IsCovered(element, part.Center())});
    }
  }
}

static const SightSource elements(0, &TellSights);

}  // namespace Engine
