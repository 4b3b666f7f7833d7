/*
 * Keeps a list of the enabled cameras and, in the drawing phase, turns them into an ordered list
 * of shots for DrawShots. GetView gathers what a camera sees and, for one that draws to the
 * screen, adjusts a narrow lens. CameraTexture wraps a Target that is prepared for the wanted size
 * whenever it is asked for.
 */
#include "engine/graphics/camera.h"

#include "engine/graphics/gl.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/target.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/scenes/node.h"

namespace Engine {

// Defined here because the header only declares Target, which the unique_ptr must be able to
// delete.
CameraTexture::CameraTexture() : target(std::make_unique<Target>()) {}
CameraTexture::~CameraTexture() = default;

void CameraTexture::Resize(Int2 wanted) {
  Int2 screen = Window::Size();
  size = {wanted.x > 0 ? wanted.x : screen.x, wanted.y > 0 ? wanted.y : screen.y};
}

const Target& CameraTexture::Prepare() const {
  target->Prepare(size.x > 0 ? size : Window::Size());
  return *target;
}

Image CameraTexture::Read() const {
  const Target& drawn = Prepare();
  Image image{drawn.Size(), {}};
  image.pixels.resize(image.RowSize() * size_t(image.size.y));
  drawn.Use();
  glReadPixels(0, 0, image.size.x, image.size.y, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  image.Flip();  // here the first row is the highest
  return image;
}

unsigned CameraTexture::Number() const { return Prepare().ColorTexture(); }

static std::vector<Camera*>& Cameras() {
  // Never destroyed, so the list is still there for cameras that go at the very end of the
  // program.
  static auto* cameras = new std::vector<Camera*>;
  return *cameras;
}

void Camera::OnEnable() { Cameras().push_back(this); }
void Camera::OnDisable() { std::erase(Cameras(), this); }

Camera* MainCamera() {
  for (Camera* camera : Cameras())
    if (camera->main) return camera;
  return nullptr;
}

/// A narrow lens that looks at the ground from afar sees it as the usual one does from nearby: as clear, and with as
/// fine steps of depth.
static void AllowForNarrowLens(View& view) {
  constexpr float usualAngle = 35, leastSlope = 0.1f;
  const float slope = -(view.turn * forward).y;
  if (view.isFlat || view.angle >= usualAngle || slope < leastSlope || view.eye.y <= 0) return;
  const float distance = view.eye.y / slope;
  // The usual lens sees the same stretch of ground from `share` of the distance: at 20 degrees
  // `share` is about 0.56, so of a distance of 20 about 8.8 count as standing back.
  const float share = std::tan(view.angle / 2 * toRadians) / std::tan(usualAngle / 2 * toRadians);
  view.standsBack = distance * (1 - share);
  // Near moves out by 1 / share², from 0.3 to about 0.96 in that case, capped at `standsBack` but
  // never drawn in.
  view.near = std::max(view.near, std::min(view.near / (share * share), view.standsBack));
  view.far += view.standsBack;
}

View Camera::GetView() const {
  View view;
  view.eye = node->Position(), view.turn = node->Rotation();
  view.isFlat = isFlat, view.angle = angle, view.halfHeight = halfHeight, view.near = near, view.far = far;
  view.pixels = texture ? texture->Size() : Window::Size();
  view.layers = layers;
  if (!texture) AllowForNarrowLens(view);
  view.Update();
  return view;
}

static bool isScreenCovered = false;
void CoverScreen(bool isCovered) { isScreenCovered = isCovered; }

/// Those that draw into textures come first, as the others may show these.
static void DrawCameras() {
  static std::vector<CameraShot> shots;
  shots.clear();
  // False sorts before true, so a texture at depth 5 comes before the screen at depth 0.
  auto rank = [](const Camera* camera) { return std::pair(!camera->texture, camera->depth); };
  for (Camera* camera : Cameras()) {
    if (isScreenCovered && !camera->texture) continue;
    // Goes before the first shot of higher rank, so equal ranks keep the order in which the
    // cameras were enabled.
    auto above = std::find_if(shots.begin(), shots.end(), [&](auto& shot) { return rank(camera) < rank(shot.camera); });
    shots.insert(above, {camera->GetView(), camera});
  }
  DrawShots(shots);
}
static const AtPhase drawing(Phase::Draw, DrawCameras);

}  // namespace Engine
