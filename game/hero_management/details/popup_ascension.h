#pragma once
#include "game/core/popups/base_popup.h"

namespace Engine {
class ImageView;
}

namespace Varnholt {

class HeroStatLines;
struct HeroData;

/// What one more star has made of a hero.
class PopupAscension : public BasePopup {
public:
  void Show(const HeroData& previous, const HeroData& current);

private:
  Ref<HeroStatLines> lines;
  std::vector<Ref<ImageView>> stars;
  FIELDS(PopupAscension, lines, stars)
};

}  // namespace Varnholt
