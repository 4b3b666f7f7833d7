#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class PackUnlockUI;

/// Ways past levels: a few for what the wallet holds, or all of them for real money.
class PopupUnlockMilestone : public Component {
public:
  void Show();
  void Hide();

  void OnStart() override;

private:
  Ref<Button> btnClose, btnPurchase;
  Ref<PackUnlockUI> pack1Level, pack5Level, pack10Level;
  Ref<Node> boardUnlockAll;
  Ref<Label> txtTotalNumLevel, txtRemaining;
  FIELDS(PopupUnlockMilestone, btnClose, btnPurchase, pack1Level, pack5Level, pack10Level, boardUnlockAll,
         txtTotalNumLevel, txtRemaining)
};

}  // namespace Varnholt
