/// No card is dead: a hero who has all that a card demands does the same in the same seeded fight with the card and
/// without it, and what its face promises has to grow.
#include <doctest/doctest.h>

#include "engine/random/random.h"
#include "engine/scenes/scenes.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/monsters/base_monster.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/hero_card_shapes.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/testbed.h"
#include "tests/trials/dummies.h"
#include "tests/trials/hero_cheats.h"

using namespace Varnholt;

namespace {

// Shared by all measurements, since a card is judged by comparing two runs under the same
// conditions.
constexpr int heroLevel = 10, draws = 400;
constexpr float castSeconds = 14, fightSeconds = 24;
// With the high value dummies outlast a whole fight, so damage isn't cut short by deaths. Heroes
// get it as well, whichever the dummies have.
constexpr float strong = 1e6f, weak = 60;         // health of dummies
// In 14 seconds at most about 140 blows fall, 0.56 of the health, so a victim is still alive at
// the end and its health can be compared.
constexpr float blowEvery = 0.1f, blow = 0.004f;  // seconds, and a share of the hero's health

// Each is measured as one number that has to be greater with the card than without it.
enum class Promise {
  Learns,  // a skill that the hero has never used
  Chance,
  Cooldown,
  // Of one use of a skill:
  Damage,
  Reach,     // how many it hits
  Duration,  // from the first hit to the last; of one that hits nobody, as long as it is on
  Push,
  Hold,     // stuns, freezes, roots, slows
  Shelter,  // health that is left under blows
  Company,  // as much, of a friend beside the hero
  Riposte,  // damage under blows
  // Of a whole fight:
  Frenzy,  // one skill again and again
  Fight,   // damage
  Grip,    // as Hold
  Bite     // damage of each hit, when enemies fall and all hits are critical
};

// A skill from 1 to 4 stands for an entry of Skills(); 0 is none of these, so promises that need
// the skill itself must name one.
struct Claim {
  Promise promise;
  int skill = 0;                       // as `UseAtOnce` counts
  std::vector<const char*> also = {};  // cards without which nothing shows
  DummySet dummies = DummySet::Ranks;
};

/// What only the card's text says, by its slug.
const std::map<std::string_view, Claim> told{
    {"wide_sweep", {Promise::Reach}},
    {"great_sweep", {Promise::Reach, 0, {}, DummySet::Ring}},
    {"shockwave", {Promise::Push, 1}},
    {"earthbreaker", {Promise::Damage, 1}},
    {"golden_wings", {Promise::Reach, 2}},
    {"archangel", {Promise::Damage, 2}},
    {"molten_cross", {Promise::Duration, 3}},
    {"colossal_cross", {Promise::Reach, 3}},
    {"judgement", {Promise::Damage, 4}},
    {"sun_king", {Promise::Damage, 4}},

    {"arrow_fan", {Promise::Damage}},
    {"crescent_volley", {Promise::Damage}},
    {"moon_lance", {Promise::Reach, 1}},
    {"starfall", {Promise::Damage, 1}},
    {"cold_blood", {Promise::Bite}},
    {"sharp_marks", {Promise::Fight}},
    {"deep_marks", {Promise::Fight, 0, {"sharp_marks"}}},
    {"moonlit_hunt", {Promise::Bite}},
    {"bursting_arrow", {Promise::Push, 3}},
    {"wandering_star", {Promise::Reach, 3}},
    {"nightshade", {Promise::Duration, 4}},
    {"no_escape", {Promise::Duration, 4}},

    {"scattering_sparks", {Promise::Reach}},
    {"spark_storm", {Promise::Damage}},
    {"endless_ray", {Promise::Fight}},
    {"scorched_earth", {Promise::Duration, 1}},
    {"leaping_sun", {Promise::Reach, 1}},
    {"white_heat", {Promise::Damage, 2}},
    {"crown_of_fire", {Promise::Reach, 2}},
    {"great_phoenix", {Promise::Reach, 3}},
    {"firebirds_dance", {Promise::Reach, 3}},
    {"flame_keeper", {Promise::Duration, 4}},
    {"living_flame", {Promise::Damage, 4}},

    {"forked_lightning", {Promise::Reach}},
    {"long_chain", {Promise::Reach}},
    {"endless_chain", {Promise::Reach}},
    {"wide_field", {Promise::Reach, 1}},
    {"chain_reaction", {Promise::Bite}},
    {"high_voltage", {Promise::Fight}},
    {"living_battery", {Promise::Fight}},
    {"angry_cloud", {Promise::Damage, 3}},
    {"twin_storm", {Promise::Damage, 3}},
    {"overdrive", {Promise::Fight, 0, {"electric_field", "static_storm"}}},
    {"self_destruct", {Promise::Damage, 4}},

    {"frost_paws", {Promise::Grip}},
    {"deep_frost", {Promise::Grip}},
    {"winter_wind", {Promise::Hold, 1}},
    {"endless_winter", {Promise::Hold, 1}},
    {"wide_burst", {Promise::Reach, 2}},
    {"cold_snap", {Promise::Damage, 2}},
    {"great_meteor", {Promise::Reach, 3}},
    {"hailstorm", {Promise::Damage, 3}},
    {"tall_ice", {Promise::Reach, 4}},
    {"glacier", {Promise::Damage, 4}},

    {"twin_cut", {Promise::Damage}},
    {"razor_waltz", {Promise::Damage}},
    {"crescent_blades", {Promise::Reach, 1}},
    {"blade_fan", {Promise::Damage, 1}},
    {"moonlit_veil", {Promise::Shelter, 2}},
    {"moonlit_riposte", {Promise::Riposte, 2}},
    {"full_moon", {Promise::Company, 2}},
    {"second_ring", {Promise::Damage, 3}},
    {"shattered_moon", {Promise::Damage, 3}},
    {"shadow_dancers", {Promise::Damage, 4}},
    {"grand_finale", {Promise::Damage, 4}},

    {"double_tap", {Promise::Damage}},
    {"hair_trigger", {Promise::Damage}},
    {"full_cylinder", {Promise::Damage}},
    {"grapeshot", {Promise::Damage, 1}},
    {"hail_of_lead", {Promise::Damage, 1}},
    {"shooting_gallery", {Promise::Fight}},
    {"long_barrel", {Promise::Reach, 2, {}, DummySet::Row}},
    {"cannonball", {Promise::Damage, 2}},
    {"extra_tubes", {Promise::Damage, 3}},
    {"rocket_swarm", {Promise::Damage, 3}},
    {"powder_keg", {Promise::Damage, 4}},
    {"final_salvo", {Promise::Damage, 4}},
};

// An entry in told goes before all that the card's type says. A card that fits neither stops the
// test, so a new kind can't pass unmeasured.
Claim ClaimOf(const BaseCard& card) {
  if (const auto claim = told.find(card.slug); claim != told.end()) return claim->second;
  const auto* heroCard = dynamic_cast<const BaseHeroCard*>(&card);
  REQUIRE_MESSAGE(heroCard, "what does " << card.slug << " promise?");
  // Card ids count skills from 0, claims from 1.
  const int skill = heroCard->heroSkllId + 1;
  if (dynamic_cast<const BaseMegaCard*>(heroCard)) return {Promise::Frenzy, skill};
  if (const auto* betters = dynamic_cast<const BaseAdditionalCard*>(heroCard)) {
    // Indexed by the value of additionalCardType, so the order has to follow that enum, and a new
    // kind needs an entry here or the index runs past the end.
    constexpr Promise byType[] = {Promise::Chance, Promise::Cooldown, Promise::Damage, Promise::Duration};
    return {byType[int(betters->additionalCardType)], skill};
  }
  // What is left should open up a skill. One that demands another card first is something else and
  // needs an entry in told.
  REQUIRE_MESSAGE(!card.conditionCard, "what does " << card.slug << " promise?");
  return {Promise::Learns, skill};
}

class Range {
public:
  // One game serves all measurements of a hero; Begin loads the scene anew for each of them. The
  // set frame rate gives both runs the same steps.
  Range() : game("--scene hero_range --size 54x96") { game.Do("frame-rate 30"); }

  /// How much of what is promised that hero has with these cards.
  float Measure(const std::string& heroName, const Cards& cards, Claim claim) {
    // This is the one promise for which dummies have to fall, so it alone gets weak ones.
    const bool isBite = claim.promise == Promise::Bite;
    const bool hasFriend = claim.promise == Promise::Company;
    Begin(hasFriend ? heroName + " arthur" : heroName, claim.dummies, isBite ? weak : strong);
    // All hits are critical or the base chance is nil, which keeps luck out of the comparison. It
    // is set before the cards are taken so as not to overwrite what they change.
    hero->characterStasController->generalConfig.crit = isBite;
    for (const Ref<BaseCard>& card : cards) TakeCard(*card);
    hero->ResetAllSkill();  // a card makes its skill the next one used
    BaseHeroSkill* skill = claim.skill ? Skills()[claim.skill - 1] : nullptr;
    // Seeded last, after loading and taking cards, so that whatever these draw can't shift the
    // fight between the two runs.
    SeedRandom(7);
    switch (claim.promise) {
      case Promise::Learns:
      case Promise::Chance:
        return CountDraws(*skill);
      case Promise::Cooldown:
        UseAtOnce(*hero, claim.skill);
        // Negated, because a shorter wait is the better one: 7 seconds instead of 9 become -7
        // against -9, which is greater.
        return -SecondsUntilReady(*skill);
      case Promise::Frenzy:
      case Promise::Fight:
      case Promise::Grip:
      case Promise::Bite:
        // The hero chooses what to use for the whole fight, rather than being told to use one
        // skill.
        TrialSquad::SetFreeWill(true);
        Watch(fightSeconds);
        break;
      default:
        // The last hero listed is the friend if there is one, otherwise the hero, who then takes
        // the blows in person.
        if (hasFriend || claim.promise == Promise::Shelter || claim.promise == Promise::Riposte)
          victim = BattleController::ListHeroesAll().back();
        UseAtOnce(*hero, claim.skill);
        Watch(castSeconds);
    }
    switch (claim.promise) {
      case Promise::Reach:
        return float(struck.Size());
      case Promise::Duration:
        // A firstHit of 0 means that nobody was hit. A single hit gives a duration of 0.
        return firstHit > 0 ? lastHit - firstHit : active;
      case Promise::Push:
        return pushed;
      case Promise::Hold:
      case Promise::Grip:
        return held;
      case Promise::Shelter:
      case Promise::Company:
        return victim->GetCurrentHp();
      case Promise::Frenzy:
        return float(uses[size_t(claim.skill)]);
      case Promise::Bite:
        // Without a hit this is 0 / 0, not a number, and a comparison with it fails the check.
        return damage / float(hits);
      default:
        return damage;
    }
  }

private:
  // Starts a measurement from nothing: scene, heroes, dummies, then counters and listeners. The
  // hero has to be found before the listeners are added, as they are registered under it.
  void Begin(const std::string& heroNames, DummySet set, float dummyHealth) {
    LoadScene("hero_range");
    game.RunFrames(2);
    game.Do("heroes " + heroNames + " level " + std::to_string(heroLevel));
    Dummies::InstanceSafe()->health = dummyHealth;
    // The task is kept in a variable for as long as the game runs towards its end; castSeconds is
    // only the limit for the wait.
    const Task<> placing = Dummies::instance->Place(set);
    game.RunUntil([&] { return placing.IsDone(); }, castSeconds);
    game.RunFor(0.3);  // they are noticed
    hero = BattleController::ListHeroesAll().at(0);
    for (const auto& one : BattleController::ListHeroesAll()) one->characterHeath->SetHP(strong, strong);
    places.clear(), struck = {}, uses = {}, cooldowns = {};
    damage = pushed = held = active = firstHit = lastHit = 0, hits = 0, victim = nullptr;
    for (const auto& dummy : Dummies::instance->Standing()) {
      places.push_back(dummy->Position());
      // The index is copied into the listener, since places keeps growing while the loop goes on.
      // It ties a hit to its dummy.
      dummy->characterHeath->onPlayerGetHit.Add(hero.Get(), [this, index = places.size() - 1](auto, bool, float loss) {
        damage += loss;
        ++hits;
        // A set, so many hits on one dummy still count as one reached.
        struck.Add(index);
        lastHit = float(Time::Game());
        if (firstHit == 0) firstHit = lastHit;
      });
    }
  }

  // In the order that claims count them, the ultimate as the fourth.
  std::array<BaseHeroSkill*, 4> Skills() const {
    return {hero->skill1.Get(), hero->skill2.Get(), hero->skill3.Get(), hero->ultimateSkill.Get()};
  }

  // No time passes here: the same choice is made 400 times and the picks of this skill are
  // counted. All skills are made ready before each choice so that no cooldown decides it, and the
  // reset after it undoes what the choice has left behind. A skill not yet learned gives 0.
  float CountDraws(BaseHeroSkill& skill) {
    int drawn = 0;
    for (int i = 0; i < draws; ++i, hero->ResetAllSkill()) {
      for (const auto& one : hero->GetListSkill()) one->InstanceReady();
      drawn += hero->skillManager->GetSkillToUseThisTurn() == &skill;
    }
    return float(drawn);
  }

  /// Some skills begin to cool down when the cast is over.
  float SecondsUntilReady(const BaseHeroSkill& skill) {
    const double begin = Time::Game();
    game.RunUntil([&] { return !skill.IsCooldownReady(); }, castSeconds);
    return float(Time::Game() - begin) + skill.timeCooldownCounter;
  }

  // Runs the game frame by frame and gathers what no listener tells: uses, time held, time active
  // and the way pushed. It also deals the blows if Measure has set a victim.
  void Watch(float seconds) {
    const auto& dummies = Dummies::instance->Standing();
    // Taken before the first frame, as the mark to tell whether a skill has changed the pace of
    // attacks since.
    const float attackTime = hero->characterAttackLogic->GetAttackTime();
    float sinceBlow = 0;
    for (const double end = Time::Game() + seconds; Time::Game() < end; game.RunFrames()) {
      for (size_t i = 0; i < cooldowns.size(); ++i) {
        const float left = Skills()[i]->timeCooldownCounter;
        // A counter only falls while it cools down, so a rise since the last frame means a new
        // use: from 0 to 8 counts, from 8 to 7.97 doesn't. The exchange stores the new value for
        // the next frame.
        uses[i + 1] += left > std::exchange(cooldowns[i], left);
      }
      // Summed over dummies: three that are held for one second make 3, so holding more of them
      // counts as holding longer.
      for (const auto& dummy : dummies)
        if (dummy->IsStunned || dummy->IsFrozen() || dummy->characterStasController->GetSlowVal() < 1)
          held += Time::Frame();
      const bool isOn = hero->characterAttackLogic->GetAttackTime() != attackTime;
      // Counted once a frame, however many skills are on.
      if (isOn || std::ranges::any_of(Skills(), &BaseHeroSkill::isActive)) active += Time::Frame();
      if (victim && (sinceBlow += Time::Frame()) > blowEvery) {
        sinceBlow = 0;
        victim->CheckTakeDamage(blow * strong, false, false, dummies[0].Get());
      }
    }
    // Measures from start to end, not along the path. Dummies and places have to be in the same
    // order.
    for (size_t i = 0; i < dummies.size(); ++i) pushed += glm::distance(dummies[i]->Position(), places[i]);
  }

  Testbed game;
  Ref<BaseHeroController> hero, victim;  // who takes the blows, if any come
  std::vector<Vec3> places;
  Set<size_t> struck;
  // One more than there are skills, so that a claim's number is the index; entry 0 stays unused.
  std::array<int, 5> uses{};
  std::array<float, 4> cooldowns{};  // that were left in the frame before
  float damage = 0, pushed = 0, held = 0, active = 0, firstHit = 0, lastHit = 0;
  int hits = 0;
};

/// All that must be held before a card is offered, the first first. A mythic one brings the rest of its line: its own
/// share is what comes on top.
Cards DemandsOf(const BaseCard& card) {
  Cards cards;
  // The lambda gets itself as a parameter, as it has no name to call itself by. Demands are added
  // before the card that has them: if C demands B and B demands A, the list for C is A, B. A card
  // already in the list is skipped, which keeps shared demands from being taken twice.
  auto add = [&](auto& self, BaseCard* held) {
    if (!held || std::ranges::count(cards, held)) return;
    self(self, held->conditionCard.Get());
    cards.push_back(held);
  };
  add(add, card.conditionCard.Get());
  if (const auto* ofHero = dynamic_cast<const BaseHeroCard*>(&card))
    for (const auto& before : ofHero->listPreviousCard) add(add, before.Get());
  return cards;
}

void CheckCardsOf(const std::string& heroName) {
  Range range;
  Cards cards = GetAsset<CardDB>("cards").GetAllCards();
  // Cards that belong to no hero are dropped together with those of other heroes.
  std::erase_if(cards, [id = TrialSquad::IdOf(heroName)](const Ref<BaseCard>& card) {
    const auto* ofHero = dynamic_cast<const BaseHeroCard*>(card.Get());
    return !ofHero || ofHero->heroId != id;
  });
  REQUIRE(!cards.empty());
  SeedRandom(1);
  RandomSource dice;
  for (size_t tried = 0; tried < FewOrMany<size_t>(4, cards.size()); ++tried) {
    // Swaps in one of the cards not yet tried, so none comes twice, and a short run gets a mixed
    // handful rather than the first ones in the database.
    std::swap(cards[tried], cards[tried + size_t(dice.Below(int(cards.size() - tried)))]);
    const BaseCard& card = *cards[tried];
    const Claim claim = ClaimOf(card);
    Cards held = DemandsOf(card);
    for (const char* slug : claim.also) held.push_back(GetAsset<CardDB>("cards").GetCard(slug));
    // Both runs hold the same cards in the same order except for the one in question, which comes
    // last, so the difference is its own.
    const float without = range.Measure(heroName, held, claim);
    held.push_back(cards[tried]);
    const float with = range.Measure(heroName, held, claim);
    INFO(card.slug, ": ", card.GetDescription());
    // Equal isn't enough: a card that changes nothing is a dead one.
    CHECK(with > without);
    // With TELL set to anything, the numbers are printed for passing cards too, which INFO doesn't
    // do.
    if (std::getenv("TELL")) MESSAGE(card.slug, ": ", without, " -> ", with);
  }
}

}  // namespace

// Each has an entry of its own in CMakeLists.txt.
TEST_CASE("no card is dead: arthur" * doctest::skip()) { CheckCardsOf("arthur"); }
// Skipped in a plain run of doctest, as the others here are; --no-skip makes them run.
TEST_CASE("no card is dead: lunar" * doctest::skip()) { CheckCardsOf("lunar"); }
TEST_CASE("no card is dead: ariel" * doctest::skip()) { CheckCardsOf("ariel"); }
TEST_CASE("no card is dead: ice_bear" * doctest::skip()) { CheckCardsOf("ice_bear"); }
TEST_CASE("no card is dead: blade_dancer" * doctest::skip()) { CheckCardsOf("blade_dancer"); }
TEST_CASE("no card is dead: gun_master" * doctest::skip()) { CheckCardsOf("gun_master"); }
TEST_CASE("no card is dead: tesla" * doctest::skip()) { CheckCardsOf("tesla"); }
