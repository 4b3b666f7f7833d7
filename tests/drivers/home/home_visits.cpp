// Whether the home screen asks one thing at a time, however much is due and wherever fingers go.
#include "engine/files/preferences.h"
#include "engine/ui/hits.h"
#include "game/backend/qov_app.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/reward_manager.h"
#include "game/economy/rewards/paged_reward_panel.h"
#include "game/economy/rewards/unlock_hero_panel.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/home_ui.h"
#include "game/home/notices/notice_board_popup.h"
#include "game/home/notices/rating_popup.h"
#include "game/home/offers/home_iap_pack_handler.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

// Any(n) stays below n, so a visit has 0 to 5 touches, and 0 to 2 days go by before it.
constexpr int touchesOfVisit = 5, daysBetweenVisits = 3;  // of one visit, and in days before it
constexpr double partWithSignIn = 0.1;                    // among the visits
constexpr double longestWayBack = 30;                     // seconds

template <class Popup>
void AddOpen(std::vector<Node*>& open) {
  for (Popup* popup : FindAll<Popup>()) open.push_back(popup->node);
}

/// Watches the home screen frame by frame.
class HomeWatch {
public:
  // Runs as the game's afterFrame during a visit. It gathers the open popups of five kinds: two in
  // one frame are a problem, and so is a single one that has just come up over anything but the
  // home screen.
  void Look() {
    if (!HomeUI::Exists() || ShopDataManager::Instance()->IsBuying()) return;  // a purchase may bring a hero
    std::vector<Node*> open;
    if (!Find<PagedRewardPanel>()) AddOpen<UnlockHeroPanel>(open);  // out of a list of rewards they come anywhere
    AddOpen<NoticeBoardPopup>(open);
    AddOpen<HomeIAPPackHandler>(open);
    AddOpen<RatingPopup>(open);
    AddOpen<TabQuestAndDailyReward>(open);
    if (open.size() > 1) throw Problem(open[0]->name + " and " + open[1]->name + " are open at once");
    const Ref<Node> now = open.empty() ? nullptr : open[0];
    // A popup is judged in the frame in which it takes the place of another or of none. While it
    // stays, it isn't judged again.
    if (now && now != last && !IsOnFreeHome(*now)) throw Problem(now->name + " opens over something else");
    last = now;
  }

private:
  /// The campaign button is the next thing below it. What keeps fingers away meanwhile lies above.
  static bool IsOnFreeHome(const Node& popup) {
    // The button serves as a probe: whatever lies between it and the popup must have been open
    // before the popup came.
    const Node* adventure = FindNode("Adventure");
    if (!adventure) return popup.Get<TabQuestAndDailyReward>();  // it alone hides the home
    const Node& button = *adventure;
    bool isBelow = false;
    // Goes down through what a finger would meet at the middle of the button. Hits above the popup
    // are passed over; the first one beneath it that isn't its own decides. Shield, popup, button
    // is fine; popup, other panel, button is not.
    for (const Graphic* met : HitsAt(Vec2(button.ToWorld({AreaOf(button).Box().Center(), 0})))) {
      if (isBelow && !met->node->IsChildOf(popup)) return met->node->IsChildOf(button);
      isBelow = isBelow || met->node->IsChildOf(popup);
    }
    // Reached when nothing decided: a popup that was met with nothing else beneath it counts as
    // not free, one that wasn't met at all as free.
    return !isBelow;  // it isn't drawn yet
  }

  // The popup of the frame before, or null if none was open.
  Ref<Node> last;
};

// Draws each reason for a popup by itself, so a visit may have none of them or several at once,
// which is what HomeWatch is there for. What isn't drawn for the starter pack and the daily reward
// stays as it was.
void MakeDue(Testbed& game) {
  PlayerPrefsData::SetIsLoseBattle(game.Any(2));
  PlayerPrefsData::SetShowRatingPopup(game.Any(2));
  PlayerPrefsData::SetIsShowStater(game.Any(2));
  if (game.Any(2)) Qov::QovApp::Instance().profile->purchaseProfile.purchaseStarterPackAt.reset();
  if (game.Any(2)) Qov::QovApp::Instance().profile->dailyRewardProfile.dateClaimDailyReward = 0;
  // In one visit of three a hero with an id from 1 to 3 waits to be shown.
  if (game.Any(3) == 0) RewardManager::Instance()->StoreUnlockHero(1 + game.Any(3));
}

// Loads the home scene anew behind a fade, without restarting the game.
void ComeBack(Testbed& game) {
  // The old home screen may still be there while the fade runs, so its existence alone would end
  // the wait too early. A different instance shows that the new one has come.
  const Ref<HomeUI> before = HomeUI::Exists() ? HomeUI::Instance() : nullptr;
  TransitionFX::Instance()->StartFade([] {
    GameEventManager::Instance()->ForgetWhatWasAskedFor();
    GameEventManager::Instance()->isNeedFadeOut = true;
    SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, false);
  });
  auto isThere = [&] {
    return HomeUI::Exists() && HomeUI::Instance() != before && !TransitionFX::Instance()->isClosing;
  };
  if (!game.RunUntil(isThere, longestWayBack)) throw Problem("the home screen doesn't come");
}

}  // namespace

static void VisitHome(Testbed& game, const Step& step) {
  for (int visits = int(step.numbers[0]); visits > 0; --visits) {
    // The callback refers to the watch of the visit before, which is gone by now, so it has to be
    // unset before another frame runs. It also leaves the way back to the home screen unwatched.
    game.afterFrame = nullptr;
    if (game.Any(2)) game.Do("wait-days " + std::to_string(game.Any(daysBetweenVisits)));
    MakeDue(game);
    // About one visit in ten comes through a new sign-in, which brings the letter; the others come
    // by a change of scene.
    if (game.Chance() < partWithSignIn)
      game.Do("notice Ahoy with Coin 5\nrestart");
    else
      ComeBack(game);
    HomeWatch watch;
    game.afterFrame = [&] { watch.Look(); };
    // Waits for up to two seconds, so that the touches begin at various moments of what opens by
    // itself.
    game.RunFor(2 * game.Chance());
    // Coming home afterwards is what proves that there is a way on from wherever the touches have
    // led.
    game.Do("random " + std::to_string(game.Any(touchesOfVisit + 1)) + "\ncome home 600");
  }
  game.afterFrame = nullptr;
}
static const StepForm visitStep("visit home N times",
                                "with whatever is due by chance: one thing opens at a time, never over what the player "
                                "has opened, and there is always a way on",
                                VisitHome);

static const StepForm dueStep("offers due", "the home screen offers again what prepared players have seen",
                              [](Testbed&, const Step&) {
                                // Sets at once and for certain what MakeDue leaves to chance, and
                                // takes back the counts and times of earlier showings too.
                                Qov::QovApp::Instance().profile->purchaseProfile.purchaseStarterPackAt.reset();
                                PlayerPrefsData::SetIsShowStater(false);
                                PlayerPrefsData::SetTimeShowLimitPack(0);
                                PlayerPrefsData::SetIsLoseBattle(true);
                                Preferences::SetInt("CharacterPackShowingCount", 0);
                              });

}  // namespace Varnholt
