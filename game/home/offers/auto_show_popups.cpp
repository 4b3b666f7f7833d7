/*
 * Defines the links of the home screen's chain and the order in which they are asked. A link
 * decides in NeedToShow from the profile, remote values, saved marks and purchases, and Show then
 * opens its popup. Most offers also ask the base class, which holds them back while a new feature
 * waits to be introduced; unlocked heroes, notices and the rating question skip that check. Links
 * that pass themselves to Open, or continue in a callback, must stay alive while their popup is
 * up.
 */
#include "game/home/offers/auto_show_popups.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/time/player_day.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/reward_manager.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/home_ui.h"
#include "game/home/notices/notice_board_popup.h"
#include "game/home/offers/character_pack_controller.h"
#include "game/home/offers/event_pack_popup_showing_manager.h"
#include "game/home/offers/home_popup_showing_manager.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"

namespace Varnholt {

using namespace PlayerPrefsData;

namespace {

constexpr int mostStarterPacks = 2, mostCharacterPacks = 2;  // a day

const Ref<HomePopupShowingManager>& Manager() { return HomePopupShowingManager::instance; }
// Needs a loaded profile, as the pointer is followed without a check.
const VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
const Qov::RemoteConfigData& RemoteConfigData() { return Qov::RemoteConfigSDK::Values(); }
int Chapter() { return Profile().TouchedRpgIndex().chapter; }

class StoreUnlockedHeroShowingManager : public AbstractAutoShowPopup {
  bool NeedToShow() override { return RewardManager::Instance()->CheckUnlockHero(); }
  void Show() override {
    // When the hero has been shown, control goes to CheckAndShowHomePopup and not to the next
    // link, unlike the notices below.
    RewardManager::Instance()->ShowUnlockHero({Manager().Get(), &HomePopupShowingManager::CheckAndShowHomePopup});
  }
};

class NoticeBoardPopupShowingManager : public AbstractAutoShowPopup {
  bool NeedToShow() override { return Qov::QovApp::Instance().noticeBoardService.AnyNotice(); }
  void Show() override {
    // Runs after the whole round of letters, not after each one, and then asks the links behind
    // this one.
    HomeUI::Instance()->noticeBoardPopup->CheckAndShowNotice({Manager().Get(), [this] { ContinueChain(); }});
  }
};

class StaterPackPopupShowingManager : public AbstractAutoShowPopup {
  bool NeedToShow() override {
    if (Chapter() < RemoteConfigData().levelRpgUnlockStarterPack || GetIsShowStater()) return false;
    if (Profile().purchaseProfile.purchaseStarterPackAt || !AbstractAutoShowPopup::NeedToShow()) return false;
    if (ShopDataManager::Instance()->IsPurchased(ShopDataManager::starterPack)) return false;
    // Asking has a side effect here: a count left from another day is set to 0 before it is
    // compared. With a limit of 2, counts 0 and 1 let the pack through and 2 holds it back.
    if (GetTimeShowStater() != PlayerDay::Today()) SetCountShowStater(0);
    return GetCountShowStater() < mostStarterPacks;
  }
  void Show() override { Manager()->Open(SceneName::StarterPack, *this); }
};

/// Comes once a day at most, and only to whoever has lost a battle.
class LimitOfferPopupShowingManager : public AbstractAutoShowPopup {
  // CharacterPackHandler::ShowPack clears the lost battle, so once a hero's pack has been shown
  // this offer stays away until that mark is set again.
  bool NeedToShow() override {
    return AbstractAutoShowPopup::NeedToShow() &&
           !ShopDataManager::Instance()->IsPurchased(ShopDataManager::oneTimeOffer) &&
           GetTimeShowLimitPack() != PlayerDay::Today() && GetIsLoseBattle();
  }
  void Show() override { Manager()->Open(SceneName::LimitOfferPack, *this); }
};

class DailyRewardPopupShowingManager : public AbstractAutoShowPopup {
  bool NeedToShow() override {
    return !_hasShown && Chapter() >= RemoteConfigData().levelRpgUnlockDailyReward &&
           AbstractAutoShowPopup::NeedToShow() && DailyRewardManager::HasRewardCanClaim() &&
           DailyRewardManager::Instance()->IsAnyDayOpen();
  }
  void Show() override {
    _hasShown = true;
    HomeUI::OpenQuestAndDailyReward(TabSelected::TabDailyReward);
  }
  // Lasts as long as the link itself and is not saved, so a newly built chain may open the daily
  // reward again if one can still be claimed.
  bool _hasShown = false;
};

class RatingPopupShowingManager : public AbstractAutoShowPopup {
  bool NeedToShow() override { return GetShowRatingPopup() && !GetClickYesRatingPopup(); }
  void Show() override {
    // The request is used up before the popup opens, so each request brings the question once,
    // whatever the answer.
    SetShowRatingPopup(false);
    Manager()->Open(SceneName::RatingPopup, *this);
  }
};

class CharacterPopupShowingManager : public AbstractAutoShowPopup {
  // Only looks whether there is a candidate. The choice is left to the popup, because choosing
  // uses up a hero's turn.
  bool NeedToShow() override {
    CharacterPackController& packs = *CharacterPackController::Instance();
    return !showed && Profile().rpgLevel >= RemoteConfigData().levelRpgUnlockCharacterPack &&
           AbstractAutoShowPopup::NeedToShow() && packs.CharacterPackShowingCount() < mostCharacterPacks &&
           packs.AnyCharacterPackToShow();
  }
  void Show() override {
    showed = true;
    CharacterPackController& packs = *CharacterPackController::Instance();
    // This count is saved, while showed belongs to the link. At a count of 1 the check passes and
    // 2 is stored; a chain built later that day then finds 2 and stays quiet.
    packs.SetCharacterPackShowingCount(packs.CharacterPackShowingCount() + 1);
    Manager()->Open(SceneName::CharacterPack, *this);
  }
  bool showed = false;
};

}  // namespace

void EventPackPopupShowingManager::Show() { Manager()->Open(SceneName::EventPack, *this); }

// Position is priority: an offer near the end gets its chance only when those before it decline or
// pass the chain on. The links come back unconnected; whoever owns them calls SetNext and keeps
// them alive, since the chain holds plain pointers.
std::vector<std::unique_ptr<AbstractAutoShowPopup>> AutoShowPopups() {
  std::vector<std::unique_ptr<AbstractAutoShowPopup>> popups;
  popups.push_back(std::make_unique<StoreUnlockedHeroShowingManager>());
  popups.push_back(std::make_unique<NoticeBoardPopupShowingManager>());
  popups.push_back(std::make_unique<StaterPackPopupShowingManager>());
  popups.push_back(std::make_unique<LimitOfferPopupShowingManager>());
  popups.push_back(std::make_unique<EventPackPopupShowingManager>());
  popups.push_back(std::make_unique<DailyRewardPopupShowingManager>());
  popups.push_back(std::make_unique<RatingPopupShowingManager>());
  popups.push_back(std::make_unique<CharacterPopupShowingManager>());
  return popups;
}

}  // namespace Varnholt
