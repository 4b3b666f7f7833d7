/*
 * Collects the graphics below each canvas into a draw list and draws the lists in order, on the
 * screen or into the view of a camera. Changes only mark a canvas as old: Redraw finds the one
 * that draws a node, and All refills the old ones just before drawing. An inner canvas without an
 * order of its own is drawn by the one around it, and surface and camera come from the outermost.
 * Phases of the loop fit canvases to the window, keep them before their cameras and find out what
 * is covered; Uncovered relies on the sorting that OnEnable asks for.
 */
#include "engine/ui/canvas.h"

#include "engine/base/log.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/scenes/move_watch.h"

namespace Engine {

static MoveWatch moves;

// ---- who draws what

Canvas* Canvas::Of(const Node& node) {
  for (const Node* outer = &node; outer; outer = outer->Parent()) {
    Canvas* canvas = outer->Get<Canvas>();
    // An inner canvas without an order has an empty list, so the search goes on to the one that
    // really draws the node.
    if (canvas && (canvas->order || !canvas->IsInside())) return canvas;
  }
  return nullptr;
}

bool Canvas::IsInside() const { return node->Parent() && node->Parent()->GetInParents<Canvas>(); }

const Canvas& Canvas::Root() const {
  const Canvas* outer = node->Parent() ? node->Parent()->GetInParents<Canvas>() : nullptr;
  return outer ? outer->Root() : *this;
}

const Camera* Canvas::SeenBy() const {
  const Canvas& root = Root();
  if (root.surface == Surface::Screen) return nullptr;
  const Camera* one = root.camera ? root.camera.Get() : MainCamera();
  return one && one->IsActive() ? one : nullptr;
}

void Canvas::Redraw(const Node& node) {
  if (Canvas* canvas = Of(node)) canvas->isOld = true;
}

void Canvas::Follow(Node& node) { moves.Watch(node); }

void Canvas::SetOrder(std::optional<int> next) {
  if (order == next) return;
  order = next;
  // Gaining or losing an order moves the elements between this list and the outer one. OnEnable
  // marks both as old and has the canvases sorted again.
  if (IsActive()) OnEnable();
}

void Canvas::SetSurface(Surface next) {
  surface = next;
  FitScreen();
  if (IsActive()) OnEnable();
}

void Canvas::SetReference(Vec2 units) {
  reference = units;
  FitScreen();
}

void Canvas::SetMatch(std::optional<float> part) {
  match = part;
  FitScreen();
}

void Canvas::OnWake() {
  if (!IsInside()) FitScreen();
}

void Canvas::OnEnable() {
  // The setters call this too while the canvas is already listed, so it must not be added twice.
  if (std::find(Canvases::all.begin(), Canvases::all.end(), this) == Canvases::all.end()) Canvases::all.push_back(this);
  Canvases::isSorted = false;
  isOld = true;
  if (node->Parent()) Redraw(*node->Parent());
}

void Canvas::OnDisable() {
  std::erase(Canvases::all, this);
  if (node->Parent()) Redraw(*node->Parent());
}

/// The objects from the root down to this one.
static std::vector<const Node*> PathTo(const Node& node) {
  std::vector<const Node*> path;
  for (const Node* one = &node; one; one = one->Parent()) path.insert(path.begin(), one);
  return path;
}

// The order of the tree: a parent comes before what is below it, otherwise the child index decides
// where the two paths part. For root/A/x and root/B, A is compared with B.
static bool ComesBefore(const Node& a, const Node& b) {
  std::vector<const Node*> pathA = PathTo(a), pathB = PathTo(b);
  size_t same = 0;
  while (same < pathA.size() && same < pathB.size() && pathA[same] == pathB[same]) ++same;
  if (same == pathA.size() || same == pathB.size()) return pathA.size() < pathB.size();
  return pathA[same]->ChildIndex() < pathB[same]->ChildIndex();
}

void Canvases::Sort() {
  if (std::exchange(isSorted, true)) return;
  std::stable_sort(all.begin(), all.end(), [](const Canvas* a, const Canvas* b) {
    Surface surfaceA = a->Root().surface, surfaceB = b->Root().surface;
    if (surfaceA != surfaceB) return surfaceA > surfaceB;
    int orderA = a->order.value_or(0), orderB = b->order.value_or(0);
    return orderA != orderB ? orderA < orderB : ComesBefore(*a->node, *b->node);
  });
}

// ---- the screen

static Vec2 fittedTo{0};
static Window::Edges fittedEdges;

void Canvas::FitScreen() {
  if (surface == Surface::World) return;
  // A window without a size would give a scale of 0, by which the area's size is divided below, so
  // the reference stands in for it.
  const Vec2 screen = Window::Size().x > 0 ? Vec2(Window::Size()) : reference, fit = screen / reference;
  // For a screen of 2000 by 1000 and a reference of 1000 by 1000, the fits are 2 and 1. Without a
  // match the smaller wins, so the whole reference has room; a match of 0.5 gives about 1.41, the
  // middle by ratio.
  pixelsPerUnit = match ? std::exp2(glm::mix(std::log2(fit.x), std::log2(fit.y), *match)) : std::min(fit.x, fit.y);
  if (Rectangle* area = Get<Rectangle>()) area->SetSize(screen / pixelsPerUnit);
  if (surface == Surface::Camera) return FollowCamera();
  node->SetLocalScale(pixelsPerUnit);
  // One unit of the world is one pixel here, with the canvas centred on the screen; RayThrough and
  // ToPixel count on this.
  node->SetPlace({screen / 2.0f, 0}, Quat(1, 0, 0, 0));
}

/// Fills its picture, wherever it looks.
void Canvas::FollowCamera() {
  const Camera* one = SeenBy();
  if (surface != Surface::Camera || !one) return;
  View view = one->GetView();
  const float depth = distance + view.standsBack;
  float height = 2 * (view.isFlat ? view.halfHeight : std::tan(view.angle * toRadians / 2) * depth);
  // The height of the view at this depth, shared among its pixels, is the size of one pixel. A
  // height of 10 over 1000 pixels, at 2 pixels per unit, gives a scale of 0.02.
  float scale = height / view.pixels.y * pixelsPerUnit;
  Vec3 place = view.eye + view.turn * forward * depth;
  // Written only when it differs, so a camera at rest doesn't move the canvas.
  if (node->Scale().x != scale) node->SetLocalScale(scale);
  if (node->Position() != place || node->Rotation() != view.turn) node->SetPlace(place, view.turn);
}

void SafeArea::Fit() {
  Canvas* canvas = node->GetInParents<Canvas>();
  Window::Edges edges = Window::SafeEdges();
  float unit = canvas ? canvas->PixelsPerUnit() : 1;
  // The edges are in pixels, the margins in units: 90 pixels at 1.5 pixels per unit make 60.
  AreaOf(*node).SetMargin({edges.left / unit, edges.top / unit, edges.right / unit, edges.bottom / unit});
}

void Canvases::FitScreens() {
  Vec2 screen = Window::Size();
  if (screen == fittedTo && Window::SafeEdges() == fittedEdges) return;
  fittedTo = screen, fittedEdges = Window::SafeEdges();
  // Canvases go first, since the safe areas divide by the scale that is set here.
  for (Canvas* canvas : FindAll<Canvas>(true))
    if (!canvas->IsInside()) canvas->FitScreen();
  for (SafeArea* area : FindAll<SafeArea>(true)) area->Fit();
}

void Canvases::FollowCameras() {
  for (Canvas* canvas : all)
    if (canvas->surface == Surface::Camera && !canvas->IsInside()) canvas->FollowCamera();
}

static const AtPhase fitting(Phase::Cameras, &Canvases::FitScreens);
static const AtPhase followingCameras(Phase::Layout, &Canvases::FollowCameras);

// ---- drawing

static float AlphaAround(const Node& node) {
  float alpha = 1;
  for (const Node* outer = node.Parent(); outer; outer = outer->Parent())
    if (AlphaGroup* group = outer->Get<AlphaGroup>(); group && group->IsEnabled()) alpha *= group->Alpha();
  return alpha;
}

bool Canvas::HidesAllBehind() const {
  if (!coversAll || !IsAlive()) return false;
  const AlphaGroup* group = Get<AlphaGroup>();
  const bool isOpaque = !group || !group->IsEnabled() || group->Alpha() >= 1;
  return isOpaque && AlphaAround(*node) >= 1;
}

/// The first of those that can be seen.
std::vector<Canvas*>::iterator Canvases::Uncovered() {
  Sort();
  // Searches from the front, which is the end of the list. If the fourth of five canvases hides
  // all behind it, only the fourth and fifth are left.
  for (auto canvas = all.end(); canvas != all.begin();)
    if ((*--canvas)->HidesAllBehind()) return canvas;
  return all.begin();
}

bool Canvases::IsCovered(const Canvas& canvas) { return std::find(all.begin(), Uncovered(), &canvas) != Uncovered(); }

void Canvases::CoverCameras() { CoverScreen(Uncovered() != all.begin()); }
static const AtPhase covering(Phase::Layout, &Canvases::CoverCameras);

void Canvas::Fill() {
  // Cleared before drawing, so an element that asks for a redraw while it is drawn gets one the
  // next time.
  isOld = false;
  list.Clear();
  shown.clear();
  if (!order && IsInside()) return;  // the outer one shows it
  list.pixelsPerUnit = Root().surface == Surface::Screen ? 1 : 0;
  Show(*node, AlphaAround(*node));
}

/// A fault in one element leaves the others on the screen.
static void DrawAlone(Graphic& element, DrawList& list) {
  try {
    element.Draw(list);
  } catch (...) {
    LogError("drawing " + element.node->name, std::current_exception());
  }
}

void Canvas::Show(Node& one, float alpha) {
  Canvas* inner = &one == node ? nullptr : one.Get<Canvas>();
  // One with an order fills its own list, and a disabled one hides all that is below it.
  if (inner && (inner->order || !inner->IsEnabled())) return;
  if (AlphaGroup* group = one.Get<AlphaGroup>(); group && group->IsEnabled()) alpha *= group->Alpha();
  MaskNumber outerMask = list.mask;
  list.place = one.Matrix();
  list.alpha = alpha;
  for (Component* component : one.Components())
    if (Graphic* graphic = component->IsActive() ? CastTable<Graphic>::Cast(component) : nullptr) {
      // Listed even when fully transparent, though only what has some alpha is drawn.
      shown.push_back(graphic);
      if (alpha > 0) DrawAlone(*graphic, list);
    }
  // Added after the node's own graphics, so it cuts only the children, within the mask around it.
  // The outer mask is put back at the end for the siblings.
  if (Mask* mask = one.Get<Mask>(); mask && mask->IsEnabled())
    list.mask = list.AddMask(mask->Opening(), mask->radius, outerMask);
  for (int i = 0; i < one.ChildCount(); ++i) {
    Node& child = *one.Child(i);
    if (child.IsAlive() && child.ActiveSelf()) Show(child, alpha);
  }
  list.mask = outerMask;
}

const std::vector<Canvas*>& Canvases::All() {
  for (Node* node : moves.TakeMoved()) {
    node->Position();  // asked for, it tells of its next move too
    Canvas::Redraw(*node);
  }
  // Goes backwards because OnDisable takes the canvas out of this very list. When the hook itself
  // comes later, it finds nothing left to erase.
  for (size_t i = all.size(); i-- > 0;)
    if (!all[i]->IsAlive()) all[i]->OnDisable();  // its last hooks come later
  Sort();
  for (Canvas* canvas : all)
    if (canvas->isOld || canvas->list.IsOld()) canvas->Fill();
  return all;
}

std::optional<Ray> Canvases::RayThrough(const Canvas& canvas, Vec2 pixel) {
  if (canvas.Root().surface == Surface::Screen) return Ray{{pixel, -1}, forward};
  // A camera that draws into a texture has no pixels on the screen, so it gives no ray.
  const Camera* camera = canvas.SeenBy();
  return camera && !camera->texture ? std::optional(camera->ToRay(pixel)) : std::nullopt;
}

std::optional<Vec2> Canvases::ToPixel(const Canvas& canvas, Vec3 point) {
  if (canvas.Root().surface == Surface::Screen) return Vec2(point);
  const Camera* camera = canvas.SeenBy();
  Vec3 pixel = camera && !camera->texture ? camera->ToScreen(point) : Vec3(-1);
  return pixel.z > 0 ? std::optional(Vec2(pixel)) : std::nullopt;
}

/// A canvas in the world shows to every camera that sees its layer; the others have one camera, or none.
static bool Shows(const Canvas& canvas, Surface surface, const View* view) {
  // Without a view it is the turn of the screen itself, which takes only screen canvases; a
  // camera's view takes only the others.
  if (surface == Surface::Screen || !view) return surface == Surface::Screen && !view;
  return surface == Surface::World ? view->layers.Has(canvas.node->GetLayer()) : canvas.SeenBy() == DrawnCamera();
}

void Canvases::Draw(const View* view) {
  Vec2 pixels = view ? view->pixels : Vec2(Window::Size());
  // Takes pixels to the range from -1 to 1: on a screen 1920 wide, x = 960 becomes 0. Depth is
  // flattened to 0.
  Mat4 toClip = view ? view->ToClip() : glm::scale(glm::translate(Mat4(1), Vec3(-1, -1, 0)), Vec3(2.0f / pixels, 0));
  // Must come before Uncovered, as it drops dead canvases and refills old lists. A camera's view
  // starts from the first canvas, since covering counts only for the screen.
  All();
  for (auto canvas = view ? all.begin() : Uncovered(); canvas != all.end(); ++canvas)
    if (Shows(**canvas, (*canvas)->Root().surface, view)) (*canvas)->list.Draw(toClip, pixels);
}

static const AtCanvases drawing(&Canvases::Draw);

}  // namespace Engine
