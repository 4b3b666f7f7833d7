/// Every three heroes make a squad: at equal levels the scripted player holds out with them around the shrine, and each
/// of them has a fair part in it.
#include <doctest/doctest.h>

#include "engine/assets/text_asset.h"
#include "engine/format/number.h"
#include "engine/random/random.h"
#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/data/heroes/hero_data_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/service_container.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/startup/data_loader.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"
#include "tests/trials/hero_cheats.h"

using namespace Varnholt;

namespace {

// The first to three wins or losses decides, so a squad plays three to five battles.
constexpr int squadLevel = 10, holdSeconds = 90, tries = 5;
constexpr double longestHold = 600;                         // seconds of the player's time
// Equal parts would be a third each; the bounds leave room on both sides of it.
constexpr float smallestShare = 0.2f, largestShare = 0.5f;  // of the damage that a hero's squads deal

using Squad = std::array<int, 3>;

// Because a < b < c, each three come once, whatever their order: four heroes give 4 squads, not
// 24.
std::vector<Squad> AllSquads() {
  std::vector<int> ids;
  for (const HeroDataEntry& hero : GetAsset<HeroDataManager>("heroes").entries) ids.push_back(hero.id);
  std::vector<Squad> squads;
  for (size_t a = 0; a < ids.size(); ++a)
    for (size_t b = a + 1; b < ids.size(); ++b)
      for (size_t c = b + 1; c < ids.size(); ++c) squads.push_back({ids[a], ids[b], ids[c]});
  return squads;
}

// Keeps one game running for all squads. The constructor turns the campaign into a single timed
// round, and each Hold then saves a team, loads the battle anew and plays it to its decision.
class Shrine {
public:
  Shrine() {
    game.Do("frame-rate 20");
    game.RunUntil(BattleController::IsGamePlaying, 30);
    // The tables are loaded before the rounds are replaced below, so that loading them can't undo
    // the replacement.
    for (const char* table : {"buildings", "game_drop_config", "campaigns", "rogue_like_config"})
      DataLoader::HandleConfig(table, GetAsset<TextAsset>(table).text);
    DataRound round{.mapType = CampaignMapType::Survival, .mapName = "Survival_level_1", .matchTime = holdSeconds};
    round.isLastRound = true;
    CampaignData& campaign = *ServiceContainer::instance->campaignData;
    // Each chapter gets the same single round, marked as the last, so that surviving it decides
    // the battle.
    for (PVELevel& chapter : campaign.levelData) chapter.levelData.listRound = {round};
    campaign.OnLoadData();
    player.chooseCard = [this](int count) { return game.Any(size_t(count)); };
    player.getsUp = false;
  }

  /// Adds what each of them dealt.
  bool Hold(const Squad& squad, std::map<int, double>& dealt) {
    HeroList team;
    for (int id : squad)
      team.push_back(std::make_shared<HeroData>(id, "", squadLevel, GameRarity::Common, 0, GameLimitBreak::LB0,
                                                GameAwakening::None));
    TrialSquad::SaveTeam(team);
    Qov::QovApp::Instance().profile->UpdateCurrentRpg(1, 0);
    // Hold adds the damage it reads at the end to what earlier tries dealt, so figures left from
    // the battle before would be counted twice.
    PVEDataManager::Instance()->ResetData();
    PVEDataManager::Instance()->ResetDataStats();
    CoreData::Instance()->globalData.isOffUltimateBanner = true;
    SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr);
    // The old battle may still be there when the load has been asked for. Waiting until this
    // reference is empty keeps its state from passing for that of the new one.
    const Ref<BattleController> before = BattleController::instance;
    game.RunUntil([&] { return !before && BattleController::IsGamePlaying(); }, 60);
    // A battle without an end is neither a win nor a loss; the exception ends the whole test.
    if (!player.PlayUntil(game, BattleController::IsDecided, longestHold)) throw Problem("the battle doesn't end");
    for (int id : squad) dealt[id] += PVEDataManager::GetDamageDealt(id);
    return !BattleController::IsGameOver();
  }

private:
  Testbed game{"--scene hero_range --size 54x96"};
  ScriptedPlayer player;
};

/// What each hero dealt of the damage of its squads.
struct Part {
  // Own adds up fractions, one for each squad, and ofSquads counts them. Parts of 0.4, 0.3 and 0.2
  // give 0.9 / 3, a mean of 0.3.
  double own = 0, ofSquads = 0;
};

void CheckSquads(size_t first, size_t step) {
  Shrine shrine;
  const std::vector<Squad> squads = AllSquads();
  std::map<int, Part> parts;
  for (size_t i = first; i < squads.size(); i += step) {
    std::map<int, double> dealt;
    // The loop runs while the larger count is below 2.5, so it stops at three: 3 to 0, 3 to 1 or 3
    // to 2. Damage from all these tries gathers in dealt.
    int wins = 0, losses = 0;
    while (std::max(wins, losses) * 2 < tries) (shrine.Hold(squads[i], dealt) ? wins : losses) += 1;
    double all = 0;
    for (const auto& [id, damage] : dealt) all += damage;
    std::string text;
    for (const auto& [id, damage] : dealt) {
      // Dividing by the squad's own total gives each squad the same weight, however long its
      // battles were or however much it dealt.
      parts[id].own += damage / all, parts[id].ofSquads += 1;
      text += Format(" {0}: {1} %", {id, int(100 * damage / all)});
    }
    MESSAGE(wins, " won, ", losses, " lost;", text, "; ", int(all / (wins + losses)), " damage");
    CHECK(wins > losses);
  }
  for (const auto& [id, part] : parts) {
    const double share = part.own / part.ofSquads;
    MESSAGE("hero ", id, " deals ", int(100 * share), " % of what its squads deal");
    // Such a hero's share is still printed, but not held to the bounds.
    if (part.ofSquads < 10) continue;  // a few squads say little
    CHECK(share >= smallestShare);
    CHECK(share <= largestShare);
  }
}

}  // namespace

// The step thins out the list: 12 plays each twelfth squad from the first on, 1 plays them all.
TEST_CASE("all squads" * doctest::skip()) { CheckSquads(0, FewOrMany(12, 1)); }
