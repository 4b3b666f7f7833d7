#include "engine/graphics/target.h"

#include "engine/graphics/gl.h"

namespace Engine {

static GLuint MakeTexture(GLenum inner, GLenum format, GLenum type, Int2 size, GLenum filter) {
  GLuint texture;
  glGenTextures(1, &texture);
  Gpu::BindTexture(Gpu::uploadSlot, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GLint(inner), size.x, size.y, 0, format, type, nullptr);
  for (GLenum parameter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D, parameter, GLint(filter));
  for (GLenum parameter : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, parameter, GL_CLAMP_TO_EDGE);
  return texture;
}

static GLuint MakeBuffer(GLenum format, Int2 size, int samples) {
  GLuint buffer;
  glGenRenderbuffers(1, &buffer);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, size.x, size.y);
  return buffer;
}

bool Target::IsReady() const { return plain && context == Gpu::Context(); }

void Target::Prepare(Int2 newSize, int newSamples) {
  newSize = glm::max(newSize, Int2(1));
  if (IsReady() && size == newSize && samples == newSamples) return;
  Release();
  size = newSize, samples = newSamples, context = Gpu::Context();
  color = MakeTexture(GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, size, GL_LINEAR);
  depth = MakeTexture(GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL, GL_UNSIGNED_INT_24_8, size, GL_NEAREST);
  glGenFramebuffers(1, &plain);
  glBindFramebuffer(GL_FRAMEBUFFER, plain);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color, 0);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_TEXTURE_2D, depth, 0);
  if (samples > 1) MakeSmooth();
}

void Target::MakeSmooth() {
  smoothColor = MakeBuffer(GL_RGBA8, size, samples);
  smoothDepth = MakeBuffer(GL_DEPTH24_STENCIL8, size, samples);
  glGenFramebuffers(1, &smooth);
  glBindFramebuffer(GL_FRAMEBUFFER, smooth);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, smoothColor);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, smoothDepth);
}

void Target::Release() {
  if (IsReady()) {
    for (GLuint* buffer : {&plain, &smooth}) glDeleteFramebuffers(1, buffer);
    for (GLuint* buffer : {&smoothColor, &smoothDepth}) glDeleteRenderbuffers(1, buffer);
    for (GLuint* texture : {&color, &depth}) glDeleteTextures(1, texture);
    Gpu::ForgetState();
  }
  plain = color = depth = smooth = smoothColor = smoothDepth = 0;
  size = Int2(0);
}

void Target::Use() const {
  glBindFramebuffer(GL_FRAMEBUFFER, Framebuffer());
  glViewport(0, 0, size.x, size.y);
}

void Target::ForgetDepth() const {
  constexpr GLenum unwanted[] = {GL_DEPTH_STENCIL_ATTACHMENT};
  glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, unwanted);
}

void Target::CopyTo(const Target& other, bool depthToo) const {
  auto copy = [](GLuint from, Int2 size, GLuint to, Int2 newSize, GLbitfield what) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, newSize.x, newSize.y, what, size == newSize ? GL_NEAREST : GL_LINEAR);
  };
  GLbitfield what = GLbitfield(depthToo ? GL_DEPTH_BUFFER_BIT : 0) | GL_COLOR_BUFFER_BIT;
  bool inTwoSteps = samples > 1 && size != other.size;  // several samples can't be stretched
  if (inTwoSteps) copy(smooth, size, plain, size, what);
  copy(inTwoSteps ? plain : Framebuffer(), size, other.plain, other.size, what);
}

}  // namespace Engine
