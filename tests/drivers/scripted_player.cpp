/*
 * Turns the state of a battle into touches, one thought at a time. When a thought is due, Act
 * first lets Answer tap what the rows of answers name; if nothing is tapped, Walk takes a refuge
 * from danger or the first usable row of goals, and Steer turns the way there into a hold on the
 * joystick. Later thoughts build on what earlier ones left: fingers that are down, marks seen,
 * goals given up and the spot where the squad stood. The steps at the end share the one player
 * kept by the Testbed and run it through PlayUntil.
 */
#include "tests/drivers/scripted_player.h"

#include "engine/input/sight.h"
#include "engine/input/touch.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/joystick.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/pause_panel.h"
#include "game/battle/offer/choose_skill_popup.h"
#include "game/battle/offer/learned_skill_panel.h"
#include "game/battle/results/popup_revive.h"
#include "game/battle/wheel/battle_lucky_wheel_ui.h"
#include "game/battle/wheel/lucky_wheel_controller.h"
#include "game/bosses/harpy/harpy_boss.h"
#include "game/bosses/harpy/harpy_boss_tower.h"
#include "game/bosses/kabone/ka_bone_rolling_boom.h"
#include "game/buildings/base_building.h"
#include "game/buildings/towers/boulder.h"
#include "game/buildings/towers/main_defender_tower.h"
#include "game/buildings/traps/desert_trap.h"
#include "game/buildings/traps/trap.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/attacks/cone_enemy_detection.h"
#include "game/combat/character/health_component.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/time/game_helper.h"
#include "game/data/tables/level_configs.h"
#include "game/economy/rewards/show_reward_panel.h"
#include "game/economy/rewards/unlock_hero_panel.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/home/story/dialog_canvas.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/kaboones/ka_boooone_monster.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "game/monsters/skills/vfx_indicators.h"
#include "game/monsters/slimes/ground_hazard.h"
#include "game/pve/stages/bonus_game_state.h"
#include "game/pve/stages/pieces/cage.h"
#include "game/pve/stages/pieces/campaign_gate.h"
#include "game/pve/stages/pieces/campaign_land.h"
#include "game/pve/stages/pieces/dungeon_chest.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

constexpr int steeringFinger = 0, tappingFinger = 1;
constexpr float betweenThoughts = 0.15f, patience = 2, beforeReturn = 5;  // seconds
// Metres.
constexpr float fightingRange = 4.5f;  // the squad strikes what is so near, once it is let go
constexpr float orbDetour = 7;         // it goes so far for an orb while monsters live
constexpr float besideHouse = 1.2f;    // from its wall, it is let go
constexpr float shortOfGoal = 3;       // a way that ends so near has led there
constexpr float shortOfMonster = 1;    // those who press against the other side of a barrier are farther
constexpr float anywhere = std::numeric_limits<float>::max();
constexpr float atTurn = 0.4f;
constexpr float dodges = 0.5f;  // out of one danger, and the next
constexpr float dithers = 2;    // to and fro, where two ways around something are equally long
constexpr float partedAcross = 1.5f;
constexpr float seesFlightAhead = 8, reachOfFlying = 1, reachOfHalting = 2, heatOfBoulder = 1.7f;
constexpr float touchesDanger = 0.45f, roomToStand = 0.6f;

// ---- what it answers

/// Each names what to tap, the best first; nothing while its panel isn't open.
using Taps = std::vector<std::string>;
static bool IsShown(std::string_view name) {
  const Node* found = FindNode(name);
  return found && found->IsActive();
}

// Rows are tried from the top, and one whose names can't be touched falls through to the next.
// Where two panels are open at once, the upper row is served first.
static Taps (*const answers[])(ScriptedPlayer&) = {
    [](ScriptedPlayer&) {
      // A box that has a No is declined; Yes is tapped where no No can be touched.
      const auto& box = NotificationController::instance;
      return box && box->IsShowing() ? Taps{"No", "Yes"} : Taps{};
    },
    [](ScriptedPlayer&) {  // through the story
      const auto* talk = Find<DialogCanvas>();
      return talk && talk->IsShowing() ? Taps{"Anywhere"} : Taps{};
    },
    [](ScriptedPlayer&) { return IsShown("CloseFeature") ? Taps{"CloseFeature"} : Taps{}; },
    [](ScriptedPlayer&) { return IsShown("GuidedButton") ? Taps{"GuidedButton"} : Taps{}; },
    [](ScriptedPlayer&) { return Find<LearnedSkillPanel>() ? Taps{"CloseLearned"} : Taps{}; },
    [](ScriptedPlayer&) { return Find<PausePanel>() ? Taps{"Resume"} : Taps{}; },
    [](ScriptedPlayer&) { return Find<BattleLuckyWheelUI>() ? Taps{"TakePrize", "Claim", "Skip", "Spin"} : Taps{}; },
    [](ScriptedPlayer& player) {
      if (!Find<PopupRevive>() || IsShown("BlockRay")) return Taps{};
      // Asking sets the flag, whether or not the button can then be touched. A later thought that
      // still finds the popup gives up, so a revival that can't be had doesn't hold up the battle.
      // Act clears the flag once the battle is being played. A player who doesn't get up leaves
      // the flag alone.
      if (!player.getsUp || std::exchange(player.hasAskedToGetUp, true)) return Taps{"GiveUp"};
      return Taps{player.savesGems ? "Watch" : "Revive"};
    },
    [](ScriptedPlayer& player) {
      const auto* offer = Find<ChooseSkillPopup>();
      if (!offer || !offer->IsWaitingForPick()) return Taps{};
      // The choice counts from 0 and the names from 1: a choice of 2 gives Card3. Card1 follows as
      // the second best, for an offer in which the chosen card can't be touched.
      return Taps{"Card" + std::to_string(1 + (player.chooseCard ? player.chooseCard(3) : 0)), "Card1"};
    },
    [](ScriptedPlayer&) { return Find<UnlockHeroPanel>() ? Taps{"Continue", "Welcome"} : Taps{}; },
    [](ScriptedPlayer&) { return Find<ShowRewardPanel>() ? Taps{"Collect"} : Taps{}; },
    [](ScriptedPlayer&) { return BattleController::IsStage(CampaignMapType::Camp) ? Taps{"Continue"} : Taps{}; },
};

// The screen is searched for the way home only after the battle is decided.
bool ScriptedPlayer::IsAtResult() { return BattleController::IsDecided() && FindToTouch("Home"); }

bool ScriptedPlayer::Answer() {
  const bool isFighting = BattleController::IsGamePlaying() && !BattleController::IsNewEndGame() &&
                          !BattleController::IsStage(CampaignMapType::Camp);
  // A running fight skips the whole list and leaves the thought to Walk. A panel that can open
  // without holding the game needs an exception here, as UnlockHeroPanel has, or its row is not
  // reached during a fight.
  if (isFighting && !GameHelper::IsHeld() && !Find<UnlockHeroPanel>()) return false;
  for (auto answer : answers)
    for (const std::string& thing : answer(*this))
      if (const std::optional<Sight> sight = FindToTouch(thing)) {
        // The stick is let go first, so the squad doesn't walk on while the other finger taps.
        Steer(Vec2(0));
        Fingers::Press(tappingFinger, sight->place);
        // The finger stays down until the next Act, which sees isTapping and rests. That makes a
        // tap of a press in one frame and a lift before the next.
        return isTapping = true;
      }
  return false;
}

// ---- where it walks

using Goal = std::optional<Vec3>;

/// Not to what lies behind a barrier.
static bool CanWalk(Vec3 here, Vec3 goal, float nearEnough) {
  // The middle of the squad may hang beside the walkable ground, so the path starts from the
  // nearest ground within 3 metres, if there is some.
  const Found<Vec3> path = FindPath(NearestGround(here, 3).value_or(here), goal);
  // A goal without ground within 6 metres can't be walked to at all.
  const std::optional<Vec3> beside = NearestGround(goal, 2 * shortOfGoal);
  // A path may end short of its goal, so its end is measured against the best that any ground near
  // the goal could do. If the nearest ground is 0.8 metres from a chest and nearEnough is 3, a
  // path that ends 3.5 metres from the chest still counts, and one that ends 4 metres from it
  // doesn't.
  return !path.empty() && beside &&
         glm::length(Flat(path.back() - goal)) < glm::length(Flat(*beside - goal)) + nearEnough;
}

// The things may be nodes' components in any kind of pointer that can be tested and has a node.
// What lies exactly at the limit is out, and of two equally near the first one stays.
template <class Things>
static Goal NearestOf(const Things& things, Vec3 here, float within, auto counts, float nearEnough = shortOfGoal) {
  Goal nearest;
  for (const auto& thing : things) {
    if (!thing || !counts(*thing)) continue;
    const float distance = glm::length(Flat(thing->node->Position() - here));
    // The limit shrinks with each find, and distance is tested before the path. Of things at 5, 8
    // and 3 metres, the one at 8 is dropped without a search for a path.
    if (distance >= within || !CanWalk(here, thing->node->Position(), nearEnough)) continue;
    within = distance, nearest = thing->node->Position();
  }
  return nearest;
}

/// Not one that sleeps or hides.
static Goal NearestMonster(Vec3 here, float within) {
  static const Tag enemy = "Enemy";
  auto counts = [](auto& one) { return !one.IsDead() && one.node->tag == enemy; };
  return NearestOf(BattleController::instance->listMonsters, here, within, counts, shortOfMonster);
}

static Goal NearestOrb(Vec3 here, float within) {
  // Stages without a RoguelikeSystem have no list of orbs to look through.
  if (!RoguelikeSystem::instance) return {};
  return NearestOf(RoguelikeSystem::instance->listOrbInMap, here, within, [](auto& orb) { return !orb.IsFollowing(); });
}

// The goal that leads to a house and the test for standing beside one both go by this. If they
// differed, the squad could walk up to a house and not be let go there.
static bool MustFall(const BaseBuilding& house) { return house.isCalculateToTotalDamage && !house.IsDead(); }

static bool IsBesideHouse(Vec3 here) {
  return std::ranges::any_of(BattleController::instance->buildings, [&](const Ref<BaseBuilding>& house) {
    // Distance is taken to the walls and not to the middle, as a wide house would otherwise keep
    // the squad out of besideHouse. One without a collider doesn't count.
    const Collider* walls = house && MustFall(*house) ? house->Get<Collider>() : nullptr;
    return walls && glm::length(Flat(walls->ClosestPoint(here) - here)) < besideHouse;
  });
}

static Goal NearestPickup(Vec3 here) {
  // The cast gives null in other kinds of stage, and then there is nothing to pick up.
  const auto* bonus = dynamic_cast<BonusGameState*>(PVEGameState::Current());
  if (!bonus) return {};
  std::vector<Collider*> lying;
  for (const Ref<Node>& item : bonus->ItemsLeft())
    if (item->IsActive()) lying.push_back(item->Get<Collider>());
  // An item without a collider is a null in this list, which NearestOf skips.
  return NearestOf(lying, here, anywhere, [](auto&) { return true; });
}

template <class Lock>
static Goal NearestToOpen(Vec3 here) {
  return NearestOf(FindAll<Lock>(), here, anywhere, [](auto& one) { return one.CanBeOpened(); });
}

/// Whose waves wait for the squad; so may the chest of one that is empty.
static Goal NearestNewLand(Vec3 here) {
  // After the end of the game has begun, no land is worth opening any more, so the rows below get
  // their turn.
  if (BattleController::IsNewEndGame()) return {};
  return NearestOf(FindAll<CampaignLand>(), here, anywhere, [](auto& land) { return !land.IsActiveRpg(); });
}

template <class Things>
static bool IsAnyWithin(const Things& things, Vec3 place, float distance) {
  // Null entries are passed over, but whatever is in the list has to have a collider.
  return std::ranges::any_of(things, [&](const auto& thing) {
    return thing && glm::length(Flat(thing->template Get<Collider>()->ClosestPoint(place) - place)) < distance;
  });
}

/// How far it lies from the mark; 0 within. What the mark shows has the size of the blow: a circle lies around it, all
/// else begins at it and reaches forward.
static float DistanceToMark(const BaseAOEIndicator& mark, Vec3 place) {
  const Vec3 size = mark.node->Child(0)->Scale();
  const Vec3 offset = Flat(place - mark.node->Position());
  // The scale is the width of the circle, so half of it is the radius: with a scale of 4, a place
  // 5 metres from the middle is 3 metres from the mark.
  if (mark.node->Get<CircleAOEIndicator>()) return std::max(glm::length(offset) - size.x / 2, 0.0f);
  const Vec3 ahead = glm::normalize(Flat(mark.node->Forward()));
  // The offset is split into a part along the mark and a part across it; the sign of the latter
  // doesn't matter, as the mark is as wide to the left as to the right.
  const float along = glm::dot(offset, ahead), aside = std::abs(glm::dot(offset, Vec3(ahead.z, 0, -ahead.x)));
  // For a mark 2 wide and 6 long, a place 8 ahead and 2 aside is 2 past the end and 1 past the
  // edge, about 2.24 metres away. Behind the mark -along is the positive one; inside both parts
  // become 0.
  return glm::length(Vec2(std::max({along - size.z, -along, 0.0f}), std::max(aside - size.x / 2, 0.0f)));
}

/// Of a place from the way of what flies or rolls.
static float DistanceToWay(const Node& thing, Vec3 place) {
  const Vec3 offset = Flat(place - thing.Position()), ahead = Normalized(Flat(thing.Forward()));
  // The nearest point on a stretch of 8 metres ahead. A place 5 ahead and 1.5 aside is 1.5 away,
  // one 10 straight ahead is 2 away, and one 3 behind is 3 away.
  return glm::distance(offset, ahead * std::clamp(glm::dot(offset, ahead), 0.0f, seesFlightAhead));
}

/// What a monster has thrown hits whoever is in its way, and all around where it halts.
static bool IsMetBy(const BoomerangController& thrown, Vec3 place, float distance) {
  const auto* box = thrown.node->GetInChildren<AttackBox>(true);
  // Boomerangs that belong to no monster are no danger to the squad.
  if (!box || !dynamic_cast<BaseMonster*>(box->Owner())) return false;
  // With a distance of 0.45, one that has halted is met within 2.45 metres on all sides, and one
  // in flight within 1.45 metres of its way.
  if (thrown.State() == BoomerangController::BoomerangState::STAY)
    return glm::length(Flat(place - thrown.node->Position())) < distance + reachOfHalting;
  return DistanceToWay(*thrown.node, place) < distance + reachOfFlying;
}

static bool IsInSlice(const ConeEnemyDetection& slice, Vec3 place, float distance) {
  const Vec3 way = Flat(place - slice.node->Position());
  // How many degrees the place lies outside the slice, 0 within it. The cone's angle counts from
  // its middle line to one side.
  const float aside = std::max(DegreesBetween(slice.node->Forward(), way) - slice.coneAngle, 0.0f);
  // The sine gives the distance to the edge: 4 metres away and 20 degrees outside is about 1.37
  // metres. Past 90 degrees the tip is nearest, hence the cap; without it the sine would shrink
  // again and a place behind the slice would seem closer than it is.
  return glm::length(way) < slice.detectionRange + distance &&
         glm::length(way) * std::sin(std::min(aside, 90.0f) * toRadians) < distance;
}

/// All that are active, on one walk through the scenes.
template <class... Things>
static void FindTogether(std::vector<Things*>&... found) {
  // The element type of a list decides what it takes. A component is offered to each of the lists
  // in turn, so one that fits two of them lands in both.
  auto keep = [](auto& list, Component* component) {
    if (auto* one =
            CastTable<std::remove_pointer_t<typename std::decay_t<decltype(list)>::value_type>>::Cast(component))
      list.push_back(one);
  };
  for (Node* root : AllRoots())
    WalkTree(*root, false, [&](Node& node) {
      for (Component* component : node.Components())
        if (component->IsAlive()) (keep(found, component), ...);
      return false;
    });
}

/// Puddles, fires and clouds, bombs that are about to go off, what flies, and the marks that it has had time to notice.
struct Dangers {
  // The marks are a view of the caller's list, which has to stay unchanged for as long as this is
  // used. The other lists hold plain pointers, so gather them anew for each thought.
  explicit Dangers(std::span<const Ref<BaseAOEIndicator>> marks) : marks(marks) {
    std::vector<BaseVFXIndicator*> signs;
    FindTogether(hazards, bombers, slices, signs, thrown, shells, rollingBombs, boulders, mines, quicksands);
    for (const BaseVFXIndicator* sign : signs)
      if (auto* body = sign->Get<Collider>()) warnings.push_back(body);
  }

  std::vector<GroundHazard*> hazards;
  std::vector<KaBoooneMonster*> bombers;
  std::vector<ConeEnemyDetection*> slices;  // of signs that are shown
  std::vector<Collider*> warnings;  // those that are no slices say by a collider, switched off, how far they reach
  std::vector<BoomerangController*> thrown;
  std::vector<MortalAOEIndicator*> shells;
  std::vector<KaBoneRollingBoom*> rollingBombs;
  std::vector<Boulder*> boulders;
  std::vector<Trap*> mines;
  std::vector<DesertTrap*> quicksands;
  std::span<const Ref<BaseAOEIndicator>> marks;

  // The distance is a margin added around the danger's own reach. A new kind of danger needs a
  // list, a place in FindTogether and a test here.
  bool AreWithin(Vec3 place, float distance) const {
    return IsAnyWithin(hazards, place, distance) || IsAnyWithin(warnings, place, distance) ||
           std::ranges::any_of(thrown, [&](const auto* one) { return IsMetBy(*one, place, distance); }) ||
           std::ranges::any_of(slices, [&](const auto* slice) { return IsInSlice(*slice, place, distance); }) ||
           std::ranges::any_of(shells,
                               [&](const auto* shell) {
                                 // For a shell the scale counts as the radius, not as the width
                                 // that DistanceToMark takes it for.
                                 return glm::length(Flat(shell->node->Position() - place)) <
                                        shell->node->Scale().x + distance;
                               }) ||
           std::ranges::any_of(
               rollingBombs,
               [&](const auto* bomb) { return DistanceToWay(*bomb->node, place) < reachOfFlying + distance; }) ||
           std::ranges::any_of(
               boulders,
               [&](const auto* boulder) { return DistanceToWay(*boulder->node, place) < heatOfBoulder + distance; }) ||
           std::ranges::any_of(mines,
                               [&](const auto* mine) {
                                 return mine->IsCountingDown() &&
                                        glm::length(Flat(mine->Position() - place)) < mine->BlastRadius() + distance;
                               }) ||
           std::ranges::any_of(quicksands,
                               [&](const auto* sand) {
                                 return sand->IsWormWaiting() &&
                                        glm::length(Flat(sand->Position() - place)) < sand->ReachOfWorm() + distance;
                               }) ||
           std::ranges::any_of(
               marks,
               [&](const auto& mark) { return mark && mark->IsActive() && DistanceToMark(*mark, place) < distance; }) ||
           std::ranges::any_of(bombers, [&](const KaBoooneMonster* bomber) {
             const float reach = bomber->explosionRange + distance;
             return bomber->isExploring && !bomber->IsDead() && glm::length(Flat(bomber->Position() - place)) < reach;
           });
  }
};

/// The nearest way for the squad on which nobody stands in danger; none while nobody does.
static Goal OutOfDanger(Vec3 here, const Dangers& dangers) {
  const BattleController::Squad& squad = BattleController::ListHeroesAll();
  // The squad is judged as a whole, every living hero moved by the same step, because one stick
  // moves them together.
  auto isAnyInDanger = [&](Vec3 step, float distance) {
    return std::ranges::any_of(squad, [&](const auto& hero) {
      return !hero->IsDead() && dangers.AreWithin(hero->Position() + step, distance);
    });
  };
  // The margin for noticing danger, 0.45, is smaller than the 0.6 asked of a refuge. With equal
  // margins the squad could stop at an edge and be in danger again at the least move.
  if (!isAnyInDanger(Vec3(0), touchesDanger)) return {};
  // Eight directions on five rings make at most 40 places. The inner ring is tried to its end
  // before the next, so the first that fits is among the nearest.
  for (const float distance : {1.0f, 2.0f, 3.0f, 4.0f, 5.0f})
    for (float side = 0; side < 360; side += 45) {
      const Vec3 step = TurnAbout(up, side) * forward * distance;
      // A step that leads off the ground by more than 0.4 metres is dropped.
      const Goal beside = NearestGround(here + step, atTurn);
      if (beside && !isAnyInDanger(step, roomToStand) &&
          !IsAnyWithin(BattleController::instance->listMonsters, *beside, roomToStand))
        return beside;
    }
  // Where none of the places will do, Walk goes on with its goals as though there were no danger.
  return {};
}

/// Who hovers over most swords comes down with one of her towers.
static Goal TowerOfHarpy(Vec3 here) {
  const auto* harpy = Find<HarpyBoss>();
  // While she is stunned on the ground this names nothing, and the next row can let the squad
  // fight.
  if (!harpy || harpy->isStunningInGround) return {};
  const std::vector<HarpyBossTower*> towers = FindAll<HarpyBossTower>(false);
  const Goal nearest = NearestOf(towers, here, anywhere, [](auto& tower) { return !tower.IsDead(); });
  // Beside a tower it names the squad's own place, which makes Walk let go of the stick.
  return nearest && IsAnyWithin(towers, here, besideHouse) ? Goal(here) : nearest;
}

/// The first that names a place decides; where the squad stands means to let it fight.
static Goal (*const goals[])(Vec3 here) = {
    TowerOfHarpy,
    [](Vec3 here) { return NearestMonster(here, fightingRange) || IsBesideHouse(here) ? Goal(here) : Goal(); },
    [](Vec3) {
      const auto& gate = CampaignGate::instance;
      return gate && gate->IsOpen() ? Goal(gate->node->Position()) : Goal();
    },
    [](Vec3) {
      const auto& wheel = LuckyWheelController::instance;
      return wheel && wheel->IsTouchable() ? Goal(wheel->node->Position()) : Goal();
    },
    [](Vec3 here) { return NearestOrb(here, orbDetour); },
    NearestToOpen<Cage>,
    NearestToOpen<DungeonChest>,
    NearestPickup,
    [](Vec3 here) {  // houses send monsters for as long as they stand
      return NearestOf(BattleController::instance->buildings, here, anywhere, MustFall);
    },
    [](Vec3 here) { return NearestMonster(here, anywhere); },
    NearestNewLand,
    [](Vec3 here) { return NearestOrb(here, anywhere); },
};

/// Its middle; where that is no ground, as when it has parted around a pond, one of its heroes. After a way that led
/// nowhere it is another of them each time: the middle may lie beyond the rock that one of them pushes against.
static Vec3 PlaceOfSquad(int waysGivenUp) {
  const Vec3 middle = BattleController::instance->GetHeroesCenterPoint();
  std::vector<Vec3> places;
  // The middle goes in first, so it is the one used until a way has been given up.
  if (NearestGround(middle, partedAcross)) places.push_back(middle);
  for (const auto& hero : BattleController::ListHeroesAll())
    if (!hero->IsDead()) places.push_back(hero->Position());
  // With the middle and three living heroes there are four places, and after five ways given up it
  // is the one at index 1, the first hero. If the list is empty, the middle has to do.
  return places.empty() ? middle : places[size_t(waysGivenUp) % places.size()];
}

/// None when it is there already.
static std::optional<Vec2> WayTo(Vec3 here, Vec3 goal) {
  // Turns within 0.4 metres count as passed; otherwise the squad would keep steering at a corner
  // it already stands on. An empty path gives none as well, and Walk then gives that goal up.
  for (Vec3 turn : FindPath(NearestGround(here, 3).value_or(here), goal))
    if (const Vec3 way = Flat(turn - here); glm::length(way) > atTurn) return glm::normalize(Vec2(way.x, way.z));
  return {};
}

bool ScriptedPlayer::IsStuck(Vec3 here, float least) {
  const double now = Time::Game();
  // The spot moves along only when the squad has got farther from it than least. With a least of
  // 2, walking to and fro within 2 metres for more than 2 seconds counts as stuck, however long
  // the way covered.
  if (glm::distance(here, stoodAt) > least) stoodAt = here, stoodSince = now;
  return now > stoodSince + patience;
}

void ScriptedPlayer::Walk() {
  const Vec3 here = PlaceOfSquad(waysGivenUp);
  // This looks at the marks of the thought before, so a new mark is first dodged one thought
  // later. It has to come before the clear below, as Dangers only views the list. Unhurt heroes
  // dodge nothing.
  const Goal refuge = isMortal ? OutOfDanger(here, Dangers(marksSeen)) : Goal();
  marksSeen.clear();
  for (BaseAOEIndicator* mark : FindAll<BaseAOEIndicator>(false)) marksSeen.emplace_back(mark);
  // A goal is tried again after 5 seconds, as a way may have opened since.
  std::erase_if(givenUp, [](const GivenUp& one) { return Time::Game() >= one.at + beforeReturn; });
  for (auto find : goals) {
    // A refuge takes the place of every row's goal. Once it is given up too, the rows all name
    // that same place and are skipped, and the squad stands still.
    const Goal goal = refuge ? refuge : find(here);
    // Goals are compared exactly, so a monster that has moved since is a new goal.
    if (!goal || std::ranges::count(givenUp, *goal, &GivenUp::goal)) continue;
    // The squad's own place means to fight here, so no later row may lead it away.
    if (*goal == here) break;
    // IsStuck is asked only when there is a way. A dodge asks for half a metre of progress, as a
    // refuge may be just 1 metre off; 2 metres would be too much there.
    if (const auto way = WayTo(here, *goal); way && !IsStuck(here, refuge ? dodges : dithers)) return Steer(*way);
    // The assignment also starts the patience afresh. Without it the next goal would count as
    // stuck at once, and one thought would give up all the rows.
    givenUp.push_back({*goal, stoodSince = Time::Game()});
    ++waysGivenUp;
  }
  // Time spent standing on purpose isn't being stuck. After a fight of more than 2 seconds the
  // first way would otherwise be given up before a step is taken.
  stoodSince = Time::Game();
  Steer(Vec2(0));
}

void ScriptedPlayer::Steer(Vec2 axes) {
  const Joystick* joystick = axes == Vec2(0) ? nullptr : Find<Joystick>();
  // Also true when the joystick has lost its hold while the finger is still down; then the finger
  // is lifted and set down again.
  if (!joystick || !joystick->IsHeld()) {
    if (std::exchange(isSteering, false)) Fingers::Lift(steeringFinger);
    if (!joystick || !Hand::ReachesJoystick()) return;
    // The finger goes down at the middle of the stick and is moved outward below, in the same
    // call.
    Fingers::Press(steeringFinger, *joystick->PixelFor(Vec2(0)));
    isSteering = true;
  }
  Fingers::Move(steeringFinger, *joystick->PixelFor(axes));
}

// ---- frame by frame

void ScriptedPlayer::Rest() {
  Steer(Vec2(0));
  // A finger is lifted only if it is down, so resting in every frame does no harm.
  if (std::exchange(isTapping, false)) Fingers::Lift(tappingFinger);
}

/// Hits land and show, but none fells an unhurt hero, however hard it is.
static void Protect(bool isUnhurt) {
  for (const auto& hero : BattleController::ListHeroesAll()) {
    HealthComponent& health = *hero->characterHeath;
    // Set to false as well, so that heroes can be hurt again after a change from unhurt to mortal.
    health.isImortalManualSetting = isUnhurt;
    // The fallen are not refilled.
    if (isUnhurt && !hero->IsDead()) health.hp = health.maxHp;
  }
  if (isUnhurt)
    for (MainDefenderTower* crystal : FindAll<MainDefenderTower>()) crystal->Revoke();
}

void ScriptedPlayer::Act() {
  if (isTapping || !BattleController::instance) return Rest();
  if (BattleController::IsGamePlaying()) hasAskedToGetUp = false;
  // Stands before the wait for the next thought, since a blow can land in any frame between two
  // thoughts.
  Protect(!isMortal);
  // Unscaled time goes on while the game is held, which is when panels want an answer. At 0.02
  // seconds a frame, a thought comes with every eighth frame; in between the stick stays where it
  // was.
  if ((sinceThought += Time::FrameUnscaled()) < betweenThoughts) return;
  sinceThought = 0;
  if (Answer()) return;
  if (walks && BattleController::IsGamePlaying() && !GameHelper::IsHeld())
    Walk();
  else
    Rest();
}

bool ScriptedPlayer::PlayUntil(Testbed& game, const std::function<bool()>& holds, double seconds) {
  // The condition is asked before Act in each round, so once it holds, nothing more is touched.
  // The false after the comma keeps the run going.
  const bool hasCome = game.RunUntil([&] { return holds() || (Act(), false); }, seconds);
  Rest();
  return hasCome;
}

// ---- its steps

static void Await(Testbed& game, const std::function<bool()>& holds, double seconds) {
  if (!game.Kept<ScriptedPlayer>().PlayUntil(game, holds, seconds)) throw Problem("it doesn't come to that");
}

static const StepForm playsStep(
    "plays HOW",
    "the scripted player from now on: mortal or unhurt, walking or standing, first or seeded "
    "cards, thriftily (it gets up for a video), gives-up",
    [](Testbed& game, const Step& step) {
      // The same player serves the later steps, so what is set here lasts. Words that aren't given
      // leave their settings as they were, and of two opposite ones the last counts.
      ScriptedPlayer& player = game.Kept<ScriptedPlayer>();
      for (const std::string& how : WordsOf(step.texts[0])) {
        if (how == "mortal" || how == "unhurt")
          player.isMortal = how == "mortal";
        else if (how == "walking" || how == "standing")
          player.walks = how == "walking";
        else if (how == "first")
          player.chooseCard = nullptr;
        else if (how == "seeded")
          player.chooseCard = [&game](int count) { return game.Any(size_t(count)); };
        else if (how == "thriftily")
          player.savesGems = true;
        else if (how == "gives-up")
          player.getsUp = false;
        else
          throw Problem("nobody plays " + how);
      }
    });

static const StepForm awaitFightStep("await fight SECONDS", "until a stage is being fought; start cards are picked",
                                     [](Testbed& game, const Step& step) {
                                       Await(game, BattleController::IsGamePlaying, step.numbers[0]);
                                     });

static const StepForm fightStageStep("fight stage SECONDS",
                                     "the scripted player plays until the next stage is being fought",
                                     [](Testbed& game, const Step& step) {
                                       // Loading has to be seen first: the stage before may still
                                       // be played, and the second wait alone would then end at
                                       // once. Each wait has the full time, so 60 seconds can
                                       // become 120.
                                       Await(game, BattleController::IsGameLoading, step.numbers[0]);
                                       Await(game, BattleController::IsGamePlaying, step.numbers[0]);
                                     });

static const StepForm fightBattleStep(
    "fight battle SECONDS", "until victory or defeat offers the way home", [](Testbed& game, const Step& step) {
      // Searching the screen is left to every eighth frame. The result is still there by then, as
      // no row of answers taps Home.
      Await(game, [] { return Time::FrameCount() % 8 == 0 && ScriptedPlayer::IsAtResult(); }, step.numbers[0]);
    });

static const StepForm fightUntilStep("fight until TEXT SECONDS", "until that is on the screen",
                                     [](Testbed& game, const Step& step) {
                                       Await(game, [&] { return IsTextOnScreen(step.texts[0]); }, step.numbers[0]);
                                     });

static const StepForm fightStep("fight SECONDS", "for so long", [](Testbed& game, const Step& step) {
  // Running out of time is the proper end here, so this doesn't go through Await, which would
  // throw.
  game.Kept<ScriptedPlayer>().PlayUntil(game, [] { return false; }, step.numbers[0]);
});

}  // namespace Varnholt
