#include "game/pve/defence/ui_popup_defender_mode.h"

#include "engine/files/preferences.h"
#include "engine/particles/particles.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/battle/battle_mode.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/player_day.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/battle_fee.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_claim.h"
#include "game/home/home_ui.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

using Qov::QovApp;

constexpr const char *location = "crystal_defense_scene", *dayClaimTicketFree = "dayClaimTicketFree";
constexpr float pulseSize = 1.5f, pulseUp = 0.3f, pulseDown = 0.15f;  // seconds

static const VnUserProfile& Profile() { return *QovApp::Instance().profile; }
static int RoundsPerGame() { return std::max(PVEDataManager::GetDefenderLevelToSave(), 1); }
static const DefenderTowerLevel* NextLevel() {
  return PVEDataManager::GetDefenderTowerLevel(Profile().defenderTowerLevel + 1);
}
static bool HasTicket() { return CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType::DefenderTicket, 1); }

static bool TakeTicket(const char* event) {
  return CurrencyManager::Instance()->RemoveCurrency(CurrencyType::DefenderTicket, 1, location, event);
}

/// Another phone may have shown it. Players without an account have only this one.
static bool IsVideoLeft() {
  const int today = PlayerDay::Today();
  return Preferences::GetInt(dayClaimTicketFree, -1) != today &&
         QovApp::Instance().GetInt(dayClaimTicketFree, -1) != today;
}
static void NoteVideo(int day) {
  Preferences::SetInt(dayClaimTicketFree, day);
  Preferences::Flush();
  QovApp::Instance().SetInt(dayClaimTicketFree, day);
}

int UIPopupDefenderMode::CountStages() { return PVEDataManager::GetCountDefenderLevel() / RoundsPerGame(); }

int UIPopupDefenderMode::CurrentStage() {
  return std::min(Profile().ClampDefenderRound() / RoundsPerGame() + 1, std::max(CountStages(), 1));
}

bool UIPopupDefenderMode::IsForVideo() { return !HasTicket() && IsVideoLeft(); }

void UIPopupDefenderMode::OnStart() {
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_50);
  ShowTowerData();
  ShowChallengeLook();
  btnClose->clicked.Add(this, &UIPopupDefenderMode::OnClickCloseButton);
  btnChallenge->clicked.Add(this, &UIPopupDefenderMode::Challenge);
  btnLevelUp->clicked.Add(this, [this] { CanUpgrade() ? Upgrade() : ReportMissingResources(); });
  for (auto refresh : {&UIPopupDefenderMode::ShowWhetherPayable, &UIPopupDefenderMode::ShowChallengeLook})
    EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, this, refresh);
  SetUpQuickRaid();
}

void UIPopupDefenderMode::OnClickCloseButton() {
  if (std::exchange(isLeaving, true)) return;
  AddressableSceneManager::UnloadScene(SceneName::UIDEFENDER);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_crystal_close);
}

// ---- the crystal's level

void UIPopupDefenderMode::ShowTowerData() {
  const int round = Profile().ClampDefenderRound();
  CoreAnalytic::SafeLogEvent(false, EventName::crystal_defense_scene_appear, {{EventParam::current_stage, round}});
  txtWave->SetText(Localized("DEFENCE_STAGE_OF", {CurrentStage(), CountStages()}));
  const DefenderTowerLevel* level = PVEDataManager::GetCurrentDefenderTower();
  txtHp->SetText(Localized("DEFENCE_HP", {level ? level->hp : 0}));
  btnLevelUp->SetInteractable(NextLevel());
  ShowWhetherPayable();
  if (NextLevel()) {
    txtLevel->SetText(Localized("LEVEL", {Profile().defenderTowerLevel}));
    ShowUpgradeOffer();
    return;
  }
  txtLevel->SetText(Localized("DEFENCE_LEVEL_MAX"));
  for (const Ref<Label>& price : {txtResourceLevelUp1, txtResourceLevelUp2}) {
    price->SetText("--");
    PriceText::Follow(*price, CurrencyType::Coin, 0);
  }
}

bool UIPopupDefenderMode::CanUpgrade() {
  return NextLevel() && std::ranges::all_of(NextLevel()->resourceUpdate, [](const GameResource& part) {
           return CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType(part.id), part.amount);
         });
}

/// Also when the wallet changes.
void UIPopupDefenderMode::ShowWhetherPayable() { updateAble->SetActive(CanUpgrade()); }

Task<> UIPopupDefenderMode::ShowUpgradeOffer() {
  const std::vector<GameResource> price = NextLevel()->resourceUpdate;
  co_await ShowPrice(price[0], txtResourceLevelUp1, iconResourceLevelUp1);
  co_await ShowPrice(price[1], txtResourceLevelUp2, iconResourceLevelUp2);
}

Task<> UIPopupDefenderMode::ShowPrice(GameResource price, Ref<Label> amount, Ref<ImageView> icon) {
  if (!amount) co_return;
  amount->SetText(MoneyFormat::FormatMoney(price.amount, "F1"));
  PriceText::Follow(*amount, CurrencyType(price.id), price.amount);
  const Ref<Sprite> sprite = co_await SpriteDataManager::Instance()->GetIconGamResource(price);
  if (icon) icon->SetSprite(sprite);
}

void UIPopupDefenderMode::Upgrade() {
  const int target = Profile().defenderTowerLevel + 1;
  const std::vector<GameResource> price = NextLevel()->resourceUpdate;
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
  const Qov::GainFor crystal("crystal");
  const bool isPaid = CurrencyManager::Instance()->RemoveListCurrency(price, location, "crystal_level_up");
  CoreAnalytic::SafeLogEvent(false, EventName::bc_crystal_level_up, {{EventParam::level, isPaid ? target : -2}});
  if (isPaid) {
    QovApp::Instance().profile->defenderTowerLevel = target;
    ShowLevelUp();
    ShowTowerData();
    EventDispatcher::PostEvent(EventID::UpgradeDefenderTower, this);
  } else {
    NotificationController::instance->Initialize()
        .SetErrorTitle()
        .SetText(Localized("DEFENCE_UPGRADE_FAILED"))
        .WithYesButton(Localized("OK"), nullptr)
        .Show();
  }
  QovApp::Instance().SyncChangedData();
}

void UIPopupDefenderMode::ShowLevelUp() {
  vfxLevelUp->Play();
  Node* label = txtHp->node;
  pulse.Stop();
  label->SetLocalScale(1);
  pulse = Sequence(this).Then(Tween::Scale(label, pulseSize, pulseUp)).Then(Tween::Scale(label, 1, pulseDown));
}

void UIPopupDefenderMode::ReportMissingResources() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_crystal_level_up, {{EventParam::level, -1}});
  const int coins = NextLevel() ? NextLevel()->resourceUpdate[0].amount : 0;
  const bool isOfWood = CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType::Coin, coins);
  auto toShop = [this, isOfWood] {
    OnClickCloseButton();
    GameEventManager::Instance()->shopTargetShow = isOfWood ? ShopTargetShow::DailySection : ShopTargetShow::Resource;
    if (HomeUI::Exists()) HomeUI::Instance()->ClickShop();
  };
  NotificationController::instance->ShowPopupNotEnoughResources({this, toShop});
}

// ---- a game

void UIPopupDefenderMode::ShowChallengeLook() {
  adsChallenge->SetActive(IsForVideo());
  ticketChallenge->SetActive(!IsForVideo());
}

void UIPopupDefenderMode::Challenge() {
  if (isBusy || isLeaving) return;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_crystal_defense_challenge);
  if (HasTicket()) {
    if (BattleFee::Pay(CurrencyType::DefenderTicket, 1, location, "crystal_challenge")) StartBattle();
  } else if (IsVideoLeft()) {
    isBusy = true;
    AdsManager::Instance()->ShowRewardAds(VideoReward::None, {this, &UIPopupDefenderMode::OnVideoEnd}, "Ads_Challenge");
  } else {
    ShowNotEnoughTickets();
  }
}

/// Hears of a video that was watched once more, when it closes.
void UIPopupDefenderMode::OnVideoEnd(bool isWatched) {
  if (isLeaving || !IsVideoLeft()) return;
  isBusy = false;
  if (isWatched) EnterByVideo();
}

/// The preferences are a file of their own: nothing is taken there before the profile has noted what for.
Task<> UIPopupDefenderMode::EnterByVideo() {
  isLeaving = true;
  co_await BattleFee::PayWithVideo(CurrencyType::DefenderTicket);
  NoteVideo(PlayerDay::Today());
  if (!IsAlive()) co_return;
  ShowChallengeLook();
  StartBattle();
}

void UIPopupDefenderMode::GiveVideoBack() { NoteVideo(-1); }

void UIPopupDefenderMode::StartBattle() {
  isLeaving = true;
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogChapterEnter("tower_defense_start", "crystal_defense");
  auto load = [this] {
    isLeaving = false;  // the menu is still there, should the battle not load
    SceneLoaderHelper::LoadBattleScene(BattleMode::Defender, 0, nullptr);
  };
  TransitionFX::Instance()->StartFade({this, load});
}

void UIPopupDefenderMode::ShowNotEnoughTickets() {
  auto toQuests = [this] {
    OnClickCloseButton();
    HomeUI::OpenQuestAndDailyReward(TabSelected::TabQuest);
  };
  NotificationController::instance->Initialize()
      .WithoutExitButton()
      .WithTitle(Localized("DEFENCE_NO_TICKET_TITLE"), false)
      .SetText(Localized("DEFENCE_NO_TICKET"))
      .WithYesButton(Localized("GO"), {this, toQuests})
      .Show();
}

// ---- a quick raid

void UIPopupDefenderMode::SetUpQuickRaid() {
  const int stage = Profile().ClampDefenderRound() / RoundsPerGame();
  txtCurrentStageClaim->SetText(stage > 0 ? Localized("STAGE", {stage}) : "");
  btnQuickRaid->clicked.Add(this, &UIPopupDefenderMode::QuickRaid);
}

void UIPopupDefenderMode::QuickRaid() {
  if (isBusy || isLeaving) return;
  const int round = Profile().ClampDefenderRound();
  if (round < RoundsPerGame())
    return NotificationController::instance->Initialize()
        .WithTitle(Localized("DEFENCE_QUICK_RAID_TITLE"), false)
        .SetText(Localized("DEFENCE_NO_QUICK_RAID"))
        .WithYesButton(Localized("CONFIRM"), nullptr)
        .Show();
  CoreAnalytic::SafeLogEvent(false, EventName::bc_crystal_defense_quick_raid,
                             {{EventParam::stage, HasTicket() ? CurrentStage() : -1}});
  if (!HasTicket()) return ShowNotEnoughTickets();
  Claim(PVEDataManager::GetDefenderResources(RoundsPerGame(), round, true), round);
}

Task<> UIPopupDefenderMode::Claim(std::vector<GameResource> rewards, int round) {
  constexpr const char* event = "crystal_quick_raid";
  isBusy = true;
  const auto won = co_await PayClaim(
      {event, std::move(rewards), location, event + std::to_string(round), [] { return TakeTicket(event); }});
  if (!IsAlive()) co_return;
  isBusy = false;
  if (!won) co_return;
  ShowTowerData();
  ShowChallengeLook();
  ShowClaimed(*won, &AreaOf(*node), nullptr);
}

}  // namespace Varnholt
