/*
 * Gets pictures by address from the table in memory, then from the kept file, then from the web.
 * GetImage looks in the table and leaves the rest to FetchImage, whose exceptions it turns into a
 * null sprite. PrefetchImages fills the same table and returns no pictures.
 */
#include "game/core/files/download_helper.h"

#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/graphics/textures/image.h"
#include "engine/net/web_request.h"
#include "game/core/files/kept_downloads.h"

namespace Varnholt {

Texture* DownloadHelper::ToTexture(const std::string& bytes) {
  Image image = DecodeImage(std::as_bytes(std::span(bytes)));
  auto* texture = NewAsset<Texture>();
  texture->Set(std::move(image));
  return texture;
}

static Ref<Sprite> ToSprite(const std::string& bytes) {
  Ref<Texture> texture = DownloadHelper::ToTexture(bytes);
  Ref<Sprite> sprite = NewAsset<Sprite>();
  sprite->texture = texture;
  return sprite;
}

static Ref<Sprite> FromFile(const std::string& file) try {
  std::optional<std::string> bytes = Files::Read(file);
  // Null for a missing file as for a damaged one, so FetchImage goes on to the download in both
  // cases.
  return bytes ? ToSprite(*bytes) : nullptr;
} catch (const std::exception& error) {
  LogError(file + " is damaged and fetched again: " + error.what());
  return nullptr;
}

Task<Ref<Sprite>> DownloadHelper::FetchImage(std::string url) {
  std::string file = KeptFileOf(url);
  if (Ref<Sprite> kept = FromFile(file)) co_return kept;
  WebRequest request(url);
  co_await request.Send();
  if (request.Result() != WebResult::Success) throw std::runtime_error(request.Error());
  // Decoding comes before writing: bytes that are no picture throw here and are not kept.
  Ref<Sprite> sprite = ToSprite(request.Text());
  if (!file.empty()) Files::Write(file, request.Text());
  co_return sprite;
}

Task<Ref<Sprite>> DownloadHelper::GetImage(std::string url) {
  Log("Try get image: " + url);
  if (const Ref<Sprite>* known = remoteImages.Find(url)) co_return *known;
  try {
    Ref<Sprite> sprite = co_await FetchImage(url);
    remoteImages[url] = sprite;
    co_return sprite;
  } catch (const std::exception&) {
    // Nothing went into the table, so the next call tries again.
    Log("Could not download image at " + url);
  }
  co_return nullptr;
}

Task<> DownloadHelper::PrefetchImages(std::vector<std::string> urls) {
  for (const std::string& url : urls) {
    if (remoteImages.Find(url)) continue;
    try {
      // The right side runs first, so a failed download throws before an entry is made. The
      // downloads run one after another.
      remoteImages[url] = co_await FetchImage(url);
    } catch (const std::exception&) {
      Log("Could not download image at " + url);
    }
  }
}

}  // namespace Varnholt
