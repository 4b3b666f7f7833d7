/*
 * Shows a hero's story and lets the player claim gems for it once for each owned hero. Show stores
 * heroId before anything else uses it, because ShowPresent, LoadPicture and ClaimReward all work
 * on that member. The portrait is loaded without holding up the panel. A claim adds the gems,
 * marks the hero in the profile, and then refreshes the present, the hero details and the currency
 * display.
 */
#include "game/home/show_hero_story.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/hero_management/details/hero_detail_ui.h"

namespace Varnholt {

using Qov::QovApp;

/// None for a hero that the player doesn't own.
static PlayerHeroViewModel* OwnedHero(int heroId) {
  std::vector<PlayerHeroViewModel>& heroes = QovApp::Instance().profile->heroes;
  auto hero = std::ranges::find(heroes, heroId, &PlayerHeroViewModel::heroId);
  // Points into the profile's own vector, so a change made through it is a change to the profile.
  // It holds only until that vector grows or shrinks, which is why it is looked up anew and not
  // kept in a member.
  return hero == heroes.end() ? nullptr : &*hero;
}

static std::string Described(const GameCharacterConfig* character, const char* part) {
  const std::string key = character ? character->slug + part : "";
  const std::string text = Localized(key);
  // A missing text is recognised by getting the key itself back. With the slug "knight" and the
  // part "_story" the key is "knight_story"; if that is what returns, the general note is used.
  return text == key ? Localized("HERO_NO_DESCRIPTION") : text;
}

void ShowHeroStory::OnStart() {
  btnClose->clicked.Add(this, [this] { PopIn::Hide(*content); });
  btnClaim->clicked.Add(this, &ShowHeroStory::ClaimReward);
}

void ShowHeroStory::Show(int id) {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(id);
  heroId = id;
  heroName->SetText(character ? Localized(character->slug) : "");
  heroShortDes->SetText(Described(character, "_title"));
  heroDes->SetText(Described(character, "_story"));
  amountClaim->SetText("x" + std::to_string(Qov::RemoteConfigSDK::Values().storyClaimedGem));
  ShowPresent();
  LoadPicture().Forget();
  content->SetActive(true);
}

void ShowHeroStory::ShowPresent() {
  const PlayerHeroViewModel* owned = OwnedHero(heroId);
  // The present is also shown for a hero the player doesn't own. A click on it then ends at the
  // first check in ClaimReward and pays nothing.
  present->SetActive(!owned || !owned->storyClaimed);
}

Task<> ShowHeroStory::LoadPicture() {
  const int shown = heroId;
  // Cleared first, so that the previous hero's picture isn't seen while the new one loads, or when
  // the check below finds no such hero.
  iconHero->SetSprite(nullptr);
  if (!HeroCollectionDB::instance->CheckHeroExist(heroId)) co_return;
  const Ref<Sprite> portrait = co_await HeroCollectionDB::instance->GetUnlockIconHero(heroId);
  // If hero 9 is opened before the portrait of hero 7 has arrived, shown is 7 and heroId is 9, and
  // the late picture is dropped.
  if (IsAlive() && shown == heroId) iconHero->SetSprite(portrait);
}

void ShowHeroStory::ClaimReward() {
  PlayerHeroViewModel* hero = OwnedHero(heroId);
  if (!hero || hero->storyClaimed) return ShowPresent();  // another device may have been faster
  const int gems = Qov::RemoteConfigSDK::Values().storyClaimedGem;
  const std::string name = HeroCollectionManager::Instance()->GetHeroData(heroId)->name;
  const Qov::GainFor story("story " + std::to_string(heroId));
  if (!CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, gems, "hero_story_popup", name)) return;
  // Set only after the gems were added, so a failed AddCurrency leaves the story open to claim. It
  // has to precede ShowPresent, which reads it from the profile to hide the present, and the sync
  // that follows.
  hero->storyClaimed = true;
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Heroes, true);
  ShowPresent();
  QovApp::Instance().SyncChangedData();
  if (HeroDetailUI::Exists()) HeroDetailUI::Instance()->LoadNoticeStory();
  CurrencyEffectManager::Instance()->ShowEff({{ItemCategory::Currency, int(CurrencyType::Gem), gems}},
                                             &AreaOf(*btnClaim->node));
  CoreAnalytic::SafeLogEvent(false, EventName::bc_hero_story_claim, {{EventParam::hero_id, heroId}});
}

}  // namespace Varnholt
