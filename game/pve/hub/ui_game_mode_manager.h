#pragma once
#include "game/core/singleton.h"

namespace Qov {
struct RemoteConfigData;
}

namespace Varnholt {

class FarmTowerData;
class GameModeCardUI;
class PopupResourceRush;
enum class FarmResourceType : int;
struct CurrencyTextMsg;

/// The tab of modes, over the home screen: a card for each. Whoever comes home from a mode finds its menu open.
class UIGameModeManager : public Singleton<UIGameModeManager> {
public:
  static const Ref<Varnholt::FarmTowerData>& FarmTowerData();
  static const Qov::RemoteConfigData& RemoteConfigData();

  void OnStart() override;
  void OnPause(bool isAway) override;

private:
  void ShowCards();
  void ShowCardOfRush(GameModeCardUI& card, FarmResourceType type, const char* event);
  void CheckShowBtn();
  void UpdateUIs();
  void OnUpdateCurrency(const CurrencyTextMsg& message);
  void ResourceRushClick(FarmResourceType type);
  void DefenderClick();
  void TowerClick();
  void CheckTut();

  Ref<GameModeCardUI> goldRushCardUI, soulRushCardUI, towerCardUI, defenseCardUI, pvpCardUI;
  Ref<PopupResourceRush> popupResourceRush;
  FIELDS(UIGameModeManager, goldRushCardUI, soulRushCardUI, towerCardUI, defenseCardUI, pvpCardUI, popupResourceRush)
  METHODS(UIGameModeManager, CheckTut)
};

}  // namespace Varnholt
