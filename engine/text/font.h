/// Letters from one or more files: the first that has a letter gives it.
#pragma once
#include "engine/graphics/textures/texture.h"

namespace Engine {

class Typeface;

class Font : public Asset {
public:
  std::vector<std::string> files;             // "fonts/latin.ttf"
  Map<std::string, AssetId<Sprite>> sprites;  // what <sprite=0> and <sprite name="lock off"> show
  std::string common;                         // letters that are drawn before anybody needs them
  FIELDS(Font, files, sprites, common)

  /// What labels use that name none: "main", unless another one was chosen.
  static Font& Default();
  /// For another language. Texts follow when they are drawn anew.
  static void SetDefault(Font* font);

  struct Glyph {
    Typeface* face = nullptr;  // none when no file has the letter, nor a sign for missing ones
    uint16_t index = 0;
  };
  Glyph Find(uint32_t letter);
  /// The first file that could be opened; it decides how high lines are.
  Typeface* Main();

  /// What a <sprite> tag names: by the names in `sprites`, by number in their order, or by its own key. None, with an
  /// error in the log, when there is none.
  Sprite* FindSprite(std::string_view name);

  /// Has letters drawn ahead of their first use: the texts of a language, while a loading screen shows.
  void Prepare(std::string_view letters);
  void OnLoaded() override { Prepare(common); }

private:
  Typeface* Opened(size_t file);

  std::vector<Typeface*> faces;
  size_t openedFiles = 0;
};
ASSET_FOLDER(fonts, Font)

}  // namespace Engine
