#pragma once
#include "engine/graphics/textures/texture.h"
#include "game/core/singleton.h"

namespace Varnholt {

using DictionaryOfCacheSprite = Map<std::string, Ref<Sprite>>;

/// Pictures from the web, by address: from memory, else from the data folder, else downloaded and kept there.
class DownloadHelper : public Singleton<DownloadHelper> {
public:
  DictionaryOfCacheSprite remoteImages;

  /// None when it can't be had.
  Task<Ref<Sprite>> GetImage(std::string url);
  /// Past the table of those in memory. Throws when it can't be had.
  Task<Ref<Sprite>> FetchImage(std::string url);
  Task<> PrefetchImages(std::vector<std::string> urls);
  /// Throws when the bytes are no picture.
  static Texture* ToTexture(const std::string& bytes);

private:
  FIELDS(DownloadHelper, remoteImages)
};

}  // namespace Varnholt
