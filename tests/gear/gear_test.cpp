/*
 * Checks gear from its rules up to whole player actions: tiers, buff lines, stats and prices
 * first, then equipping, levelling, merging and scrapping. The fixtures build on one another:
 * Smithy sets up a GearManager with a one-sword table, Armoury adds a profile in QovApp and a
 * wallet, and Forge adds a merge formular. The manager and the profile both hold the gear, so
 * Owned compares them, and cases check that refused actions leave things as they were. Gear
 * written into a profile by hand reaches the manager once Setup or ReloadProfile is called.
 */
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/data/profile/user_profile.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/gear/gear_merging.h"
#include "tests/core/texts/text_table.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;
using Qov::QovApp;

namespace {

/// A manager that knows one sword, whose lines add a hundredth of evasion, a tenth, ...; each merge doubles its stats.
struct Smithy {
  TestLoop loop;
  GearManager& manager = *NewNode("gear")->Add<GearManager>();

  Smithy() {
    manager.statScaleDatas = NewAsset<GearRarityStatScaleDatas>();
    // Names with a negative value get no scale. Tier 0 keeps the stats as they are, and each later
    // one multiplies by 2 what the tiers before it gave, so Epic1 ends at eight times the base.
    for (const auto& [name, tier] : TypeOf<GearMergeRarity>().names)
      if (tier >= 0)
        manager.statScaleDatas->gearRarityStatScales.push_back({GearMergeRarity(tier), tier ? 2.0f : 1.0f});
    std::vector<GearBuffModel> buffs;
    // The columns hold 1 to 5, one number per rarity, so a bonus tells which rarity's column it
    // came from.
    for (int line = 0; line < 5; ++line)
      buffs.push_back({.id = line + 1,
                       .typeGearBuff = TypeGearBuff(int(TypeGearBuff::ExpCollectInBattle) + line),
                       .commonValue = 1,
                       .rareValue = 2,
                       .epicValue = 3,
                       .legendaryValue = 4,
                       .mythicValue = 5});
    // The rarity with value n points to the line with id n, so the line opened by Epic should
    // yield 3. The half in baseAttackDamage makes rounding visible.
    const GearModel sword{.id = 11,
                          .name = "Sword",
                          .slot = GearType::Weapon,
                          .baseAttackDamage = 9.5f,
                          .baseHp = 20,
                          .increasePower = 2,
                          .increaseEffectiveHP = 1,
                          .initialRarity = GameRarity::Rare,
                          .rareBuffId = 2,
                          .epicBuffId = 3,
                          .legendaryBuffId = 4,
                          .commonBuffId = 1,
                          .mythicBuffId = 5};
    GearUpgradeLevelConfig first, second;
    first.level = 1, first.scroll = 3, first.resource.amount = 100;
    second.level = 2, second.scroll = 7;
    GameGearUpgradeLimitBreakConfig limitBreak;
    limitBreak.shard = 10, limitBreak.scroll = 20;
    manager.SetupConfig({}, buffs, {sword}, {{}}, {first, second}, {limitBreak}, {{}}, {}, GearCostCoefficients());
    loop.Frame();
  }

  // Makes a sword straight from a record, without a profile. The pair {3, 1} names hero 3 as the
  // wearer of gear 1, so the default id yields ownerId 3.
  std::shared_ptr<GearData> Sword(GearMergeRarity tier, int level = 1, int id = 1) {
    PlayerGearViewModel gear;
    gear.id = id, gear.gearId = 11, gear.level = level, gear.mergeRarity = tier;
    return manager.CreateGearFromRemote({{3, 1}}, gear);
  }
};

}  // namespace

TEST_CASE("merge tiers: rarity, steps, names, and the one before") {
  using namespace GameLimitBreakConfig;
  using enum GearMergeRarity;
  struct Case {
    GearMergeRarity tier;
    GameRarity rarity;
    int steps;
    std::string name;
    GearMergeRarity before;
  };
  for (const Case& c :
       {Case{Common, GameRarity::Common, 0, "Common", Common}, Case{Rare, GameRarity::Rare, 0, "Rare", Common},
        Case{Epic2, GameRarity::Epic, 2, "Epic+2", Epic1},
        Case{Legendary, GameRarity::Legendary, 0, "Legendary", Epic2},
        Case{Legendary3, GameRarity::Legendary, 3, "Legendary+3", Legendary2},
        Case{Mythic, GameRarity::Mythic, 0, "Mythic", Legendary3},
        Case{Mythic4, GameRarity::Mythic, 4, "Mythic+4", Mythic3}}) {
    CAPTURE(c.name);
    CHECK(ToGameRarity(c.tier) == c.rarity);
    CHECK(ToRarityRanking(c.tier) == c.steps);
    // A skill opens at the start of a rarity, where the step is 0; Epic2 or Mythic4 open none.
    CHECK(IsRarityUnlockSkill(c.tier) == (c.steps == 0));
    CHECK(GameRarityExtensions::ToDisplayName(c.tier) == c.name);
    CHECK(GetPrevGameRarity(c.tier) == c.before);
  }
  // An unknown tier counts as Epic, whereas None stays None; asking for the tier before None
  // throws.
  CHECK(ToGameRarity(GearMergeRarity(250)) == GameRarity::Epic);
  CHECK(ToGameRarity(GearMergeRarity::None) == GameRarity::None);
  CHECK_THROWS(GetPrevGameRarity(GearMergeRarity::None));
  CHECK(!IsRarityUnlockSkill(GearMergeRarity::None));
  CHECK(GameRarityExtensions::ToDisplayName(GameRarity::None) == "Unknown");
  CHECK(GameRarityExtensions::ToDisplayName(GameLimitBreak::LB11) == "LB11");
  CHECK(GameRarityExtensions::ToDisplayName(GameLimitBreak(12)) == "Unknown");
}

TEST_CASE("gear of a rarity opens these buff lines") {
  TestLoop loop;
  auto* remote = NewNode("remote")->Add<Qov::RemoteConfigSDK>();
  loop.Frame();
  // Gives one letter for each open line, so "re" means the Rare and Epic lines.
  auto opens = [](GameRarity gear) {
    std::string lines;
    for (auto [line, letter] : {std::pair(GameRarity::Rare, 'r'),
                                {GameRarity::Epic, 'e'},
                                {GameRarity::Legendary, 'l'},
                                {GameRarity::Mythic, 'm'}})
      if (GameLimitBreakConfig::CouldUnlockBuffLine(gear, line)) lines += letter;
    return lines;
  };
  using enum GameRarity;
  CHECK(opens(Common) + "," + opens(Rare) + "," + opens(Epic) + "," + opens(Legendary) + "," + opens(Mythic) ==
        ",,e,relm,e");
  // The switch adds the Rare line to Rare, Epic and Mythic gear. Legendary has it with or without
  // the switch, and Common stays without lines.
  remote->remoteConfigData.enableRareBuff = true;
  CHECK(opens(Common) + "," + opens(Rare) + "," + opens(Epic) + "," + opens(Legendary) + "," + opens(Mythic) ==
        ",r,re,relm,re");
}

TEST_CASE("gear grows by level and by merging") {
  Smithy smithy;
  auto sword = smithy.Sword(GearMergeRarity::Common);
  // Level 120 is the last, yet NextLevelHp is asked for there as well, which takes one entry more
  // than there are levels.
  CHECK(sword->atkBuff.levelBuffs.size() == 121);
  CHECK(sword->CurrentAtk() == 10);    // rounded up
  CHECK(sword->NextLevelAtk() == 11);  // 10.5
  CHECK(sword->CurrentHp() == 20);
  CHECK(sword->CurrentPower() == 10 * 2 + 20 / 10);
  CHECK(sword->BasePower() == 9.5f * 2 + 20 / 10);
  CHECK(sword->CurrentRarityAtkStats()[0] == 10);
  CHECK(sword->CurrentRarityHpStats() == sword->hpBuff.GetBuff(GameRarity::Epic));
  CHECK(sword->ownerId == 3);
  CHECK(FragmentIdGenerator::GetFragmentId(sword->ownerId) == int(CurrencyType::ShardAriel));

  CacheGameConfigs::Get().characters.emplace_back().id = 3;
  const CharacterStasConfig hero{.critDmg = 1.5f};  // no power of its own
  // For a hero the weights differ: attack counts once and health twice, which makes 50.
  CHECK(GearDataExtensions::LoadPowerForHero(*sword, 3, hero) == 10 + 20 * 2);
  // Rare, Epic and Epic1 each double the rounded 10, which gives 80; doubling the raw 9.5 would
  // end at 76.
  CHECK(smithy.Sword(GearMergeRarity::Epic1)->CurrentAtk() == 10 * 2 * 2 * 2);
  CHECK_THROWS(smithy.Sword(GearMergeRarity::None)->CurrentAtk());
  CHECK_NOTHROW(smithy.Sword(GearMergeRarity::Common, 120)->NextLevelHp());

  // Each rarity opens one line more, and every line keeps its own value.
  BonusStasData bonus = sword->LoadBonusStats();
  CHECK(bonus.dmg == 10);
  CHECK(bonus.expDrop == 1);
  CHECK(bonus.evasion == 0);
  bonus = smithy.Sword(GearMergeRarity::Epic1)->LoadBonusStats();
  CHECK(bonus.evasion == 2);
  CHECK(bonus.blockRate == 3);
  CHECK(bonus.crit == 0);
  CHECK(smithy.Sword(GearMergeRarity::Mythic4)->LoadBonusStats().crit == 5);

  // Without a number of levels IsLevelUpable says yes even at 120; asked for one more level, it
  // says no.
  for (auto [level, isMax, isLevelUpable, oneMore] : {std::tuple(119, false, true, true), {120, true, true, false}}) {
    const GearData gear{.level = level};
    CHECK(GearDataExtensions::IsMaxLevel(gear) == isMax);
    CHECK(GearDataExtensions::IsLevelUpable(gear) == isLevelUpable);
    CHECK(GearDataExtensions::IsLevelUpable(gear, 1) == oneMore);
    CHECK((GearDataExtensions::ShouldShowUpgradeType(gear) == UpgradeBtnType::LevelMax) == isMax);
  }
}

TEST_CASE("a buff line as players read it") {
  DataFolder folder;
  TestLoop loop;
  UseTextTable();
  auto shown = [](TypeGearBuff type, float value) {
    // The buff is built for Epic, so its epicValue is shown although ToDisplay is handed Common.
    GearBuff buff({.typeGearBuff = type, .value = 0.3f, .epicValue = value}, GameRarity::Epic);
    return TypeGearBuffFormatter::ToDisplayName(type) + ": " + buff.ToDisplay(GameRarity::Common, 1);
  };
  CHECK(shown(TypeGearBuff::Evasion, 0.125f) == "Evasion: 12.5%");
  CHECK(shown(TypeGearBuff::HealthPoint, 250) == "Health: 250");
  CHECK(shown(TypeGearBuff::CritChance, 0.05f) == "Critical chance: 5.0%");
  // A skill line shows value, 0.3, and not the epicValue of 1.
  CHECK(shown(TypeGearBuff::Skill, 1) == "Damage: 30.0%");
  CHECK_THROWS(GearBuff({}, GameRarity::Epic).GetBuffValue(GameRarity::None));
}

TEST_CASE("gear prices are written out for every rarity") {
  Smithy smithy;
  GearManager& gear = smithy.manager;
  const auto& list = gear.gearLevelUpData.listLevelGear;
  REQUIRE(list.size() == 10);
  // The list goes level by level with the five rarities inside, so the second level starts at
  // index 5.
  for (size_t rarity = 0; rarity < 5; ++rarity) CHECK(list[5 + rarity].rarity == GameRarity(rarity));
  std::vector<int> scrolls;
  for (const GearLevelData& entry : list) scrolls.push_back(entry.amountScrollSmith);
  // The price factor is applied and the fraction dropped: at Epic, where 20 scrolls become 24
  // below, 7 gives 8.4 and so 8. Mythic entries exist but cost no scrolls.
  CHECK(scrolls == std::vector{3, 3, 3, 3, 0, 7, 7, 8, 9, 0});
  CHECK(gear.GetGearLevelData(GameRarity::Rare, 1)->resource.amount == 110);
  CHECK(!gear.GetGearLevelData(GameRarity::Rare, 3));
  CHECK(gear.GetGearEvolveData(GameRarity::Mythic));
  CHECK(gear.GetGearLimitBreakData(GameRarity::Epic, GameLimitBreak::LB0)->scroll == 24);
  CHECK(!gear.GetGearAwakeningData(GameRarity::Epic, GameAwakening::Awakening));
  CHECK(gear.gearLevelUpData.GetUpgradeDataForRarity(GameRarity::Legendary).Size() == 2);
  CHECK_THROWS(gear.gearLevelUpData.GetUpgradeDataForRarity(GameRarity::Mythic));

  // The limit break's 20 scrolls and 10 shards go up by a tenth to 22 and 11, as Rare's 100 became
  // 110 above.
  const auto spent = gear.GetCostUpgradeToLevel(*smithy.Sword(GearMergeRarity::Common, 2));
  CHECK(spent[0].ToString() == "Currency - 20001: 11");
  CHECK(spent[1].ToString() == "Currency - 30001: 32");  // 3 + 7 for the levels, 22 for the limit break

  GearUpgradeLevelConfig twice;
  CHECK_THROWS(gear.gearLevelUpData.Setup({twice, twice}, {}));
  // A new Setup replaces the earlier prices: one row for five rarities leaves 5 entries, not 15.
  gear.gearLevelUpData.Setup({twice}, {});
  CHECK(gear.gearLevelUpData.listLevelGear.size() == 5);
}

TEST_CASE("the player's gear comes from the profile, and can be merged when there is enough of it") {
  Smithy smithy;
  VnUserProfile profile;
  auto add = [&](int id, int model) {
    PlayerGearViewModel& gear = profile.gears.emplace_back();
    gear.id = id, gear.gearId = model, gear.level = 1;
  };
  // Announced ahead of Setup, which reports gear 3 because the table has no model 99.
  ExpectError("Could not load gear");
  add(1, 11), add(2, 11), add(3, 99);
  PlayerHeroViewModel& hero = profile.heroes.emplace_back();
  hero.heroId = 5, hero.weaponGearId = 2;
  smithy.manager.Setup(profile);
  REQUIRE(smithy.manager.GetGearByOwner(5).size() == 1);
  CHECK(smithy.manager.GetGearByOwner(5)[0]->uniqueID == 2);
  CHECK(smithy.manager.GetModelInitialRarity(11) == GameRarity::Rare);
  CHECK_THROWS(smithy.manager.GetModelInitialRarity(99));

  GameGearMergeFormular& formular = CacheGameConfigs::Get().gearConfigs.mergeFomulars.emplace_back();
  // The only partner is sword 2, which hero 5 wears, so worn gear counts as an ingredient here.
  CHECK(smithy.manager.IsMergeable(1));
  CHECK(!smithy.manager.IsMergeable(9));
  formular.slot2 = GearMergeRarity::Common;
  CHECK(!smithy.manager.IsMergeable(1));  // needs a third
  // Gear 4 becomes the third sword, but the manager learns of it with the next Setup.
  add(4, 11);
  smithy.manager.Setup(profile);
  CHECK(smithy.manager.IsMergeable(1));
  formular.slot1 = GearMergeRarity::Rare;
  CHECK(!smithy.manager.IsMergeable(1));
}

namespace {

/// Somebody with heroes 5 and 7 who owns three swords: 1, 2 and 3.
struct Armoury : Smithy {
  explicit Armoury(int scrolls = 0) {
    // A new profile per fixture keeps one case's gear and coins out of the next.
    QovApp::Instance().profile = std::make_shared<VnUserProfile>();
    for (int hero : {5, 7}) Profile().heroes.emplace_back().heroId = hero;
    for (int sword : {1, 2, 3}) Profile().gears.push_back(Record(sword));
    Profile().currencies = {{{}, int(CurrencyType::ScrollSmithWeapon), scrolls}};
    manager.Setup(Profile());
    wallet.Setup(Profile());
  }
  static VnUserProfile& Profile() { return *QovApp::Instance().profile; }
  static PlayerGearViewModel Record(int id, int model = 11) {
    PlayerGearViewModel gear;
    gear.id = id, gear.gearId = model, gear.level = 1;
    return gear;
  }
  /// "1 2*5": the second is worn by hero 5. In the manager as in the profile.
  std::string Owned() {
    // Tells the gear twice, from the manager and from the profile, and checks that both agree, so
    // calling Owned is a check in itself. A negative ownerId means that nobody wears it.
    std::string told, inProfile;
    for (const auto& gear : manager.GetAllItemGear())
      told += std::to_string(gear->uniqueID) + (gear->ownerId < 0 ? " " : "*" + std::to_string(gear->ownerId) + " ");
    for (const PlayerGearViewModel& gear : Profile().gears) {
      inProfile += std::to_string(gear.id);
      // A piece worn by two heroes would get two stars here and thus differ from the manager's
      // text.
      for (const CharacterGear& worn : Profile().GetCharacterGears())
        if (worn.playerGearId == gear.id) inProfile += "*" + std::to_string(worn.characterId);
      inProfile += " ";
    }
    CHECK(told == inProfile);
    return told;
  }
  // Members are built before the constructor's body runs, so wallet can be used there although it
  // stands last.
  CurrencyManager& wallet = *NewNode("wallet")->Add<CurrencyManager>();
};

}  // namespace

TEST_CASE_FIXTURE(Armoury, "gear comes, is worn and goes in manager and profile alike") {
  manager.AddGear(Record(4), "", "");
  manager.AddGear(Record(4), "", "");
  ExpectError("Could not load gear");
  manager.AddGear(Record(5, 99), "", "");
  CHECK(Owned() == "1 2 3 4 ");

  CHECK(manager.EquipGear(2, GearType::Weapon, 5));
  CHECK(manager.GetGearInSlot(GearType::Weapon, 5)->uniqueID == 2);
  // Giving the sword to hero 7 takes it from hero 5, whose slot is then empty.
  CHECK(manager.EquipGear(2, GearType::Weapon, 7));
  CHECK(Owned() == "1 2*7 3 4 ");
  CHECK(!manager.GetGearInSlot(GearType::Weapon, 5));
  CHECK(manager.UnEquipGear(2));
  CHECK(!manager.EquipGear(9, GearType::Weapon, 5));
  CHECK(Owned() == "1 2 3 4 ");

  // These pointers keep the objects alive after removal, so a piece that is already gone can be
  // handed in again.
  const std::shared_ptr<GearData> first = manager.GetGearData(1), last = manager.GetGearData(4);
  CHECK(manager.RemoveGear(last, "", ""));
  // One missing piece makes the whole call fail, and sword 1 stays.
  CHECK(!manager.RemoveListGear({first, last}, "", ""));
  CHECK(Owned() == "1 2 3 ");
  CHECK(manager.RemoveListGear({first, manager.GetGearData(2)}, "", ""));
  CHECK(Owned() == "3 ");

  Profile().gears[0].level = 8;
  Profile().gears.push_back(Record(6));
  manager.ReloadProfile(Profile());
  CHECK(manager.GetGearData(3)->level == 8);
  CHECK(Owned() == "3 6 ");
}

TEST_CASE_FIXTURE(Armoury, "free gear that is better than what a hero wears") {
  CacheGameConfigs::Get().characters.emplace_back().id = 5;
  const CharacterStasConfig hero{.critDmg = 1.5f};
  auto hasBetter = [&](const GearData* worn) { return manager.HasItemUpper(5, GearType::Weapon, worn, hero); };
  const std::shared_ptr<GearData> worn = manager.GetGearData(1);
  // With an empty slot, free gear counts as better; against a worn piece, an equal one does not.
  CHECK(hasBetter(nullptr));
  manager.EquipGear(1, GearType::Weapon, 5);
  CHECK(!hasBetter(worn.get()));  // all alike
  manager.GetGearData(3)->level = 9;
  CHECK(hasBetter(worn.get()));
  for (int sword : {2, 3}) manager.EquipGear(sword, GearType::Weapon, 7);
  CHECK(!hasBetter(nullptr));
}

TEST_CASE("gear is raised by as many levels as there are, for what they cost together") {
  struct Case {
    const char* what;
    int level, count, scrolls, coins;  // that the player has
    GearReadiness::Answer answer;
    int levels;
    // Each entry holds what the player has, what is needed, and the currency, scrolls before
    // coins.
    std::vector<CurrencyUsageData> missing;
  };
  using enum GearReadiness::Answer;
  constexpr CurrencyType scroll = CurrencyType::ScrollSmithWeapon, coin = CurrencyType::Coin;
  // A level costs 10 scrolls and 100 coins in the rows, and 11 and 110 after the price factor.
  // From 117 just 3 levels remain up to 120, so 5 asked for become 3 and cost 33 and 330.
  for (const Case& one : {Case{"one", 1, 1, 11, 110, Ready, 1, {}},
                          {"five", 1, 5, 55, 550, Ready, 5, {}},
                          {"up to the last", 117, 5, 33, 330, Ready, 3, {}},
                          {"none is left", 120, 5, 999, 999, Impossible, 0, {}},
                          {"both too few", 1, 2, 21, 219, TooDear, 2, {{21, 22, scroll}, {219, 220, coin}}},
                          {"coins too few", 1, 1, 11, 0, TooDear, 1, {{0, 110, coin}}}}) {
    INFO(std::string(one.what));
    Armoury armoury(one.scrolls);
    GearManager& gear = armoury.manager;
    std::vector<GearUpgradeLevelConfig> rows(121);
    for (int level = 0; level < 121; ++level) {
      rows[level].level = level + 1, rows[level].scroll = 10;
      rows[level].resource = {ItemCategory::Currency, int(coin), 100};
    }
    gear.gearLevelUpData.Setup(rows, GearCostCoefficients());
    armoury.wallet.AddCurrency(coin, one.coins, "", "");
    const std::shared_ptr<GearData> sword = gear.GetGearData(1);
    // Just the manager's copy is set; the profile still says 1 until LevelUpGear writes the new
    // level there.
    sword->level = one.level;

    const GearReadiness found = gear.CheckLevelUpAbleGear(1, one.count);
    CHECK(found.answer == one.answer);
    CHECK(found.countLevel == one.levels);
    CHECK(found.listCurrencies == one.missing);
    if (one.answer == Impossible) continue;
    // Also tried when the price is too high: it must return false and leave level and wallet
    // alone.
    CHECK(gear.LevelUpGear(found.countLevel, found.price, sword, "", "") == found.IsReady());
    CHECK(sword->level == one.level + (found.IsReady() ? one.levels : 0));
    if (found.IsReady()) CHECK(armoury.Profile().gears[0].level == sword->level);
    CHECK(armoury.wallet.GetCurrencyAmount(scroll) == (found.IsReady() ? 0 : one.scrolls));
    CHECK(gear.CheckRarityUpAbleGear(99).answer == Unknown);
  }
}

TEST_CASE_FIXTURE(Armoury, "a rarity costs once, and there is nothing to pay for beyond Legendary") {
  const std::vector<GameResource> price{{ItemCategory::Currency, int(CurrencyType::Gem), 10}};
  wallet.AddCurrency(CurrencyType::Gem, 25, "", "");
  const std::shared_ptr<GearData> sword = manager.GetGearData(1);
  sword->mergeRarity = GearMergeRarity::Rare;
  // 25 gems pay for two steps and leave 15, then 5. The third try finds the sword at Legendary and
  // takes nothing.
  for (auto [rises, tier, gems] : {std::tuple(true, GearMergeRarity::Epic, 15),
                                   {true, GearMergeRarity::Legendary, 5},
                                   {false, GearMergeRarity::Legendary, 5}}) {
    CHECK(manager.RarityUpGear(price, sword, "", "") == rises);
    CHECK(sword->mergeRarity == tier);
    CHECK(Profile().gears[0].mergeRarity == tier);
    CHECK(wallet.GetCurrencyAmount(CurrencyType::Gem) == gems);
  }
  CHECK(!manager.RarityUpGear(price, manager.GetGearData(2), "", ""));  // too dear
  CHECK(manager.GetGearData(2)->mergeRarity == GearMergeRarity::Common);
}

namespace {

/// Three of the same make one of the next rarity.
struct Forge : Armoury {
  ChestDataManager& rewards = *NewNode("rewards")->Add<ChestDataManager>();
  // A reference into the config's list, so a case that edits it changes the rule the manager
  // reads.
  GameGearMergeFormular& formular = CacheGameConfigs::Get().gearConfigs.mergeFomulars.emplace_back();
  Forge() {
    formular.slot2 = GearMergeRarity::Common;
    formular.merge = GearMergeRarity::Rare;
    formular.slotRequirement = GameGearMergeSlotRequirement::SameItem;
    manager.EquipGear(3, GearType::Weapon, 5);
  }
  bool Merge(int main, int slot1, int slot2) {
    // The pieces carry nothing but an id, so the manager has to take level, rarity and wearer from
    // its own records. Id 0 stands for an empty slot.
    auto gear = [&](int id) { return id ? std::make_shared<GearData>(GearData{.uniqueID = id}) : nullptr; };
    return manager.MergeGear(gear(main), gear(slot1), gear(slot2)).success;
  }
};

}  // namespace

TEST_CASE_FIXTURE(Forge, "a merge happens whole or not at all") {
  const std::shared_ptr<GearData> main = manager.GetGearData(1);
  manager.GetGearData(2)->level = 9;

  // An empty slot, one piece in both slots, and the main piece as its own ingredient.
  for (auto [slot1, slot2] : {std::pair(2, 0), {2, 2}, {1, 2}}) {
    ExpectError(slot2 ? "take two places" : "Slot 2 ingredient is null");
    CHECK(!Merge(1, slot1, slot2));
  }
  CHECK(!Merge(1, 2, 8));  // never was there
  // Takes sword 2 out of the profile alone, then puts it back in the same place, as Owned compares
  // the order too.
  PlayerGearViewModel record = Profile().gears[1];
  Profile().gears.erase(Profile().gears.begin() + 1);
  CHECK(!Merge(1, 2, 3));  // the profile has lost it
  Profile().gears.insert(Profile().gears.begin() + 1, record);
  CHECK(Owned() == "1 2 3*5 ");
  CHECK(main->level == 1);
  CHECK(main->mergeRarity == GearMergeRarity::Common);

  CHECK(Merge(1, 2, 3));
  CHECK(!Merge(1, 2, 3));  // a second tap
  CHECK(Owned() == "1 ");
  CHECK(Profile().GetCharacterGears().empty());
  // The merged sword takes the highest level of the three, 9 from sword 2, and both the manager
  // and the profile have to say so.
  for (auto [level, tier] :
       {std::pair(main->level, main->mergeRarity), {Profile().gears[0].level, Profile().gears[0].mergeRarity}}) {
    CHECK(level == 9);
    CHECK(tier == GearMergeRarity::Rare);
  }
}

TEST_CASE_FIXTURE(Forge, "scrapped gear is paid for once") {
  // The list holds the pieces beyond their removal, so the second call gets the same two and has
  // to pay nothing. Two pieces at 7 make 14.
  const GearList picked{manager.GetGearData(1), manager.GetGearData(3)};
  auto returns = [](const GearData&) {
    return std::vector<GameResource>{{ItemCategory::Currency, int(CurrencyType::ScrollSmithWeapon), 7}};
  };
  CHECK(manager.ScrapGears(picked, returns));
  CHECK(!manager.ScrapGears(picked, returns));
  CHECK(Owned() == "2 ");
  CHECK(Profile().GetCharacterGears().empty());
  CHECK(wallet.GetCurrencyAmount(CurrencyType::ScrollSmithWeapon) == 14);
}

TEST_CASE_FIXTURE(Forge, "the blacksmith has something to merge, whichever piece was found first") {
  using enum GearMergeRarity;
  formular.base = Rare, formular.slot2 = std::nullopt, formular.merge = Epic;
  // With better at 2 the Rare piece comes after its ingredient, an order in which FindAutoMerges
  // finds nothing, as the case below shows. The manager still has to answer yes.
  for (int better : {1, 2}) {
    for (int id : {1, 2}) manager.GetGearData(id)->mergeRarity = id == better ? Rare : Common;
    CHECK(manager.IsAnyAutoMerge());
  }
}

TEST_CASE("what merges by itself") {
  TestLoop loop;
  using enum GearMergeRarity;
  auto& formulars = CacheGameConfigs::Get().gearConfigs.mergeFomulars;
  auto add = [&](GearMergeRarity base, GearMergeRarity slot1, std::optional<GearMergeRarity> slot2, int same) {
    formulars.emplace_back().base = base;
    formulars.back().slot1 = slot1, formulars.back().slot2 = slot2;
    formulars.back().slotRequirement = GameGearMergeSlotRequirement(same);
  };
  add(Common, Common, Common, 1);
  add(Rare, Common, {}, 2);
  add(Rare, Rare, {}, 0);  // never counts: the first of a rarity does
  add(Epic, Epic, {}, 3);  // asks for what there isn't

  struct Case {
    const char* what;
    GearList gears;
    std::string merges;
  };
  // The tens of the model give the slot: 10 and 11 share one, 20 has another.
  auto gear = [](int id, int model, GearMergeRarity tier, int level = 1, int owner = -1) {
    return std::make_shared<GearData>(GearData{.uniqueID = id,
                                               .id = model,
                                               .level = level,
                                               .mergeRarity = tier,
                                               .gearType = GearType(model / 10),
                                               .ownerId = owner});
  };
  // Model 20 doesn't fit the first set, and 5 is left without partners. In the second, 2 is worn
  // and 3 is raised, so 1 and 4 are one short. In the third, 3 shares the slot but not the model,
  // which requirement 2 allows.
  for (const Case& one :
       {Case{"three of one model, and a fourth",
             {gear(1, 10, Common), gear(2, 20, Common), gear(3, 10, Common), gear(4, 10, Common), gear(5, 10, Common)},
             "1+3+4 "},
        Case{"neither worn nor raised",
             {gear(1, 10, Common), gear(2, 10, Common, 1, 5), gear(3, 10, Common, 2), gear(4, 10, Common)},
             ""},
        Case{"anything for the same slot", {gear(1, 10, Rare), gear(2, 20, Common), gear(3, 11, Common)}, "1+3 "},
        Case{"only what comes later", {gear(1, 10, Common), gear(2, 10, Rare)}, ""},
        Case{"no such requirement", {gear(1, 10, Epic), gear(2, 10, Epic)}, ""}}) {
    INFO(std::string(one.what));
    std::string merges;
    for (const GearMerge& merge : GearMerging::FindAutoMerges(one.gears)) {
      merges += std::to_string(merge.main->uniqueID) + "+" + std::to_string(merge.slot1->uniqueID);
      merges += (merge.slot2 ? "+" + std::to_string(merge.slot2->uniqueID) : "") + " ";
    }
    CHECK(merges == one.merges);
  }
}
