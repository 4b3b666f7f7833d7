#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

/// Pictures that explain something, one page at a time.
class ShowGiftTut : public Component {
public:
  void ShowGif() { ShowGif(0); }
  /// Of the pages that it has.
  void ShowGif(int id);

  void OnStart() override;

private:
  void Close();

  Ref<Button> btnClose;
  std::vector<Ref<Node>> listGift;  // pages
  int index = 0;
  FIELDS(ShowGiftTut, btnClose, listGift, index)
};

}  // namespace Varnholt
