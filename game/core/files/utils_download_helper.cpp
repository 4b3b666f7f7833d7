/*
 * Runs downloads as routines that end by calling back with the outcome. The three routines share
 * `Download`, which turns a failure into an empty text, so emptiness is their sign that something
 * went wrong. It also puts its request in `uwr`, from which the progress is read.
 */
#include "game/core/files/utils_download_helper.h"

#include "engine/base/log.h"
#include "engine/net/web_request.h"
#include "engine/reflection/static.h"
#include "game/core/files/download_helper.h"
#include "game/core/files/file_helper.h"

namespace Varnholt::Utils::DownloadHelper {

static Static<std::shared_ptr<WebRequest>> uwr;  // the latest

/// What came from there; empty when it failed.
static Task<std::string> Download(std::string url) {
  auto request = std::make_shared<WebRequest>(std::move(url));
  // Shared with the running download, which keeps its own request alive when a later one takes
  // this place.
  uwr = request;
  request->timeout = 5;
  co_await request->Send();
  co_return request->Result() == WebResult::Success ? request->Text() : "";
}

static Texture* ToTexture(const std::string& bytes) try {
  // An exception from the decoder becomes null here, so the routine still reaches its callback.
  return Varnholt::DownloadHelper::ToTexture(bytes);
} catch (const std::exception& error) {
  LogError("not a picture: " + std::string(error.what()));
  return nullptr;
}

Routine IEDownLoadTexture(std::string url, std::function<void(bool, Texture*)> callback) {
  std::string bytes = co_await Download(url);
  Texture* texture = bytes.empty() ? nullptr : ToTexture(bytes);
  callback(texture != nullptr, texture);
}

Routine IEDownLoadText(std::string url, std::function<void(bool, const std::string&)> callback) {
  std::string text = co_await Download(url);
  callback(!text.empty(), text);
}

Routine IEDownloadAndSave(std::string url, std::string savedPath, std::function<void(bool)> callback) {
  std::string bytes = co_await Download(url);
  // Nothing is written after an empty download, and a failed save also reports false.
  callback(!bytes.empty() && FileHelper::SaveFileBinary(bytes, savedPath));
}

float GetDownloadProgress() { return *uwr ? (*uwr)->Progress() : 0; }

}  // namespace Varnholt::Utils::DownloadHelper
