/*
 * Adds up the memory of render targets by asking the driver about each possible object name, since
 * OpenGL ES offers no list of them. Renderbuffers are counted directly, textures through the
 * framebuffers they are attached to. The walk binds what it inspects and leaves the last of each
 * bound.
 */
#include "tests/engine/graphics/target_memory.h"

#include <GLES3/gl31.h>

#include <set>

#include "engine/graphics/gl.h"

constexpr GLuint highestName = 1000;
constexpr size_t pixelSize = 4;  // of colours, and of depth with or without a stencil

static size_t BufferSize(GLuint name) {
  GLint width = 0, height = 0, samples = 0;
  glBindRenderbuffer(GL_RENDERBUFFER, name);
  glGetRenderbufferParameteriv(GL_RENDERBUFFER, GL_RENDERBUFFER_WIDTH, &width);
  glGetRenderbufferParameteriv(GL_RENDERBUFFER, GL_RENDERBUFFER_HEIGHT, &height);
  glGetRenderbufferParameteriv(GL_RENDERBUFFER, GL_RENDERBUFFER_SAMPLES, &samples);
  // A buffer without multisampling reports 0 samples but still stores one per pixel. With 4
  // samples, 100 by 50 pixels take 80,000 bytes.
  return size_t(width) * size_t(height) * size_t(std::max(samples, 1)) * pixelSize;
}

static size_t TextureSize(GLuint name) {
  GLint width = 0, height = 0;
  Engine::Gpu::BindTexture(Engine::Gpu::uploadSlot, name);
  glGetTexLevelParameteriv(GL_TEXTURE_2D, 0, GL_TEXTURE_WIDTH, &width);
  glGetTexLevelParameteriv(GL_TEXTURE_2D, 0, GL_TEXTURE_HEIGHT, &height);
  return size_t(width) * size_t(height) * pixelSize;
}

size_t TargetMemory() {
  std::set<GLuint> textures;
  size_t all = 0;
  for (GLuint name = 1; name < highestName; ++name) {
    if (glIsRenderbuffer(name)) all += BufferSize(name);
    if (!glIsFramebuffer(name)) continue;
    glBindFramebuffer(GL_FRAMEBUFFER, name);
    for (GLenum place : {GL_COLOR_ATTACHMENT0, GL_DEPTH_ATTACHMENT}) {
      GLint kind = GL_NONE, attached = 0;
      glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, place, GL_FRAMEBUFFER_ATTACHMENT_OBJECT_TYPE, &kind);
      // Attached renderbuffers are skipped here because the walk over names already counts them.
      if (kind != GL_TEXTURE) continue;
      glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, place, GL_FRAMEBUFFER_ATTACHMENT_OBJECT_NAME, &attached);
      // A texture may hang on several framebuffers; the set lets it count once.
      if (textures.insert(GLuint(attached)).second) all += TextureSize(GLuint(attached));
    }
  }
  return all;
}
