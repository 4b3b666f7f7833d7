/*
 * Keeps a framebuffer with its colour and depth storage, and builds it anew when size, kind or
 * graphics context change. Prepare comes first, then Use before drawing, then MoveTo to hand the
 * picture on. With several samples the colour lies in a renderbuffer that can't be read as a
 * texture; with one it is a texture.
 */
#include "engine/graphics/target.h"

#include "engine/graphics/gl.h"

namespace Engine {

// Attaches to whatever framebuffer is bound, as MakeBuffer does, so Make binds its own first.
static GLuint MakeTexture(Int2 size) {
  GLuint texture;
  glGenTextures(1, &texture);
  Gpu::BindTexture(Gpu::uploadSlot, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  // The default filter for shrinking wants mipmaps; without them the texture would be incomplete.
  for (GLenum parameter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D, parameter, GL_LINEAR);
  for (GLenum parameter : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, parameter, GL_CLAMP_TO_EDGE);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  return texture;
}

static GLuint MakeBuffer(GLenum place, GLenum format, Int2 size, int samples) {
  GLuint buffer;
  glGenRenderbuffers(1, &buffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  // 0 asks for plain storage, which has to match a colour texture without samples.
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, size.x, size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
  return buffer;
}

// After a change of context the old numbers mean nothing, so the target counts as not built.
bool Target::IsReady() const { return frame && context == Gpu::Context(); }

void Target::Prepare(Int2 newSize, Kind kind) {
  newSize = glm::max(newSize, Int2(1));
  if (IsReady() && size == newSize && wanted == kind) return;
  // Tries 4, 2, 1 until the device agrees. `wanted` keeps the 4, so the next call with the same
  // kind finds nothing to do.
  for (int samples = kind.samples;; samples /= 2) {
    Release();
    // Has to follow Release, which compares the old context and clears the size.
    size = newSize, wanted = kind, context = Gpu::Context();
    if (Make(samples) || samples <= 1) return;
  }
}

/// False when the device has something against it.
bool Target::Make(int samples) {
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  if (samples > 1)
    smoothColor = MakeBuffer(GL_COLOR_ATTACHMENT0, GL_RGBA8, size, samples);
  else
    texture = MakeTexture(size);
  if (wanted.hasDepth) depth = MakeBuffer(GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8, size, samples);
  return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
}

void Target::Release() {
  // In another context these numbers could belong to something else. Deleting 0 does nothing, so
  // missing buffers need no test.
  if (IsReady()) {
    glDeleteFramebuffers(1, &frame);
    for (GLuint* buffer : {&smoothColor, &depth}) glDeleteRenderbuffers(1, buffer);
    glDeleteTextures(1, &texture);
    Gpu::ForgetState();
  }
  frame = texture = smoothColor = depth = 0;
  size = Int2(0);
  flat = nullptr;
}

void Target::Use() const {
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glViewport(0, 0, size.x, size.y);
}

static void Forget(GLenum target, GLenum what) { glInvalidateFramebuffer(target, 1, &what); }

void Target::ForgetDepth() const {
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  Forget(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT);
}

void Target::MoveTo(const Target& other) {
  // `flat` has one sample, so the inner calls don't come back here: the first joins the samples at
  // equal size, the second stretches.
  if (smoothColor && size != other.size) {
    if (!flat) flat = std::make_unique<Target>();
    flat->Prepare(size, {.hasDepth = false});
    MoveTo(*flat);
    return flat->MoveTo(other);
  }
  if (depth) ForgetDepth();  // before it is copied: then it needn't be written to memory at all
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other.frame);
  glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, other.size.x, other.size.y, GL_COLOR_BUFFER_BIT,
                    size == other.size ? GL_NEAREST : GL_LINEAR);
  // The picture is gone from here afterwards and has to be drawn again before another move.
  Forget(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0);
}

}  // namespace Engine
