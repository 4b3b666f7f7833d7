#pragma once
#include "engine/events/callback.h"
#include "game/core/popups/base_popup.h"
#include "game/data/gear/gear_data.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class GearItemUI;
class InforGearBuff;
class ShowEvolveComplete;

/// What the next rarity of a piece of gear brings, and what it costs. It stays open until the gear is Legendary.
class PopupGearEvolve : public BasePopup {
public:
  /// `callback` runs after each rarity that was gained.
  void ShowDataEvolve(const std::shared_ptr<GearData>& gear, Callback<> callback);
  void Evolve(const std::shared_ptr<GearData>& gear);

  void OnStart() override;

private:
  Task<> LoadPrice();
  void ShowLack();
  void OpenShop();
  void GoOn();

  Ref<GearItemUI> oldGear, newGear;
  Ref<Label> txtRarityOldGear, txtRarityNewGear, txtShard;
  Ref<InforGearBuff> mainBuff, newBuff;
  Ref<ImageView> iconShard;
  Ref<Button> btnEvolve;
  Ref<Varnholt::ShowEvolveComplete> showEvolveComplete;
  FIELDS(PopupGearEvolve, oldGear, newGear, txtRarityOldGear, txtRarityNewGear, txtShard, mainBuff, newBuff, iconShard,
         btnEvolve, showEvolveComplete)

  std::shared_ptr<GearData> gearData;
  Callback<> actionEvolve;
};

}  // namespace Varnholt
