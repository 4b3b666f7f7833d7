/// Letters from one or more files: the first that has a character gives it.
#pragma once
#include "engine/assets/asset.h"

namespace Engine {

class Font : public Asset {
public:
  std::vector<std::string> files;
  FIELDS(Font, files)

  Font();
  ~Font() override;

  /// The letters that a language needs, drawn ahead while a loading screen shows.
  void Prepare(std::string_view letters);

  struct Faces;
  Faces& Opened();

private:
  std::unique_ptr<Faces> faces;
};
ASSET_FOLDER(fonts, Font)

}  // namespace Engine
