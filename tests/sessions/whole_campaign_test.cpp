/// Somebody whom nothing hurts plays the campaign: each stage has to end by its own rule.
#include <doctest/doctest.h>

#include "engine/time/clock.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/economy/stamina_manager.h"
#include "game/pve/campaign_data.h"
#include "tests/drivers/chapter_run.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/memory_in_use.h"

using namespace Varnholt;

namespace {

constexpr int chapterWithLastTheme = 5;  // the renderer keeps what it has made for each
constexpr int highestHeroLevel = 120, levelsForLimitBreak = 20;

// Starts a veteran's game at ten frames per second and brings it home, ready for a chapter to be
// played to its end.
struct UnhurtPlayer {
  static VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
  static const std::vector<PVELevel>& Chapters() { return ServiceContainer::instance->campaignData->levelData; }

  UnhurtPlayer() {
    Time::SetFixedFrame(0.1f);
    game.Do("wait Heroes 60\npass 1\nplays unhurt seeded");
  }

  // Sets each hero one level below the goal and lets the service take the last step, so the
  // upgrade itself still runs. The limit break fits the lower level: for 120 it is 119 / 20 = 5,
  // for 2 it is 0.
  void RaiseHeroes(int level) {
    for (PlayerHeroViewModel& hero : Profile().heroes) {
      hero.level = level - 1, hero.LB = GameLimitBreak((level - 1) / levelsForLimitBreak);
      ServiceContainer::instance->heroCollectionDataManagementService->UpgradeHeroLevel(hero.heroId);
    }
  }

  /// What is being fought, to its end.
  void Play() {
    const ChapterRun run = ChapterRun::Play(game);
    MESSAGE(run.diary);
    REQUIRE(run.isWon);
    game.Do("tap Home\nwait Heroes 30\npass 5\naudit");
  }

  Testbed game{"--player veteran --size 54x96"};
};

}  // namespace

TEST_CASE("a stage of each kind, from anywhere in the campaign, ends by its own rule") {
  UnhurtPlayer player;
  player.RaiseHeroes(highestHeroLevel);
  std::map<CampaignMapType, std::vector<std::string>> maps;
  for (const PVELevel& chapter : player.Chapters())
    for (const DataRound& round : chapter.levelData.listRound) maps[round.mapType].push_back(round.mapName);
  std::string stages;
  // One random map of each other kind, with a boss arena added last. The choice comes from the
  // test bed's seeded source.
  for (const auto& [kind, ofKind] : maps)
    if (kind != CampaignMapType::Boss) stages += ofKind[size_t(player.game.Any(ofKind.size()))] + " ";
  const std::vector<std::string>& arenas = maps[CampaignMapType::Boss];
  player.game.Do("stages " + stages + arenas[size_t(player.game.Any(arenas.size()))]);
  player.Play();
}

TEST_CASE("all chapters can be played one after the other, and leave nothing behind") {
  // Playing everything takes long, so this runs only when many cases are asked for.
  if (!FewOrMany(0, 1)) return;
  UnhurtPlayer player;
  const int count = int(player.Chapters().size());
  double first = 0, last = 0;
  player.Profile().rpgLevel = 0;
  for (int chapter = 0; chapter < count; ++chapter) {
    INFO("chapter ", chapter);
    // Grows evenly with the chapters: of ten, the first would get 12 and the last 120. The lower
    // bound of 2 keeps the level set before the upgrade at 1 or more.
    player.RaiseHeroes(std::max(highestHeroLevel * (chapter + 1) / count, 2));
    player.Profile().UpdateCurrentRpg(chapter, 0);
    StaminaManager::Instance()->AddStamina(10);
    player.game.Do("enter battle 60");
    player.Play();
    last = double(MemoryInUse());
    // Moves along until the last new theme has been seen and then stands still, so what the
    // renderer keeps for each theme isn't counted as growth. From 500 MB, the check below would
    // allow less than 550.
    if (chapter <= chapterWithLastTheme) first = last;
  }
  MESSAGE("memory: ", first / 1e6, " MB once all themes have been seen, ", last / 1e6, " MB after the last");
  CHECK(last < first * 1.1);
}
