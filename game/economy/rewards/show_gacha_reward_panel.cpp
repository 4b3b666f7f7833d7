/*
 * Plays the opening of chests, card by card. `OpenGacha` stores the rewards and starts
 * `IEShowReward`, which waits for `Reveal` to finish with each one. The hurry button only cuts a
 * `Pause` short, while the skip button stops the whole run; either way it ends in `OnDrawDone`,
 * which sends many cards to the summary and gives a lone card the close button and price.
 * `revealing` and `sounding` hold the two routines so that each can be stopped by itself.
 */
#include "game/economy/rewards/show_gacha_reward_panel.h"

#include "engine/animation/clip_player.h"
#include "engine/base/log.h"
#include "engine/figures/figure.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_data.h"
#include "game/data/profile/profile_records.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/economy/reward_manager.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/economy/rewards/rarity_color.h"
#include "game/economy/rewards/unpaid_draws.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

constexpr float louder = 0.15f;        // than other sounds
constexpr float pitchPerCard = 0.04f;  // from card to card

static void Switch(const std::vector<Ref<Node>>& effects, bool isOn) {
  for (const Ref<Node>& effect : effects) effect->SetActive(isOn);
}

void ShowGachaRewardPanel::Init() {
  BaseShowGachaRewardPanel::Init();
  btnDrawX10Skip->clicked.Add(this, &ShowGachaRewardPanel::SkipDraw);
  btnHurry->clicked.Add(this, [this] { isHurried = true; });
  btnClose->clicked.Add(this, &ShowGachaRewardPanel::OnClose);
}

Task<ProcessRewardResult> ShowGachaRewardPanel::ProcessGacha(ChestType chestType, int amount) {
  ProcessRewardResult result = co_await UnpaidDraws::Draw(chestType, amount);
  EventDispatcher::PostEvent(EventID::OpenGachaSuccess, this);
  co_return result;
}

void ShowGachaRewardPanel::OpenGacha(std::vector<GameResource> rs, ChestType chestType, const GameResource& price,
                                     bool isFirst, bool initPrice) {
  // The running routine walks `rewards` by reference, so it must stop before the list is replaced
  // below.
  revealing.Stop();
  SetInfo(chestType, price);
  if (isFirst || initPrice) InitReward();
  PutCardAway();
  btnClose->node->SetActive(false);
  btnDrawX10Skip->node->SetActive(rs.size() > 1);
  btnHurry->node->SetActive(true);
  rewards = std::move(rs);
  for (const GameResource& reward : rewards) {
    // Reported before anything is shown, so skipping the reveal loses no report.
    LogChestOpenSuccess(chestType, reward);
    EventDispatcher::PostEvent(EventID::OpenChest, this, WasFree());
  }
  revealing = StartRoutine(IEShowReward());
}

// ---- card after card

Routine ShowGachaRewardPanel::IEShowReward() {
  Log("Start IEShowReward: " + std::to_string(rewards.size()));
  // With many cards the music starts once, here. For a lone card `IEPlaySound` starts it, after
  // the chest has been heard.
  if (IsMany() && SoundManager::instance) SoundManager::instance->PlayMusicBackground(musicAudioClip, nullptr, true);
  cardsShown = 0;
  for (const GameResource& reward : rewards) co_await Reveal(reward);
  OnDrawDone();
}

Routine ShowGachaRewardPanel::Reveal(GameResource reward) {
  Log("Show Reward: " + reward.ToString());
  PutCardAway();
  // Sets `rarity`, which `IsPrecious` reads for the pace on the next line, so it must come first.
  Fill(reward);
  // A lone card keeps the normal pace. Among many, ordinary ones run at 2.4 and precious ones at
  // 1.2 by default, so the best cards stay longer in view.
  const float pace = !IsMany() ? 1 : IsPrecious() ? paceOfPrecious : paceOfMany;
  // The strain is what remains before the light: 1.1 - 0.35 = 0.75 seconds by default, or about
  // 0.31 at a pace of 2.4.
  const float strain = timeOpenChest - timeLight;
  PlayChest(OPEN_CHEST_ANIM, 0, pace);
  sounding.Stop();
  sounding = StartRoutine(IEPlaySound(IsMany()));
  co_await Pause(strain / pace);

  // After a tap the clip lags behind the routine, so it jumps to the moment when the light should
  // appear.
  if (isHurried) PlayChest(OPEN_CHEST_ANIM, strain, pace);
  Switch(escapingLight, true);
  co_await RealSeconds(timeLight / pace);
  rewardAnimation->node->SetActive(true);
  rewardAnimation->Play(SHOW_REWARD_ANIM);
  co_await RealSeconds(timeShowReward2);
  co_await RewardManager::WaitWhileHandlingRewards();
  Land(reward.itemCategory == ItemCategory::Gear);
  co_await Pause(timeShowReward / pace);
}

/// A tap ends it.
Routine ShowGachaRewardPanel::Pause(float seconds) {
  // Cleared on entry, so a tap made between two pauses doesn't shorten the next. It stays set
  // afterwards, which lets `Reveal` see that the strain was cut short.
  isHurried = false;
  for (float left = seconds; left > 0 && !isHurried; left -= Time::FrameUnscaled()) co_await NextFrame();
}

void ShowGachaRewardPanel::PutCardAway() {
  rewardAnimation->node->SetActive(false);
  itemInfo->SetActive(false);
  for (const auto* effects : {&escapingLight, &vfxShowRewards, &vfxPrecious}) Switch(*effects, false);
}

void ShowGachaRewardPanel::Fill(const GameResource& reward) {
  // A reward without gear has no rarity of its own and is treated as Rare.
  rarity = reward.gear ? reward.gear->rarity : GameRarity::Rare;
  const Color color = rarityColor->GetRarityColor(rarity);
  itemRewardUI->SetBGColor(color);
  for (const Ref<Graphic>& light : lights) light->SetColor(color);
  itemRewardBattle->SetData(reward, false, false, true);
  if (!reward.gear) return;
  imgRarityBackground->SetLook(rarityColor->GetRarityBackground(rarity));
  rarityText->SetText(Localized("RARITY_" + EnumToText(TypeOf<GameRarity>(), int64_t(rarity))));
  const std::shared_ptr<GearData> gear = GearManager::Instance()->GetGearData(reward.gear->id);
  // Without data the name is blanked, or that of an earlier card would remain.
  itemNameText->SetText(gear ? gear->ShownName() : "");
}

/// `from` is in seconds of the clip.
void ShowGachaRewardPanel::PlayChest(const char* clip, float from, float pace) {
  for (const Ref<Figure>& chest : chestAnimation) {
    chest->SetSpeed(pace);
    // `PlayFrom` is given a share of the clip, not seconds: 0.75 seconds into a clip of 1.5
    // becomes 0.5.
    chest->PlayFrom(clip, from / chest->ClipLength(clip));
  }
}

void ShowGachaRewardPanel::Land(bool isGear) {
  itemInfo->SetActive(isGear);
  Switch(vfxShowRewards, true);
  Switch(vfxPrecious, IsPrecious());
  // Counts after use, so the first card sounds at 1, the second at 1.04 and the tenth at 1.36.
  const float pitch = 1 + pitchPerCard * float(cardsShown++);
  if (SoundManager::instance) SoundManager::instance->PlayRewardLands(IsPrecious(), pitch);
}

// ---- sound

Routine ShowGachaRewardPanel::IEPlaySound(bool isMany) {
  StopSound();
  if (!SoundManager::instance) co_return;
  SoundManager& sounds = *SoundManager::instance;
  _sfxChannel = isMany ? sounds.PlayOpenChest2(louder) : sounds.PlayOpenChest1(louder);
  // For many cards the music plays on beneath the chests. A lone chest silences it, and it returns
  // after `timePlayMusic`.
  if (isMany) co_return;
  sounds.StopMusicBackground();
  co_await RealSeconds(timePlayMusic);
  // Looked up again, since the manager may have gone during the wait.
  if (SoundManager::instance) SoundManager::instance->PlayMusicBackground(musicAudioClip, nullptr, true);
}

void ShowGachaRewardPanel::StopSound() {
  // -1 means no sound. Swapping it in first keeps a channel from being stopped twice.
  const int channel = std::exchange(_sfxChannel, -1);
  if (channel >= 0 && SoundManager::instance) SoundManager::instance->StopSound(channel);
}

void ShowGachaRewardPanel::OnDisable() {
  // Otherwise the waiting routine could start this panel's music after the panel has gone.
  sounding.Stop();
  if (SoundManager::instance) SoundManager::instance->PlayMusicBackground();
}

// ---- the end

void ShowGachaRewardPanel::SkipDraw() {
  // Both must stop before the end is shown, or further cards would appear over it.
  revealing.Stop();
  sounding.Stop();
  OnDrawDone();
}

void ShowGachaRewardPanel::OnDrawDone() {
  btnDrawX10Skip->node->SetActive(false);
  btnHurry->node->SetActive(false);
  RewardManager& manager = *RewardManager::Instance();
  if (IsMany()) {
    PutCardAway();
    // Closing the summary also closes this panel, which is why its own close button stays hidden
    // here.
    return manager.ShowSummaryGachaReward(rewards, _curChestType, gemPrice, {this, &ShowGachaRewardPanel::OnClose});
  }
  btnClose->node->SetActive(true);
  UpdatePrice();
  // Reached only without a summary, since the branch above returns.
  if (manager.CheckUnlockHero()) StartRoutine(ShowNewHero());
}

/// Each opens the next one when it is closed.
Routine ShowGachaRewardPanel::ShowNewHero() {
  co_await RealSeconds(timeShowHeroUnlock);
  RewardManager::Instance()->ShowUnlockHero();
}

void ShowGachaRewardPanel::OnClose() { Get<PopIn>()->Close(); }

bool ShowGachaRewardPanel::IsClosing() const { return Get<PopIn>()->IsClosing(); }

}  // namespace Varnholt
