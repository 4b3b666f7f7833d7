/*
 * Runs the screen that shows one hero and keeps its parts on the same one. Show and the step
 * buttons set _curHeroId, and LoadHero then passes it to the dresser, the stand and the texts.
 * Later changes arrive through UpdateAllUIs after an upgrade or through OnHeroChange from events.
 * Gains in strength go through ShowPowerUpEffects, which keeps them in gains and afterPowerUp
 * until a routine shows them. One effect can wait at a time, so a new one first brings the old one
 * to its end.
 */
#include "game/hero_management/details/hero_detail_ui.h"

#include "engine/animation/clip_player.h"
#include "engine/particles/particles.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/buttons/btn_on_off_status.h"
#include "game/core/widgets/counters/number_counter.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/gear/blacksmith/popup_blacksmith.h"
#include "game/hero_management/details/currency_progress_ui.h"
#include "game/hero_management/details/hero_detail_guide.h"
#include "game/hero_management/details/hero_dresser.h"
#include "game/hero_management/details/hero_stand.h"
#include "game/hero_management/details/hero_tab_ui.h"
#include "game/hero_management/details/popup_hero_stats.h"
#include "game/hero_management/details/popup_skill_detail.h"
#include "game/hero_management/details/upgrade_stat_effects.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/home/home_ui.h"
#include "game/home/show_hero_story.h"

namespace Varnholt {

constexpr float levelUpDelay = 0.5f;  // seconds until the gains of a level fly up

// ---- coming and going

void HeroDetailUI::OnStart() {
  auto on = [this](const Ref<Button>& button, void (HeroDetailUI::*handler)()) { button->clicked.Add(this, handler); };
  on(prevButton, &HeroDetailUI::OnClickPrevButton);
  on(nextButton, &HeroDetailUI::OnClickNextButton);
  on(backButton, &HeroDetailUI::OnClickBackButton);
  on(homeButton, &HeroDetailUI::OnClickHomeButton);
  on(heroTabBtn->button, &HeroDetailUI::OnClickHeroButton);
  on(gearTabBtn->button, &HeroDetailUI::OnClickGearButton);
  on(blacksmithButton, &HeroDetailUI::OnClickBlacksmithButton);
  on(scrapButton, &HeroDetailUI::OnClickScrapButton);
  on(storyButton, &HeroDetailUI::OnClickStoryButton);
  on(previewButton, &HeroDetailUI::OnClickPreviewButton);
  EventDispatcher::RegisterListener(EventID::TrainingChange, this, &HeroDetailUI::OnHeroChange);
  GameEventManager::Instance()->onHeroListUpdate->AddListener(this, &HeroDetailUI::OnHeroChange);
}

// Has no early return for the same id, unlike StepTo: Hide has cleared the stand, so the figure
// must be loaded again. The id is set first because LoadHero and the hero tab read it.
void HeroDetailUI::Show(int heroId) {
  _curHeroId = heroId;
  content->SetActive(true);
  ShowTab(DetailTab::Hero);
  LoadHero();
  guide->CheckTut();
}

void HeroDetailUI::StepTo(int heroId) {
  if (heroId == _curHeroId) return;
  _curHeroId = heroId;
  ShowTab(DetailTab::Hero);
  LoadHero();
}

void HeroDetailUI::LoadHero() {
  // Comes before the dresser gets its new hero: the waiting callback may set btnEquipBest by the
  // old hero, and dresser->LoadHero then sets it for the new one. Gains still waiting are dropped,
  // not shown.
  EndPowerUp();
  const bool isOwned = HeroCollectionManager::Instance()->IsUnlockedHero(_curHeroId);
  tagLocked->SetActive(!isOwned);
  dresser->LoadHero(_curHeroId, isOwned);
  stand->LoadHero(_curHeroId).Forget();
  UpdateAllUIs(false);
}

void HeroDetailUI::Hide() {
  // Whoever waits on a power effect is still called back, though its gains no longer fly up.
  EndPowerUp();
  blockRay->SetActive(false);
  stand->Clear();
  content->SetActive(false);
}

void HeroDetailUI::OnClickPrevButton() { StepTo(HeroManagementUI::instance->GetPrevHeroId(_curHeroId)); }
void HeroDetailUI::OnClickNextButton() { StepTo(HeroManagementUI::instance->GetNextHeroId(_curHeroId)); }

void HeroDetailUI::OnClickBackButton() {
  HeroManagementUI::instance->HideHeroDetailUI();
  HomeUI::Instance()->ShowHeroPanel();
}

void HeroDetailUI::OnClickHomeButton() {
  HeroManagementUI::instance->HideHeroDetailUI();
  HomeUI::Instance()->ShowBattlePanel();
}

// ---- tabs

void HeroDetailUI::ShowTab(DetailTab tab) {
  _curTab = tab;
  const bool isGear = tab == DetailTab::Gear;
  heroTabBtn->OnUpdateStatus(!isGear);
  gearTabBtn->OnUpdateStatus(isGear);
  for (const Ref<Node>& part : heroParts) part->SetActive(!isGear);
  for (const Ref<Node>& part : gearParts) part->SetActive(isGear);
  isGear ? HeroManagementUI::instance->OnSelectGearAll() : HeroManagementUI::instance->HideAllGear();
}

void HeroDetailUI::OnClickHeroButton() { ShowTab(DetailTab::Hero); }

void HeroDetailUI::OnClickGearButton() {
  ShowTab(DetailTab::Gear);
  // The hero tab may have left the figure in the preview of a limit break; this ends it.
  stand->RefreshVisual();
}

// UpdateUIs picks the page by the hero's state, so an owned hero whose limit break is due gets
// that page instead.
void HeroDetailUI::ClickLevelUpTab() { heroTabUI->UpdateUIs(); }

// ---- what it tells

void HeroDetailUI::UpdateAllUIs(bool isUpgrade) {
  if (_curHeroId <= 0) return;
  blockRay->SetActive(false);
  const std::shared_ptr<HeroData> hero = HeroCollectionManager::Instance()->GetHeroData(_curHeroId);
  ShowHeader(*hero);
  // After an upgrade the old power stays for now, so that ShowGains can count from it. Setting it
  // here would leave nothing to count.
  if (!isUpgrade) UpdatePower(*hero);
  heroTabUI->UpdateUIs(isUpgrade);
  const bool isOwned = HeroCollectionManager::Instance()->IsUnlockedHero(_curHeroId);
  for (const Ref<Button>& button : {storyButton, prevButton, nextButton}) button->node->SetActive(isOwned);
  if (!isOwned) return;
  LoadNoticeStory();
  if (isUpgrade) HeroManagementUI::instance->UpdateGlobalTeamCombatPower();
}

void HeroDetailUI::ShowHeader(const HeroData& hero) {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(hero.id);
  // A hero without a character config is shown as a Knight, under the name in his own data.
  const CharacterClass kind = character ? character->GetCharacterClass() : CharacterClass::Knight;
  const SpriteDataManager& pictures = *SpriteDataManager::Instance();
  nameHeroText->SetText(character ? Localized(character->slug) : hero.name);
  iconShardHero->SetSprite(pictures.GetIconShardHero(hero.id));
  const std::optional<GameLimitBreak> next = HeroDataExtensions::NextLimitBreak(hero);
  // Shards are held as a currency whose type is the hero's fragment id. With no limit break left,
  // 0 is passed as the requirement.
  shards->UpdateProgress(
      CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType(FragmentIdGenerator::GetFragmentId(hero.id))),
      next ? CacheGameConfigs::Get().GetHeroUpgradeLimitBreakConfig(*next).heroShard : 0);
  rarityText->SetText(Localized("RARITY_" + EnumToText(TypeOf<GameRarity>(), int64_t(hero.rarity))));
  titleCharacterRarity->SetLook(pictures.GetTitleHeroRarity(hero.rarity));
  bgCharacterClass->SetLook(pictures.GetBgHeroClass(kind));
  txtCharacterClass->SetText(Localized("CLASS_" + EnumToText(TypeOf<CharacterClass>(), int64_t(kind))));
}

void HeroDetailUI::UpdatePower(const HeroData& hero) {
  const int power = HeroCollectionDB::instance->GetHeroPower(&hero);
  // One that is about to count, or on its way there, is left alone.
  if (!powerUp.IsRunning() && powerText->Value() != power) powerText->SetValue(power);
}

// Doesn't go through UpdateAllUIs, which would also lift blockRay while a payment may still be
// running. Nothing is done while hidden, because Show loads the hero afresh.
void HeroDetailUI::OnHeroChange() {
  if (!IsShown()) return;
  const std::shared_ptr<HeroData> hero = HeroCollectionManager::Instance()->GetHeroData(_curHeroId);
  ShowHeader(*hero);
  UpdatePower(*hero);
  heroTabUI->UpdateUIs();
  stand->RefreshVisual();  // the page with the preview may have closed
}

void HeroDetailUI::LoadNoticeStory() {
  const std::vector<PlayerHeroViewModel>& heroes = Qov::QovApp::Instance().profile->heroes;
  // A hero missing from the profile gets no notice, the same as one whose story is claimed.
  auto hero = std::ranges::find(heroes, _curHeroId, &PlayerHeroViewModel::heroId);
  noticeStoryButton->SetActive(hero != heroes.end() && !hero->storyClaimed);
}

void HeroDetailUI::ShowPopupHeroStats() { popupHeroStats->Show(_curHeroId); }
void HeroDetailUI::ShowPopupSkillDetail(int heroId, int skillId) { popupSkillDetail->Show(heroId, skillId); }
void HeroDetailUI::ShowPopupLevelUpSkillDetail(int heroId) { popupSkillDetail->ShowLevelUpSkill(heroId); }
void HeroDetailUI::ShowPopupCardDetail(const std::string& cardSlug) { popupSkillDetail->ShowHeroCard(cardSlug); }

void HeroDetailUI::OnClickBlacksmithButton() {
  PopupBlacksmith::InstanceSafe()->ShowMergeGear();
  CoreAnalytic::SafeLogEvent(false, EventName::bc_merge_hero_scene);
}

void HeroDetailUI::OnClickScrapButton() { PopupBlacksmith::InstanceSafe()->ShowScrapGear(); }

void HeroDetailUI::OnClickStoryButton() {
  ShowHeroStory::InstanceSafe()->Show(_curHeroId);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_hero_story_click);
}

void HeroDetailUI::OnClickPreviewButton() { HomeUI::Inform("HOME_IN_DEVELOPMENT", "CONFIRM"); }

// ---- what is felt

void HeroDetailUI::UpdateUIsAfterLevelUp(const HeroData& hero) {
  UpdateAllUIs(true);
  // The hero passed in must already have his new level. The gain is the difference to a copy one
  // level lower: at level 12, the stats of 12 minus those of 11.
  HeroData before = hero;
  --before.level;
  const HeroCollectionDB& heroes = *HeroCollectionDB::instance;
  ShowPowerUpEffects(*heroes.GetFinalStatsConfig(&hero) - *heroes.GetFinalStatsConfig(&before), levelUpDelay);
}

void HeroDetailUI::UpdateUIsAfterEvolve(const CharacterStasConfig& stats) {
  UpdateAllUIs(true);
  // The new look has to be on before the glow, which takes over the figure's current rarity
  // texture.
  stand->RefreshVisual();
  stand->Glow();
  ShowPowerUpEffects(stats, 0);
}

// An effect still waiting is shown first, callback included, because gains and afterPowerUp have
// room for one and would be overwritten. They are filled before the routine starts, since it reads
// them from there.
void HeroDetailUI::ShowPowerUpEffects(const CharacterStasConfig& stats, float delay, Callback<> onComplete) {
  if (powerUp.IsRunning()) ShowGains();  // it has waited long enough
  const auto tested = {stats.hp,   stats.dmg,     stats.armor,   stats.asp,
                       stats.crit, stats.critDmg, stats.evasion, stats.hpRegeneration};
  // A fall counts as a change too: taking off gear with 120 health gives -120 and is shown. A swap
  // for an equal piece gives 120 - 120 = 0, so the power is set directly and onComplete runs
  // without the delay.
  if (std::ranges::all_of(tested, [](float stat) { return stat == 0; })) {
    UpdatePower(*HeroCollectionManager::Instance()->GetHeroData(_curHeroId));
    return onComplete();
  }
  gains = stats;
  afterPowerUp = std::move(onComplete);
  powerUp = StartRoutine(PowerUp(delay));
}

Routine HeroDetailUI::PowerUp(float delay) {
  co_await RealSeconds(delay);
  ShowGains();
}

void HeroDetailUI::ShowGains() {
  statEffects->ShowUpgradeStatEffects(gains);
  powerAnim->Play("PowerScale");
  // The power is worked out from the hero's data as it is now, not from gains, so changes made
  // during the wait are in it. Value with an argument counts to the number, where SetValue puts it
  // there at once.
  powerText->Value(
      HeroCollectionDB::instance->GetHeroPower(HeroCollectionManager::Instance()->GetHeroData(_curHeroId).get()));
  EndPowerUp();
}

// Stops the wait without showing gains; ShowGains has shown them before it comes here. The
// callback leaves the field before it is called, so it runs once, and an effect that it starts can
// store a callback of its own.
void HeroDetailUI::EndPowerUp() {
  powerUp.Stop();
  std::exchange(afterPowerUp, {})();
}

void HeroDetailUI::PlayLevelUpVfxs() {
  vfxLevelUp->Play();
  vfxLevelUpFront->Play();
}

void HeroDetailUI::PlayEvolveVfxs() {
  vfxRankUp->Play();
  vfxRankUpBackGround->Play();
}

void HeroDetailUI::PreviewLimitBreakCurrentHero() { stand->PreviewLimitBreak(); }
void HeroDetailUI::RefreshCurrentHeroVisual() { stand->RefreshVisual(); }

// The dresser reports the change in strength back through ShowPowerUpEffects, which holds
// onComplete for the length of the flight.
void HeroDetailUI::ShowListGearsFlying(const GearList& newGears, const GearList& oldGears, Callback<> onComplete) {
  dresser->ShowListGearsFlying(newGears, oldGears, std::move(onComplete));
}

}  // namespace Varnholt
