/*
 * Paints a rendered Dear ImGui frame with OpenGL ES. PaintGui builds the program, font texture and
 * buffers when the graphics context is a new one, sets the state once, then uploads each draw list
 * into the same two buffers and draws its commands, each within its own clip rectangle. The GL
 * objects stay in `tools` between frames.
 */
#include "engine/devgui/painter.h"

#include <imgui/imgui.h>

#include "engine/graphics/gl.h"

namespace Engine {

// Turns units from the top left into clip space, where y points up: on 1080 x 1920, (540, 480)
// becomes (0, 0.5).
static const char* const vertexText = R"(#version 300 es
uniform vec2 size;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
out vec2 at;
out vec4 tint;
void main() {
  at = uv;
  tint = color;
  gl_Position = vec4(place / size * vec2(2, -2) + vec2(-1, 1), 0, 1);
})";

static const char* const fragmentText = R"(#version 300 es
precision mediump float;
uniform sampler2D font;
in vec2 at;
in vec4 tint;
out vec4 result;
void main() { result = tint * texture(font, at); })";

/// Made again whenever the device took the graphics context away.
struct Tools {
  int context = -1;
  GLuint program = 0, font = 0, vertexArray = 0, vertices = 0, indices = 0;
};
static Tools tools;

static void AddShader(GLuint program, GLenum kind, const char* text) {
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  glAttachShader(program, shader);
  glDeleteShader(shader);
}

static GLuint MakeFont() {
  unsigned char* pixels;
  int width, height;
  // The atlas owns these pixels. Their shadows must be in them by now, as the texture is filled
  // once per context.
  ImGui::GetIO().Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
  GLuint font;
  glGenTextures(1, &font);
  glBindTexture(GL_TEXTURE_2D, font);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  return font;
}

static void MakeTools() {
  tools.context = Gpu::Context();
  tools.program = glCreateProgram();
  AddShader(tools.program, GL_VERTEX_SHADER, vertexText);
  AddShader(tools.program, GL_FRAGMENT_SHADER, fragmentText);
  glLinkProgram(tools.program);
  tools.font = MakeFont();

  glGenVertexArrays(1, &tools.vertexArray);
  glGenBuffers(1, &tools.vertices);
  glGenBuffers(1, &tools.indices);
  glBindVertexArray(tools.vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, tools.vertices);
  // The vertex array remembers this binding and the attributes below, but not the current
  // GL_ARRAY_BUFFER, which is why SetState binds that again before the uploads.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, tools.indices);
  auto attribute = [](int number, int count, GLenum kind, size_t offset) {
    glEnableVertexAttribArray(number);
    // Colour bytes are normalized, so 255 arrives as 1.0.
    glVertexAttribPointer(number, count, kind, kind != GL_FLOAT, sizeof(ImDrawVert), reinterpret_cast<void*>(offset));
  };
  attribute(0, 2, GL_FLOAT, offsetof(ImDrawVert, pos));
  attribute(1, 2, GL_FLOAT, offsetof(ImDrawVert, uv));
  attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(ImDrawVert, col));
}

static void SetState(Vec2 size, float pixelsPerUnit) {
  // Rounded, because dividing by the scale and multiplying again can give 1079.9999, which a plain
  // cast would make 1079.
  glViewport(0, 0, int(std::round(size.x * pixelsPerUnit)), int(std::round(size.y * pixelsPerUnit)));
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
  glEnable(GL_SCISSOR_TEST);
  glUseProgram(tools.program);
  glUniform2f(glGetUniformLocation(tools.program, "size"), size.x, size.y);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, tools.font);
  glBindVertexArray(tools.vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, tools.vertices);
}

static void PaintList(const ImDrawList& list, float height, float pixelsPerUnit) {
  glBufferData(GL_ARRAY_BUFFER, list.VtxBuffer.size_in_bytes(), list.VtxBuffer.Data, GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, list.IdxBuffer.size_in_bytes(), list.IdxBuffer.Data, GL_STREAM_DRAW);
  for (const ImDrawCmd& command : list.CmdBuffer) {
    const ImVec4 clip = command.ClipRect;
    // The clip holds two corners counted from the top, while glScissor wants the lower left corner
    // and a size: {10, 10, 310, 70} at height 1920 and scale 1 gives 10, 1850, 300, 60.
    const Vec4 pixels = Vec4(clip.x, height - clip.w, clip.z - clip.x, clip.w - clip.y) * pixelsPerUnit;
    glScissor(int(pixels.x), int(pixels.y), int(std::ceil(pixels.z)), int(std::ceil(pixels.w)));
    // The offset counts indices and GL wants bytes: with 16-bit indices, index 6 starts at byte
    // 12.
    glDrawElements(GL_TRIANGLES, int(command.ElemCount), GL_UNSIGNED_SHORT,
                   reinterpret_cast<void*>(command.IdxOffset * sizeof(ImDrawIdx)));
  }
}

void PaintGui(const ImDrawData& data) {
  if (tools.context != Gpu::Context()) MakeTools();
  const float pixelsPerUnit = data.FramebufferScale.x;
  SetState({data.DisplaySize.x, data.DisplaySize.y}, pixelsPerUnit);
  for (int i = 0; i < data.CmdListsCount; ++i) PaintList(*data.CmdLists[i], data.DisplaySize.y, pixelsPerUnit);
  // Left on, the last clip rectangle would also cut what is drawn next.
  glDisable(GL_SCISSOR_TEST);
  Gpu::ForgetState();
}

}  // namespace Engine
