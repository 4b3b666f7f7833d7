/*
 * Renders models with a camera of their own into a texture that the image shows. The first OnLate
 * moves the studio out of the canvas and makes the texture; each one then switches the camera by
 * visibility and fits the texture to the size on the canvas. OnDisable rests the studio, and
 * OnDestroy removes it along with the texture, since it no longer hangs under this node.
 */
#include "game/core/widgets/model_view.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/graphics/quality.h"
#include "engine/scenes/node.h"
#include "engine/ui/canvas.h"

namespace Varnholt {

constexpr float firstStudio = 1000, studioSpacing = 100;  // metres: beyond what any other camera sees
constexpr float smoothEdgesScale = 1.5f;                  // of the picture, which has no other way to get them

static void SetLayerOfTree(Node& top, Layer layer) {
  top.SetLayer(layer);
  for (Node* child : top.Children()) SetLayerOfTree(*child, layer);
}

Node* ModelView::Put(Node& model, Node& place) {
  Node* copy = Copy(model, &place);
  Adopt(*copy);
  return copy;
}

void ModelView::Adopt(Node& model) {
  SetLayerOfTree(model, Layer("cam1"));
  for (Renderer* renderer : model.GetAllInChildren<Renderer>(true)) {
    renderer->SetReceivesShadow(false);
    outline->AddTarget(*renderer);
  }
}

/// Out of the list in which it lies.
static bool IsScrolledAway(const Rectangle& area) {
  const auto* list = area.node->GetInParents<Mask>();
  if (!list) return false;
  const Rect opening = list->Opening();
  const Vec3 low = list->node->ToLocal(area.WorldPoint({0, 0})), high = list->node->ToLocal(area.WorldPoint({1, 1}));
  return glm::any(glm::greaterThan(Vec2(low), opening.Max())) || glm::any(glm::lessThan(Vec2(high), opening.min));
}

void ModelView::OnLate() {
  if (!picture) MoveOut();
  studio->SetActive(true);
  camera->SetEnabled(!Canvases::IsCovered(*Canvas::Of(*node)) && !IsScrolledAway(Area()));
  FitPicture();
}

void ModelView::MoveOut() {
  const std::vector<ModelView*> views = FindAll<ModelView>(true);
  Vec3 place{firstStudio, 0, 0};
  // Only a view with a picture has claimed a place. With studios at 1000 and 1100 the next goes to
  // 1200; a place that was given up is taken again.
  auto isThere = [&](const ModelView* view) { return view->picture && view->studio->Position() == place; };
  while (std::ranges::any_of(views, isThere)) place.x += studioSpacing;
  studio->SetParent(nullptr, false);
  studio->SetPosition(place);
  Adopt(*studio);
  // Kept so that each fit starts from the content's angle and not from the last result.
  angle = camera->angle;
  camera->texture = picture = NewAsset<CameraTexture>();
  picture->Resize(Int2(1));
  SetTexture(picture);
}

/// By the canvas, so that a window that springs in doesn't ask for a new picture in every frame.
void ModelView::FitPicture() {
  const float scale = node->GetInParents<Canvas>()->node->Scale().x;
  const Vec2 seen = Area().Size() * scale;
  const bool isSmooth = alwaysSmooth || CurrentQuality().samples > 1;
  const Int2 wanted = glm::max(Int2(isSmooth ? seen * smoothEdgesScale : seen), Int2(1));
  if (wanted == picture->Size()) return;
  picture->Resize(wanted);
  // Keeps models the same size when the area is higher or lower than seenHeight: at 60 degrees and
  // twice the height, tan 30 doubles to 1.155, which makes about 98 degrees.
  if (seenHeight > 0)
    camera->angle = 2 * glm::degrees(std::atan(std::tan(glm::radians(angle) / 2) * Area().Height() / seenHeight));
  Redraw();
}

void ModelView::OnDisable() {
  ImageView::OnDisable();
  if (studio && picture) studio->SetActive(false);
}

void ModelView::OnDestroy() {
  Destroy(studio);
  if (picture) Destroy(picture.Get());
}

}  // namespace Varnholt
