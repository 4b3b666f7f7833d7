/*
 * Queues hero reveals and plays the first in the queue as a chain of timed tasks. `Show` appends,
 * `Begin` resets the screen and starts `Play`, and that starts `ShowBanner` and `ShowInfo` side by
 * side once the hero has landed. `OnClose` empties the stage and goes on with the next in the
 * queue. The tasks can't be cancelled, so each gets the `revealNumber` of its hero and gives up
 * after its waits when the number has moved on.
 */
#include "game/economy/rewards/unlock_hero_panel.h"

#include "engine/animation/animator.h"
#include "engine/routines/task.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/model_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/reward_manager.h"
#include "game/home/home_ui.h"

namespace Varnholt {

constexpr int inMilliseconds = 1000;
constexpr double longestLoad = 5;  // seconds; the reveal goes on without a model that takes longer

static void ShowShopBehind(bool isShown) {
  if (HomeUI::Exists()) HomeUI::Instance()->ToggleShopPanel(isShown);
}
void UnlockHeroPanel::OnEnable() { ShowShopBehind(false); }
void UnlockHeroPanel::OnDisable() { ShowShopBehind(true); }

void UnlockHeroPanel::Init() { btnClose->clicked.Add(this, &UnlockHeroPanel::OnClose); }

void UnlockHeroPanel::Show(int heroId, Callback<> onClose) {
  reveals.push_back({heroId, std::move(onClose)});
  // With another hero on the screen the size is at least 2 here, and `OnClose` begins this one
  // later.
  if (reveals.size() == 1) Begin();
}

void UnlockHeroPanel::Begin() {
  const int heroId = reveals.front().heroId;
  node->SetActive(true);
  SwitchTo(false);
  for (const Ref<Node>& light : arrivals) light->SetActive(false);
  ShowWords(heroId);
  // The first hero plays as 1, closing it makes the number 2, and the next plays as 3, so a late
  // task of the first matches neither.
  Play(heroId, ++revealNumber).Forget();
}

void UnlockHeroPanel::ShowWords(int heroId) {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(heroId);
  txtName->SetText(character ? Localized(character->slug) : "");
  // A hero without a config gets an empty name and the class texts of a Knight, so there is a key
  // to look up in any case.
  const CharacterClass kind = character ? character->GetCharacterClass() : CharacterClass::Knight;
  const std::string key = "CLASS_" + EnumToText(TypeOf<CharacterClass>(), int64_t(kind));
  imgClass->SetLook(SpriteDataManager::Instance()->GetBgHeroClass(kind));
  txtClass->SetText(Localized(key));
  txtNote->SetText(Localized(key + "_NOTE"));
}

Task<> UnlockHeroPanel::Play(int heroId, int number) {
  if (SoundManager::instance) SoundManager::instance->PlayHeroGathers();
  // Loading starts before the wait, so it goes on while the light gathers. `latest` counts from
  // here too: with 0.9 seconds of gathering, a model has about 4.1 more before the reveal goes on
  // without it.
  Task<Node*> loading = HeroCollectionDB::OrNone(HeroCollectionDB::instance->GetHeroManagementRef(heroId));
  const double latest = Time::Real() + longestLoad;
  co_await Delay(int(timeGather * inMilliseconds));
  co_await Until([&] { return loading.IsDone() || Time::Real() > latest; });
  if (!IsOn(number)) co_return;
  // A model that is late or absent is skipped, but lights, sound, banner and info still follow;
  // otherwise the close button would never appear.
  if (const Ref<Node> model = loading.IsDone() ? co_await loading : nullptr)
    if (auto* animator = view->Put(*model, *heroParent)->GetInChildren<Animator>(true)) animator->SetTrigger("Intro");
  for (const Ref<Node>& light : arrivals) light->SetActive(true);
  if (SoundManager::instance) SoundManager::instance->PlayHeroLands();
  ShowBanner(heroId, number).Forget();
  ShowInfo(number).Forget();
}

Task<> UnlockHeroPanel::ShowBanner(int heroId, int number) {
  // Loading comes first and the delay is added to it, so a slow banner appears later than
  // `timeShowBanner` after the landing.
  const Ref<Node> banner = co_await HeroCollectionDB::instance->GetUnlockVFXRef(heroId);
  co_await Delay(int(timeShowBanner * inMilliseconds));
  if (!IsOn(number)) co_return;
  Copy(*banner, heroBannerParent.Get());
  if (SoundManager::instance) SoundManager::instance->PlayHeroName();
}

Task<> UnlockHeroPanel::ShowInfo(int number) {
  co_await Delay(int(timeAnimate * inMilliseconds));
  if (!IsOn(number)) co_return;
  SwitchTo(true);
  if (auto* animator = heroParent->GetInChildren<Animator>()) animator->SetTrigger("HomeAnim");
}

void UnlockHeroPanel::SwitchTo(bool isComplete) {
  background1->SetActive(!isComplete);
  background2->SetActive(isComplete);
  heroInfo->SetActive(isComplete);
  btnClose->node->SetActive(isComplete);
}

void UnlockHeroPanel::OnClose() {
  if (reveals.empty()) return;
  // Without this, a task still waiting would put the banner of the closed hero into the emptied
  // holder, or over the next hero.
  ++revealNumber;
  node->SetActive(false);
  for (const Ref<Node>& holder : {heroParent, heroBannerParent})
    for (Node* shown : holder->Children()) Destroy(shown);
  // Moved out before `erase` destroys its entry. It runs last, when the queue is settled: if it
  // calls `Show`, the new hero either lines up behind the one just begun or begins at once.
  const Callback<> onClose = std::move(reveals.front().onClose);
  reveals.erase(reveals.begin());
  if (!reveals.empty())
    Begin();
  else if (RewardManager::Instance()->CheckUnlockHero())
    RewardManager::Instance()->ShowUnlockHero();
  onClose();
}

}  // namespace Varnholt
