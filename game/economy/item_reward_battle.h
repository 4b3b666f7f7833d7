#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class Graphic;
class ImageView;
class Panel;
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class NumberCounter;
class RarityColor;

/// One reward on a small tile: its picture before the colour of its rarity, and an amount that counts up. `cb` is for
/// tiles that carry a button.
class ItemRewardBattle : public Component {
public:
  void SetData(const Ref<Sprite>& icon, const Ref<PanelLook>& bgIcon, int value, Callback<> cb = nullptr);
  /// Only the picture may come later. Without `useCoroutine` the amount is there at once.
  void SetData(const GameResource& rs, bool useCoroutine = true, bool hideGearAmount = false,
               bool hideSingleAmount = true, Callback<> cb = nullptr);
  /// Of what may come: a question mark in place of the amount.
  void SetPreviewData(const GameResource& rs);
  void CheckHideSingleItemAmount(int amount) { SetAmountActive(amount != 1); }
  void SetAmountActive(bool active);

private:
  void ShowPicture(const Ref<Sprite>& icon, const Ref<PanelLook>& bgIcon);
  Task<> LoadPicture(GameResource rs);
  void SetClick(Callback<> cb);

  Ref<NumberCounter> txtValue;
  Ref<Panel> bgIconRw;
  Ref<ImageView> itemIconRw;
  Ref<Node> unknowIconRw;
  std::vector<Ref<Graphic>> lights;  // around what is precious
  Ref<RarityColor> rarityColor;      // of them
  FIELDS(ItemRewardBattle, txtValue, bgIconRw, itemIconRw, unknowIconRw, lights, rarityColor)

  int timesFilled = 0;
};

}  // namespace Varnholt
