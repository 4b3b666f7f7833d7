#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class AfkCollectPopup;
class AfkQuickCollectPopup;

/// The scene of the expedition, over the home screen.
class AfkCollectUIManager : public Component {
public:
  void Close();

  void OnEnable() override;

private:
  Ref<AfkCollectPopup> afkCollectPopup;
  Ref<AfkQuickCollectPopup> quickCollectPopup;
  Ref<Node> window;  // that holds both
  FIELDS(AfkCollectUIManager, afkCollectPopup, quickCollectPopup, window)

  bool isClosing = false;
};

}  // namespace Varnholt
