/*
 * Finds glyphs for letters across an ordered list of font files and pictures for sprite tags.
 * Files are opened in order when a search first gets to them; Prepare queues the glyphs it finds
 * with GlyphPages.
 */
#include "engine/text/font.h"

#include <charconv>

#include "engine/base/log.h"
#include "engine/text/glyph_pages.h"
#include "engine/text/letters.h"
#include "engine/text/typeface.h"

namespace Engine {

static Ref<Font>& Chosen() {
  static Ref<Font> font;
  return font;
}

void Font::SetDefault(Font* font) { Chosen() = font; }

Font& Font::Default() {
  // Also runs after SetDefault(nullptr), which brings "main" back.
  if (!Chosen()) Chosen() = &GetAsset<Font>("main");
  return *Chosen();
}

// A file that fails to open keeps its null entry, so `faces` and `files` share indices and it is
// not tried again.
Typeface* Font::Opened(size_t file) {
  while (openedFiles <= file) faces.push_back(Typeface::Open(files[openedFiles++]));
  return faces[file];
}

Typeface* Font::Main() {
  for (size_t i = 0; i < files.size(); ++i)
    if (Typeface* face = Opened(i)) return face;
  return nullptr;
}

Font::Glyph Font::Find(uint32_t letter) {
  for (size_t i = 0; i < files.size(); ++i)
    if (Typeface* face = Opened(i))
      if (uint16_t glyph = face->Find(letter)) return {face, glyph};
  return {Main(), 0};
}

Sprite* Font::FindSprite(std::string_view name) {
  // Starts out of range: from_chars leaves it alone for "lock", which is then looked up by name.
  size_t number = sprites.Size();
  std::from_chars(name.data(), name.data() + name.size(), number);
  const AssetId<Sprite>* known = number < sprites.Size() ? &sprites.At(number).second : sprites.Find(std::string(name));
  try {
    return &GetAsset<Sprite>(known ? known->Key() : name);
  } catch (...) {
    LogError("showing a picture in a text", std::current_exception());
    return nullptr;
  }
}

void Font::Prepare(std::string_view letters) {
  for (size_t place = 0; place < letters.size();) {
    Glyph glyph = Find(TakeLetter(letters, place));
    if (glyph.face) GlyphPages::All().Prepare(*glyph.face, glyph.index);
  }
}

}  // namespace Engine
