/*
 * Feeds small pieces of JSON, or records left at their defaults, to the game's table types and
 * checks what they answer. The first case follows chests through Setup, which sorts them by group
 * and splits their drops. The second asks records for values that their table lacks, so the
 * expected numbers are the fallbacks that other code gets.
 */
#include "engine/data/json.h"
#include "game/combat/attacks/skill_effect.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/tables/drop_configs.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("chests are kept by where they are won, those of the campaign first") {
  TestLoop loop;
  auto* chests = NewAsset<ChestItemDropRateConfig>();
  chests->Setup(FromJson<std::vector<GameChestConfigDto>>(R"([
    {"Id": 1, "Group": 1}, {"Id": 2, "Group": 0, "Bonus0Rate": 50, "Bonus2Rate": 10, "RatioConfigs": [
      {"Item": {"id": 4}, "Rate": 30, "MinAmount": 2, "MaxAmount": 5, "RewardPartType": 1}, {"Item": {"id": 1}, "Rate": 100}]},
    {"Id": 3, "Group": 0}])"));
  std::vector<int> order;
  for (const ChestItemDropRate& chest : chests->dataChestDropItem) order.push_back(chest.id);
  // Chests 2 and 3 of group 0 move ahead of chest 1 of group 1, and keep their own order from the
  // table.
  CHECK(order == std::vector{2, 3, 1});
  const ChestItemDropRate& chest = chests->pveDataChestDropItem.front();
  // The rates fill six slots by their number, here slots 0 and 2, and those that the table omits
  // become 0.
  CHECK(chest.noBonusDropRates == std::vector<float>{50, 0, 10, 0, 0, 0});
  CHECK(chest.dataDropItem.size() == 2);
  // The drop without a RewardPartType lands among the main items and the one with type 1 among the
  // bonus items, while dataDropItem holds both.
  CHECK(chest.mainDropItems.at(0).item.id == 1);
  CHECK(chest.avaiableBonusDropItems.at(0).maxAmount == 5);

  GameMatchDropChestByBuildingRarityConfig none;
  CHECK(none.Weights().Size() == 4);
  CHECK(!none.Weights().Find(GameRarity::Mythic));
}

TEST_CASE("records answer for what their table leaves out") {
  auto character = FromJson<GameCharacterConfig>(R"({"LimitBreak1SkillSlug": "one", "LimitBreak5SkillSlug": "five"})");
  CHECK(character.increasePower == 1);
  CHECK(character.increaseEffectiveHP == 1);
  CHECK(character.GetCharacterClass() == CharacterClass::Knight);
  character.characterClasses = {CharacterClass::Mage, CharacterClass::Rogue};
  // Of the two listed classes the last is the answer; the empty list above gave Knight.
  CHECK(character.GetCharacterClass() == CharacterClass::Rogue);
  // LB7 has no slug of its own and falls back to that of limit break 1.
  CHECK(character.GetLimitBreakSkillSlug(GameLimitBreak::LB7) == "one");
  CHECK(character.GetLimitBreakSkillSlug(GameLimitBreak::LB5) == "five");

  GearBuffModel buff{.commonValue = 1, .mythicValue = 5};
  CHECK(buff.GetBuffRarity(GameRarity::Mythic) == 5);
  // None gives 0, not the common value of 1.
  CHECK(buff.GetBuffRarity(GameRarity::None) == 0);
  CHECK(GearConfig().gearCostFormular.legendaryCoefficient == 1.3f);
  CHECK(FromJson<HeroSkillUpgradeLevelConfig>("{}").level1 == 1);

  GameCardConfig card;
  card.cardParam = R"({"rate": 1, "Rate": 2, "time": 3})";
  // Both spellings feed the same parameter, and the later one in the text, 2, wins over 1.
  CHECK(card.GetParam("rate", 0.0f) == 2);
  CHECK(card.GetParam("time", 0) == 3);
  CHECK(card.GetParam("size", 4) == 4);
}
