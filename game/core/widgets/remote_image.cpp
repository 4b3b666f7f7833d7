/*
 * Fetches pictures asynchronously and shows only the one asked for last.
 */
#include "game/core/widgets/remote_image.h"

#include "game/core/files/download_helper.h"

namespace Varnholt {

void RemoteImage::SetUrl(std::string address) {
  url = std::move(address);
  if (url.empty())
    image->SetSprite(nullptr);
  else
    Show();
}

Task<> RemoteImage::Show() {
  // Copied, since SetUrl may change url during the wait, even to empty; the late answer then no
  // longer matches.
  std::string asked = url;
  DownloadHelper* downloads = DownloadHelper::Instance();
  if (!downloads) co_return;
  Ref<Sprite> sprite = co_await downloads->GetImage(asked);
  if (!image || asked != url) co_return;  // another picture was wanted meanwhile
  image->SetSprite(sprite);
  if (sprite) image->SetNativeSize();
}

}  // namespace Varnholt
