/*
 * Plays whole battles at random from a seed and collects faults: logged errors, fights that never
 * begin, units that stand still, and whatever has not gone back to its place afterwards. The
 * constructor builds one world, and each Play in it reseeds, picks a squad, loads the scene and
 * stirs the fight; unless the player leaves early, it then examines movement first and leftovers
 * last. The steps share the dice, the frame time and the one finger on the screen, and outcome
 * gathers faults and a digest until Play hands it out. Each draw from the dice shifts the later
 * ones, so adding, dropping or reordering a draw changes what a seed plays. Cards are noted as
 * they are taken, because the last examination gives the same ones to fresh twins and compares.
 */
#include "tests/fights/random_fights.h"

#include "engine/audio/source.h"
#include "engine/format/number.h"
#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/particles/particles.h"
#include "engine/physics/collider.h"
#include "engine/reflection/static.h"
#include "engine/routines/runner.h"
#include "engine/scenes/layer_table.h"
#include "engine/scenes/scenes.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/joystick.h"
#include "game/backend/http/network_checker.h"
#include "game/battle/battle_controller.h"
#include "game/battle/global_game_state_manager.h"
#include "game/battle/numbers/effect_pool.h"
#include "game/battle/offer/battle_card_ui.h"
#include "game/battle/offer/choose_skill_popup.h"
#include "game/battle/results/popup_revive.h"
#include "game/combat/attacks/attack_data.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/time/game_helper.h"
#include "game/core/time/world_time_api.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_data_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/service_container.h"
#include "game/gear/sets/gear_sub_effect.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/dynamic_range_monster.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/hero_card_shapes.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/trials/hero_cheats.h"
#include "tests/trials/offline_player.h"
#include "tests/trials/trial_waves.h"

#include <bit>

namespace Varnholt {

// Seconds.
constexpr float frameTimes[] = {1 / 60.0f, 1 / 30.0f, 0.05f, 0.07f, 0.1f, 0.1f, 0.1f, 0.125f};
constexpr float shortestFight = 4, longestFight = 24;
// An average gap, not a fixed one: several happenings may fall in one frame and none in the next.
constexpr float betweenHappenings = 0.2f, longestEffect = 1.5f;
constexpr float patience = 20;
constexpr float heldCounts = 0.1f;  // of the time in which an offer holds the fight: a boss leaves enough for many

constexpr const char* monsters[] = {
    "monsters/bone_soldier", "monsters/shaman",      "monsters/dancing_bone",  "monsters/bone_archer",
    "monsters/assassin",     "monsters/bone_brute",  "monsters/chopping_bone", "monsters/cross_bone",
    "monsters/footman",      "monsters/crossbowman", "monsters/kaboone",       "monsters/kaboone_thrower",
    "monsters/harpy",        "monsters/lich",        "monsters/crab_captain",  "monsters/rhino",
    "monsters/sand_blader",  "monsters/sandworm",    "monsters/stranger"};

// Drawn only after BringBosses has been called. AnyPack also asks this table whether a kind is a
// boss.
constexpr const char* bosses[] = {"monsters/skeleton_king_crowned",
                                  "monsters/chopping_bone_boss",
                                  "monsters/sand_blader_boss",
                                  "monsters/sand_blader_mega",
                                  "monsters/rhino_boss",
                                  "monsters/dancing_bone_boss",
                                  "monsters/griffin",
                                  "monsters/sandworm_boss",
                                  "monsters/assassin_boss",
                                  "monsters/shaman_boss",
                                  "monsters/shaman_mega",
                                  "monsters/lich_boss",
                                  "monsters/harpy_boss",
                                  "monsters/kabone",
                                  "monsters/cross_bone_boss"};

// UseSomeMove does not note these in gains, so a Twin goes without them, and a hero that keeps
// their mark differs from its twin at the end.
constexpr void (*passingGifts[])(BaseHeroController&) = {
    [](BaseHeroController& hero) { hero.ActiveCrazyMode(*hero.skill3, 2); },
    [](BaseHeroController& hero) { hero.SetDataReflectDamage(nullptr, 1, 1, 1, 2), hero.EnableReflectDamage(2); },
    [](BaseHeroController& hero) { hero.UnloadStuffWhenChangeStage(); },
    [](BaseHeroController&) { CharacterGroupController::instance->BuffMoveSpdToTeam(0.3f); },
};

/// What the script of the first battle does to Arthur.
constexpr void (*scriptOfFirstBattle[])(ArthurHero&) = {
    [](ArthurHero& arthur) { arthur.ForceEndUltimate(); },
    [](ArthurHero& arthur) { arthur.ForceDisableBurnEffect(); },
    [](ArthurHero& arthur) { arthur.DisableMythicColliderInFTUE(); },
    [](ArthurHero& arthur) { arthur.DisableKnockBackInTut(); },
    [](ArthurHero& arthur) { arthur.DisableGrandCrossSignature(); },
    [](ArthurHero& arthur) { arthur.SetPrioritySkillForTut(); },
};

namespace {

// The fallen stay in this list, and ReviveSomebody finds them there; whoever wants only the living
// has to ask IsDead.
const Heroes& Squad() { return BattleController::ListHeroesAll(); }

// A new list on each call, so ChooseSides can erase from it what it has drawn.
std::vector<int> HeroIds() {
  std::vector<int> ids;
  for (const HeroDataEntry& hero : GetAsset<HeroDataManager>("heroes").entries) ids.push_back(hero.id);
  return ids;
}

// Heroes come first, then monsters, and the digest depends on that order. The list is a copy, so
// it stays whole while those in it fall or leave the squad.
std::vector<Ref<BaseCharacterController>> Living() {
  std::vector<Ref<BaseCharacterController>> units;
  for (const auto& hero : Squad())
    if (!hero->IsDead()) units.push_back(hero);
  for (const auto& monster : TrialWaves::Living()) units.push_back(monster);
  return units;
}

}  // namespace

// Scenes and statics of whatever ran before are cleared first, so that the world doesn't depend on
// it.
RandomFights::RandomFights(bool withSound) {
  ClearAway();
  AnyStatic::ResetAll();
  Seed(0);
  Time::SetFixedFrame(Time::step);
  Window::Resize({1080, 1920});
  GetAsset<LayerTable>("layers");
  // The parts that are not wanted are destroyed on the loaded asset itself, before Copy, so the
  // copy never has them.
  Node& managers = GetAsset<Node>("core/managers");
  Destroy(managers.Get<Qov::NetworkChecker>());
  Destroy(managers.Get<WorldTimeAPI>());
  if (!withSound) Destroy(managers.GetInChildren<SoundManager>(true)->node);
  Copy(managers);
  for (const char* key : {"core/managers", "trials/trial_fight"}) keptLoaded.push_back(&GetAsset<Node>(key));
  for (const HeroDataEntry& hero : GetAsset<HeroDataManager>("heroes").entries)
    keptLoaded.push_back(&GetAsset<Node>(hero.inGameRef.Key()));
  Bring(monsters);
  NewNode("Player")->Add<OfflinePlayer>();
  // The builder draws from dice whenever the scene is built, so waves follow from the seed of the
  // current fight. It captures this, so the scene must not be loaded once this object is gone.
  DefineScene("Fight", [this](Node& root) {
    if (dice.Chance(0.5f))
      NewNode("Test", &root)->Add<GlobalGameStateManager>();  // skills of the template, not of the tables
    auto* waves = Copy(GetAsset<Node>("trials/trial_fight"), &root)->GetInChildren<TrialWaves>(true);
    waves->distance = dice.Float(1, 6);
    waves->waves.resize(size_t(dice.Int(1, 4)));
    for (MonsterPack& wave : waves->waves) wave = AnyPack(3, 60);
  });
  // A condition that never holds turns RunUntil into a plain wait, here of a second.
  RunUntil(1, [] { return false; });
  outcome = {};  // a first start has its own lines
}

// The finger belongs to the input and not to this object, so a held one would outlast it.
RandomFights::~RandomFights() {
  Fingers::Lift(0);
  CloseAll();
}

// From here on the same seed gives other fights, since kinds are drawn from a longer list. A
// second call would list each boss twice and make it twice as likely.
void RandomFights::BringBosses() { Bring(bosses); }

void RandomFights::Bring(std::span<const char* const> more) {
  // The pointers of the table are stored, not copies of the text; AnyPack relies on that.
  for (const char* key : more) kinds.push_back(key), keptLoaded.push_back(&GetAsset<Node>(key));
}

/// A boss comes alone.
MonsterPack RandomFights::AnyPack(int mostMonsters, float arc) {
  // The count below compares addresses, not text, which works because kinds holds the very
  // pointers of the bosses table. A number is drawn for a boss too, so the draws that follow don't
  // depend on which kind came up.
  const char* kind = AnyOf(kinds);
  const int count = dice.Int(1, mostMonsters);
  return {kind, std::ranges::count(bosses, kind) ? 1 : count, arc};
}

// Renews both the engine's random numbers and dice, so that nothing drawn in the fight before
// shifts this one.
void RandomFights::Seed(int seed) {
  SeedRandom(uint64_t(seed));
  dice = RandomSource();
}

// Sides are chosen before Open, because the squad has to be saved when the scene loads.
RandomFights::Outcome RandomFights::Play(int seed) {
  Seed(seed);
  ChooseSides();
  // Gear can only be put on once the heroes stand in the scene. When Open fails, neither
  // DressSquad nor Struggle runs; when Struggle returns false, the examination is skipped.
  if (Open() && (DressSquad(), Struggle())) {
    // An optional hook of the caller, run after the fight and before the examination, so what it
    // does is examined too.
    if (meddle) meddle();
    CheckThatAllMove();
    CheckThatAllGoesBack();
  } else {
    // A fight that never begins is counted here as well, but has a fault in its outcome.
    ++seen["left in the middle"];
  }
  // Empties outcome while handing it out, so the next fight starts with no faults and a digest of
  // its own. The counts in seen are left to add up over the fights.
  return std::exchange(outcome, {});
}

// ---- frames

void RandomFights::Frame() {
  // No two frames need be alike: a frameTime of 0.1 gives frames between 0.08 and 0.12 seconds.
  Time::SetFixedFrame(frameTime * dice.Float(0.8f, 1.2f));
  RunFrame();
  if (!TrialWaves::instance) return;
  // The bits of places and health go in unrounded, so a difference in the last digit already
  // changes the digest. The rotation makes the order count: the same numbers on swapped units give
  // another value.
  for (const auto& unit : Living())
    for (float number : {unit->Position().x, unit->Position().z, unit->characterHeath->hp})
      outcome.digest = (std::rotl(outcome.digest, 5) ^ std::bit_cast<uint32_t>(number)) * 16777619u;
}

// Asks before each frame and once more when the time is up, so even a wait of no seconds asks
// once. The condition may do work of its own, as the examinations use it to answer offers in each
// frame.
bool RandomFights::RunUntil(float seconds, const std::function<bool()>& holds) {
  // Frames in which the fight is held cost a tenth of their length: at 0.25 seconds a frame, a
  // wait of one second takes about 4 frames, or about 40 if an offer is open throughout.
  for (; seconds > 0; seconds -= Time::FrameUnscaled() * (GameHelper::IsHeld() ? heldCounts : 1)) {
    if (holds()) return true;
    Frame();
  }
  return holds();
}

// Lines below the level of an error are dropped. The message is copied, since a view need not
// outlast the call.
void RandomFights::Hear(LogLevel level, std::string_view message) {
  if (level == LogLevel::Error) outcome.faults.push_back("error: " + std::string(message));
}

// ---- the beginning

void RandomFights::ChooseSides() {
  HeroList team;
  // Gains and sets are keyed by heroes of the last fight. cardsNoted is a place in the list of
  // cards held; an old value would make NoteNewCards pass over the first cards of this fight.
  gains = {}, cardsNoted = 0, sets = {};
  std::vector<int> ids = HeroIds();
  for (int size = dice.Int(1, 5); size > 0; --size) {
    // About half of the heroes are at level 1, the others at a higher one.
    const int id = ids[size_t(dice.Below(int(ids.size())))], level = dice.Chance(0.5f) ? 1 : dice.Int(2, 31);
    // Whoever is drawn leaves the list, so nobody is in the squad twice.
    std::erase(ids, id);
    team.push_back(
        std::make_shared<HeroData>(id, "", level, GameRarity::Common, 0, GameLimitBreak::LB0, GameAwakening::None));
    if (const auto owned = HeroCollectionManager::Instance()->GetHeroData(id)) owned->level = level;  // of its ability
  }
  TrialSquad::SaveTeam(team);
  RelicRootData& relics = RelicDatabase::Instance()->rootData;
  // What the braces don't name falls back to its default, so no bonus is left over from the fight
  // before.
  relics = {.bonusCritRate = dice.Float(0, 0.5f), .bonusEvasionRate = dice.Float(0, 0.3f)};
  relics.revivalFirstHeroDie = dice.Chance(0.15f);
  relics.revivalFirstHeroHPRate = 0.5f;
  CoreData::Instance()->globalData.isOffUltimateBanner = dice.Chance(0.6f);
}

/// False when the player leaves before the fight has begun.
bool RandomFights::Open() {
  // The finger may still be down from the last fight.
  Steer(Vec2(0));
  SceneLoad load = LoadScene("Fight");
  RunUntil(patience, [&] { return load.IsDone(); });
  // Coarse frames get through the beginning quickly; Struggle picks the rate of the fight itself.
  frameTime = 0.25f;
  // In about 3 of 100 fights the player leaves during the first two seconds. The condition never
  // holds, so the wait returns false, which Play takes for leaving.
  if (dice.Chance(0.03f)) return RunUntil(dice.Float(0, 2), [] { return false; });
  if (RunUntil(patience, [] { return TrialWaves::instance->IsRunning() && Time::Scale() > 0; })) return true;
  outcome.faults.push_back("the fight never begins");
  return false;
}

// ---- what befalls them

/// False when the player leaves in the middle.
bool RandomFights::Struggle() {
  // 0.1 is in the table three times, so three of eight fights run at that rate.
  frameTime = AnyOf(frameTimes);
  // Fights at short frames are cut, so that the number of frames stays bounded: 24 seconds at 0.1
  // are about 240 frames, and at 1/60 the same draw becomes 4 seconds, again about 240.
  float length = dice.Float(shortestFight, longestFight) * std::min(frameTime * 10, 1.0f);
  TrialWaves::instance->Send(AnyPack(8, 360));
  // Happenings keep the same pace at any frame rate. At 0.1 the chance is 0.1 / 0.3, a third, and
  // since it is tried until it fails, that makes half a happening per frame on average, or one in
  // 0.2 seconds.
  for (float time = 0; time < length; time += Time::FrameUnscaled()) {
    while (dice.Chance(frameTime / (frameTime + betweenHappenings))) Happen();
    Frame();
  }
  seen["monster slain"] += BattleController::instance->KillCount();
  seen["battle ended"] += BattleController::IsGameEnd();
  // One fight in five is left here, so that the next scene is loaded over one in full swing.
  return !dice.Chance(0.2f);
}

// Open offers are answered first, because they hold the fight and nothing else could happen.
void RandomFights::Happen() {
  AnswerOffer();
  auto units = Living();
  if (units.empty() || !BattleController::IsGamePlaying() || Time::Scale() == 0) return;
  // The limits add up, so a branch's share is its limit less the one before: cards have 45 - 20 =
  // 25 of 100. A new branch takes its share from those after it. Only a roll of 99 gets past them
  // all, and three in ten of those win the battle at once.
  int roll = dice.Below(100);
  if (roll < 6) return Steer(dice.InDisc());
  if (roll < 20) return Steer(Vec2(0));
  if (roll < 45) return PlayCard();
  if (roll < 72) return Afflict(*AnyOf(units));
  if (roll < 83) return Strike(*AnyOf(units));
  if (roll < 91) return ReviveSomebody();
  if (roll < 93) return ChangeSquad();
  if (roll < 99) return void(TrialWaves::instance->Send(AnyPack(4, 120)));
  if (!dice.Chance(0.3f)) return;
  BattleController::instance->CallEndGame();
  BattleController::instance->RaiseVictoryEvent();
}

// Zero axes mean no finger at all, not a finger held in the middle.
void RandomFights::Steer(Vec2 axes) {
  Joystick* joystick = axes == Vec2(0) ? nullptr : Find<Joystick>();
  // Without a joystick, or without a pixel for its middle, the finger goes up and the hero stands.
  std::optional<Vec2> middle = joystick ? joystick->PixelFor(Vec2(0)) : std::nullopt;
  if (!middle) return Fingers::Lift(0);
  // The finger comes down in the middle first and is then dragged, as a player would do it. While
  // the joystick is already held, it only moves.
  if (!joystick->IsHeld()) Fingers::Lift(0), Fingers::Press(0, *middle);
  Fingers::Move(0, *joystick->PixelFor(axes));
}

void RandomFights::PlayCard() {
  // The fallen can be drawn too, and then nothing is played, so cards become rarer as the squad
  // dwindles.
  BaseHeroController& hero = *AnyOf(Squad());
  if (hero.IsDead()) return;
  const RoguelikeRandomRule& rule = *RoguelikeRandomRule::Instance();
  Cards cards = rule.cardDb->GetAllCards();  // also those that only limit breaks grant
  // Drops cards whose condition isn't met yet, those already held, and those this hero can't use.
  std::erase_if(cards, [&](const Ref<BaseCard>& card) {
    const bool mayCome = !card->conditionCard || rule.HasChooseCard(*card->conditionCard);
    return !mayCome || rule.HasChooseCard(*card) || !card->CanApply(hero);
  });
  // With no card left to take, it is always a move.
  if (!cards.empty() && dice.Chance(0.6f))
    TakeCard(*AnyOf(cards)), NoteNewCards(), ++seen["card"];
  else
    UseSomeMove(hero);
  if (dice.Chance(0.3f)) BattleController::instance->BlockUsingSkillAfterChooseCard();
}

void RandomFights::UseSomeMove(BaseHeroController& hero) {
  // One in five moves is a passing gift. For Arthur a tenth of the rest, 8 in 100, comes from the
  // script; the others are skills.
  auto* arthur = hero.Get<ArthurHero>();
  if (dice.Chance(0.2f))
    AnyOf(passingGifts)(hero);
  else if (arthur && dice.Chance(0.1f))
    AnyOf(scriptOfFirstBattle)(*arthur);
  else
    AnyOf(HeroSkillCheats::All()).apply(hero);
  ++seen["move"];
}

/// At once: who falls in the same frame has them too.
void RandomFights::NoteNewCards() {
  const Cards& held = RoguelikeRandomRule::Instance()->UnlockedCards();
  // Goes on from where it stopped, so each card is noted once however often this is called.
  // CanApply is asked now, because the hero may have changed by the time the twin receives the
  // card. A hero who joins later gets only the cards noted from then on.
  for (; cardsNoted < held.size(); ++cardsNoted)
    for (const auto& hero : Squad())
      if (const Ref<BaseCard>& card = held[cardsNoted];
          card->CanApply(*hero) && !dynamic_cast<BaseMegaCard*>(card.Get()))
        gains[hero].push_back([card](BaseHeroController& twin) { card->Apply(twin, false); });
}

void RandomFights::Afflict(Unit& unit) {
  Ref<AttackData> attack = NewAsset<AttackData>();
  attack->effect = SkillEffect(dice.Int(int(SkillEffect::Stun), int(SkillEffect::Sprout) + 1));
  // One in ten ends as it begins.
  attack->duration = dice.Chance(0.1f) ? 0 : dice.Float(0, longestEffect);
  attack->effectVal = dice.Float(0.1f, 1);
  attack->knockbackDistance = dice.Float(0, 6);
  Node* vfx = &GetAsset<Node>("combat/burning");
  if (attack->effect == SkillEffect::Freeze && dice.Chance(0.5f))
    unit.Freeze(attack->duration);  // as skills do
  else
    attack->ApplyEffect(*unit.node, *AnyOf(Squad()), vfx, vfx);
  // The attack is gone at once, while the effect it started may last up to 1.5 seconds.
  Destroy(attack.Get());
  ++seen["effect"];
}

/// Hard, and twice in one frame.
void RandomFights::Strike(Unit& unit) {
  auto others = Living();
  // Sides are told apart by the tag of the node, so a hero is struck by monsters and the other way
  // round.
  std::erase_if(others, [&](const auto& other) { return other->node->tag == unit.node->tag; });
  // The second blow falls even if the first has killed.
  for (int i = 0; i < 2; ++i) {
    // With nobody left on the other side, the blow has no attacker.
    Unit* attacker = others.empty() ? nullptr : AnyOf(others).Get();
    float damage = unit.GetPercentOfMaxHP(dice.Float(0.1f, 0.9f));
    // Three manners, so of the last two flags one is set, or the other, or neither, but never
    // both.
    int manner = dice.Below(3);
    unit.CheckTakeDamage(damage, true, manner == 1, attacker, true, manner == 2);
  }
  seen["hero fallen"] += unit.IsDead() && unit.type == UnitType::HERO;
}

void RandomFights::ReviveSomebody() {
  // Only the first of the fallen gets up. Returning at once also means that the list isn't walked
  // on after the revival.
  for (const auto& hero : Squad()) {
    if (!hero->IsDead()) continue;
    ++seen["hero revived"];
    return hero->Revival(dice.Float(0.1f, 1));
  }
}

void RandomFights::ChangeSquad() {
  BattleHeroFactory& factory = CharacterGroupController::instance->GetBattleHeroFactory();
  // Somebody goes only while more than one is alive, so a living hero is left whoever is drawn.
  // Otherwise one joins, provided there are fewer than three.
  if (factory.GetNumHeroAlive() > 1 && dice.Chance(0.5f))
    factory.RemoveHeroFromTeam(dice.Below(factory.NumHero()));
  else if (const std::vector<int> ids = HeroIds(); factory.NumHero() < 3)
    factory.AddHeroToTeamInCheat(AnyOf(ids));
  // Gives a newcomer its own chance of gear; the others have had theirs.
  DressSquad();
  ++seen["squad changed"];
}

/// Two of three wear a whole set of gear.
void RandomFights::DressSquad() {
  const auto& known = GetAsset<GearSubEffectDatabase>("gear_sets").subEffects;
  for (const auto& hero : Squad()) {
    if (sets.Contains(hero)) continue;
    const bool wearsOne = dice.Chance(2 / 3.0f);
    // Nobody is asked twice: a hero without gear is entered with null, which Contains finds as
    // well.
    sets[hero] = wearsOne ? GearSubEffectManager::Instance()->AddEffect(AnyOf(known)->slug, hero.Get()) : nullptr;
    seen["set of gear"] += wearsOne;
  }
}

// Gear is not among the gains, so it has to come off before a hero is compared with its twin.
// Entries stay in sets, so a hero may be undressed again in each frame of the last wait.
void RandomFights::UndressSquad() {
  for (const auto& [hero, effect] : sets)
    if (hero && effect && !hero->IsDead()) effect->Deactive(hero.Get());
}

// Takes the tip, the choice of a card and the revival in turn. Waits that go on during a battle
// have to call this each frame, or an open offer would use up their patience.
void RandomFights::AnswerOffer() {
  // The tip that comes with the first ultimate holds the fight until it is tapped away.
  const Node* tip = GameHelper::IsHeld() ? FindNode("CloseFeature") : nullptr;
  if (tip && tip->IsActive()) tip->Get<Button>()->Click();
  // Asked anew, since the click on the tip may have let the fight go on.
  if (auto* cards = GameHelper::IsHeld() ? Find<ChooseSkillPopup>() : nullptr; cards && cards->IsWaitingForPick()) {
    AnyOf(cards->node->GetAllInChildren<BattleCardUI>())->node->GetInChildren<Button>()->Click();
    NoteNewCards();
    ++seen["card picked"];
  }
  if (BattleController::instance->battleState != BattleState::WAIT_REVIVAL) return;
  auto* offer = Find<PopupRevive>();
  // The state may come before the popup does; the next call tries again.
  if (!offer) return;
  dice.Chance(0.8f) ? offer->Revive() : offer->OnClose();
  ++seen["offer answered"];
}

// ---- the examination

/// Left in peace and led about, each hero has to walk, and each monster to walk or to begin an attack. Being pushed
/// doesn't count.
void RandomFights::CheckThatAllMove() {
  frameTime = 0.125f;
  struct Watched {
    Ref<Unit> unit;
    Vec3 place;
    // Starts as busy, so the first step, which has no frame before it, never counts.
    bool wasBusy = true;
    float walked = 0;
  };
  std::vector<Watched> watched;
  for (const auto& unit : Living()) watched.push_back({unit, unit->Position()});
  auto hasShownLife = [](Watched& one) {
    const Unit& unit = *one.unit;
    const CharacterMovementController& mover = *unit.characterMovementController;
    // Stunned, slipping or with its controller off, a unit doesn't move of its own will.
    bool isHeld = unit.IsStunned || mover.isSlipping || !mover.IsControllerEnabled();
    // After this line the local wasBusy is about the last frame, and one.wasBusy about this one.
    bool wasBusy = std::exchange(one.wasBusy, isHeld || unit.IsAttacking());
    // The place is renewed in busy frames too, so the way somebody was pushed isn't added later.
    float step = glm::length(Flat(unit.Position() - std::exchange(one.place, unit.Position())));
    // Both frames have to be free. Somebody who walks 0.6, is pushed by 2 and walks 0.6 again has
    // 1.2 and passes; the push and the step right after it are left out.
    if (!wasBusy && !one.wasBusy) one.walked += step;
    bool strikes = !wasBusy && unit.IsAttacking() && unit.type == UnitType::MONSTER;
    return unit.IsDead() || strikes || one.walked > 1;
  };
  bool isFine = RunUntil(patience, [&] {
    AnswerOffer();
    // A new direction every fourth frame, so that a wall in the way doesn't keep the squad in
    // place.
    if (Time::FrameCount() % 4 == 0) Steer(TurnAbout(forward, dice.Float(0, 360)) * right);
    // Erases those who have shown life and counts them in the same step.
    seen["unit examined"] += int(std::erase_if(watched, hasShownLife));
    return BattleController::IsGameEnd() || (watched.empty() && BattleController::IsGamePlaying());
  });
  Steer(Vec2(0));
  if (isFine) return;
  // When the whole battle is stuck, one fault says so, instead of one for each unit.
  if (!BattleController::IsGamePlaying() || Time::Scale() == 0)
    return outcome.faults.push_back("the battle stands still");
  for (const Watched& one : watched) outcome.faults.push_back(one.unit->node->name + " stands still");
}

namespace {

/// Tells the first number in which one differs from what it should be.
std::string CompareNumbers(const BaseCharacterController& unit, const BaseCharacterController& due) {
  const bool hasOwnSize = unit.type == UnitType::MONSTER;  // no two of a crowd are of one height
  // Exempt numbers become 0 on both sides below and so never differ.
  const bool choosesRange = dynamic_cast<const DynamicRangeMonster*>(&unit);
  const auto* hero = dynamic_cast<const BaseHeroController*>(&unit);
  const bool growsWithWounds = hero && std::ranges::count(hero->heroClassTypes, HeroClassType::Fighter) > 0;
  const bool awaitsFrenzy =  // which begins to end with its first use
      hero &&
      std::ranges::any_of(hero->skillManager->AllSkills(), [](const auto& skill) { return skill->isFreeToUse; });
  auto numbers = [&](const BaseCharacterController& one) -> std::vector<std::pair<const char*, float>> {
    const CharacterStasController& stats = *one.characterStasController;
    const Ref<Node>& model = one.characterVisual->renderer;
    return {{"damage", stats.generalConfig.dmg},
            {"damage rate", stats.buffAtkDmgRate},
            {"speed", stats.GetMovementSpeed() * stats.GetSlowVal()},
            {"evasion", stats.generalConfig.evasion + one.BuffEvasion()},
            {"attack time", growsWithWounds || awaitsFrenzy ? 0 : one.characterAttackLogic->GetAttackTime()},
            {"size", one.node->LocalScale().y * (hasOwnSize || !model ? 1 : model->LocalScale().y)},
            {"range", choosesRange ? 0 : stats.generalConfig.range},
            {"health", one.characterHeath->maxHp},
            {"mortality", one.isImmortal || !one.canBeTargeted ? 0.0f : 1.0f}};
  };
  const auto its = numbers(unit), should = numbers(due);
  // The tolerance grows with the number: 0.001 where 0 is due, about 1 where 1000 is due.
  for (size_t i = 0; i < its.size(); ++i)
    if (std::abs(its[i].second - should[i].second) > 1e-3f * (1 + std::abs(should[i].second)))
      return Format("{0} has the {1} {2}, not {3}", {unit.node->name, its[i].first, its[i].second, should[i].second});
  return "";
}

/// What level, gear and cards alone make of a hero: a new one with the same gains, that has never fought.
class Twin {
public:
  explicit Twin(BaseHeroController& hero) : hero(&hero) {
    // Built from the hero's id and level alone, so nothing of the fight reaches it.
    const HeroDataEntry& entry = *GetAsset<HeroDataManager>("heroes").GetEntryById(hero.id);
    twin = Copy(GetAsset<Node>(entry.inGameRef.Key()))->Get<BaseHeroController>();
    twin->Init(hero.id, hero.level, GameLimitBreak::LB0, nullptr, false);
  }
  ~Twin() {
    if (twin) Destroy(twin->node);
  }
  // The destructor destroys the node, so a copy would destroy it a second time.
  Twin(const Twin&) = delete;

  const Ref<BaseHeroController>& Hero() const { return hero; }
  /// Offers may still be open.
  void Receive(const std::vector<std::function<void(BaseHeroController&)>>& gains) {
    // Called in each frame of the wait, yet each gain is applied once, since received remembers
    // how far it got.
    if (received == gains.size()) return;
    twin->node->SetActive(true);
    for (; received < gains.size(); ++received) gains[received](*twin);
    twin->node->SetActive(false);
  }

  /// Names the first difference.
  std::string Compare() const {
    if (!hero || hero->IsDead()) return "";
    if (std::string difference = CompareNumbers(*hero, *twin); !difference.empty()) return difference;
    // Numbers are still compared after the battle is decided, but shown parts are not.
    return BattleController::IsDecided() ? "" : CompareParts(*hero->node, *twin->node);
  }

private:
  /// Auras, beams and weapons that its skills have shown or hidden.
  static std::string CompareParts(const Node& its, const Node& due) {
    static const std::string_view ofEveryHero[] = {"Checker", "Health", "Effects"};
    // Walks the twin's parts, so what only the hero has goes unnoticed here, and what it lacks is
    // passed over.
    for (const Node* part : due.Children()) {
      const Node* own = its.FindChild(part->name);
      if (!own || std::ranges::count(ofEveryHero, part->name)) continue;
      // Looks at each part's own switch, so it doesn't matter that Receive has put the twin as a
      // whole to sleep.
      if (own->ActiveSelf() != part->ActiveSelf())
        return Format("{0} {1} {2}", {own->name, own->ActiveSelf() ? "still shows on" : "is hidden on", its.name});
      if (std::string difference = CompareParts(*own, *part); !difference.empty()) return difference;
    }
    return "";
  }

  Ref<BaseHeroController> hero, twin;
  size_t received = 0;
};

/// What is out of its pool, or lasts although its time is over.
struct Leftovers : std::vector<std::string> {
  // The whole search happens in the constructor; an empty list means that all is back.
  explicit Leftovers(const std::deque<Twin>& twins) {
    for (auto* monster : EnemySpawner::instance->node->GetAllInChildren<BaseMonster>(true)) {
      ExpectParked(EnemySpawner::instance->FindPool(monster->addressableKey)->Holds(*monster->node), *monster);
      LookForEffects(*monster);
    }
    for (const auto& hero : Squad()) LookAtHero(*hero);
    for (const Twin& twin : twins)
      if (std::string difference = twin.Compare(); !difference.empty()) push_back(std::move(difference));
    // The scene is searched only when units and twins are in order, so loose effects and shots are
    // reported only then.
    if (empty()) SearchScene();
  }

  void Expect(bool isFine, const Component& part, std::string_view fault) {
    if (!isFine) push_back(part.node->name + " " + std::string(fault));
  }
  void ExpectParked(bool isParked, const Component& part) { Expect(isParked, part, "is not in its pool"); }

  void LookForEffects(const BaseCharacterController& unit) {
    const CharacterVisual& look = *unit.characterVisual;
    bool showsOne = look.freezeVFX->ActiveSelf() || look.stunVFX->ActiveSelf() || look.slowdownVFX->ActiveSelf();
    // A slowdown of 1 leaves the speed as it is.
    Expect(!showsOne && !unit.IsStunned && unit.characterStasController->GetSlowVal() == 1, unit, "is still afflicted");
  }

  void LookAtHero(const BaseHeroController& hero) {
    LookForEffects(hero);
    const Node& model = *hero.characterVisual->renderer;
    if (BattleController::IsDecided() && !model.IsActive()) return;  // a result takes the squad off the field
    // The two must differ: alive and shown is right, dead and hidden is right.
    Expect(model.IsActive() != hero.IsDead(), hero, "is seen although dead, or unseen although alive");
    if (hero.IsDead()) return;
    const Animator& animator = *hero.characterVisual->animatorControl->animator;
    const std::string& state = animator.StateName();
    bool rests = animator.Speed() == 1 && (state == "Idle" || state == "Win" || state == "Lose");
    Expect(rests && !hero.IsAttacking(), hero, "never comes to rest: " + state);
  }

  void SearchScene() {
    for (auto* effect : FindAll<VFXAutoReturnQueueOnDisable>(true))
      ExpectParked(VFXPoolManager::instance->IsParked(*effect->node), *effect);
    for (auto* shot : FindAll<PrefabInstance>(true))
      ExpectParked(PrefabPoolSpawner::instance->IsParked(*shot->node), *shot);
    for (auto* texts : FindAll<EffectPool>()) ExpectParked(texts->Active().empty(), *texts);
    for (auto* effect : FindAll<Particles>()) {
      const std::string& name = effect->node->name;
      // Only copies are suspect, known by the ending of their name. Tombs may stay, and so may
      // what belongs to a canvas.
      bool mayStay = !name.ends_with("(Clone)") || name.starts_with("tomb") || effect->node->GetInParents<Canvas>();
      Expect(mayStay, *effect, "lies about");
    }
    for (auto* body : FindAll<Collider>())
      Expect(body->node->GetLayer() != Layer("HeroAttack"), *body, "still strikes");
    for (auto* sound : FindAll<AudioSource>())  // music and weather are the manager's
      Expect(!sound->loop || !sound->IsPlaying() || sound->node->GetInParents<SoundManager>(), *sound, "still sounds");
  }
};

}  // namespace

void RandomFights::CheckThatAllGoesBack() {
  frameTime = Time::longestFrame;
  // No new wave may come, or the pools would never be full.
  TrialWaves::instance->SetRunning(false);
  // A deque builds each Twin in place and never moves it, which a vector would need and Twin
  // forbids.
  std::deque<Twin> twins;
  for (const auto& hero : Squad())
    if (!hero->IsDead()) hero->RecoverHP(1), twins.emplace_back(*hero);
  Frame();  // they start
  std::vector<std::string> left;
  // The list is made anew in each frame and only the last one counts, so what needs a while to
  // return is no fault.
  RunUntil(patience, [&] {
    AnswerOffer();
    UndressSquad();                                                     // somebody may have got up
    for (const auto& late : TrialWaves::Living()) late->CallEndGame();  // called by a boss before he went
    for (Twin& twin : twins)
      if (twin.Hero()) twin.Receive(gains[twin.Hero()]);
    return (left = Leftovers(twins)).empty();
  });
  outcome.faults.insert(outcome.faults.end(), left.begin(), left.end());
  // Comes last and only when nothing is left over, because it takes the monsters out of their
  // pools and doesn't put them back.
  if (left.empty()) CheckNextLives();
}

/// A monster that comes again is like one that has never fought.
void RandomFights::CheckNextLives() {
  // The fresh monster and the used ones go through the same start, so a difference can only come
  // from an earlier life.
  auto begin = [](Node& body) -> BaseMonster& {
    auto& monster = *body.Get<BaseMonster>();
    monster.InitOnSpawn(TrialWaves::instance->node->Position(), LookRotation(forward));
    monster.Init(false, 1, nullptr, nullptr, nullptr, true, nullptr);
    return monster;
  };
  for (const char* kind : kinds) {
    MonsterPooling* pool = EnemySpawner::instance->FindPool(kind);
    // Not each kind has a pool.
    if (!pool) continue;
    Node* fresh = Copy(GetAsset<Node>(kind), EnemySpawner::instance->node);
    const BaseMonster& due = begin(*fresh);
    // The count is taken once, before the first is taken out, so each body in the pool is examined
    // once.
    for (int left = pool->Count(); left > 0; --left) {
      std::string difference = CompareNumbers(begin(*pool->Get(Vec3(0), fresh->Rotation())), due);
      if (!difference.empty()) outcome.faults.push_back(std::move(difference));
      ++seen["monster examined"];
    }
    Destroy(fresh);
  }
}

// Boils a hundred fights without bosses down to one number, played in one world. The
// multiplication makes their order count, and overflow simply wraps, as unsigned numbers do.
uint32_t DigestOfFights() {
  RandomFights fights;
  uint32_t digest = 0;
  for (int seed = 1; seed <= 100; ++seed) digest = digest * 31 + fights.Play(seed).digest;
  return digest;
}

}  // namespace Varnholt
