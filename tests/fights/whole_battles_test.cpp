/// Whole battles from the home screen to their result and back, in which a seed decides the chapter, the squad, the
/// picks, and all that befalls the scripted player on the way.
#include <doctest/doctest.h>

#include "engine/input/sight.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/joystick.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/battle/hud/pause_panel.h"
#include "game/battle/results/battle_settlement.h"
#include "game/battle/results/lose_function.h"
#include "game/battle/results/win_panel.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/time/game_helper.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/gear/sets/gear_sub_effect.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/relics/card_activate_panel.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/memory_in_use.h"

#include <bit>

using namespace Varnholt;

namespace {

// Seconds.
constexpr float battleFrameTimes[] = {0.05f, 0.1f, 0.125f};
// The first is a mean, not a fixed interval; the second is when Watch ends a stage by force, so
// that a battle of several stages fits into the third.
constexpr float betweenEvents = 1.2f, longestStage = 14, longestBattle = 400;
constexpr float longestStillness = 8;

constexpr int lastChapterPlayed = 13, stagesOfChapter = 5, longestBattleInStages = 3;
constexpr float withinNotice = 3;  // metres from the squad

using Battle = BattleController;

// One player's account goes through battle after battle. PlayOne prepares a team and a stage,
// loads the battle, lets Watch interfere while the scripted player plays, and checks the result
// and the purse. The account and the counts in seen carry over to the next battle.
class WholeBattles {
public:
  explicit WholeBattles(int seed, const std::string& name = "veteran")
      : game("--player " + name + " --size 54x96 --seed " + std::to_string(seed)) {
    player.chooseCard = [this](int count) { return game.Any(size_t(count)); };
    Time::SetFixedFrame(0.1f);
    game.Do("wait Heroes 60");
    // Seeding again after the wait makes the battles independent of how many numbers were drawn
    // until the home screen stood.
    SeedRandom(uint64_t(seed));  // the live connection stands when it likes
  }

  void PlayOne() {
    Prepare();
    TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
    REQUIRE(game.RunUntil([] { return bool(Battle::instance); }, 60));
    // The condition does the work too: each time the player asks whether the battle is over, Watch
    // runs first, and the comma passes on the answer about the result.
    const bool hasEnded =
        player.PlayUntil(game, [this] { return Watch(), ScriptedPlayer::IsAtResult(); }, longestBattle);
    if (!hasEnded) game.Do("see a result");  // tells what shows instead
    CheckResult();
  }

  /// In bytes, once the curtain has opened.
  double MemoryAtHome() {
    game.RunFor(5);
    return double(MemoryInUse());
  }

  Testbed game;
  uint32_t digest = 0;  // of the squad's way, the kills and the picks
  Map<std::string, int> seen;

private:
  static VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
  static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

  void Prepare() {
    std::vector<std::optional<int>> team(3);
    // The team has one to three heroes, placed from the front: a size of 2 gives heroes 1 and 2
    // and an empty third place.
    for (int place = 0, size = 1 + game.Any(3); place < size; ++place) team[place] = place + 1;
    ServiceContainer::instance->heroCollectionDataManagementService->SaveTeamData(team);
    chapter = 1 + game.Any(lastChapterPlayed);
    // Stages count from 0, so the start is stage 4, 3 or 2 of the chapter's five, which leaves one
    // to three stages to play.
    Profile().UpdateCurrentRpg(chapter, stagesOfChapter - 1 - game.Any(longestBattleInStages));
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 200, "", "");
    Qov::QovApp::Instance().SyncChangedData();
    // Read once everything is prepared, as the starting point to which CheckResult adds the
    // rewards.
    coins = Held(CurrencyType::Coin), souls = Held(CurrencyType::Soul);
    player.isMortal = game.Chance() < 0.5, player.getsUp = game.Chance() < 0.7;
    Time::SetFixedFrame(battleFrameTimes[game.Any(std::size(battleFrameTimes))]);
    // The keys are addresses of units from the last battle, and a new unit could get one of them
    // along with its old time.
    lastSigns.clear();
  }

  // ---- what befalls them

  static void FellSquad() {
    for (const auto& hero : Battle::Squad(Battle::ListHeroesAll()))
      if (!hero->IsDead()) hero->Dead();
  }
  static void SlayAll() {
    // Walks a copy, so that a death that changes the list can't disturb the loop.
    for (const auto& monster : std::vector(Battle::instance->listMonsters))
      if (monster && !monster->IsDead()) monster->Dead();
  }
  static void ClearStage() { SlayAll(), Battle::instance->CallEndGame(); }
  BaseHeroController& AnyHero() { return *Battle::ListHeroesAll()[size_t(game.Any(Battle::ListHeroesAll().size()))]; }

  // One roll out of 100 picks the event. Pausing and leaving come first, because they may also
  // happen while the battle is held or not yet playing; the rest need a running battle. Without a
  // pause button to touch, rolls 0 to 9 fall through to leaving, which then has 20 chances instead
  // of 10.
  void Happen() {
    const int roll = game.Any(100);
    if (roll < 10 && FindToTouch("PauseButton")) return player.Rest(), game.Do("tap PauseButton");
    if (roll < 20) return player.Rest(), Hand::LeaveAndReturn(game);
    if (!Battle::IsGamePlaying() || GameHelper::IsHeld()) return;
    BaseHeroController& hero = AnyHero();
    if (roll < 45) return RoguelikeSystem::SpawnOrb(ResourceType::EXP, hero.Position(), float(game.Any(60)));
    if (roll < 52) return RoguelikeSystem::instance->ForceLevelUp();
    if (roll < 60) return RoguelikeSystem::SpawnOrb(ResourceType::COIN, hero.Position(), 50);
    if (roll < 75) return SlayAll();
    // From 75 on the event concerns the chosen hero alone, so if that one is dead nothing happens.
    if (hero.IsDead()) return;
    if (roll < 94) return hero.LearnUltimate(), hero.ForceRefreshUltimate();
    hero.Dead();
  }

  // In two of six cases the squad falls in the same call as the monsters, once before the stage is
  // cleared and once after, since the order could decide who wins.
  void EndStage() {
    const int way = game.Any(6);
    if (way == 0) FellSquad();
    ClearStage();
    if (way == 1) FellSquad();
    seen["both fall at once"] += way < 2;
  }

  // ---- what is watched

  void Watch() {
    if (!Battle::instance || Battle::IsDecided()) return;
    // The chance grows with the frame, so events come equally often at each frame length: 0.1 s
    // gives 1 in 12, 0.05 s gives 1 in 24. Unscaled time lets them come while the game's time
    // stands still.
    if (game.Chance() < Time::FrameUnscaled() / betweenEvents) Happen();
    // These count the looks at which something shows, not how often it appeared: a banner seen in
    // ten calls adds ten.
    seen["banner"] += HeroUtilSkillActionPanel::IsShowingHeroUtilsPanel();
    seen["relic"] += CardActivatePanel::IsShowing();
    seen["gate"] += Battle::instance->hasGate;
    // A held game leaves the signs as they are, so a pause neither counts as standing still nor
    // wipes out the time before it. Outside of play and in a camp they are cleared, since nobody
    // has to move there.
    if (GameHelper::IsHeld()) return void(seen["pause"] += Find<PausePanel>() != nullptr);
    if (!Battle::IsGamePlaying() || Battle::IsStage(CampaignMapType::Camp)) return lastSigns.clear();
    if (!Battle::IsNewEndGame() && Battle::instance->timePlay > longestStage) EndStage();
    WatchUnits();
  }

  /// Heroes who are steered, and monsters beside the squad, walk or strike now and then.
  void WatchUnits() {
    const Vec3 squad = Battle::instance->GetHeroesCenterPoint();
    // The bits of the float go in, not a rounded value, so even the smallest drift of the squad
    // changes the digest.
    Mix(std::bit_cast<uint32_t>(squad.x + squad.z) + uint32_t(Battle::instance->KillCount()));
    auto watch = [&](BaseCharacterController& unit, bool hasReason) {
      auto& [place, time] = lastSigns[&unit];
      // The place is that of the last sign, not of the last frame, so slow steps add up: two of
      // 0.3 m in one direction make 0.6 m and count as movement. A unit without a reason to move
      // starts again from zero.
      if (!hasReason || unit.IsDead() || unit.IsAttacking() || glm::distance(place, unit.Position()) > 0.5f)
        place = unit.Position(), time = 0;
      time += Time::Frame();
      if (time > longestStillness) FAIL(unit.node->name, " stands still");
    };
    const Joystick* stick = Find<Joystick>();
    // Heroes are expected to move only while the stick is held; without a stick they may stand.
    for (const auto& hero : Battle::ListHeroesAll()) watch(*hero, stick && stick->IsHeld());
    for (const auto& monster : Battle::instance->listMonsters)
      if (monster) watch(*monster, glm::distance(monster->Position(), squad) < withinNotice);
  }

  // The rotation makes the order count: 1 then 2 gives another digest than 2 then 1. The
  // multiplication wraps around, which is well defined for unsigned numbers, and with an odd
  // factor it maps no two values to one.
  void Mix(uint32_t value) { digest = (std::rotl(digest, 5) ^ value) * 16777619u; }

  void CheckResult() {
    game.RunFor(3);  // a second panel would come now
    const bool isWon = !Battle::IsGameOver();
    // Together the two lines demand exactly the panel that fits the outcome, and that the other is
    // absent.
    REQUIRE(bool(Find<WinPanel>()) == isWon);
    REQUIRE(bool(Find<LoseFunction>()) == !isWon);
    CHECK(Time::Scale() == 1);
    CHECK(!GameHelper::IsHeld());
    // What the settlement says it paid is added to the expected purse, and the real one is
    // compared at home. Rewards other than coins and souls are passed over.
    for (const GameResource& reward : Battle::instance->settlement->Paid()) {
      if (reward.itemCategory != ItemCategory::Currency) continue;
      if (reward.id == int(CurrencyType::Coin)) coins += reward.amount;
      if (reward.id == int(CurrencyType::Soul)) souls += reward.amount;
    }
    ++seen[isWon ? "victory" : "defeat"];
    seen["revival"] += Battle::instance->hasRevived;
    seen["card"] += !Battle::instance->abilityList.empty();
    for (char letter : Battle::instance->abilityList) Mix(uint32_t(letter));

    game.Do("tap Home\nwait Heroes 30\naudit");
    CHECK(Held(CurrencyType::Coin) == coins);
    CHECK(Held(CurrencyType::Soul) == souls);
    CHECK(PVEDataManager::CurrentData().isNewData);
  }

  ScriptedPlayer player;
  int chapter = 0, coins = 0, souls = 0;
  // An entry is created at the first look, with the origin as its place and no time.
  std::map<const BaseCharacterController*, std::pair<Vec3, float>> lastSigns;  // of life: where, and how long ago
};

}  // namespace

// Each has an entry of its own in CMakeLists.txt.
TEST_CASE("whole battles: each ends in one result, and leaves nothing behind" * doctest::skip()) {
  WholeBattles battles(1);
  const int count = FewOrMany(5, 100);
  double halfway = 0;
  for (int number = 1; number <= count; ++number) {
    INFO("battle ", number);
    battles.PlayOne();
    // The first fifty battles fill caches and pools, so memory is compared from here on and not
    // from the start.
    if (number == 50) halfway = battles.MemoryAtHome();
  }
  // A short run has too few battles for the memory and the counts to mean anything.
  if (count < 100) return;
  const double atEnd = battles.MemoryAtHome();
  MESSAGE("memory: ", halfway / 1e6, " MB after fifty, ", atEnd / 1e6, " MB after a hundred");
  CHECK(atEnd < halfway * 1.1);  // the renderer's buffers still grow to the fullest picture so far
  for (const char* what :
       {"victory", "defeat", "revival", "card", "relic", "banner", "pause", "gate", "both fall at once"})
    CHECK_MESSAGE(battles.seen[what] >= 10, std::string(what), " is too rare to be tested");
}

TEST_CASE("whole battles: the same seed gives the same, offers included" * doctest::skip()) {
  // Plays until enough battles have ended with a card picked, so the number of battles depends on
  // the seed as well and a digest without picks can't pass.
  auto digest = [](int seed) {
    WholeBattles battles(seed);
    while (battles.seen["card"] < FewOrMany(1, 5)) battles.PlayOne();
    return battles.digest;
  };
  const uint32_t first = digest(2);
  CHECK(digest(3) != first);
  CHECK(digest(2) == first);
}

TEST_CASE("whole battles: the same seed gives the same with each set of gear" * doctest::skip()) {
  auto digest = [](const std::string& effect) {
    WholeBattles battles(4, "set-" + effect);
    for (int count = FewOrMany(1, 2); count > 0; --count) battles.PlayOne();
    return battles.digest;
  };
  std::vector<std::string> effects = {"tsunami"};
  // Used as a switch: 0 keeps the one set above, 1 takes each set in the database.
  if (FewOrMany(0, 1)) {
    effects.clear();
    for (const auto& effect : GetAsset<GearSubEffectDatabase>("gear_sets").subEffects) effects.push_back(effect->slug);
  }
  digest("gold_drop");  // the first start of a program isn't quite like the others
  for (const std::string& effect : effects) {
    CAPTURE(effect);
    // Each call starts a game of its own with the same seed, so a difference comes from something
    // that outlives a game or from chance outside the seed.
    CHECK(digest(effect) == digest(effect));
  }
}
