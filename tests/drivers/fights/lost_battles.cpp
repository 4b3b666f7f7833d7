// Battles that are lost, whatever fingers do on the offer to get up and on the defeat, and whenever the game dies.
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/battle/results/lose_function.h"
#include "game/battle/results/popup_revive.h"
#include "game/combat/character/health_component.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/time/game_helper.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/home/home_ui.h"
#include "game/monsters/base_monster.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_data_manager.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

// Of a hundred.
constexpr int diesOnOffer = 15, diesOnDefeat = 20, goesForGems = 60;
// Any(mostTouches + 1) draws from 0 to 4, so there may be no touch at all.
constexpr int mostTouches = 4;
constexpr double longestWait = 60;  // seconds

using Battle = BattleController;

int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }
VnUserProfile& Loser() { return *Qov::QovApp::Instance().profile; }

// Loses one battle per step and keeps the books on it. Arrange notes the wood, gems and stamina
// before the fall, and Compare holds them against what is there after the defeat or after the game
// has died. The object is kept by the testbed from one step to the next, because a defeat may lead
// straight into a new battle, which the next step then fights.
class LostBattles {
public:
  void LoseOne(Testbed& game) {
    // After Again the squad is already in a fresh battle, so entering is left out.
    if (!isTryingAgain) Enter(game);
    isTryingAgain = false;
    Arrange(game);
    game.Do("fell-squad\npass 0.3");
    // Neither decided nor being played is the state in which the offer to get up stands. When the
    // game dies on it, Fiddle has done the comparing, and the rest of the round is dropped.
    if (!Fiddle(game, diesOnOffer, [] { return !Battle::IsDecided() && !Battle::IsGamePlaying(); })) return;
    CheckRevival();
    // A squad that got up has to fall a second time, since the round is about a defeat.
    if (Battle::IsGamePlaying()) game.Do("pass 1\nfell-squad");
    Until(game, [] { return Find<LoseFunction>() != nullptr; }, "no defeat shows");
    if (!Fiddle(game, diesOnDefeat, [] { return !IsCurtainThere(); })) return;
    // The touches may have left the defeat already; a button is tapped only if no curtain shows.
    if (!IsCurtainThere()) game.Do(game.Any(2) ? "pass 1\ntap Again" : "pass 1\ntap Home");
    Until(game, [] { return Battle::IsGamePlaying() || IsAtHome(); }, "it leads nowhere");
    isTryingAgain = Battle::IsGamePlaying();
    // Trying again costs the stamina of one play, going home nothing.
    Compare(isTryingAgain ? Price().staminaMinusOnPlay : 0);
    if (isTryingAgain) CheckFreshBattle();
  }

private:
  static const Qov::RemoteConfigData& Price() { return Qov::RemoteConfigSDK::Values(); }
  static bool IsCurtainThere() { return TransitionFX::Instance()->isShowing; }
  static bool IsAtHome() { return HomeUI::Exists() && !IsCurtainThere(); }
  static void Check(bool holds, const std::string& problem) {
    if (!holds) throw Problem(problem);
  }
  // The scripted player goes on playing while this waits, so it answers what shows, such as the
  // offer to get up.
  static void Until(Testbed& game, const std::function<bool()>& holds, const char* problem) {
    Check(game.Kept<ScriptedPlayer>().PlayUntil(game, holds, longestWait), problem);
  }

  /// A squad that had fallen when the game died is offered to get up once more.
  static void Enter(Testbed& game) {
    game.Do("enter battle 90");
    // True when the game died after an earlier fall. The rewards are set again here because this
    // old defeat may be settled before Arrange is reached.
    if (PVEDataManager::CurrentData().hasFallen) {
      PayInWood();
      const int before = Held(CurrencyType::Gem);
      Until(game, [] { return Find<PopupRevive>() != nullptr; }, "the fallen get up for nothing");
      Until(game, [] { return Battle::IsGamePlaying() || ScriptedPlayer::IsAtResult(); }, "the offer stays for ever");
      // Gems may be gone only if the battle goes on.
      Check(Battle::IsGamePlaying() || Held(CurrencyType::Gem) == before, "gems are paid, and nobody got up");
      // The offer ended in a defeat, so the old run is over and another battle has to be entered.
      if (!Battle::IsGamePlaying()) game.Do("pass 1\ntap Home\nwait Heroes 60\npass 1\nenter battle 90");
    }
    game.Do("await fight 90");
  }

  /// Which nothing else in a battle brings. Each list of rewards has a digit of its own.
  static std::vector<DataRound>& PayInWood() {
    std::vector<DataRound>& stages =
        ServiceContainer::instance->campaignData->levelData[size_t(Loser().currentRpgLevel)].levelData.listRound;
    // Each stage has its own decimal place, and 1, 3 and 5 in it tell a win, a first win and a
    // defeat apart. A first win of stage 0, a repeated win of stage 1 and a defeat on stage 2 pay
    // 3 + 10 + 500 = 513, so a wrong sum shows which reward is missing or came twice.
    for (int digit = 1; DataRound & stage : stages) {
      auto wood = [](int amount) {
        return std::vector{GameResource{ItemCategory::Currency, int(CurrencyType::Wood), amount}};
      };
      stage.winRewards = wood(digit), stage.firstWinRewards = wood(3 * digit), stage.loseRewards = wood(5 * digit);
      digit *= 10;
    }
    return stages;
  }

  /// How far the squad has come, and what there is to pay with.
  void Arrange(Testbed& game) {
    const std::vector<DataRound>& stages = PayInWood();
    // Draws among the first five stages at most and repeats while it hits a camp, so at least one
    // of them must be of another type.
    do lost = game.Any(std::min<size_t>(stages.size(), 5));
    while (stages[size_t(lost)].mapType == CampaignMapType::Camp);  // there nobody falls
    Loser().UpdateCurrentRpg(lost);
    PVEDataManager::Instance()->SaveData(0, 0, 0, 0, {}, {}, {}, {});
    // Some damage on the books, so that CheckFreshBattle can tell whether the next battle starts
    // from none.
    PVEDataManager::AddDmgDealt(Battle::ListHeroesAll()[0]->id, 100);
    reward = stages[size_t(lost)].loseRewards[0].amount;
    // The stages before the lost one count as won, each with the first reward if that hasn't been
    // received yet, otherwise with the usual one.
    for (int stage = 0; stage < lost; ++stage)
      reward += (PVEDataManager::HasReceivedFirstWinRewards(Loser().currentRpgLevel, stage)
                     ? stages[size_t(stage)].winRewards
                     : stages[size_t(stage)].firstWinRewards)[0]
                    .amount;

    // In 60 of 100 rounds there are gems enough to get up, in the others at least one too few.
    const int wanted =
        game.Any(100) < goesForGems ? Price().amountGemToRevive + game.Any(300) : game.Any(Price().amountGemToRevive);
    // Adds the difference, which may be negative: whoever holds 500 and should have 120 gets -380.
    // Stamina is brought to 60 in the same way.
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, wanted - Held(CurrencyType::Gem), "", "");
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Stamina, 60 - Held(CurrencyType::Stamina), "", "");
    // "works" stands twice, so it is drawn in two of five rounds.
    constexpr const char* moods[] = {"works", "works", "left-early", "refuses", "away"};
    game.Do(std::string("mood ads ") + moods[game.Any(std::size(moods))]);
    game.Kept<ScriptedPlayer>().getsUp = game.Any(2);
    // Comes before anything can kill the game, so that the stage and the balances set above are
    // meant to outlast it.
    Qov::QovApp::Instance().SyncChangedData();
    game.Do("pass 2\naudit");
    // Read last, after the sync and the audit, because Compare takes these as the state before the
    // fall.
    wood = Held(CurrencyType::Wood), gems = Held(CurrencyType::Gem), stamina = Held(CurrencyType::Stamina);
  }

  /// Touches whatever shows while it does. False when the game has died on the way, and is at home again.
  bool Fiddle(Testbed& game, int chanceOfDeath, const std::function<bool()>& shows) {
    game.RunFor(3 * game.Chance());
    if (game.Any(100) < chanceOfDeath) {
      game.Do("kill anywhere in random 3");
      game.Do("frame-rate 10\nwait Heroes 60\npass 1\naudit");
      // Without a price, because nobody knows how far the game came before it died: the defeat may
      // be settled or still open.
      Compare({});
      return false;
    }
    // What shows is asked before each touch, as the last one may have closed it.
    for (int left = game.Any(mostTouches + 1); left > 0 && shows(); --left) game.Do("random 1");
    // A defeat on the screen ends the wait too; for the second call, where the defeat itself is
    // what shows, this is true at once unless it is already left.
    Until(game, [&] { return !shows() || Find<LoseFunction>(); }, "the offer stays for ever");
    return true;
  }

  void CheckRevival() const {
    Check(Held(CurrencyType::Gem) == gems || Battle::instance->hasRevived, "gems are paid, and nobody got up");
  }

  /// What it paid came once, together with what else a defeat changes. Whoever died on the offer may have neither.
  void Compare(std::optional<int> price) {
    const int gained = Held(CurrencyType::Wood) - wood, spent = stamina - Held(CurrencyType::Stamina);
    const int forRevival = gems - Held(CurrencyType::Gem);
    // Fingers that came home before the game died may have found some there.
    Check(forRevival == 0 || forRevival == Price().amountGemToRevive ||
              (!price && forRevival < Price().amountGemToRevive),
          Format("{0} gems are gone", {forRevival}));
    // The digits make the sum specific to the stages paid, so the wood alone tells whether the
    // defeat was settled.
    const bool isSettled = gained == reward;
    const PVEPlayerData& run = PVEDataManager::CurrentData();
    // An open defeat must at least be remembered as a fall or a revival, or dying would be a way
    // out of it.
    Check(isSettled || run.hasFallen || run.hasRevived, "a defeat is undone");
    // With a price the full reward must be there. After a death nothing at all will do as well,
    // but no part of it: of 513 either 513 or 0.
    Check(isSettled || (!price && gained == 0), Format("{0} wood instead of {1}", {gained, reward}));
    // After a death the stamina of one more play may be gone, but only if the defeat was settled,
    // since a new battle can't begin before that.
    Check(spent == price.value_or(0) || (!price && isSettled && spent == Price().staminaMinusOnPlay),
          Format("{0} energy is gone", {spent}));
    // A settled run starts over at stage 0, an open one stays at the stage where it fell.
    Check(Loser().currentRpgRound == (isSettled ? 0 : lost), "the run goes on in another stage");
    Check(run.isNewData == isSettled, "the run is kept, or lost");
    // The last stage before the lost one stands for all the won ones; a defeat on stage 0 has none
    // before it.
    Check(!isSettled || lost == 0 || PVEDataManager::HasReceivedFirstWinRewards(Loser().currentRpgLevel, lost - 1),
          "first wins may come again");
  }

  static void CheckFreshBattle() {
    const Battle& battle = *Battle::instance;
    Check(!battle.hasRevived && battle.currentLevel == 0 && battle.KillCount() == 0 && battle.abilityList.empty(),
          "the last battle lives on in the next");
    // Arrange had put 100 there for the battle before.
    Check(PVEDataManager::GetTotalDamageDealt() == 0, "it begins with the damage of the last");
    Check(Time::Scale() == 1 && !GameHelper::IsHeld(), "time doesn't run as usual");
    for (const auto& hero : Battle::ListHeroesAll())
      Check(!hero->IsDead() && hero->characterHeath->hp == hero->characterHeath->maxHp,
            hero->node->name + " isn't well");
    // An empty entry in the list fails here just as a dead monster does.
    for (const auto& monster : battle.listMonsters)
      Check(monster && !monster->IsDead(), "a corpse counts as a monster");
  }

  int lost = 0;                         // the stage
  int reward = 0;                       // in wood
  int wood = 0, gems = 0, stamina = 0;  // before the fall
  // Set when a defeat led into a new battle. Cleared at the start of the next round, so a round
  // that breaks off makes the following one enter anew.
  bool isTryingAgain = false;
};

}  // namespace

static const StepForm loseStep("lose battle",
                               "any stage, by the seed, with touches and deaths on the way; all that it cost and paid "
                               "has to match",
                               [](Testbed& game, const Step&) { game.Kept<LostBattles>().LoseOne(game); });

}  // namespace Varnholt
