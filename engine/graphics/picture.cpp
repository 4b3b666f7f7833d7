/*
 * Draws a whole frame. Draw aims the sun's view, lets all participants fill the painters, draws
 * the shadow map once and then each shot from what was gathered, and last the canvases over the
 * finished picture. A thing carries one bit for each shot that sees it, and DrawShot picks by that
 * bit. `onlookers`, the shadows and the painters are shared by all shots, so each step counts on
 * those before it. DrawApart does a shorter round for a single camera with a texture.
 */
#include "engine/graphics/picture.h"

#include "engine/base/log.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/frame_costs.h"
#include "engine/graphics/light.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/graphics/painters/mesh_painter.h"
#include "engine/graphics/painters/part_painter.h"
#include "engine/graphics/painters/quad_painter.h"
#include "engine/graphics/painters/sun_shadows.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/target.h"
#include "engine/graphics/window.h"
#include "engine/time/clock.h"

namespace Engine {

// ---- who takes part

struct Participants {
  std::vector<void (*)(Parts&)> parts;
  std::vector<void (*)(Quads&)> quads;
  std::vector<std::pair<int, void (*)(const View*)>> canvases;  // with their order
};
// Made on first use, as static objects of other files may sign up before anything here has
// started.
static Participants& Everybody() {
  static Participants participants;
  return participants;
}
AtCollect::AtCollect(void (*fill)(Parts&)) { Everybody().parts.push_back(fill); }
AtCollect::AtCollect(void (*fill)(Quads&)) { Everybody().quads.push_back(fill); }
AtCanvases::AtCanvases(void (*draw)(const View*), int order) {
  auto& canvases = Everybody().canvases;
  // Keeps the list sorted from low to high. Equal orders stay in the order they signed up, since a
  // new one goes before the first that is greater.
  auto above = std::find_if(canvases.begin(), canvases.end(), [&](auto& other) { return other.first > order; });
  canvases.insert(above, {order, draw});
}

/// An exception in one ends only that one.
template <class Argument>
static void Call(void (*work)(Argument), std::type_identity_t<Argument> argument) {
  try {
    work(argument);
  } catch (...) {
    LogError("while drawing", std::current_exception());
  }
}

// `view` is null for what is drawn on the finished picture instead of in a shot.
static void DrawCanvases(const View* view) {
  for (auto& [order, draw] : Everybody().canvases) {
    Call(draw, view);
    Gpu::ForgetState();  // they may have told the graphics library anything
  }
}

// ---- quality

static Quality quality;
// True at the start, so that the first frame sets the defines even if nobody calls SetQuality.
static bool qualityIsNew = true;
static float mostResolution = 1;
const Quality& CurrentQuality() { return quality; }
void SetQuality(const Quality& wanted) { quality = wanted, qualityIsNew = true; }
void LimitResolution(float most) { mostResolution = most; }

static void DefineQuality() {
  // Does nothing until the quality is set anew, and clears the mark at once.
  if (!std::exchange(qualityIsNew, false)) return;
  // A size of 0 gives 0 taps, and the texel is then computed from 1 to avoid dividing by 0.
  int size = quality.shadowSize;
  Shader::SetDefines("#define SHADOW_TAPS " + std::to_string(size > 0 ? quality.shadowTaps : 0) +
                     "\n#define SHADOW_TEXEL " + std::to_string(1.0 / std::max(size, 1)) + "\n#define FINE_LIGHT " +
                     std::to_string(quality.fineLight) + "\n");
}

// ---- what every shader knows; the same as in shaders/view.glsl

struct ViewBlock {
  // Goes to the graphics card byte for byte. Matrices and vectors of four need no padding between
  // them; a single float or Vec3 would shift all that follows.
  Mat4 toClip, toShadow;
  Vec4 eye, sun, sunColor, skyColor, groundColor, fogColor, fogRange, pixel, time, rightward, upward;
};
constexpr float outlineWidth = 1.3f;  // in pixels of a picture that is 540 wide
constexpr float fullSun = 0.82f;
constexpr float coolBelow = 0, warmAbove = 1.5f;  // feet are cool and dark, heads warm and bright

static Vec4 ToVector(Color color) { return {color.r, color.g, color.b, color.a}; }

/// How wide a line is that would take so many pixels of a picture 540 wide, from one side of the screen to its middle.
static Vec2 LineWidth(const View& view, float width) {
  // The 2 is there because the screen runs from -1 to 1. A width of 1.3 in 1080 by 1920 is 2.6
  // pixels: about 0.0048 across and 0.0027 up.
  return width * 2 * std::min(view.pixels.x, view.pixels.y) / 540 / view.pixels;
}

static ViewBlock Describe(const View& view, const View& fromSun) {
  Surroundings air = CurrentSurroundings();
  // The spare fourth numbers carry something too: with `eye` 0 for a flat view and 1 for one with
  // perspective, with `sun` its strength. The fog's length goes in as its inverse, 0.025 for 40,
  // and never divides by 0.
  return {view.ToClip(),
          fromSun.ToClip(),
          Vec4(view.eye, view.isFlat ? 0 : 1),
          Vec4(air.towardSun, air.sunlight * fullSun),
          ToVector(air.sun),
          ToVector(air.sky),
          ToVector(air.ground),
          ToVector(air.fog),
          {air.fogBegin + view.standsBack, 1 / std::max(air.fogLength, 0.001f), coolBelow, warmAbove},
          Vec4(1.0f / view.pixels, LineWidth(view, outlineWidth)),
          {float(Time::Game()), float(Time::Real()), 0, 0},
          Vec4(view.turn * right, 0),
          Vec4(view.turn * up, 0)};
}

// ---- one frame

class Picture {
public:
  void Draw(std::span<const CameraShot> shots);
  void DrawApart(const CameraShot& shot);

private:
  void ShareTriangles();
  void Gather(std::span<const CameraShot> shots, float crowded = 1);
  void Trace(std::span<const CameraShot> shots);
  void UseView(const View& view);
  void DrawShadows(const View& view);
  void Clear(const CameraShot& shot, bool isFirst);
  void DrawWorld(std::span<const CameraShot> shots);
  void DrawShot(const CameraShot& shot, SeenBy seenBy, Int2 size);
  void DrawSolid(SeenBy seenBy);
  void DrawSheets(SeenBy seenBy, Vec3 eye);
  void DrawChosen(const View& view, SeenBy seenBy);
  void PaintOver(const Camera& camera, Int2 size);
  Target& World();

  PartPainter parts;
  QuadPainter quads;
  SunShadows shadows;
  float crowding = 1;  // of the next frame
  std::vector<Sheet> sheets;
  std::vector<const OutlineRenderer*> outlines;
  Target world;
  Gpu::Stream viewStream;
};

/// By what this picture took. Between enough and too much nothing changes, or shapes would flicker to and fro.
void Picture::ShareTriangles() {
  constexpr float mostCrowding = 5, roomy = 0.9f, slowly = 0.99f;
  // A share of 1.2 raises the crowding by a fifth at once, 0.95 leaves it, and 0.8 lowers it by 1
  // in 100. From 5 back to 1 takes about 160 such frames.
  const float share = float(CostsOfFrame().triangles) / float(quality.triangles);
  const float change = share > 1 ? share : share < roomy ? slowly : 1;
  crowding = std::clamp(crowding * change, 1.0f, mostCrowding);
}

// The onlookers must be set before anybody fills, since Begin asks them who sees a thing. The
// sun's view must be aimed before that if shadows are on. Upload waits until all have filled.
void Picture::Gather(std::span<const CameraShot> shots, float crowded) {
  onlookers = {shots, shadows.AreOn() && !shots.empty() ? &shadows.FromSun() : nullptr, quality.coarseness, crowded};
  Trace(shots);
  parts.parts.Clear();
  quads.quads.Clear();
  for (auto fill : Everybody().parts) Call(fill, parts.parts);
  for (auto fill : Everybody().quads) Call(fill, quads.quads);
  parts.Upload();
  quads.Upload();
  MeshPainter::Get().Gather();
}

/// What the effect of a camera asks for.
void Picture::Trace(std::span<const CameraShot> shots) {
  onlookers.trace.Clear();
  // Finds the shot whose camera an effect wants to stay near. WhoSees then notes the rows of the
  // picture that its things cover, and DrawOver paints just those.
  for (const CameraShot& painted : shots)
    for (size_t i = 0; i < shots.size(); ++i)
      if (painted.camera && painted.camera->effect && painted.camera->effectNear == shots[i].camera)
        onlookers.traced = int(i);
}

// The block serves one view at a time, so this comes before any drawing for that view. It holds
// the sun's matrix as well, which shadows are both drawn and read with.
void Picture::UseView(const View& view) {
  ViewBlock block = Describe(view, shadows.FromSun());
  viewStream.Upload(GL_UNIFORM_BUFFER, &block, sizeof block);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, viewStream.Name());
}

// `view` only fills the block; what is drawn is whatever carries the sun's bit, even if no camera
// shows it.
void Picture::DrawShadows(const View& view) {
  UseView(view);
  shadows.Begin();
  MeshPainter::Get().DrawSolid(byShadows, Pass::Shadow);
  parts.DrawSolid(byShadows, Pass::Shadow);
  shadows.End();
}

void Picture::Clear(const CameraShot& shot, bool isFirst) {
  // The first shot on a target clears all of it, whatever its camera asks, or remains of the last
  // frame would show.
  Clearing clearing = shot.camera && !isFirst ? shot.camera->clearing : Clearing::Everything;
  if (clearing == Clearing::Nothing) return;
  Surroundings air = CurrentSurroundings();
  Color back = shot.camera ? shot.camera->background : air.fog.Faded(1 / air.fog.a);
  // Clearing depth has no effect while depth writing is off, and the shot before may have left it
  // off.
  Gpu::SetDepth(true, true);
  glClearColor(back.r, back.g, back.b, back.a);
  // Depth goes even where colours stay, so a later camera draws over the earlier ones. The stencil
  // must be 0 for DrawChosen.
  glClear(GLbitfield(clearing == Clearing::Everything ? GL_COLOR_BUFFER_BIT : 0) | GL_DEPTH_BUFFER_BIT |
          GL_STENCIL_BUFFER_BIT);
}

void Picture::DrawSolid(SeenBy seenBy) {
  MeshPainter& meshes = MeshPainter::Get();
  Gpu::SetBlend(Blend::Off);
  Gpu::SetDepth(true, true);
  meshes.DrawSolid(seenBy, Pass::Color);
  Gpu::SetFaces(Faces::Front);
  parts.DrawSolid(seenBy, Pass::Color);
  // Left out with a replaced material, when the picture shows something other than the usual look.
  if (quality.outlines && !Material::Replacement()) {
    Gpu::SetFaces(Faces::Back);
    meshes.DrawSolid(seenBy, Pass::Outline);
    parts.DrawSolid(seenBy, Pass::Outline);
  }
  meshes.DrawSolid(seenBy, Pass::Color, MeshPainter::Which::Late);
}

void Picture::DrawSheets(SeenBy seenBy, Vec3 eye) {
  // Blending depends on order, so the sheets of all painters go into one list and are sorted
  // together. An index means something only to the painter that added it.
  sheets.clear();
  MeshPainter::Get().AddSheets(seenBy, sheets);
  parts.AddSheets(seenBy, eye, sheets);
  quads.AddSheets(seenBy, sheets);
  std::sort(sheets.begin(), sheets.end());
  for (const Sheet& sheet : sheets) sheet.painter->DrawSheet(sheet.index);
}

/// First the chosen things are marked in the stencil, then everything of them that reaches beyond, grown a little.
void Picture::DrawChosen(const View& view, SeenBy seenBy) {
  outlines.clear();
  MeshPainter::Get().AddOutlines(seenBy, outlines);
  parts.AddOutlines(seenBy, outlines);
  if (outlines.empty()) return;
  // Without the depth test an outline shows even where something stands in front of the chosen
  // thing.
  Gpu::SetDepth(false, false);
  Gpu::SetBlend(Blend::Alpha);
  Gpu::SetFaces(Faces::Both);
  glEnable(GL_STENCIL_TEST);
  auto draw = [&](const OutlineRenderer* outline, const Gpu::Line& line) {
    Gpu::line = line;
    MeshPainter::Get().DrawChosen(seenBy, outline);
    parts.DrawChosen(seenBy, outline);
  };
  // Holds for both rounds: whatever gets drawn leaves a 1. In the second round too, so outlines
  // that overlap paint a pixel once and don't add up.
  glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
  glStencilFunc(GL_ALWAYS, 1, 0xff);
  // All are marked before any outline is drawn, so none runs across another chosen thing. No
  // colour and no width: only the stencil matters here.
  for (const OutlineRenderer* outline : outlines) draw(outline, {Vec4(0), Vec2(0)});
  glStencilFunc(GL_NOTEQUAL, 1, 0xff);
  for (const OutlineRenderer* outline : outlines)
    draw(outline, {ToVector(outline->color), LineWidth(view, outline->width)});
  glDisable(GL_STENCIL_TEST);
  // Later drawing reads the same line, so it must not keep the last outline.
  Gpu::line = {};
}

/// Over the whole picture, or row by row where it is wanted.
static void DrawOver(const Camera& camera, Int2 size) {
  if (camera.effectNear.IsNone()) return Gpu::DrawWithoutVertices(GL_TRIANGLES, 3);
  glEnable(GL_SCISSOR_TEST);
  for (int row = 0; row < PictureRows::count; ++row) {
    // From shares of the width to pixels; a row that nothing touched has its ends the wrong way
    // round or equal.
    const Vec2 stretch = onlookers.trace[row] * float(size.x);
    if (stretch.x >= stretch.y) continue;
    // Multiplied before dividing, so each row begins where the one before ended and no pixel row
    // is left out. With 16 rows and a height of 100 they run 0 to 6, then 6 to 12.
    const int low = size.y * row / PictureRows::count, high = size.y * (row + 1) / PictureRows::count;
    // One pixel more makes up for what cutting off the fractions takes away.
    glScissor(int(stretch.x), low, int(stretch.y - stretch.x) + 1, high - low);
    Gpu::DrawWithoutVertices(GL_TRIANGLES, 3);
  }
  glDisable(GL_SCISSOR_TEST);
}

void Picture::PaintOver(const Camera& camera, Int2 size) {
  Gpu::SetDepth(camera.keepsDepth, false);
  Gpu::SetBlend(camera.effect->GetShader().blend);
  Gpu::SetFaces(Faces::Both);
  camera.effect->Use(Geometry::Screen, Pass::Color);
  // With the depth test on, the effect gets only where something nearer than itself was drawn. All
  // other drawing needs the usual comparison, so it is put back right after.
  glDepthFunc(GL_GREATER);
  DrawOver(camera, size);
  glDepthFunc(GL_LEQUAL);
}

// Set only while a shot is drawn, and null too for a shot without a camera.
static const Camera* drawnCamera = nullptr;
const Camera* DrawnCamera() { return drawnCamera; }

void Picture::DrawShot(const CameraShot& shot, SeenBy seenBy, Int2 size) {
  const Camera* camera = drawnCamera = shot.camera;
  UseView(shot.view);
  Gpu::BindTexture(Gpu::shadowSlot, shadows.Texture());
  if (camera && !camera->replacement.empty()) {
    // A replaced material draws solid things only: no effect, sheets, outlines or canvases. It
    // must be taken back before the next shot, which would use it as well.
    Material::Replace(camera->replacement, camera->replacementTag);
    DrawSolid(seenBy);
    Material::Replace("", "");
  } else {
    DrawSolid(seenBy);
    // After the solid things, whose depth it can test, and below everything that others show
    // through.
    if (camera && camera->effect) PaintOver(*camera, size);
    DrawSheets(seenBy, shot.view.eye);
    DrawChosen(shot.view, seenBy);
    DrawCanvases(&shot.view);
  }
  drawnCamera = nullptr;
}

/// Where cameras draw that show on the screen: in its own size and with smooth edges where the quality asks for it,
/// else the picture itself. The other one holds no memory that it doesn't need.
Target& Picture::World() {
  Target& picture = Window::Picture();
  // The lower of the two resolutions counts, and at least one pixel remains. 1080 by 1920 at 0.75
  // becomes 810 by 1440.
  Int2 size = glm::max(Int2(Vec2(picture.Size()) * std::min(quality.resolution, mostResolution)), Int2(1));
  const bool isApart = quality.samples > 1 || size != picture.Size();
  // The picture needs depth only when the world is drawn straight into it.
  picture.Prepare(picture.Size(), {.hasDepth = !isApart});
  if (!isApart) return world.Release(), picture;
  world.Prepare(size, {quality.samples});
  return world;
}

// A shot without a camera goes to the screen too.
static bool IsOnScreen(const CameraShot& shot) { return !shot.camera || !shot.camera->texture; }

void Picture::DrawWorld(std::span<const CameraShot> shots) {
  Target& screen = World();
  bool screenIsEmpty = true;
  for (size_t i = 0; i < shots.size(); ++i) {
    bool isOnScreen = IsOnScreen(shots[i]);
    const Target& into = isOnScreen ? screen : shots[i].camera->texture->Prepare();
    into.Use();
    // A texture is cleared whole for its camera. On the screen only the first shot does so, and
    // those after it follow their own clearing.
    Clear(shots[i], !isOnScreen || screenIsEmpty);
    screenIsEmpty &= !isOnScreen;
    // The bit must match the index the shot had in Gather.
    DrawShot(shots[i], 1u << i, into.Size());
    if (!isOnScreen) into.ForgetDepth();
  }
  // With no shot for the screen it still gets the background instead of old contents.
  if (screenIsEmpty) screen.Use(), Clear({}, true);
  if (&screen == &Window::Picture())
    screen.ForgetDepth();
  else
    screen.MoveTo(Window::Picture());
}

void Picture::Draw(std::span<const CameraShot> shots) {
  if (!Window::BeginFrame()) return;
  StartCounting();
  DefineQuality();
  // Each shot needs a bit of its own in SeenBy, so the rest is dropped.
  shots = shots.first(std::min(shots.size(), mostShots));
  // The first shot on the screen decides what ground the shadows cover; all other shots read the
  // same map.
  auto main = std::find_if(shots.begin(), shots.end(), IsOnScreen);
  if (main != shots.end()) shadows.Aim(main->view, quality.shadowSize);
  Gather(shots, crowding);
  if (main != shots.end() && shadows.AreOn()) DrawShadows(main->view);
  DrawWorld(shots);
  // The world may have been drawn elsewhere and smaller. These canvases go to the picture itself
  // and so keep its full resolution.
  Window::Picture().Use();
  Gpu::ForgetState();
  DrawCanvases(nullptr);
  // After all drawing, when the count is complete; the result serves the next frame.
  ShareTriangles();
  Window::Present();
}

// Needs a camera with a texture. It aims and draws no shadows but reads those of the last frame,
// ignores crowding, and presents nothing. The gathered things are replaced, which Draw does anew
// anyway.
void Picture::DrawApart(const CameraShot& shot) {
  if (!Window::BeginFrame()) return;
  DefineQuality();
  Gather({&shot, 1});
  const Target& into = shot.camera->texture->Prepare();
  into.Use();
  Clear(shot, true);
  DrawShot(shot, 1, into.Size());
}

// Never deleted, so nothing of it is torn down at exit, when the graphics context may be gone.
static Picture& OnlyPicture() {
  static auto* picture = new Picture;
  return *picture;
}

void DrawShots(std::span<const CameraShot> shots) { OnlyPicture().Draw(shots); }

void DrawApart(const Camera& camera) { OnlyPicture().DrawApart({camera.GetView(), &camera}); }

void DrawPicture(std::span<const View> views) {
  std::vector<CameraShot> shots;
  for (const View& view : views) shots.push_back({view});
  DrawShots(shots);
}

void WarmUpDrawing() {
  if (!Window::BeginFrame()) return;
  // Before the shaders are warmed up, so that they are made with the defines in use.
  DefineQuality();
  Shader::WarmUp();
}

}  // namespace Engine
