/// For the .cpp files that talk to the graphics library themselves.
#pragma once
#include <GLES3/gl3.h>

#include "engine/graphics/meshes/mesh_data.h"
#include "engine/graphics/shader.h"

namespace Engine::Gpu {

/// Grows when the device took the graphics context away: what was made for an older number has to be made again.
int Context();

/// What the frame cost so far.
void CountDraw(int vertices, int triangles, int instances = 1);

// Each changes only what differs from before.
void SetBlend(Blend blend);
void SetDepth(bool test, bool write);
void SetFaces(Faces drawn);
/// What is drawn in there hides what lies behind it, but can't be seen itself.
template <class Draw>
void DrawOnlyDepth(Draw&& draw) {
  SetDepth(true, true);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  draw();
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}
void BindTexture(int slot, GLuint texture, GLenum kind = GL_TEXTURE_2D);
void UseProgram(GLuint program);
void UseVertices(GLuint vertexArray);
/// Whoever changed state past these functions calls this afterwards.
void ForgetState();

constexpr int shadowSlot = 7;     // the texture that holds the shadows
constexpr int faceTableSlot = 2;  // of uniform buffers; 0 is the view, 1 the masks of the interface
constexpr int uploadSlot = 15;    // where textures are made, so that those in use stay in their places

/// 0, with an error in the log, when the text has faults.
GLuint Link(const std::string& name, const std::string& vertex, const std::string& fragment);

/// Buffers for a mesh: its corners at 0 to 3, then room for so many numbers that each single thing has of its own.
GLuint MakeVertices(std::span<const Vertex> vertices, std::span<const std::byte> indices, GLuint ofEachThing);
void DeleteVertices(GLuint array);
/// For shaders that make the corners themselves.
void DrawWithoutVertices(GLenum kind, int corners);
/// What Pass::Mask paints with, and how far everything grows in it.
struct Line {
  Vec4 color{0};
  Vec2 width{0};
};
extern Line line;

GLuint WhiteTexture();
GLuint BlackTexture();
GLuint MakeShadowTexture(int size);
GLuint SunlitTexture();  // shadows without any shadow

/// While it is there and `on`, no shadow falls on anything.
class SunlitOnly {
public:
  explicit SunlitOnly(bool on);
  ~SunlitOnly();
  SunlitOnly(const SunlitOnly&) = delete;

private:
  GLuint shadows = 0;
};

/// A buffer that is filled anew each frame.
class Stream {
public:
  void Upload(GLenum target, const void* data, size_t size);
  void Reserve(GLenum target, size_t size);
  void Fill(GLenum target, size_t offset, std::span<const std::byte> data);
  GLuint Name() const { return name; }

private:
  GLuint name = 0;
  size_t room = 0;
  int context = 0;
};

}  // namespace Engine::Gpu
