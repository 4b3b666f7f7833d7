#pragma once
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// A way past some levels of the battle pass, for what the wallet holds.
class PackUnlockUI : public Component {
public:
  /// With the price of now. `onSuccess` runs when it was bought.
  void SetData(Callback<> onSuccess);

  void OnStart() override;

private:
  void Buy();
  void ShowLack();
  Task<> GoToShop();
  Task<> ShowIcon();

  int numLevel = 1;
  Ref<Label> txtNumLevel, txtPrice;
  Ref<ImageView> imgIconResource;
  FIELDS(PackUnlockUI, numLevel, txtNumLevel, txtPrice, imgIconResource)

  GameResource price;
  Callback<> onSuccess;
};

}  // namespace Varnholt
