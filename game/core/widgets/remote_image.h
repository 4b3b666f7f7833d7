#pragma once
#include "engine/ui/image_view.h"
#include "game/core/names.h"

namespace Varnholt {

/// Shows a picture from the web.
class RemoteImage : public Component {
public:
  Ref<ImageView> image;

  /// The picture comes when it is there; an empty address clears it.
  void SetUrl(std::string url);

private:
  Task<> Show();

  std::string url;
  FIELDS(RemoteImage, image)
  METHODS(RemoteImage, SetUrl)
};

}  // namespace Varnholt
