#pragma once
#include "engine/events/callback.h"
#include "game/core/popups/popup_ui.h"
#include "game/data/shared_types.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

/// The refills of one day. Kept in the profile.
struct PopupStaminaData : UpperCaseRecord {
  int changeFreeStamina = 0, changeGemStamina = 0;
  int dayResetStaminaChange = -1;  // of the year
  FIELDS(PopupStaminaData, changeFreeStamina, changeGemStamina, dayResetStaminaChange)
};

/// Sells energy for a video or for gems, a few times a day. It outlives its scene.
class PopupStamina : public PopupUI<PopupStamina> {
public:
  static constexpr const char* StaminaKey = "popup-stamina-data";

  /// `onClose` is for whoever has to make way for the shop.
  void Show(Callback<> onClose);
  /// What the next refill costs after so many on that day; the last price holds for all further ones.
  static int GetCurrentGemCost(int timeBuyGemInDay);

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  PopupStaminaData LoadToday();
  std::string NameOfRefill(bool isFree);
  void LoadData();
  void GetFree();
  void OnVideoEnd(bool isWatched);
  void BuyForGems();
  void AddStamina(int amount, bool isFree);
  void ShowLackOfGems();
  void OpenShop();

  Ref<Label> txtValueGetFree, txtValueGetGem, txtValueGem, txtChanceFree, txtChanceGem;
  Ref<Button> btnClose, btnFree, btnGem;
  FIELDS(PopupStamina, txtValueGetFree, txtValueGetGem, txtValueGem, txtChanceFree, txtChanceGem, btnClose, btnFree,
         btnGem)

  Callback<> _onClose;
  bool isAskingForVideo = false;
  double deafUntil = 0;  // in the player's time
  int price = 0;         // in gems, as the button says
};

}  // namespace Varnholt
