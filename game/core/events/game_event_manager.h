#pragma once
#include "engine/events/shared.h"
#include "game/core/singleton.h"

namespace Varnholt {

enum class BattleMode : int;

ENUM(ShopTargetShow, None, CharacterPack, Resource, DailySection, Gacha)

/// What one scene leaves for the next, and the events that battles, shop, wallet and hero screens share.
class GameEventManager : public Singleton<GameEventManager> {
public:
  Ref<GameEvent> onVictory, onLoose, onPurchaseSuccess, onCurrencyChangeEvent, onHeroListUpdate, onCallEndGame,
      onBattleStateChangeEvent;
  Ref<FloatVariable> cameraZoomVariable;

  bool isNeedFadeOut = false;  // the home screen opens the curtain once it is ready
  bool openGameModeTab = false, isNeedOpenHeroTab = false, isNeedOpenShopTab = false;
  ShopTargetShow shopTargetShow = ShopTargetShow::None;
  BattleMode targetGameMode{};  // of the battle being loaded
  int targetMapType = 0;
  bool hasAutoStartPve = false;

  /// The next home screen opens on its first tab.
  void ForgetWhatWasAskedFor();
  /// One of the events above, where there is a manager that has it.
  static void Raise(Ref<GameEvent> GameEventManager::* which);
  /// To victory and defeat.
  template <class Listener, class Handler>
  static void ListenToEnd(Listener* listener, Handler handler) {
    if (!Exists()) return;
    for (const Ref<GameEvent>& end : {Instance()->onVictory, Instance()->onLoose})
      if (end) end->AddListener(listener, handler);
  }
  /// What a battle listened to; purchases and the wallet keep their listeners.
  void ClearAllEvent();

private:
  FIELDS(GameEventManager, onVictory, onLoose, onPurchaseSuccess, onCurrencyChangeEvent, onHeroListUpdate,
         onCallEndGame, onBattleStateChangeEvent, cameraZoomVariable)
};

}  // namespace Varnholt
