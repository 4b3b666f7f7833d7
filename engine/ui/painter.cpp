/// Takes a DrawList to the graphics processor.
#include "engine/base/log.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/painters/image_painter.h"
#include "engine/text/glyph_pages.h"
#include "engine/ui/draw_items.h"

namespace Engine {

constexpr int glyphSlot = imageSlots;
constexpr size_t glyphsPerFrame = 24;  // drawn for the first time: each takes about 0.2 ms

static const char* const shaderText =
#include "engine/ui/draw.glsl"
    ;

/// The pages of all glyphs as one texture.
class GlyphTexture {
public:
  // Pages that exist before there has been a texture get all their waiting glyphs at once;
  // otherwise at most 24 are drawn in a call, about 5 ms. Make has to come before the uploads,
  // because it marks the pages for them.
  void Update() {
    GlyphPages& glyphs = GlyphPages::All();
    bool isFirst = glyphs.Pages().size() > 0 && context == 0;
    glyphs.DrawWaiting(isFirst ? SIZE_MAX : glyphsPerFrame);
    if (context != Gpu::Context() || glyphs.Pages().size() > size_t(room))
      Make(std::max<int>(1, int(glyphs.Pages().size())));
    Gpu::BindTexture(glyphSlot, texture, GL_TEXTURE_2D_ARRAY);
    for (size_t page = 0; page < glyphs.Pages().size(); ++page) Upload(int(page), glyphs.Pages()[page]);
  }

private:
  // Layers grow in powers of two, so that new textures are seldom needed: 5 pages get 8 layers,
  // and the ninth page asks for 16. The old texture is deleted only in its own context, since its
  // number means nothing in another.
  void Make(int pages) {
    if (context == Gpu::Context()) glDeleteTextures(1, &texture);
    context = Gpu::Context();
    for (room = 1; room < pages;) room *= 2;
    glGenTextures(1, &texture);
    Gpu::BindTexture(glyphSlot, texture, GL_TEXTURE_2D_ARRAY);
    glTexImage3D(GL_TEXTURE_2D_ARRAY, 0, GL_R8, GlyphPages::pageSize, GlyphPages::pageSize, room, 0, GL_RED,
                 GL_UNSIGNED_BYTE, nullptr);
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
      glTexParameteri(GL_TEXTURE_2D_ARRAY, filter, GL_LINEAR);
    // The new texture has no defined content yet, so every page counts as changed from its first
    // row to its last.
    for (GlyphPages::Page& page : GlyphPages::All().Pages())
      page.changedFrom = 0, page.changedTo = GlyphPages::pageSize;
  }

  static void Upload(int number, GlyphPages::Page& page) {
    if (page.changedFrom >= page.changedTo) return;
    // Rows have one byte a pixel and no padding, whereas GL expects multiples of four bytes by
    // default; that is set again below for other uploads.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, page.changedFrom, number, GlyphPages::pageSize,
                    page.changedTo - page.changedFrom, 1, GL_RED, GL_UNSIGNED_BYTE,
                    &page.pixels[size_t(page.changedFrom * GlyphPages::pageSize)]);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    page.changedFrom = GlyphPages::pageSize, page.changedTo = 0;
  }

  GLuint texture = 0;
  int room = 0, context = 0;
};

/// What lists are drawn with, or of them the items of one kind.
struct InterfaceProgram {
  const char* only = "";
  GLuint program = 0, vertices = 0;
  GLint toClip = 0, pixels = 0, image = 0;
  int context = 0;

  void Use() {
    if (context != Gpu::Context()) Make();
    Gpu::UseProgram(program);
    Gpu::UseVertices(vertices);
  }

private:
  void Make() {
    context = Gpu::Context();
    program = Gpu::Link("interface", std::string("#define VERTEX\n") + shaderText,
                        std::string("#define FRAGMENT\n") + only + shaderText);
    toClip = glGetUniformLocation(program, "canvasToClip");
    pixels = glGetUniformLocation(program, "pixels");
    image = glGetUniformLocation(program, "image0");
    glUniform1i(glGetUniformLocation(program, "glyphs"), glyphSlot);
    // A sampler that this variant of the program lacks has location -1, which glUniform1i ignores.
    for (size_t i = 0; i < imageSlots; ++i)
      glUniform1i(glGetUniformLocation(program, ("image" + std::to_string(i)).c_str()), int(i));
    glUniformBlockBinding(program, glGetUniformBlockIndex(program, "Masks"), 1);
    glGenVertexArrays(1, &vertices);
  }
};

// Both buffers are made together, so one number tells for both. Those from another context are
// left alone, as they could name something else in this one.
DrawList::Content::~Content() {
  GLuint buffers[] = {itemBuffer, maskBuffer};
  if (itemBuffer && context == Gpu::Context()) glDeleteBuffers(2, buffers);
}

void DrawList::Content::Upload() {
  if (isUploaded && context == Gpu::Context()) return;
  if (context != Gpu::Context()) {
    context = Gpu::Context();
    glGenBuffers(1, &itemBuffer);
    glGenBuffers(1, &maskBuffer);
  }
  isUploaded = true;
  FindRuns();
  glBindBuffer(GL_ARRAY_BUFFER, itemBuffer);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(items.size() * sizeof(DrawItem)), items.data(), GL_DYNAMIC_DRAW);
  glBindBuffer(GL_UNIFORM_BUFFER, maskBuffer);
  // The buffer has room for mostMasks shapes however few there are, since GL wants at least as
  // much memory behind a uniform block as the block declares. With more masks than that, the copy
  // below would fail.
  glBufferData(GL_UNIFORM_BUFFER, mostMasks * sizeof(MaskShape), nullptr, GL_DYNAMIC_DRAW);
  glBufferSubData(GL_UNIFORM_BUFFER, 0, GLsizeiptr(masks.size() * sizeof(MaskShape)), masks.data());
}

using Run = DrawList::Content::Run;

// Splits by area, so that large boxes and plain images get their own program and small items don't
// cost a change of program. A mixed run goes on until a large box or plain image; the other runs
// take items of their kind, whatever the size. Small text, small box, large box, small box, text
// becomes a mixed run of 2, a box run of 2 and a mixed run of 1. The order of the items stays as
// it is.
Run DrawList::Content::RunAt(size_t first, size_t end) const {
  constexpr float large = 150 * 150;  // units of the canvas
  auto programOf = [](const DrawItem& item) {
    return item.shown == Shown::Box                      ? Run::Boxes
           : item.shown == Shown::Image && item.how == 0 ? Run::Images
                                                         : Run::Mixed;
  };
  auto isLarge = [](const DrawItem& item) { return glm::length(item.across) * glm::length(item.upright) > large; };
  const DrawItem& head = items[first];
  Run run{isLarge(head) ? programOf(head) : Run::Mixed, first, 1};
  auto belongs = [&](const DrawItem& item) {
    if (run.program == Run::Mixed) return !isLarge(item) || programOf(item) == Run::Mixed;
    // The image program is given one slot for the whole run, so another texture has to begin a new
    // run.
    return programOf(item) == run.program && (run.program == Run::Boxes || item.texture == head.texture);
  };
  while (first + run.count < end && belongs(items[first + run.count])) ++run.count;
  return run;
}

// No run crosses from one batch into the next, because each batch binds its own textures. A run
// has at least one item, so the loop comes to its end.
void DrawList::Content::FindRuns() {
  runs.clear();
  for (size_t i = 0; i < batches.size(); ++i) {
    const size_t end = i + 1 < batches.size() ? batches[i + 1].first : items.size();
    for (size_t first = batches[i].first; first < end; first += runs.back().count) runs.push_back(RunAt(first, end));
  }
}

// Needs the program's vertex array and the item buffer bound, as both are used by the calls below.
// The instances of a draw count from 0, so a run that begins at item 10 is reached by moving each
// offset on by 10 items. A row's index in the table is its attribute location and has to match the
// shader.
static void PointAt(size_t firstItem) {
  struct Attribute {
    GLint count;
    GLenum type;
    size_t offset;
  };
  constexpr GLenum decimal = GL_FLOAT, byte = GL_UNSIGNED_BYTE;
  constexpr Attribute attributes[] = {
      {3, decimal, offsetof(DrawItem, corner)},
      {3, decimal, offsetof(DrawItem, across)},
      {3, decimal, offsetof(DrawItem, upright)},
      {4, GL_UNSIGNED_SHORT, offsetof(DrawItem, region)},
      {4, byte, offsetof(DrawItem, topLeft)},
      {4, byte, offsetof(DrawItem, topRight)},
      {4, byte, offsetof(DrawItem, bottomLeft)},
      {4, byte, offsetof(DrawItem, bottomRight)},
      {4, byte, offsetof(DrawItem, edge)},
      {4, decimal, offsetof(DrawItem, numbers)},
      {4, GL_UNSIGNED_INT, offsetof(DrawItem, shown)},  // four bytes as whole numbers
  };
  for (GLuint i = 0; i < std::size(attributes); ++i) {
    auto [count, type, offset] = attributes[i];
    auto* place = reinterpret_cast<void*>(firstItem * sizeof(DrawItem) + offset);
    glEnableVertexAttribArray(i);
    glVertexAttribDivisor(i, 1);
    // GL_UNSIGNED_INT is only a mark here: the data are bytes that stay whole numbers. Other
    // integers are scaled to 0 to 1, so a colour byte of 255 arrives as 1.
    if (type == GL_UNSIGNED_INT)
      glVertexAttribIPointer(i, count, GL_UNSIGNED_BYTE, sizeof(DrawItem), place);
    else
      glVertexAttribPointer(i, count, type, type != GL_FLOAT, sizeof(DrawItem), place);
  }
}

static void DrawOwn(const DrawList::Content::Batch& batch, const Mat4& toClip) {
  if (!batch.textures[0]) return;
  DrawImage(*batch.material, *batch.textures[0], toClip * batch.place, batch.box, batch.region, batch.tint);
}

static void BindTextures(const DrawList::Content::Batch& batch) {
  for (size_t slot = 0; slot < batch.textureCount; ++slot) {
    const Texture* texture = batch.textures[slot].Get();
    Gpu::BindTexture(int(slot), texture ? texture->Number() : Gpu::WhiteTexture());
  }
}

void DrawList::Draw(const Mat4& toClip, Int2 pixels) {
  static GlyphTexture glyphs;
  // Indexed by Run's program, so the order has to match those values.
  static InterfaceProgram programs[] = {{}, {"#define ONLY BOX\n"}, {"#define ONLY IMAGE\n"}};
  programs[Run::Mixed].Use();
  glyphs.Update();
  content->Upload();
  // Runs and batches follow the same order of items, so one iterator serves all batches and never
  // goes back.
  auto run = content->runs.begin();
  for (size_t i = 0; i < content->batches.size(); ++i) {
    const Content::Batch& batch = content->batches[i];
    if (batch.material) DrawOwn(batch, toClip);
    size_t end = i + 1 < content->batches.size() ? content->batches[i + 1].first : content->items.size();
    if (batch.first == end) continue;
    BindTextures(batch);
    glBindBufferBase(GL_UNIFORM_BUFFER, 1, content->maskBuffer);
    glBindBuffer(GL_ARRAY_BUFFER, content->itemBuffer);
    // Set for each batch, since DrawOwn may have drawn in between.
    Gpu::SetBlend(Blend::Alpha);
    Gpu::SetDepth(false, false);
    Gpu::SetFaces(Faces::Both);
    for (; run != content->runs.end() && run->first < end; ++run) {
      InterfaceProgram& program = programs[run->program];
      program.Use();
      glUniformMatrix4fv(program.toClip, 1, GL_FALSE, &toClip[0][0]);
      glUniform2f(program.pixels, float(pixels.x), float(pixels.y));
      if (run->program == Run::Images) glUniform1i(program.image, content->items[run->first].texture);
      PointAt(run->first);
      glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, GLsizei(run->count));
      Gpu::CountDraw(4, 2, int(run->count));
    }
  }
}

}  // namespace Engine
