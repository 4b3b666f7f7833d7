/*
 * Creates accounts directly in the backend from short descriptions, so that a test can begin in
 * the middle of the game. PreparePlayer finds the description by its name, and Outfitter turns it
 * into a profile within one backend call, which also stores it and marks the tutorial as finished.
 * The local id made for the account then goes into the device's preferences, which tie the two
 * together. The later functions work on whoever is signed in, and wait until the backend has heard
 * of a change.
 */
#include "tests/drivers/players.h"

#include "engine/assets/text_asset.h"
#include "engine/data/numbers.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/net/web_request.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_data.h"
#include "game/core/texts/string_format.h"
#include "game/data/const_string.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/saves/global_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/level_configs.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/startup/authentication_manager.h"
#include "server/backend.h"
#include "server/net/handlers.h"
#include "server/players/accounts.h"
#include "server/players/gears.h"
#include "server/players/profile.h"
#include "server/raids/islands.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/home/earned_player.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

constexpr const char* playersFolder = "tests/content/players/";
constexpr std::string_view earnedPlayer = "chapter-", ofStrength = "-at-", dressedPlayer = "set-";
constexpr double longestUpload = 60;  // seconds
constexpr GearMergeRarity bagTiers[] = {
    GearMergeRarity::Rare,      GearMergeRarity::Epic,       GearMergeRarity::Epic1,  GearMergeRarity::Epic2,
    GearMergeRarity::Legendary, GearMergeRarity::Legendary2, GearMergeRarity::Mythic, GearMergeRarity::Mythic3};

int FromOneTo(size_t most, int number, const std::string& what) {
  // The lower bound is tested first, as a negative number would turn into a huge `size_t`. With
  // `most` at 0, every number is refused.
  if (number >= 1 && size_t(number) <= most) return number;
  throw Problem(what + " goes from 1 to " + std::to_string(most) + ", not to " + std::to_string(number));
}

/// As many as it takes to reach that level.
GameLimitBreak LimitBreaksFor(int level, int step) { return GameLimitBreak((level - 1) / step); }

std::vector<GameCharacterConfig> AllHeroes() {
  auto heroes = ReadTable<std::vector<GameCharacterConfig>>("characters");
  // Characters without star stats are left out, so their names are refused like unknown ones, and
  // each hero that remains has at least a first star.
  std::erase_if(heroes, [](const GameCharacterConfig& one) { return one.starStats.empty(); });
  return heroes;
}

// Level and star are bounded by the character's own tables. The limit breaks follow from the
// level, so a description can't ask for a pair that doesn't fit together.
PlayerHeroViewModel HeroAmong(const std::vector<GameCharacterConfig>& heroes, const std::string& name,
                              const PreparedHero& prepared) {
  const GameCharacterConfig& character = Chosen(heroes, &GameCharacterConfig::name, name, "hero");
  PlayerHeroViewModel hero;
  hero.heroId = character.id;
  hero.rarity = character.initialRarity;
  hero.level = FromOneTo(character.levelStats.size(), prepared.level, "the level of " + name);
  hero.star = FromOneTo(character.starStats.size(), prepared.star, "the star of " + name);
  hero.LB = LimitBreaksFor(hero.level, Qov::RemoteConfigData().heroLimitBreakStep);
  return hero;
}

/// Read on the main thread.
struct PlayerTables {
  std::vector<GameCharacterConfig> heroes = AllHeroes();
  std::vector<GameRPGLevelDto> chapters = ReadTable<std::vector<GameRPGLevelDto>>("campaigns");
  std::vector<ExportGameRelicModel> relics = ReadTable<ExportGameRelicDbModel>("game_relic_config").relics;
  // The first upgrade config sets the highest level for all prepared gear.
  int highestGearLevel = ReadTable<GeneralConfig>("generals").upgradeGearConfigs.at(0).maxLevel;
};

// Ties a feature to the remote value that holds its chapter. The member pointer is resolved when
// MarkIntroduced runs, so the table itself holds no chapter numbers.
struct Introduction {
  const char* feature;
  int Qov::RemoteConfigData::* chapter;
};
constexpr Introduction introductions[] = {
    {"HeroManagement", &Qov::RemoteConfigData::levelRpgUnlockHeroManagement},
    {"Relic", &Qov::RemoteConfigData::levelRpgUnlockRelic},
    {"BattlePass", &Qov::RemoteConfigData::levelRpgUnlockBattlePass},
    {"Shop", &Qov::RemoteConfigData::levelRpgUnlockShop},
    {"Training", &Qov::RemoteConfigData::levelRpgUnlockTraining},
    {"NewTeamSlot", &Qov::RemoteConfigData::levelRpgUnlockSlot3},
    {"GameMode", &Qov::RemoteConfigData::levelRpgUnlockGameMode},
    {"TowerDefender", &Qov::RemoteConfigData::levelRpgUnlockTowerDefender},
};

constexpr int longestGuidance = 7;  // steps
constexpr int mostOffers = 2;       // of heroes' packs, a day

/// The home screen has presented all that is open by then, and the player has followed its hand.
void MarkIntroduced(int chapter) {
  // Strictly less: in chapter 3, a feature with the value 2 is marked as done, while one with the
  // value 3 keeps its introduction.
  for (const Introduction& one : introductions)
    if (Qov::RemoteConfigData().*one.chapter < chapter) PlayerPrefsData::SetFtueStep(one.feature, longestGuidance);
}

/// The home screen has nothing more to offer by itself on their first day; see the step `offers due`.
void MarkOffered() {
  PlayerPrefsData::SetTimeShowLimitPack(DateTime::Now().DayOfYear());
  Preferences::SetInt("CharacterPackShowingCount", mostOffers);
}

/// Fills a new profile, a method for each field of the file.
struct Outfitter {
  const PreparedPlayer& player;
  const PlayerTables& tables;
  Server::Call& call;
  // Declared after `call`, since members are initialized in that order and this one reads from it.
  VnUserProfile profile = Server::NewProfile(call.content);

  // The order counts: Gear lets heroes wear things, so Heroes must have put them into the profile,
  // and SignIn copies `dayOpenApp`, which is set just before it.
  VnUserProfile Outfit() {
    Chapter();
    Heroes();
    Gear();
    Bag();
    Relics();
    Wallet();
    Island();
    profile.purchaseProfile.purchaseStarterPackAt = DateTime::Now();
    profile.dayOpenApp = DateTime::Now().DayOfYear();
    SignIn();
    return profile;
  }

  void Chapter() {
    // Chapters count from 1 in a description and from 0 in the profile. Chapter 3 gives level 2,
    // with rewards claimed up to level 1 and the last round of its first route.
    profile.rpgLevel = profile.currentRpgLevel = FromOneTo(tables.chapters.size(), player.chapter, "the chapter") - 1;
    // In the first chapter there is no earlier one whose rewards could have been claimed, and the
    // index below would be -1.
    if (profile.rpgLevel == 0) return;
    profile.maxClaimRewardRpgLevel = profile.rpgLevel - 1;
    profile.maxClaimRewardRpgRound = int(tables.chapters[size_t(profile.rpgLevel - 1)].routes.at(0).rounds.size()) - 1;
  }

  void Heroes() {
    // Without heroes in the description, those of the new profile stay, and so does its team.
    if (player.heroes.IsEmpty()) return;
    profile.heroes.clear();
    for (const auto& [name, hero] : player.heroes) profile.heroes.push_back(HeroAmong(tables.heroes, name, hero));
    PlayerTeam& team = profile.team.emplace();
    // The first three heroes, in the order of the description's map, form the team. Further ones
    // are owned but have no place in it.
    std::optional<int>* slots[] = {&team.slot1HeroId, &team.slot2HeroId, &team.slot3HeroId};
    for (size_t i = 0; i < std::min(std::size(slots), profile.heroes.size()); ++i) *slots[i] = profile.heroes[i].heroId;
  }

  void Gear() {
    for (const PreparedGear& prepared : player.gear) {
      // The reference holds only until the next piece is added, as the vector may move. Wear adds
      // none, and gets the id alone.
      PlayerGearViewModel& gear = profile.gears.emplace_back(NewGearCalled(call, prepared.name));
      gear.level = FromOneTo(size_t(tables.highestGearLevel), prepared.level, "the level of " + prepared.name);
      gear.LB = LimitBreaksFor(gear.level, Qov::RemoteConfigData().gearLimitBreakStep);
      // `None` means that the description is silent, so the piece keeps the rarity it was made
      // with.
      if (prepared.merged != GearMergeRarity::None) gear.mergeRarity = prepared.merged;
      if (!prepared.wornBy.empty()) Wear(prepared, gear.id);
    }
  }

  // Goes round all gear models as often as the number asks for, and varies tier and level by a
  // fixed pattern, so the same description gives the same mixture.
  void Bag() {
    const std::vector<GearModel>& models = call.content.gears;
    for (int number = 0; number < player.bag; ++number) {
      PlayerGearViewModel& gear =
          profile.gears.emplace_back(Server::NewGear(call, models[size_t(number) % models.size()].id));
      // Shifted by one with each round, so that a model doesn't meet the same treatment again.
      // With 12 models, the first one gets the turns 0, 13 and 26.
      const int turn = number + number / int(models.size());
      // Every third turn takes the next tier: turn 0 is Rare, turn 3 Epic, turn 21 Mythic3, and
      // turn 24 begins again with Rare.
      if (turn % 3 == 0) gear.mergeRarity = bagTiers[size_t(turn / 3) % std::size(bagTiers)];
      // Even turns get odd levels from 1 to 59: turn 10 gives 1 + 70 % 60 = 11, turn 26 gives 1 +
      // 182 % 60 = 3. The others keep the level they were made with.
      if (turn % 2 == 0) gear.level = 1 + turn * 7 % 60;
      gear.LB = LimitBreaksFor(gear.level, Qov::RemoteConfigData().gearLimitBreakStep);
    }
  }

  void Wear(const PreparedGear& prepared, int id) {
    // Owned heroes carry only an id, so the name comes from the table that they were made from.
    auto nameOf = [&](const PlayerHeroViewModel& hero) {
      return std::ranges::find(tables.heroes, hero.heroId, &GameCharacterConfig::id)->name;
    };
    PlayerHeroViewModel& hero = Chosen(profile.heroes, nameOf, prepared.wornBy, "owned hero");
    // Counted before and after: if the number hasn't grown, the piece has displaced another in the
    // same slot, and the description contradicts itself.
    const size_t worn = hero.GetGears().size();
    hero.EquipGear(id, Chosen(call.content.gears, &GearModel::name, prepared.name, "gear").slot);
    if (hero.GetGears().size() == worn)
      throw Problem(prepared.wornBy + " wears something in the place of " + prepared.name +
                    " already; take one wornBy away");
  }

  void Relics() {
    for (const auto& [name, level] : player.relics) {
      const ExportGameRelicModel& relic = Chosen(tables.relics, &ExportGameRelicModel::title, name, "relic");
      profile.relics.push_back({{}, relic.id, FromOneTo(size_t(relic.maxLevel), level, "the level of " + name)});
      // The rolls grow by the levels: relics at levels 3 and 2 add 5.
      profile.relicRoll += level;
    }
  }

  void Island() {
    if (!player.name.empty()) profile.nickName = player.name;
    // Without an island in the description, the formation of the new profile stays. Otherwise the
    // islander with that nickname lends theirs.
    if (player.island.empty()) return;
    auto nameOf = [](const Server::Islander& islander) { return islander.defender->nickName; };
    Server::SetFormation(profile, *Chosen(call.content.islanders, nameOf, player.island, "islander").playerFormation);
  }

  /// Today's present has been taken.
  void SignIn() {
    // Day 1 counts as claimed, on the date in `dayOpenApp`; Outfit must have set that before.
    profile.dailyRewardProfile.dayClaimDailyReward = 1;
    profile.dailyRewardProfile.listClaimedDailyRewards = {1};
    profile.dailyRewardProfile.dateClaimDailyReward = profile.dayOpenApp;
  }

  void Wallet() {
    for (const auto& [type, amount] : player.wallet) {
      if (amount < 0) throw Problem("a wallet holds 0 or more, not " + std::to_string(amount));
      // Replaces what the new profile holds of a currency and doesn't add to it. A type that is
      // missing there is added first.
      Server::FindOrAdd(profile.currencies, {{}, int(type), 0}).amount = amount;
    }
    if (player.wallet.Contains(CurrencyType::Stamina))  // without it the first sign-in fills it up
      profile.timeGetStamina =
          StringFormat::DateTimeToString(DateTime::Now(), StringFormat::DateTimeFormat::DateAndTime);
  }
};

/// As chapter-13, or chapter-13-at-100 percent of the strength that the chapter is made for.
const PreparedPlayer& EarnedPlayerCalled(const std::string& name) {
  // In chapter-13-at-100 the number starts at 8 and `-at-` at 10, so the chapter is 13 and the
  // strength 1.0. A chapter that can't be read is passed on as 0, whereas a percentage that can't
  // be read throws here.
  const size_t chapterAt = earnedPlayer.size(), strengthAt = name.find(ofStrength);
  if (strengthAt == name.npos) return EarnedPlayer(TextToNumber<int>(name.substr(chapterAt)).value_or(0));
  const auto percent = TextToNumber<int>(name.substr(strengthAt + ofStrength.size()));
  if (!percent) throw Problem(name + ": write it as chapter-13-at-100");
  return EarnedPlayer(TextToNumber<int>(name.substr(chapterAt, strengthAt - chapterAt)).value_or(0),
                      float(*percent) / 100);
}

/// The veteran; his whole team wears the set with that effect.
const PreparedPlayer& DressedPlayer(const std::string& effect) {
  const GearConfig tables = ReadTable<GearConfig>("gears");
  const int buffId = Chosen(tables.gearBuffs, &GearBuffModel::skillSlug, effect, "effect of a set").id;
  // A clone, so that the veteran itself keeps the gear which is cleared here.
  PreparedPlayer& player = *Clone(GetAsset<PreparedPlayer>("veteran"));
  player.gear.clear();
  // Each hero gets every piece of the sets with that buff, at level 10. The pieces have to belong
  // in different slots, or Wear throws.
  for (const auto& [name, hero] : player.heroes)
    for (const GearModel& model : tables.gears)
      if (std::ranges::find(tables.gearSet, model.gearSetId, &GearSetModel::id)->buffId == buffId)
        player.gear.push_back({.name = model.name, .level = 10, .wornBy = name});
  return player;
}

/// About as strong as an islander with such a hero: the game tells it exactly once a hero changes.
int PowerOf(const VnUserProfile& profile, const std::vector<Server::Islander>& islanders) {
  // Compares the first heroes alone. If this player's is at level 20, and the islanders' are at 12
  // and 25, the second one's power is taken, with a gap of 5 against 8. In a tie the earlier
  // islander wins.
  auto gap = [&](const Server::Islander& one) { return std::abs(one.heroes.at(0).level - profile.heroes.at(0).level); };
  return std::ranges::min_element(islanders, {}, gap)->attackPower;
}

}  // namespace

PlayerHeroViewModel HeroCalled(const std::string& name, const PreparedHero& prepared) {
  // Reads the table of characters at each call, unlike Outfitter, which shares one `PlayerTables`.
  return HeroAmong(AllHeroes(), name, prepared);
}

PlayerGearViewModel NewGearCalled(Server::Call& call, const std::string& name) {
  return Server::NewGear(call, Chosen(call.content.gears, &GearModel::name, name, "gear").id);
}

std::vector<std::string> PreparedPlayerNames() {
  std::vector<std::string> names;
  // Cuts off the last extension alone: `veteran.yaml` gives `veteran`.
  for (const Files::Entry& file : Files::List(playersFolder))
    names.push_back(file.name.substr(0, file.name.rfind('.')));
  return names;
}

int64_t PreparePlayer(Server::Backend& backend, const std::string& name) {
  // The prefixes are looked at before the files, so a file whose name begins with one of them is
  // never reached by its name.
  if (name.starts_with(earnedPlayer)) return PreparePlayer(backend, EarnedPlayerCalled(name));
  if (name.starts_with(dressedPlayer)) return PreparePlayer(backend, DressedPlayer(name.substr(dressedPlayer.size())));
  if (!AssetExists<PreparedPlayer>(name)) {
    const std::vector<std::string> names = PreparedPlayerNames();
    // Called for its error, which can name the players there are.
    Chosen(names, std::identity(), name, "prepared player");
  }
  try {
    return PreparePlayer(backend, GetAsset<PreparedPlayer>(name));
  } catch (const Problem& mistake) {
    // Puts the file in front of the message, since the checks further in know only names and
    // numbers.
    throw Problem(playersFolder + name + ".yaml: " + mistake.what());
  }
}

int64_t PreparePlayer(Server::Backend& backend, const PreparedPlayer& player) {
  // Filled before ActAs, because the tables have to be read on the main thread.
  const PlayerTables tables;
  // The link between both sides: the account is created with this id, and the device gets it under
  // both of its user keys below.
  const std::string localId = TextForm<Guid>::ToText(Guid::New());
  int64_t id = 0;
  // The call begins as player 0, since the account doesn't exist yet. CreatePlayer has to come
  // first: what follows works on `call.player`, which is also the id that is returned.
  backend.ActAs(0, [&](Server::Call& call) {
    Server::CreatePlayer(call, "local", localId);
    const VnUserProfile profile = Outfitter{player, tables, call}.Outfit();
    Server::Profile(call.data, call.player).SetAll(profile);
    // Written by itself, after the profile from which it is estimated.
    call.data.Do("UPDATE players SET attack_power = ? WHERE id = ?", PowerOf(profile, call.content.islanders),
                 call.player);
    Server::KeepBase(call);
    Server::UpdateFtueStep(call, {{}, GlobalData::finishedTutorial, true});
    // Every notice is claimed in advance, so none is left to greet the player.
    for (const Qov::NoticeBoardViewModel& read : call.content.notices)
      Server::ClaimGlobalNotice(call, {{}, int(read.id)});
    id = call.player;
  });
  for (const char* key : {PlayerPrefsKey::LOCAL_USER_ID, PlayerPrefsKey::REMOTE_USER_ID})
    Preferences::SetText(key, localId);
  // What has been shown already is noted on the device, not in the profile, so these marks come in
  // addition to the account. Flush then writes them out.
  MarkIntroduced(player.chapter);
  MarkOffered();
  Preferences::Flush();
  return id;
}

// ---- whoever plays now

int64_t SignedInPlayer() {
  const Qov::QovApp& app = Qov::QovApp::Instance();
  const std::optional<int64_t> id = TextToNumber<int64_t>(app.id);
  // Being logged in isn't enough: the id, kept as text, must also read as a number.
  if (!app.isLoggedIn || !id) throw Problem("nobody is signed in");
  return *id;
}

static void RunUntilBackendKnows(Testbed& game) {
  // Waits for two things, the uploads and any request still under way, and throws after 60
  // seconds.
  const auto uploads = Qov::QovApp::Instance().FinishUploads();
  if (!game.RunUntil([&] { return uploads.IsDone() && RequestsUnderWay() == 0; }, longestUpload))
    throw Problem("the backend did not hear of it");
}

void SkipTutorial(Testbed& game) {
  // Called for its exception alone: with nobody signed in, nothing below is touched.
  SignedInPlayer();
  TutInHomeManager::SetFtueStepBattle(GlobalData::finishedTutorial, true);
  MarkIntroduced(1);
  RunUntilBackendKnows(game);
}

void BeginTutorialAnew(Testbed& game) {
  SignedInPlayer();
  ServiceContainer::instance->heroCollectionDataManagementService->SaveTeamData({});
  TutInHomeManager::SetFtueStepBattle(0);
  // Has to come before the logout, so that the backend knows of the empty team and the first step
  // when the player returns.
  RunUntilBackendKnows(game);
  AuthenticationManager::Instance()->LogoutSameAccount();
}

// ---- steps

/// With `--data`, whoever was prepared there before plays on.
static void BeginAs(Testbed& game, const std::string& name) {
  // The note remembers who was prepared here. The same name returns at once and keeps the
  // progress; any other name needs an empty folder, so that two players' files don't mix.
  const std::string note = Device::Folder() + "/prepared_player";
  if (Files::Read(note) == name) return;
  if (!Files::List(Files::Persistent()).empty())
    throw Problem("somebody else plays in " + Files::Persistent() + "; give --data an empty folder, or leave it out");
  PreparePlayer(game.Backend(), name);
  // Written last, so a preparation that throws leaves no note behind.
  Files::Write(note, name);
}

static const DriverOption playerOption(
    "--player", "NAME",
    "as one of tests/content/players, past the tutorial; chapter-3 has what "
    "two chapters have paid, chapter-13 what players have when it falls, "
    "chapter-13-at-100 the strength that it is made for; in set-tsunami the veteran's team wears that set",
    BeginAs);
static const StepForm introduceStep("introduce FEATURE", "with its chapter reached, the next home screen presents it",
                                    [](Testbed&, const Step& step) {
                                      Chosen(introductions, &Introduction::feature, step.texts[0], "feature");
                                      // Back to step 0, which undoes what MarkIntroduced set for
                                      // this feature.
                                      PlayerPrefsData::SetFtueStep(step.texts[0], 0);
                                    });
static const StepForm skipTutorialStep("tutorial skip", "the next sign-in leads home",
                                       [](Testbed& game, const Step&) { SkipTutorial(game); });
static const StepForm tutorialAnewStep("tutorial anew", "signed out, and back before the first battle without a team",
                                       [](Testbed& game, const Step&) { BeginTutorialAnew(game); });

}  // namespace Varnholt
