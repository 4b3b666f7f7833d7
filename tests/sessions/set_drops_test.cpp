/*
 * Plays whole chapters with a set of gear on and measures what it brings as a share of what the
 * stages pay. The seed and the steps are fixed, so that runs can be compared.
 */
#include <doctest/doctest.h>

#include "game/battle/battle_controller.h"
#include "game/battle/results/battle_settlement.h"
#include "game/data/currency_type.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

double PayOfChapter(CurrencyType type) {
  double sum = 0;
  for (int stage = 0; stage < std::ssize(PVEDataManager::GetCurrentRPGLevel().levelData.listRound); ++stage)
    for (const GameResource& one : BattleSettlement::PayOfStage(stage))
      if (one.itemCategory == ItemCategory::Currency && one.id == int(type)) sum += one.amount;
  return sum;
}

/// Of what the chapter pays.
double ShareOfSet(const std::string& set, int chapter) {
  const bool isGold = set == "gold_drop";
  Testbed game("--player chapter-" + std::to_string(chapter) + " --size 54x96 --seed 3");
  game.Do("frame-rate 20\nwait Heroes 60\npass 1\ntap Adventure\nplays unhurt seeded\nawait fight 60\nwear " + set);
  // Taken before the chapter is fought, while it is still the current one.
  const double pay = PayOfChapter(isGold ? CurrencyType::Coin : CurrencyType::Soul);
  double found = 0;
  // Only what the fight drops passes through these events, so the pay of the stages stays out of
  // the sum.
  RoguelikeSystem& loot = *RoguelikeSystem::instance;
  (isGold ? loot.onGainGold : loot.onGainSoul).Add(&loot, [&](float amount) { found += amount; });
  game.Do("fight chapter");
  return found / pay;
}

}  // namespace

TEST_CASE("gear that knocks coins or souls out of monsters brings a quarter of what a battle pays, in every chapter") {
  // The short run plays chapter 10 with both sets, 2 fights; the long one plays six chapters, 12
  // fights.
  const std::vector<int> chapters = FewOrMany(0, 1) ? std::vector{2, 6, 10, 14, 20, 27} : std::vector{10};
  for (const int chapter : chapters)
    for (const std::string set : {"gold_drop", "soul_drop"}) {
      INFO("chapter ", chapter, ", ", set);
      const double share = ShareOfSet(set, chapter);
      CHECK(share > 0.18);  // where a lone hero wins the last stage without any
      // A quarter, with 0.001 to spare.
      CHECK(share <= 0.251);
    }
}
