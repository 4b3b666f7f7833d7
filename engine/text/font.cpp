#include "engine/text/font.h"

#include "engine/text/face.h"
#include "engine/text/glyph_pages.h"
#include "engine/text/letters.h"

namespace Engine {

static Ref<Font>& Chosen() {
  static Ref<Font> font;
  return font;
}

void Font::SetDefault(Font* font) { Chosen() = font; }

Font& Font::Default() {
  if (Font* chosen = Chosen().Get()) return *chosen;
  static Font& plain = *[] {
    auto* font = new Font;
    font->files = {"fonts/latin.ttf", "fonts/japanese.ttf", "fonts/chinese.ttf"};
    return font;
  }();
  return plain;
}

Face* Font::Opened(size_t file) {
  while (openedFiles <= file) faces.push_back(Face::Open(files[openedFiles++]));
  return faces[file];
}

Face* Font::Main() {
  for (size_t i = 0; i < files.size(); ++i)
    if (Face* face = Opened(i)) return face;
  return nullptr;
}

Font::Glyph Font::Find(uint32_t letter) {
  for (size_t i = 0; i < files.size(); ++i)
    if (Face* face = Opened(i))
      if (uint16_t glyph = face->Find(letter)) return {face, glyph};
  return {Main(), 0};
}

void Font::Prepare(std::string_view letters) {
  for (size_t place = 0; place < letters.size();) {
    Glyph glyph = Find(TakeLetter(letters, place));
    if (glyph.face) GlyphPages::All().Find(*glyph.face, glyph.index);
  }
  GlyphPages::All().DrawWaiting();
}

}  // namespace Engine
