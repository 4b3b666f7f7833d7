/*
 * Wraps OpenGL calls and remembers what the library was told last. The Set, Use and Bind functions
 * compare with `state` and skip what already holds, so code that changes the same settings
 * directly must call ForgetState afterwards. Textures and buffers made on first use keep the
 * number of their context and are made again when it changes. `costs` adds up until StartCounting
 * clears it.
 */
#include "engine/graphics/gl.h"

#include "engine/graphics/frame_costs.h"

namespace Engine {

static FrameCosts costs;
const FrameCosts& CostsOfFrame() { return costs; }

namespace Gpu {

// What the graphics library was told last; -1 is unknown.
struct State {
  // 0 is a real setting, so unknown needs values that differ from the real ones; the first call of
  // each kind then gets through.
  int blend = -1, depthTest = -1, depthWrite = -1, faces = -1;
  GLuint program = ~0u, vertices = ~0u;
  std::array<GLuint, 16> textures;
  State() { textures.fill(~0u); }
};
static State state;

void ForgetState() { state = State(); }

void CountDraw(int vertices, int triangles, int instances) {
  ++costs.drawCalls;
  costs.vertices += vertices * instances;
  costs.triangles += triangles * instances;
}

void SetBlend(Blend blend) {
  if (state.blend == int(blend)) return;
  state.blend = int(blend);
  (blend == Blend::Off ? glDisable : glEnable)(GL_BLEND);
  // The alpha of the picture stays what covers it, so that a texture drawn by a camera can be laid over a screen.
  if (blend == Blend::Alpha) glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // Add and Multiply leave the alpha of the picture as it is, with factor 0 for the new and 1 for
  // the old.
  if (blend == Blend::Add) glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
  if (blend == Blend::Multiply) glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
}

void SetDepth(bool test, bool write) {
  if (state.depthTest != test) (test ? glEnable : glDisable)(GL_DEPTH_TEST);
  if (state.depthWrite != write) glDepthMask(write);
  state.depthTest = test, state.depthWrite = write;
}

void SetFaces(Faces drawn) {
  if (state.faces == int(drawn)) return;
  state.faces = int(drawn);
  glFrontFace(GL_CW);  // corners run counter-clockwise around the normal, and x, y, z are left-handed
  (drawn == Faces::Both ? glDisable : glEnable)(GL_CULL_FACE);
  glCullFace(drawn == Faces::Back ? GL_FRONT : GL_BACK);
}

void BindTexture(int slot, GLuint texture, GLenum kind) {
  // Comes before the early return: callers go on with glTexImage2D or glTexParameteri, which act
  // on the active slot. Only 2D textures are skipped, as the record does not tell kinds apart.
  glActiveTexture(GL_TEXTURE0 + slot);
  if (kind == GL_TEXTURE_2D && state.textures[slot] == texture) return;
  state.textures[slot] = texture;
  glBindTexture(kind, texture);
}

void UseProgram(GLuint program) {
  if (state.program == program) return;
  ++costs.passes;
  state.program = program;
  glUseProgram(program);
}

void UseVertices(GLuint vertexArray) {
  if (state.vertices == vertexArray) return;
  state.vertices = vertexArray;
  glBindVertexArray(vertexArray);
}

void Stream::Reserve(GLenum target, size_t size) {
  if (context != Context()) glGenBuffers(1, &name), context = Context(), room = 0;
  glBindBuffer(target, name);
  if (size > room) room = size + size / 2;
  // Asking for storage anew each time drops the old content, so the driver need not wait for draws
  // that still read it; Fill has to write whatever is needed again. Room grows by half: 100 bytes
  // reserve 150, and 120 then still fit.
  glBufferData(target, GLsizeiptr(room), nullptr, GL_STREAM_DRAW);
}

void Stream::Fill(GLenum target, size_t offset, std::span<const std::byte> data) {
  if (!data.empty()) glBufferSubData(target, GLintptr(offset), GLsizeiptr(data.size()), data.data());
}

void Stream::Upload(GLenum target, const void* data, size_t size) {
  Reserve(target, size);
  Fill(target, 0, {static_cast<const std::byte*>(data), size});
}

GLuint MakeVertices(std::span<const Vertex> vertices, std::span<const std::byte> indices, GLuint ofEachThing) {
  GLuint array, buffers[2];
  glGenVertexArrays(1, &array);
  glGenBuffers(2, buffers);
  // Bound first, since the vertex array records the index buffer and the attribute pointers set
  // from here on.
  UseVertices(array);
  glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size_bytes()), vertices.data(), GL_STATIC_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size()), indices.data(), GL_STATIC_DRAW);
  constexpr std::tuple<GLint, GLenum, size_t> attributes[] = {{3, GL_FLOAT, offsetof(Vertex, place)},
                                                              {3, GL_FLOAT, offsetof(Vertex, normal)},
                                                              {2, GL_FLOAT, offsetof(Vertex, uv)},
                                                              {4, GL_UNSIGNED_BYTE, offsetof(Vertex, color)}};
  for (GLuint i = 0; i < std::size(attributes); ++i) {
    auto [count, type, offset] = attributes[i];
    glEnableVertexAttribArray(i);
    glVertexAttribPointer(i, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), reinterpret_cast<void*>(offset));
  }
  // These advance once per instance. They get no buffer here; whoever draws with the array has to
  // point them at one first.
  for (GLuint i = 4; i < 4 + ofEachThing; ++i) glEnableVertexAttribArray(i), glVertexAttribDivisor(i, 1);
  return array;
}

Line line;

static GLuint OnePixel(GLuint& texture, int& context, uint32_t color) {
  if (context == Context()) return texture;
  context = Context();
  glGenTextures(1, &texture);
  BindTexture(uploadSlot, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &color);
  // The default filter needs smaller levels, and with only one level the texture would count as
  // incomplete.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  return texture;
}

GLuint WhiteTexture() {
  static GLuint texture;
  static int context = 0;
  return OnePixel(texture, context, 0xffffffff);
}

GLuint BlackTexture() {
  static GLuint texture;
  static int context = 0;
  return OnePixel(texture, context, 0xff000000);
}

GLuint MakeShadowTexture(int size) {
  GLuint texture;
  glGenTextures(1, &texture);
  BindTexture(shadowSlot, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
  // Sampling gives the result of a comparison with the stored depth, 1 where the reference is not
  // farther, and the linear filter may blend neighbouring results.
  constexpr std::pair<GLenum, GLenum> settings[] = {{GL_TEXTURE_MIN_FILTER, GL_LINEAR},
                                                    {GL_TEXTURE_MAG_FILTER, GL_LINEAR},
                                                    {GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE},
                                                    {GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE},
                                                    {GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE},
                                                    {GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL}};
  for (auto [parameter, value] : settings) glTexParameteri(GL_TEXTURE_2D, parameter, GLint(value));
  return texture;
}

GLuint SunlitTexture() {
  static GLuint texture;
  static int context = 0;
  if (context == Context()) return texture;
  context = Context();
  texture = MakeShadowTexture(1);
  // Read as depth 1.0, which no reference from 0 to 1 exceeds, so the comparison says lit
  // everywhere. The upload relies on MakeShadowTexture having left the texture bound.
  constexpr uint32_t farthest = ~0u;
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 1, 1, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, &farthest);
  return texture;
}

SunlitOnly::SunlitOnly(bool on) {
  if (!on) return;
  // Saved before SunlitTexture is called, which binds its own texture to this slot when it makes
  // it.
  shadows = state.textures[shadowSlot];
  BindTexture(shadowSlot, SunlitTexture());
}
SunlitOnly::~SunlitOnly() {
  if (shadows) BindTexture(shadowSlot, shadows);
}

void DrawWithoutVertices(GLenum kind, int corners) {
  static GLuint none;
  static int context = 0;
  if (context != Context()) glGenVertexArrays(1, &none), context = Context();
  UseVertices(none);
  glDrawArrays(kind, 0, corners);
  // A strip or fan of n corners has n - 2 triangles: 4 corners make 2.
  CountDraw(corners, corners - 2);
}

void DeleteVertices(GLuint array) {
  GLint buffers[2];
  // The array must be bound and alive for the two queries below, which find the buffers that
  // MakeVertices gave it.
  UseVertices(array);
  glGetVertexAttribiv(0, GL_VERTEX_ATTRIB_ARRAY_BUFFER_BINDING, &buffers[0]);
  glGetIntegerv(GL_ELEMENT_ARRAY_BUFFER_BINDING, &buffers[1]);
  glDeleteVertexArrays(1, &array);
  for (GLint buffer : buffers) {
    GLuint name = GLuint(buffer);
    glDeleteBuffers(1, &name);
  }
  // The library may give a freed name out again; a remembered one would then make UseVertices skip
  // a bind that is needed.
  ForgetState();
}

}  // namespace Gpu

void StartCounting() { costs = FrameCosts(); }

}  // namespace Engine
