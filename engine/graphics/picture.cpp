#include "engine/graphics/picture.h"

#include "engine/graphics/frame_costs.h"
#include "engine/graphics/part_painter.h"
#include "engine/graphics/quad_painter.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/sun_shadows.h"
#include "engine/graphics/surroundings.h"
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
static Participants& Everybody() {
  static Participants participants;
  return participants;
}
AtCollect::AtCollect(void (*fill)(Parts&)) { Everybody().parts.push_back(fill); }
AtCollect::AtCollect(void (*fill)(Quads&)) { Everybody().quads.push_back(fill); }
AtCanvases::AtCanvases(void (*draw)(const View*), int order) {
  auto& canvases = Everybody().canvases;
  auto above = std::find_if(canvases.begin(), canvases.end(), [&](auto& other) { return other.first > order; });
  canvases.insert(above, {order, draw});
}

Surroundings& CurrentSurroundings() {
  static Surroundings surroundings;
  return surroundings;
}

// ---- quality

static Quality quality;
const Quality& CurrentQuality() { return quality; }
void SetQuality(const Quality& wanted) { quality = wanted; }

static void DefineQuality() {
  int size = quality.shadowSize;
  Shader::SetDefines("#define SHADOW_TAPS " + std::to_string(size > 0 ? quality.shadowTaps : 0) +
                     "\n#define SHADOW_TEXEL " + std::to_string(1.0 / std::max(size, 1)) + "\n#define RIM " +
                     std::to_string(quality.rims) + "\n");
}

// ---- what every shader knows; the same as in shaders/view.glsl

struct ViewBlock {
  Mat4 toClip, toShadow;
  Vec4 eye, sun, sunColor, skyColor, groundColor, fogColor, fogRange, pixel, time, rightward, upward;
};
constexpr float outlineWidth = 1.3f;  // in pixels of a picture 540 wide
constexpr float narrowest = 540;

static Vec4 ToVector(Color color) { return {color.r, color.g, color.b, color.a}; }

static ViewBlock Describe(const View& view, const View& shadows) {
  const Surroundings& air = CurrentSurroundings();
  float outline = 2 * outlineWidth * std::min(view.pixels.x, view.pixels.y) / narrowest;
  return {view.ToClip(),
          shadows.ToClip(),
          Vec4(view.eye, view.isFlat ? 0 : 1),
          Vec4(air.towardSun, air.sunStrength),
          ToVector(air.sun),
          ToVector(air.sky),
          ToVector(air.ground),
          ToVector(air.fog),
          {air.fogBegin, 1 / std::max(air.fogLength, 0.001f), air.shadeBottom, air.shadeTop},
          {1 / view.pixels.x, 1 / view.pixels.y, outline / view.pixels.x, outline / view.pixels.y},
          {float(Time::Game()), float(Time::Real()), 0, 0},
          Vec4(view.turn * right, 0),
          Vec4(view.turn * up, 0)};
}

// ---- one frame

class Picture {
public:
  void Draw(std::span<const View> views);

private:
  void Gather(std::span<const View> views);
  void UseView(const View& view);
  void DrawShadows(const View& view);
  void DrawView(const View& view, SeenBy seenBy);
  void DrawViews(std::span<const View> views);

  PartPainter parts;
  QuadPainter quads;
  SunShadows shadows;
  Target world;
  Gpu::Stream viewStream;
};

void Picture::Gather(std::span<const View> views) {
  onlookers = {views, shadows.AreOn() ? &shadows.FromSun() : nullptr, quality.detail};
  parts.parts.Clear();
  quads.quads.Clear();
  for (auto fill : Everybody().parts) fill(parts.parts);
  for (auto fill : Everybody().quads) fill(quads.quads);
  parts.Upload();
  quads.Upload();
}

void Picture::UseView(const View& view) {
  ViewBlock block = Describe(view, shadows.FromSun());
  viewStream.Upload(GL_UNIFORM_BUFFER, &block, sizeof block);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, viewStream.Name());
}

void Picture::DrawShadows(const View& view) {
  UseView(view);
  shadows.Begin();
  parts.Draw(byShadows, Pass::Shadow, false);
  shadows.End();
}

void Picture::DrawView(const View& view, SeenBy seenBy) {
  UseView(view);
  Gpu::BindTexture(Gpu::shadowSlot, shadows.Texture());
  Gpu::SetDepth(true, true);
  Gpu::SetBlend(Blend::Off);
  Gpu::SetFaces(Faces::Front);
  parts.Draw(seenBy, Pass::Color, false);
  if (quality.outlines) {
    Gpu::SetFaces(Faces::Back);
    parts.Draw(seenBy, Pass::Outline, false);
  }
  quads.Draw(seenBy);
  for (auto& [order, draw] : Everybody().canvases) draw(&view);
}

/// In their own size and with smooth edges where the quality asks for it, else straight into the picture.
void Picture::DrawViews(std::span<const View> views) {
  Target& picture = Window::Picture();
  Int2 size = glm::max(Int2(Vec2(picture.Size()) * quality.resolution), Int2(1));
  bool direct = quality.samples <= 1 && size == picture.Size();
  if (!direct) world.Prepare(size, quality.samples);
  (direct ? picture : world).Use();
  Gpu::SetDepth(true, true);
  Color back = CurrentSurroundings().fog;
  glClearColor(back.r, back.g, back.b, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  for (size_t i = 0; i < views.size(); ++i) DrawView(views[i], 1u << i);
  if (!direct) world.CopyTo(picture);
}

void Picture::Draw(std::span<const View> views) {
  if (!Window::BeginFrame()) return;
  StartCounting();
  DefineQuality();
  if (!views.empty()) shadows.Aim(views[0], quality.shadowSize);
  Gather(views);
  if (shadows.AreOn() && !views.empty()) DrawShadows(views[0]);
  DrawViews(views);
  Window::Picture().Use();
  for (auto& [order, draw] : Everybody().canvases) draw(nullptr);
  Window::Present();
}

void DrawPicture(std::span<const View> views) {
  static Picture picture;
  picture.Draw(views);
}

}  // namespace Engine
