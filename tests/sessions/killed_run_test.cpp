/*
 * Plays the campaign through many lives, each cut off by a kill, and checks after each that
 * progress and gems survived. A life draws a moment to die, plays until then while noting each
 * change of the stored progress, reopens the game and compares. The notes live in the player
 * object, outside the game, so they outlast the kill. Coming home has to precede the comparison,
 * as the profile is read from the running game.
 */
#include <doctest/doctest.h>

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_data_manager.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/kill.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

// Seconds.
constexpr float longestStage = 12, longestLife = 40;

using Battle = BattleController;

/// Somebody whose battery is always empty, and who wins chapter after chapter all the same.
class UnluckyPlayer {
public:
  /// A new day would bring presents.
  UnluckyPlayer() {
    game.Do("clock 2031-06-01 01:00\nopen");
    ComeHome();
  }

  /// One life of the game, from home to its death.
  void LiveAndDie() {
    const auto moment = KillMoment(game.Any(int(KillMoment::InUpload) + 1));
    // At 10 frames a second, 400 frames cover the 40 seconds of the longest life; saves and
    // uploads are rarer, so a number up to 6 is drawn for them.
    const int number = moment == KillMoment::AfterFrame ? 1 + game.Any(int(longestLife * 10)) : 1 + game.Any(6);
    INFO("at moment ", number, " of kind ", int(moment));
    // If play ends before the drawn moment comes, the game is killed where it stands, so each life
    // ends in a kill.
    if (!KillAt(game, moment, number, [this] { Play(); })) Kill(game);
    game.Open();
    ComeHome();
    Compare();
  }

  bool HasWonAll() const {
    return size_t(Profile().rpgLevel) >= ServiceContainer::instance->campaignData->levelData.size();
  }

  int chaptersWon = 0;

private:
  static VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
  static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

  /// All that a border keeps.
  struct Border {
    int chapter = 0, stage = 0;
    std::string run;
    bool operator==(const Border&) const = default;
  };
  static Border Stored() {
    const VnUserProfile& profile = Profile();
    return {profile.currentRpgLevel, profile.currentRpgRound, profile.datas.Get(PVEDataManager::PLAYER_DATA_KEY)};
  }

  void ComeHome() {
    game.Do("frame-rate 10\nwait Heroes 60\npass 1\nplays unhurt first gives-up\naudit");
    // The baseline is taken only while no run has been noted. After that it stays, so gems and
    // chapters are counted across all deaths.
    if (last.run.empty()) last = Stored(), gemsBefore = Held(CurrencyType::Gem), firstChapter = last.chapter;
  }

  void Play() {
    if (!StaminaManager::Instance()->EnoughStaminaToPlay()) StaminaManager::Instance()->AddStamina(20);
    game.Do("enter battle 60\nawait fight 90");
    CheckContinued();
    ScriptedPlayer& player = game.Kept<ScriptedPlayer>();
    // Chance scales the limit: a draw of 0.25 ends the stage once it has been played for 3
    // seconds.
    float stageEnds = float(game.Chance()) * longestStage;
    player.PlayUntil(
        game,
        [&] {
          // Noting happens inside the condition, because after a kill there is no later chance to
          // do it.
          Note();
          const bool isFighting = Battle::IsGamePlaying() && !Battle::IsNewEndGame();
          if (isFighting && Battle::instance->timePlay > stageEnds) {
            Battle::instance->CallEndGame();
            stageEnds = float(game.Chance()) * longestStage;
          }
          return Time::FrameCount() % 8 == 0 && ScriptedPlayer::IsAtResult();
        },
        longestLife);
    if (ScriptedPlayer::IsAtResult()) game.Do("tap Home\nwait Heroes 30\npass 2");
    Note();
  }

  // Keeps the two latest different borders, since a kill may bring back the one before the last.
  void Note() {
    if (const Border now = Stored(); now != last) before = std::exchange(last, now);
  }

  /// What it died with is there, or what the border had that it was just crossing.
  void Compare() {
    const Border found = Stored();
    // A kill can fall after the store was written but before it was noted. From 3-2 this accepts
    // 3-3, or any stage of chapter 4.
    const bool isNext =
        found.chapter == last.chapter ? found.stage == last.stage + 1 : found.chapter == last.chapter + 1;
    CHECK_MESSAGE((found == last || found == before || isNext), found.chapter, "-", found.stage, " ", found.run,
                  " instead of ", last.chapter, "-", last.stage, " ", last.run);
    // What was found becomes the new starting point, or the next life would be measured against a
    // border that the store never kept.
    if (found != last) before = std::exchange(last, found);
    chaptersWon = Profile().rpgLevel - firstChapter;
    // The sum must match exactly: a reward paid twice gives too much, and one lost in a kill too
    // little.
    CHECK(Held(CurrencyType::Gem) == gemsBefore + GemsOfFirstWins() + GemsOfTheLog());
  }

  static int GemsIn(const std::vector<GameResource>& rewards) {
    int gems = 0;
    for (const GameResource& reward : rewards)
      if (reward.itemCategory == ItemCategory::Currency && reward.id == int(CurrencyType::Gem)) gems += reward.amount;
    return gems;
  }
  // Levels index the table from zero: starting at 4 with rpgLevel now 6, the chapters at 4 and 5
  // have been won and are counted.
  int GemsOfFirstWins() const {
    int gems = 0;
    const auto& chapters = ServiceContainer::instance->campaignData->levelData;
    for (int chapter = firstChapter; chapter < Profile().rpgLevel; ++chapter)
      for (const DataRound& round : chapters[size_t(chapter)].levelData.listRound)
        gems += GemsIn(round.firstWinRewards);
    return gems;
  }
  /// On the way to a battle the player fetches a hero who waits there. Nothing else pays gems.
  static int GemsOfTheLog() {
    // This counts all claimed levels, so it fits only a player who had claimed none with gems when
    // the baseline was taken.
    int gems = 0;
    for (const AdventureLogLevelData& level : ServiceContainer::instance->adventureLogData->adventureLogLevelData)
      if (std::ranges::count(Profile().claimedAdventureProgressionLevels, level.level))
        gems += GemsIn(level.listReward);
    return gems;
  }

  static void CheckContinued() {
    const PVEPlayerData run = PVEDataManager::CurrentData();
    if (run.isNewData) return;
    // The battle may have moved on since it was loaded, hence at least and not exactly.
    CHECK(Battle::instance->currentLevel >= run.level);
    CHECK(Battle::instance->KillCount() >= run.KillCount);
  }

  Testbed game{"--player champion --size 54x96 --closed"};
  Border last, before;
  int gemsBefore = 0, firstChapter = 0;
};

}  // namespace

TEST_CASE("a run outlives any number of deaths, and each of its chapters is paid once") {
  const int deaths = FewOrMany(6, 300);
  int mostChaptersWon = 0;
  auto player = std::make_unique<UnluckyPlayer>();
  for (int death = 1; death <= deaths; ++death) {
    INFO("death ", death);
    player->LiveAndDie();
    mostChaptersWon = std::max(mostChaptersWon, player->chaptersWon);
    if (!player->HasWonAll()) continue;
    // A plain assignment would build the new player before destroying the old one.
    player = nullptr;  // only one game at a time
    player = std::make_unique<UnluckyPlayer>();
  }
  if (deaths > 100) CHECK(mostChaptersWon > 1);
}
