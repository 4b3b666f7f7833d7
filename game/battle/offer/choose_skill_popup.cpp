/*
 * Runs the card offers of a battle, one showing at a time. Show and ShowBonus queue a request, and
 * BeginShowing takes the first. Each pick goes from BeginPick through RefreshSkill to LayOnTable;
 * a tapped card then asks AcceptChoice, and its callback calls Hide once its animation is over.
 * Hide begins the next pick or closes, and EndClosing resumes the game and turns to the next
 * request. Whether a tap counts depends on state that these steps share, which TakesChoice sums
 * up.
 */
#include "game/battle/offer/choose_skill_popup.h"

#include "engine/base/log.h"
#include "engine/files/preferences.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/battle/hud/ui_ultimate_skill_count_down.h"
#include "game/battle/offer/battle_card_ui.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/analytics/event_name.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/heroes/base_hero_controller.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/roguelike_system.h"
#include "game/roguelike/views/slot_skill_battle.h"

namespace Varnholt {

constexpr int picksBeforeBoss = 15;
constexpr int mostPicks = 30;  // developers ask for any number
constexpr int firstRerollLevel = 2, lastTowerOfferLevel = 10;
constexpr float longestVideoWait = 15;  // seconds with the game in front: an answer may get lost, the battle may not
constexpr float ultimateTipScale = 2;
constexpr float autoPickPause = 0.3f;

static bool IsTowerOrFarm() {
  return BattleController::IsMode(BattleMode::Tower) || BattleController::IsMode(BattleMode::FarmResources);
}

void ChooseSkillPopup::OnWake() {
  refreshBtn->clicked.Add(this, &ChooseSkillPopup::OnRefreshSkillBtnClick);
  takeAllBtn->clicked.Add(this, &ChooseSkillPopup::OnTakeAllBtnClick);
  learnedSkillsBtn->clicked.Add(this, &ChooseSkillPopup::ShowLearnedSkillPanel);
  autoButton->clicked.Add(this, &ChooseSkillPopup::OnAutoButtonClick);
  autoButton->node->SetActive(CoreData::Exists() && CoreData::Instance()->globalData.isDebug);
  for (const Ref<BattleCardUI>& view : skillInfoUis)
    view->AddOnChooseSkillCallbackAction({this, [this, view] { Hide(view.Get()); }});
  _rerollCount = Qov::RemoteConfigSDK::Values().maxReRollSkill;
}

void ChooseSkillPopup::OnFrame() {
  timeShowup += Time::step;
  // Unscaled, so that a change of the game's speed doesn't stretch the wait.
  videoPatience -= Time::FrameUnscaled();
  // A battle that ends takes an open offer away, but a pick already made is left to finish its
  // animation.
  if (isOnTable && !hasChooseSkill && BattleController::IsGameEnd()) Hide(nullptr);
}

/// Switched off from outside, it gives up what it had to show.
void ChooseSkillPopup::OnDisable() {
  // Close also switches the node off, but by then no pick is left, so a regular closing stops
  // here.
  if (numSkill < 1) return;
  numSkill = 0;
  isOnTable = false;
  showing.reset();
  waiting.clear();
  GameHelper::ResumeGlobal(*this);
}

void ChooseSkillPopup::OnDestroy() { GameHelper::ResumeGlobal(*this); }

int ChooseSkillPopup::GetCurrentLevel() { return RoguelikeSystem::instance ? RoguelikeSystem::instance->Level() : 0; }

// ---- opening

void ChooseSkillPopup::Show(int picks, Callback<> onComplete) {
  // The wish for mythic cards holds for one request and is reset as it is read. The number of
  // picks is kept in range: 0 becomes 1, and 100 becomes 30.
  Ask({std::clamp(picks, 1, mostPicks), false, std::exchange(isOnlyMythicCard, false), std::move(onComplete)});
}

void ChooseSkillPopup::ShowBonus() { Ask({1, true, std::exchange(isOnlyMythicCard, false), {}}); }

void ChooseSkillPopup::Ask(Showing wanted) {
  waiting.push_back(std::move(wanted));
  // While another showing is open the request waits, and EndClosing begins it.
  if (!showing) BeginShowing();
}

void ChooseSkillPopup::BeginShowing() {
  showing = std::move(waiting.front());
  waiting.erase(waiting.begin());
  // Counts down the picks still to come, while totalSkill keeps the full number.
  numSkill = showing->totalSkill;
  closingsLeft = 1;
  if (showing->onComplete) onHide.push_back(showing->onComplete);
  // Has to come before BeginPick, which gives up the pick while the node is inactive.
  node->SetActive(true);
  titleNormal->SetActive(numSkill == 1);
  titleMultiSkill->SetActive(numSkill > 1 && numSkill != picksBeforeBoss);
  titleBoss->SetActive(numSkill == picksBeforeBoss);
  ShowSlots();
  // Tells BeginPick that this is the first pick of the showing, which gets a banner.
  upSkill->SetActive(false);
  BeginPick();
}

void ChooseSkillPopup::ShowSlots() {
  // Slots of the showing before go even when a single pick needs none of its own.
  for (const Ref<SlotSKillBattle>& slot : std::exchange(listSkillLearned, {})) Destroy(slot->node);
  learnedRow->SetActive(numSkill > 1);
  if (numSkill == 1) return;
  for (int number = 1; number <= numSkill; ++number) {
    listSkillLearned.push_back(Copy(slotTemplate, parentListSkillLearned.Get()));
    listSkillLearned.back()->SetIndex(number);
  }
  txtSkillLearnedCount->SetText(Localized("OFFER_PICKS", {0, numSkill}));
}

void ChooseSkillPopup::BeginPick() {
  if (BattleController::instance) BattleController::instance->BlockUsingSkillAfterChooseCard();
  hasChooseSkill = false;
  // Hide calls BeginPick again while picks remain, so this counts down through all of them to the
  // closing.
  if (!IsActive() || BattleController::IsCheatMode() || BattleController::IsGameEnd()) return Hide(nullptr);
  timeShowup = 0;
  if (!isIntut) GameHelper::PauseGlobal(*this);
  // On false, RefreshSkill has already called Hide, which may have begun the next pick or closed,
  // so nothing more may happen here.
  if (!RefreshSkill(showing->isOnlyMythic)) return;
  // Cards still lie there from the pick before, so the next are dealt without a banner.
  if (upSkill->IsActive()) return LayOnTable();
  StartRoutine(PlayBanner());
}

Routine ChooseSkillPopup::PlayBanner() {
  Node& banner = showing->isShowBonusEffect ? *bonusEffect : *levelUpEffect;
  banner.SetActive(true);
  co_await Delay(timeLevelUpVFX);
  banner.SetActive(false);
  LayOnTable();
}

/// Ends the pick, and answers false, when there is nothing to offer.
bool ChooseSkillPopup::RefreshSkill(bool isOnlyMythic) {
  // An answer to a video that was asked for during an earlier offer no longer matches and is
  // ignored.
  ++offerNumber;
  videoPatience = 0;
  offered.clear();
  for (const Ref<BattleCardUI>& view : skillInfoUis) view->node->SetActive(false);
  // With 5 picks in all and 3 left, this is pick 5 - 3 + 1 = 3 of 5.
  txtTitle->SetText(IsTowerOrFarm()
                        ? Localized("OFFER_TITLE_COUNTED", {showing->totalSkill - numSkill + 1, showing->totalSkill})
                        : Localized("OFFER_TITLE"));
  try {
    for (const Ref<BaseCard>& card : DrawOffer(isOnlyMythic)) {
      if (!card || offered.size() == skillInfoUis.size()) continue;
      const Ref<BattleCardUI>& view = skillInfoUis[offered.size()];
      // Filled before it is switched on, as that deals it. It counts as offered only after both,
      // so when a card throws, those before it remain on offer.
      view->SetSkillData(card, this);
      view->node->SetActive(true);
      offered.push_back(view);
    }
  } catch (...) {
    LogError("offering cards", std::current_exception());
  }
  if (!offered.empty()) return true;
  Hide(nullptr);
  return false;
}

std::vector<Ref<BaseCard>> ChooseSkillPopup::DrawOffer(bool isOnlyMythic) const {
  if (!RoguelikeRandomRule::Exists()) return {};
  RoguelikeRandomRule& rule = *RoguelikeRandomRule::Instance();
  const int level = GetCurrentLevel();
  if (IsTowerOrFarm() && level <= lastTowerOfferLevel) return rule.Get3CardTower(level, showing->isShowBonusEffect);
  return rule.Get3Card(level, showing->isShowBonusEffect, isOnlyMythic);
}

static void PlayDealing() {
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("SFX_Battle_ChooseSkills_01.ogg");
}

void ChooseSkillPopup::LayOnTable() {
  isOnTable = true;
  upSkill->SetActive(true);
  mask->SetActive(false);
  PlayDealing();

  const bool isTutorial = TutInHomeManager::IsInBattleTut(), isSingle = showing->totalSkill == 1;
  // Taking all is for a single ordinary offer outside the tutorial, and no longer there once it
  // has been used.
  takeAllBtn->node->SetActive(!isTutorial && isSingle && !showing->isShowBonusEffect && !hasTakeAll);
  learnedSkillsBtn->node->SetActive(!isTutorial && isSingle &&
                                    !RoguelikeRandomRule::Instance()->UnlockedCards().empty());
  // Off by default; RefreshRematch switches it on when rerolls are left and the remote values
  // allow it.
  refreshBtn->node->SetActive(false);
  if (!isTutorial && GetCurrentLevel() >= firstRerollLevel) RefreshRematch();
}

void ChooseSkillPopup::RefreshRematch() {
  if (_rerollCount < 1) return;
  txtRefreshCount->SetText(Localized("OFFER_REROLLS_LEFT", {_rerollCount}));
  CoreAnalytic::SafeLogEvent(false, EventName::ability_reroll_rewards_ads_appear);
  refreshBtn->node->SetActive(Qov::RemoteConfigSDK::Values().enable_refresh_card);
}

// ---- picking

bool ChooseSkillPopup::TakesChoice() const {
  // While videoPatience is above zero an answer is awaited, and no card can be taken until it
  // comes or the time runs out.
  return isOnTable && !hasChooseSkill && videoPatience <= 0 && upSkill->IsActive();
}

bool ChooseSkillPopup::IsWaitingForPick() const {
  return TakesChoice() && std::ranges::all_of(offered, [](const Ref<BattleCardUI>& view) { return view->IsInSight(); });
}

bool ChooseSkillPopup::AcceptChoice(const BattleCardUI& item, bool isTakeAll) {
  if (!TakesChoice() || !item.IsActive()) return false;
  // The table stays open for the other cards; TakeAllSkill closes it to further picks itself.
  if (isTakeAll) return true;
  hasChooseSkill = true;
  EnableMask(item);
  return true;
}

void ChooseSkillPopup::EnableMask(const BattleCardUI& item) {
  mask->SetActive(true);
  for (const Ref<BattleCardUI>& view : offered)
    if (view != &item) view->FadeOut();
}

void ChooseSkillPopup::Hide(const BattleCardUI* item) {
  // A card's callback that comes after OnDisable has dropped the showing finds nothing to do.
  if (!showing) return;
  isOnTable = false;
  const Ref<BaseCard> card = item ? item->CardData() : nullptr;
  // Comes before the countdown, as FillSlot gets its index from numSkill: the first of 5 picks
  // goes to slot 5 - 5 = 0.
  if (card && showing->totalSkill > 1) FillSlot(*card);
  if (--numSkill > 0) {
    BeginPick();
    if (RoguelikeSystem::instance) RoguelikeSystem::instance->IncreaseLevel();
    return;
  }
  if (card) LogPick(*card);
  Close();
  if (!ShowFirstUltimateTip(card)) EndClosing();
}

void ChooseSkillPopup::FillSlot(const BaseCard& card) {
  const int taken = showing->totalSkill - numSkill;
  listSkillLearned.at(taken)->SetData(card);
  txtSkillLearnedCount->SetText(Localized("OFFER_PICKS", {taken + 1, showing->totalSkill}));
}

void ChooseSkillPopup::LogPick(const BaseCard& card) const {
  if (!BattleController::instance || !BattleController::instance->battleEventLogging) return;
  std::vector<std::string> slugs;
  for (const Ref<BattleCardUI>& view : offered) slugs.push_back(view->CardData()->slug);
  BattleController::instance->battleEventLogging->LogLevelUpEvent(GetCurrentLevel(), slugs, card.slug, timeShowup);
}

// ---- closing

void ChooseSkillPopup::Close() {
  for (const Ref<Node>& part : {Ref<Node>(node), mask, levelUpEffect, bonusEffect}) part->SetActive(false);
  for (const Callback<>& callback : onHide) {
    // A callback that throws must not keep the others from running, nor the game from being
    // resumed afterwards.
    try {
      callback();
    } catch (...) {
      LogError("closing the card offer", std::current_exception());
    }
  }
  if (BattleStartVFXManager::instance) BattleStartVFXManager::instance->isShowChooseSkills = false;
}

/// The closing ends with the tip. False where none is due.
bool ChooseSkillPopup::ShowFirstUltimateTip(const Ref<BaseCard>& card) {
  auto* heroCard = dynamic_cast<const BaseHeroCard*>(card.Get());
  if (!heroCard || heroCard->subCardType != SubCardType::Ultimate || Preferences::GetInt("fistPickUltimate") != 0)
    return false;
  // Stored before the tip appears, so it is given only once, even if the game ends while it shows.
  Preferences::SetInt("fistPickUltimate", 1);
  UIUltimateSkillCountDown* target = HeroUtilSkillActionPanel::GetHeroTarget(heroCard->heroId);
  TutorialCanvas::ShowNewUltimate(card->cardIconSprite, ultimateTipScale, Localized("OFFER_FIRST_ULTIMATE"),
                                  target ? target->node : nullptr, {this, &ChooseSkillPopup::EndClosing});
  return true;
}

void ChooseSkillPopup::EndClosing() {
  if (--closingsLeft > 0) return;
  showing.reset();
  // The game resumes even if another request waits; its BeginPick asks for the pause again, unless
  // isIntut is set.
  GameHelper::ResumeAfterChooseSkill(*this);
  if (!waiting.empty()) BeginShowing();
}

// ---- what videos pay

void ChooseSkillPopup::OnRefreshSkillBtnClick() {
  if (refreshBtn->IsActive()) AskForVideo("reroll_ability", &ChooseSkillPopup::OnRefreshSkillReward);
}

void ChooseSkillPopup::OnTakeAllBtnClick() {
  if (takeAllBtn->IsActive()) AskForVideo("take_all_ability", &ChooseSkillPopup::TakeAllSkill);
}

void ChooseSkillPopup::AskForVideo(const std::string& placement, void (ChooseSkillPopup::*reward)()) {
  if (!TakesChoice() || !AdsManager::Exists()) return;
  videoPatience = longestVideoWait;
  auto answer = [this, reward, asked = offerNumber](bool isWatched) {
    if (asked != offerNumber) return;
    // Cleared first, because TakesChoice refuses while the wait runs. An answer later than that
    // still pays, as long as the same offer is open and nothing was chosen.
    videoPatience = 0;
    if (isWatched && TakesChoice()) (this->*reward)();
  };
  AdsManager::Instance()->ShowRewardAds(VideoReward::RerollSkill, {this, answer}, placement);
}

void ChooseSkillPopup::OnRefreshSkillReward() {
  // One reroll for each pick: the button can come back only when LayOnTable runs for the next.
  refreshBtn->node->SetActive(false);
  PlayerPrefsData::SetRerollCount(--_rerollCount);
  EventDispatcher::PostEvent(EventID::ReRollSkill, this);
  if (BattleController::instance) ++BattleController::instance->rerollCount;
  // The new cards aren't limited to mythic ones, even where the showing asked for that.
  if (RefreshSkill(false)) PlayDealing();
}

void ChooseSkillPopup::TakeAllSkill() {
  mask->SetActive(true);
  hasTakeAll = true;
  // Each card calls Hide when its own animation ends, and only the last may end the showing: with
  // three cards EndClosing counts 3, 2, 1 and goes on at 0.
  closingsLeft = int(offered.size());
  for (const Ref<BattleCardUI>& view : offered) view->OnChooseSkill(true);
  // Set only after the loop, since AcceptChoice would refuse the second card and those after it.
  hasChooseSkill = true;
}

// ---- the cards learned so far

void ChooseSkillPopup::ShowLearnedSkillPanel() {
  if (!TakesChoice()) return;
  // With this off TakesChoice refuses too, so nothing is taken behind the panel.
  upSkill->SetActive(false);
  learnedSkillPanel->SetActive(true);
}

void ChooseSkillPopup::CloseLearnedPanel() {
  learnedSkillPanel->SetActive(false);
  // The offer may have ended while the panel was open; then its cards stay away.
  upSkill->SetActive(isOnTable);
}

// ---- for developers

void ChooseSkillPopup::OnAutoButtonClick() {
  // Stops the run before, so that repeated clicks don't leave several picking side by side.
  autoPicking.Stop();
  autoPicking = StartRoutine(IEShowAutoSkill());
}

/// Ends with the showing, as its object goes inactive.
Routine ChooseSkillPopup::IEShowAutoSkill() {
  for (;;) {
    // Doesn't wait for IsInSight, so it may take a card that is still being dealt.
    if (TakesChoice()) offered[engineRandom.Int(0, int(offered.size()))]->OnChooseSkill(false);
    co_await RealSeconds(autoPickPause);
  }
}

void ChooseSkillPopup::TestCard() {
  if (!testCard) return;
  // Bypasses the offer and reaches one hero only. What follows runs even when that hero can't take
  // the card.
  if (testHero && !testHero->isNPC && testCard->CanApply(*testHero)) testCard->Apply(*testHero, true);
  testCard->ApplyExtra();
  if (RoguelikeRandomRule::Exists()) RoguelikeRandomRule::Instance()->ChooseCard(*testCard);
  if (BattleController::instance) BattleController::instance->AddAbilityList(testCard->slugId);
}

}  // namespace Varnholt
