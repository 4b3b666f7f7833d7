/*
 * Fits a flat view from the sun around the ground that a camera shows and keeps a depth texture
 * for it. Aim comes first: it makes the texture through Prepare and turns the view. Drawing then
 * goes between Begin and End, after which the texture can be read. A size below 1 turns shadows
 * off.
 */
#include "engine/graphics/painters/sun_shadows.h"

#include "engine/graphics/light.h"

namespace Engine {

constexpr float usualReach = 90;  // from the camera
constexpr float tallest = 3;      // what stands on the ground near the border of the picture

static Bounds ShownGround(const View& view) {
  const float farthest = usualReach + view.standsBack;
  // Starts inside out, so that the first point sets both ends.
  Bounds ground{Vec3(1e9f), Vec3(-1e9f)};
  for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(0, 1), Vec2(1, 1)}) {
    Ray ray = view.ToRay(corner * view.pixels);
    for (float height : {0.0f, tallest}) {
      // Rays that rise or run almost level never meet the ground in reach and go to the farthest
      // point. From a height of 10 with a slope of -0.5 the ground is 20 away, height 3 only 14.
      float distance = ray.direction.y < -1e-3f ? (height - ray.origin.y) / ray.direction.y : farthest;
      Vec3 point = Flat(ray.At(std::clamp(distance, 0.0f, farthest)));
      ground.Include({point, point});
    }
  }
  return ground;
}

void SunShadows::Aim(const View& view, int newSize) {
  Prepare(newSize);
  if (size < 1) return;
  Vec3 towardSun = CurrentSurroundings().towardSun;
  Bounds ground = ShownGround(view);
  fromSun.isFlat = true;
  fromSun.turn = LookRotation(-towardSun);
  // Half the diagonal fits at any turn of the sun, and whole units keep the texel size from
  // changing with every small move. Ground of 30 by 40 gives 25, a `far` of 140 and an eye 70
  // toward the sun.
  fromSun.halfHeight = std::ceil(glm::length(ground.Size()) / 2);
  fromSun.near = 1, fromSun.far = 4 * fromSun.halfHeight + 40;
  fromSun.pixels = Vec2(float(size));
  fromSun.layers = view.layers;
  // In steps of whole texels, so that shadows don't crawl while the camera moves.
  float texel = 2 * fromSun.halfHeight / float(size);
  // Rounded along the sun's own axes, where texels lie; the depth needs no rounding.
  Vec3 center = glm::conjugate(fromSun.turn) * ground.Center();
  center = {std::round(center.x / texel) * texel, std::round(center.y / texel) * texel, center.z};
  fromSun.eye = fromSun.turn * center + towardSun * (fromSun.far / 2);
  fromSun.Update();
}

void SunShadows::Prepare(int newSize) {
  bool isLost = context != Gpu::Context();
  if (!isLost && size == newSize) return;
  // After a lost context the old names mean nothing and must not be deleted.
  if (!isLost) glDeleteTextures(1, &texture), glDeleteFramebuffers(1, &frame), Gpu::ForgetState();
  context = Gpu::Context(), size = newSize;
  texture = frame = 0;
  if (size < 1) return;
  texture = Gpu::MakeShadowTexture(size);
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
  // Only depth is attached, so no colour is to be written.
  GLenum none = GL_NONE;
  glDrawBuffers(1, &none);
}

void SunShadows::Begin() {
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glViewport(0, 0, size, size);
  Gpu::SetDepth(true, true);
  Gpu::SetBlend(Blend::Off);
  Gpu::SetFaces(Faces::Front);
  // Before the scissor is on, as that would keep the border from being cleared; depth writing must
  // be on already.
  glClear(GL_DEPTH_BUFFER_BIT);
  glEnable(GL_SCISSOR_TEST);  // the border stays in the sun, and with it all that lies beyond
  glScissor(1, 1, size - 2, size - 2);
  glEnable(GL_POLYGON_OFFSET_FILL);
  // Pushes depths away a little, so that surfaces don't shade themselves.
  glPolygonOffset(1.5f, 2);
}

// What is left on here would cut and shift all later drawing. The framebuffer stays bound, so the
// next one to draw binds its own.
void SunShadows::End() {
  glDisable(GL_POLYGON_OFFSET_FILL);
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace Engine
