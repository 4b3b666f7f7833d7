/// Notifications between components that don't know each other, by id. Every listener has run when a post returns.
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

#include <any>

namespace Varnholt {

ENUM(EventID, GameSessionStart, NoticePurchaseSuccess, NewIndicatorUpdateData, EndGameGenerateRanking, LoadVFX,
     LoadMenuVFX, UnloadVFX, UnloadMenuVFX, ForceUnloadMenuVFX, UnloadCharacterVFX, OnCharacterLoad, OnCharacterUnload,
     EnableMouseRotation, UpdateCurrencyText, UpdateBattlePassTrophy, ChangeProfile, OpenShop, ChangeGear, LoadNotify,
     BuyStarterPack, BuyOneTimeOfferPack, BuyEventPack, EndGame, LoseGame, WinPve, DefeatCreep, DestroyBuilding,
     LevelUpHero, ReRollSkill, GetFreeResource, Login, UpdateGear, AddQuestPoint, Stamina, UpdateCountdownTimer,
     PlayPve, SpendGems, OpenChest, OpenRelic, ScrapGear, MergeGear, SpendDefenderTicket, UpgradeDefenderTower,
     SpendGold, SpendStamina, QuickCollect, ClearChapter, ObtainGear, NewDay, SpendSoulRushTicket, SpendGoldRushTicket,
     SpendTowerModeTicket, SpendPvpTicket, LimitBreakHero, OpenGachaSuccess, UpdateRpgLevel, TrainingChange,
     UpdateProfile)

/// Listeners are a method of an object, and go with it; one that throws is dropped. A method may leave out the
/// parameters it doesn't need:
///
///   EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, this, &CurrencyText::Refresh);
///   void Refresh(const CurrencyTextMsg& message);
class EventDispatcher {
public:
  template <class Receiver, class Class, class... Arguments>
  static void RegisterListener(EventID id, Receiver* receiver, void (Class::*method)(Arguments...)) {
    Register(id, Make(receiver, method));
  }
  template <class Receiver, class Class, class... Arguments>
  static void RemoveListener(EventID id, Receiver* receiver, void (Class::*method)(Arguments...)) {
    Remove(id, Make(receiver, method));
  }
  static void PostEvent(EventID id, Component* sender = nullptr, const std::any& payload = {});
  static void RemoveAllListener(EventID id);
  static void ClearAllListener();
  /// Sweeps out the listeners whose object is gone.
  static void RemoveRedundancies();
  /// Posts every id that anybody listens to.
  static void RaiseAllEventToTest();

private:
  struct Listener {
    Ref<const Object> receiver;
    std::array<char, 2 * sizeof(void*)> method{};
    std::function<void(Component*, const std::any&)> call;
    bool removed = false;
  };
  struct Lists;

  template <class Receiver, class Class, class... Arguments>
  static Listener Make(Receiver* receiver, void (Class::*method)(Arguments...)) {
    Listener listener{Ref<const Object>(receiver)};
    std::memcpy(listener.method.data(), &method, sizeof(method));
    Class* self = receiver;
    if constexpr (sizeof...(Arguments) == 0)
      listener.call = [self, method](Component*, const std::any&) { (self->*method)(); };
    else if constexpr (sizeof...(Arguments) == 1)
      listener.call = [self, method](Component*, const std::any& payload) {
        (self->*method)(std::any_cast<const std::decay_t<Arguments>&>(payload)...);
      };
    else
      listener.call = [self, method](Component* sender, const std::any& payload) { (self->*method)(sender, payload); };
    return listener;
  }
  static void Register(EventID id, Listener listener);
  static void Remove(EventID id, const Listener& like);
};

}  // namespace Varnholt
