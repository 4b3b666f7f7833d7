/*
 * Runs a wheel of rewards during a paused battle and starts the next round once it is paid. Show
 * resets the state, draws a skill card and builds the segments. Spin chooses the winner first and
 * keeps it in _claimIndex, which the turning, the highlight, the report and the payment all
 * follow. A watched video leads from Reroll back to Spin, while Claim ends the spinning for good
 * and leads to Close, directly or through the result view. Routines count real time, since the
 * battle stands still.
 */
#include "game/battle/wheel/battle_lucky_wheel_ui.h"

#include "engine/base/log.h"
#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/control.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/battle/wheel/lucky_wheel_reward_ui.h"
#include "game/battle/wheel/show_reward_lucky_wheel.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/analytics/resource_report.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/time/game_helper.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/currency_type.h"
#include "game/data/game_resource.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/heroes/base_hero_controller.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

using Type = LuckyWheelRewardType;

constexpr float skipDelay = 0.5f, stillness = 0.5f, fadeTime = 0.5f;  // seconds of the player's
constexpr float pointerAtRest = 0.01f;                                // degrees

static void PlaySound(const char* name) {
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound(name);
}

void BattleLuckyWheelUI::OnWake() {
  btnStart->clicked.Add(this, &BattleLuckyWheelUI::Spin);
  btnClaim->clicked.Add(this, &BattleLuckyWheelUI::Claim);
  btnReroll->clicked.Add(this, &BattleLuckyWheelUI::Reroll);
  btnSkip->clicked.Add(this, &BattleLuckyWheelUI::Skip);
}

// Close resumes the battle too, but the wheel may be disabled in another way, and the pause must
// not outlast it.
void BattleLuckyWheelUI::OnDisable() { GameHelper::ResumeGlobal(*this); }

// Eight rewards make arcs of 45 degrees. The list must not be empty, as Spin also divides by its
// size.
float BattleLuckyWheelUI::GetArcAngle() const { return 360 / float(config->rewards.size()); }

// ---- opening

void BattleLuckyWheelUI::Show() {
  node->SetActive(true);
  content->SetActive(true);
  showRewardLuckyWheel->node->SetActive(false);
  btnStart->node->SetActive(true);
  for (const Ref<Button>& button : {btnClaim, btnReroll, btnSkip}) button->node->SetActive(false);
  wheelContainer->SetAlpha(1);
  // Matches TurnWheel(0) below: with the wheel at 0, the first segment is at the pointer. Spin
  // counts its steps from this index.
  _claimIndex = 0;
  _rerollCount = Qov::RemoteConfigSDK::Values().rerollLuckyWheelCount;
  isSpinning = isAskingForVideo = isClaimed = false;
  GameHelper::PauseGlobal(*this);
  // Comes before BuildWheel, which puts this card and its icon on the skill segment.
  DrawSkill();
  BuildWheel();
  TurnWheel(0);
  SetPointer(0);
  CoreAnalytic::SafeLogEvent(false, EventName::lucky_wheel_appear);
}

void BattleLuckyWheelUI::DrawSkill() {
  _card = nullptr;
  if (!RoguelikeRandomRule::Exists()) return;
  const Cards mythic = RoguelikeRandomRule::Instance()->GetMythicCards(1);
  // A mythic card is preferred, and a random hero card stands in when there is none. The result
  // may be null, which the other methods allow for.
  _card = mythic.empty() ? Ref<BaseCard>(RoguelikeRandomRule::Instance()->GetRandomHeroCard()) : mythic[0];
}

Ref<BaseCard> BattleLuckyWheelUI::CardFor(const LuckyWheelReward& reward) const {
  switch (reward.type) {
    case Type::SHIELD:
      return cardShield;
    case Type::REGEN_ALL:
      return cardHpTeam;
    case Type::REGEN_SINGLE:
      return cardHp;
    case Type::SKILL:
      return _card;
    default:
      // Coins and souls have no card, so IEClaim shows the reward itself instead.
      return nullptr;
  }
}

void BattleLuckyWheelUI::BuildWheel() {
  for (const Ref<Node>& parent : {arcContent, lineContent, arrowContent})
    for (Node* child : parent->Children()) Destroy(child);
  rewardUis.clear();
  const float arc = GetArcAngle();
  for (const LuckyWheelReward& reward : config->rewards) {
    // The number of segments so far is the index of this one, so the view may be added to the list
    // only after its angle is taken.
    const float angle = arc * float(rewardUis.size());
    const Ref<LuckyWheelRewardUI> view = Copy(arcTemplate, arcContent.Get());
    // With eight rewards the view gets 22.5 degrees, half its arc, and 0.125, its part of the
    // circle.
    view->SetData(reward, arc / 2, arc / 360);
    view->node->SetLocalDegrees({0, 0, angle});
    view->card = CardFor(reward);
    if (reward.type == Type::SKILL && _card) view->SetSkillIcon(*_card);
    rewardUis.push_back(view);
    // Lines and arrows stand on the borders, half an arc before the middle: for the segment at 90
    // degrees that is 67.5.
    Copy(lineTemplate, lineContent.Get())->SetLocalDegrees({0, 0, angle - arc / 2});
    Copy(arrowTemplate, arrowContent.Get())->SetLocalDegrees({0, 0, angle - arc / 2});
  }
}

// ---- spinning

int BattleLuckyWheelUI::ChooseWinner() const {
  // After a lost chapter the skill is certain, on a reroll too, provided that a card could be
  // drawn.
  if (_card && PlayerPrefsData::GetHasLostLastChapter()) return config->GetSkillRewardIndex();
  return config->GetRandomRewardIndex(bool(_card));
}

void BattleLuckyWheelUI::Spin() {
  if (isSpinning || isClaimed) return;
  isSpinning = true;
  btnStart->node->SetActive(false);
  // Undoes the StepBack that an earlier spin gave to the segments that lost.
  for (const Ref<LuckyWheelRewardUI>& segment : rewardUis) segment->ComeBack();
  const int count = int(config->rewards.size());
  const int before = std::exchange(_claimIndex, ChooseWinner());
  // From segment 6 to segment 1 of eight it is (1 - 6 + 8) % 8 = 3 steps. Adding the count keeps
  // the result from being negative.
  const int steps = (_claimIndex - before + count) % count;
  // Segments are laid out at positive angles, so the wheel turns the negative way to bring them to
  // the pointer: 3 steps are -135 degrees. The extra rounds are whole and don't change where it
  // stops.
  StartRoutine(IESpin(-GetArcAngle() * float(steps) - float(spinRounds) * 360));
  StartRoutine(IEShowSkip());
  PlaySound("Wheel_Starts.ogg");
}

Routine BattleLuckyWheelUI::IESpin(float angle) {
  const float start = wheelAngle;
  for (float elapsed = 0; elapsed < timeSpin;) {
    co_await NextFrame();
    elapsed += Time::FrameUnscaled();
    // The wheel stops on the winner only if the curve ends at 1, because OnDoneSpin doesn't
    // correct the angle.
    TurnWheel(start + wheelAngleCurve.At(elapsed / timeSpin) * angle);
    MovePointer();
  }
  co_await RealSeconds(stillness);
  OnDoneSpin();
}

Routine BattleLuckyWheelUI::IEShowSkip() {
  co_await RealSeconds(skipDelay);
  btnSkip->node->SetActive(true);
}

void BattleLuckyWheelUI::Skip() {
  // Claim calls this as well, and then a wheel at rest must not be reported a second time.
  if (!isSpinning) return;
  // Ends the spin, the wait for the skip button and the pointer's return together. That is why the
  // wheel and the pointer are put in their final places by hand.
  StopAllRoutines();
  // For segment 3 of eight this is -135 degrees, which TurnWheel keeps as 225.
  TurnWheel(-GetArcAngle() * float(_claimIndex));
  SetPointer(0);
  OnDoneSpin();
}

void BattleLuckyWheelUI::OnDoneSpin() {
  isSpinning = false;
  btnSkip->node->SetActive(false);
  btnClaim->node->SetActive(true);
  // The button comes back after a spin only while rerolls are left: with two, it returns after the
  // first and stays away after the second.
  btnReroll->node->SetActive(_rerollCount > 0);
  for (const Ref<LuckyWheelRewardUI>& segment : rewardUis)
    if (segment != rewardUis[size_t(_claimIndex)]) segment->StepBack();
  const std::string won = EnumToText(TypeOf<Type>(), int64_t(config->rewards[size_t(_claimIndex)].type));
  CoreAnalytic::SafeLogEvent(false, EventName::lucky_wheel_result, {{"rewards", won}});
  PlaySound("Wheel_Stops.ogg");
}

// ---- the wheel and its pointer

void BattleLuckyWheelUI::TurnWheel(float degrees) {
  // The remainder keeps the sign of the angle, so a negative one is lifted by a full turn.
  // MovePointer needs an angle that isn't negative.
  wheelAngle = std::fmod(degrees, 360.0f);
  if (wheelAngle < 0) wheelAngle += 360;
  wheel->SetLocalDegrees({0, 0, wheelAngle});
}

/// Each pin that passes lifts it, and lets it snap back.
void BattleLuckyWheelUI::MovePointer() {
  // How far the current arc has gone by. With arcs of 45 degrees and the wheel at 100, the
  // remainder is 10 and 35 have passed; the value grows as the wheel turns the negative way.
  const float arc = GetArcAngle(), passed = arc - std::fmod(wheelAngle, arc);
  if (pointerAngleCurve.IsEmpty() || passed < pointerAngleCurve.keys.front().time) return;
  if (passed > pointerAngleCurve.LastTime()) {
    // Past the end of the curve the pin lets go. This is reached in many frames, but a pointer
    // already returning or at rest must not start another return or tick again.
    if (_pointerReturnCoroutine.IsRunning() || pointerAngle == 0) return;
    _pointerReturnCoroutine = StartRoutine(IEReturnPointer());
    return PlaySound("Wheel_Tick.ogg");
  }
  // The next pin may catch the pointer while it is still falling, and the return would then pull
  // against it.
  _pointerReturnCoroutine.Stop();
  // While a pin pushes, the pointer only rises, even where the curve is lower than the angle it
  // already has.
  SetPointer(std::max(pointerAngle, pointerAngleCurve.At(passed)));
}

Routine BattleLuckyWheelUI::IEReturnPointer() {
  while (pointerAngle > pointerAtRest) {
    SetPointer(MoveToward(pointerAngle, 0, pointerSpeed * Time::FrameUnscaled()));
    co_await NextFrame();
  }
  // Set to exactly 0, since MovePointer compares with 0 to tell that the pointer is at rest.
  SetPointer(0);
}

void BattleLuckyWheelUI::SetPointer(float degrees) {
  pointerAngle = degrees;
  pointer->SetLocalDegrees({0, 0, degrees});
}

// ---- once more

void BattleLuckyWheelUI::Reroll() {
  if (isSpinning || isAskingForVideo || isClaimed || _rerollCount < 1 || !AdsManager::Exists()) return;
  // Blocks a second request while the first video is still unanswered.
  isAskingForVideo = true;
  AdsManager::Instance()->ShowRewardAds(VideoReward::RerollLuckyWheel, {this, &BattleLuckyWheelUI::OnVideoEnd},
                                        "reroll_luckly_wheel_battle");
}

void BattleLuckyWheelUI::OnVideoEnd(bool isWatched) {
  // Takes one answer per request, and none once the reward is claimed. A video that wasn't watched
  // costs no reroll, and the button stays for another try.
  if (!std::exchange(isAskingForVideo, false) || !isWatched || isClaimed) return;
  --_rerollCount;
  btnReroll->node->SetActive(false);
  Spin();
}

// ---- paying

void BattleLuckyWheelUI::Claim() {
  if (std::exchange(isClaimed, true)) return;
  // Ends a spin that is still running. It must come before the buttons are hidden, because
  // OnDoneSpin shows them, and before IEClaim starts, because stopping all routines would end that
  // too.
  Skip();
  for (const Ref<Button>& button : {btnClaim, btnReroll}) button->node->SetActive(false);
  StartRoutine(IEClaim());
}

Routine BattleLuckyWheelUI::IEClaim() {
  const Ref<LuckyWheelRewardUI> won = rewardUis[size_t(_claimIndex)];
  co_await won->OnSpinComplete();
  co_await Tween::Fade(wheelContainer, 0, fadeTime).InRealTime();
  content->SetActive(false);
  // Without the result view the reward is paid right away; otherwise Close waits until that view
  // calls it.
  if (!isShowResult) co_return Close();
  showRewardLuckyWheel->SetACtionClose({this, &BattleLuckyWheelUI::Close});
  showRewardLuckyWheel->node->SetActive(true);  // first: without its button there is no way on
  if (won->card)
    showRewardLuckyWheel->SetDataCard(won->card);
  else
    showRewardLuckyWheel->SetData(config->rewards[size_t(_claimIndex)]);
  PlaySound("SFX_Battle_Rewards_01.ogg");
}

/// Whatever fails in a reward, the way to the next stage opens.
void BattleLuckyWheelUI::Close() {
  GameHelper::ResumeGlobal(*this);
  try {
    HandleReward();
  } catch (...) {
    LogError("paying what the wheel has brought", std::current_exception());
  }
  node->SetActive(false);
  BattleController::instance->NextRound();
}

static void GiveToSquad(BaseCard& card, const Ref<Node>& vfx) {
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC()) {
    // A hero who can't take the card gets neither its effect nor the visual.
    if (!card.CanApply(*hero)) continue;
    card.Apply(*hero, true);
    VFXPoolManager::SpawnVFXSafe(vfx, hero->Position());
  }
}

void BattleLuckyWheelUI::HandleReward() {
  const LuckyWheelReward& reward = config->rewards[size_t(_claimIndex)];
  switch (reward.type) {
    case Type::COIN:
    case Type::SOUL:
      return PayCurrency(reward);
    case Type::SHIELD:
      return GiveToSquad(*cardShield, shieldVFX);
    case Type::REGEN_ALL:
      return GiveToSquad(*cardHpTeam, healVFX);
    case Type::REGEN_SINGLE:
      return HealWeakest(reward.value, healVFX);
    case Type::SKILL:
      // Without a card there is nothing to apply, and the round still goes on.
      if (!_card) return;
      _card->ApplyToSquad(true);
      RoguelikeRandomRule::WinCard(*_card);  // it isn't offered once more
  }
}

/// It counts for the run, whose rewards are paid at its end.
void BattleLuckyWheelUI::PayCurrency(const LuckyWheelReward& reward) const {
  // Read without a check, so this may be called only for rewards that have a currency, as
  // HandleReward does for coins and souls.
  const CurrencyType currency = *reward.Currency();
  const int amount = reward.Amount();
  if (CurrencyEffectManager::Exists()) CurrencyEffectManager::Instance()->ShowLuckyWheelResource(currency);
  if (RoguelikeSystem::instance) {
    RoguelikeSystem& run = *RoguelikeSystem::instance;
    int& collected = reward.type == Type::COIN ? run.goldCollected : run.soulCollected;
    // Added in 64 bits, so that the sum can't overflow before Holdable brings it back to an int.
    collected = Holdable(int64_t(collected) + amount);
  }
  ReportResourceIncome(EnumToText(TypeOf<CurrencyType>(), int64_t(currency)), amount, "battle_lucky_wheel",
                       "battle_lucky_wheel");
}

void BattleLuckyWheelUI::HealWeakest(float share, const Ref<Node>& vfx) {
  // A copy, so that taking out the dead leaves the battle's own list as it is.
  BattleController::Squad living = BattleController::ListHeroesAll();
  std::erase_if(living, [](const Ref<BaseHeroController>& hero) { return hero->IsDead(); });
  // Compares health points, not shares: a hero with 200 of 250 is healed before one with 300 of
  // 3000. Among equals the first in the list is taken.
  const auto weakest = std::ranges::min_element(living, {}, [](const auto& hero) { return hero->GetCurrentHp(); });
  // With nobody alive, the reward passes without effect.
  if (weakest == living.end()) return;
  (*weakest)->RecoverHP(share);
  VFXPoolManager::SpawnVFXSafe(vfx, (*weakest)->Position());
}

}  // namespace Varnholt
