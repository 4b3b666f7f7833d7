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

constexpr int heroLevel = 10, draws = 400;
constexpr float castSeconds = 8, fightSeconds = 20, longestCast = 3;

enum class Promise {
  Learns,    // a skill that the hero has never used
  Damage,    // of one cast
  Reach,     // of one cast: how many it hits
  Duration,  // of one cast: from the first hit to the last
  Push,
  Hold,  // stuns, freezes, roots, slows
  Chance,
  Cooldown,
  Frenzy,   // one skill again and again
  Fight,    // damage of a whole fight
  Survival  // health that is left when blows fall
};

struct Claim {
  Promise promise;
  int skill = 0;  // as `UseAtOnce` counts
};

/// What only the card's text says, by its slug.
const std::map<std::string_view, Claim> told{
    {"wide_sweep", {Promise::Reach}},           {"great_sweep", {Promise::Reach}},
    {"shockwave", {Promise::Push, 1}},          {"earthbreaker", {Promise::Damage, 1}},
    {"golden_wings", {Promise::Reach, 2}},      {"archangel", {Promise::Damage, 2}},
    {"molten_cross", {Promise::Duration, 3}},   {"colossal_cross", {Promise::Reach, 3}},
    {"judgement", {Promise::Damage, 4}},        {"sun_king", {Promise::Duration, 4}},

    {"scattering_sparks", {Promise::Reach}},    {"spark_storm", {Promise::Damage}},
    {"scorched_earth", {Promise::Duration, 1}}, {"leaping_sun", {Promise::Damage, 1}},
    {"white_heat", {Promise::Damage, 2}},       {"crown_of_fire", {Promise::Reach, 2}},
    {"great_phoenix", {Promise::Reach, 3}},     {"firebirds_dance", {Promise::Duration, 3}},
    {"flame_keeper", {Promise::Duration, 4}},   {"living_flame", {Promise::Damage, 4}},
    {"fire_frenzy", {Promise::Fight}},          {"endless_ray", {Promise::Fight}},
};

Claim ClaimOf(const BaseCard& card) {
  if (const auto claim = told.find(card.slug); claim != told.end()) return claim->second;
  const auto* heroCard = dynamic_cast<const BaseHeroCard*>(&card);
  REQUIRE_MESSAGE(heroCard, "what does " << card.slug << " promise?");
  const int skill = heroCard->heroSkllId + 1;
  if (dynamic_cast<const BaseMegaCard*>(heroCard)) return {Promise::Frenzy, skill};
  if (const auto* betters = dynamic_cast<const BaseAdditionalCard*>(heroCard)) {
    constexpr Promise byType[] = {Promise::Chance, Promise::Cooldown, Promise::Damage, Promise::Duration};
    return {byType[int(betters->additionalCardType)], skill};
  }
  REQUIRE_MESSAGE(!card.conditionCard, "what does " << card.slug << " promise?");
  return {Promise::Learns, skill};
}

class Range {
public:
  Range() : game("--scene hero_range --size 54x96") { game.Do("frame-rate 30"); }

  /// How much of what is promised that hero has with these cards.
  float Measure(const std::string& heroName, const Cards& cards, Claim claim) {
    Begin(heroName);
    for (const Ref<BaseCard>& card : cards) TakeCard(*card);
    hero->ResetAllSkill();  // a card makes its skill the next one used
    BaseHeroSkill* skill = claim.skill ? Skills()[claim.skill - 1] : nullptr;
    SeedRandom(7);
    switch (claim.promise) {
      case Promise::Learns:
      case Promise::Chance:
        return CountDraws(*skill);
      case Promise::Cooldown:
        UseAtOnce(*hero, claim.skill);
        return -FullestCooldown(*skill);
      case Promise::Frenzy:
        TrialSquad::SetFreeWill(true);
        Watch(fightSeconds);
        return float(uses[size_t(claim.skill)]);
      case Promise::Fight:
        TrialSquad::SetFreeWill(true);
        Watch(fightSeconds);
        return damage;
      default:
        UseAtOnce(*hero, claim.skill);
        Watch(castSeconds);
    }
    if (claim.promise == Promise::Damage) return damage;
    if (claim.promise == Promise::Reach) return float(struck.Size());
    if (claim.promise == Promise::Duration) return lastHit - firstHit;
    if (claim.promise == Promise::Push) return pushed;
    if (claim.promise == Promise::Hold) return held;
    return hero->GetCurrentHp();
  }

private:
  void Begin(const std::string& heroName) {
    LoadScene("hero_range");
    game.RunFrames(2);
    game.Do("heroes " + heroName + " level " + std::to_string(heroLevel) + "\ndummies Ranks");
    hero = BattleController::ListHeroesAll().at(0);
    hero->characterStasController->generalConfig.crit = 0;
    places.clear(), struck = {}, uses = {}, cooldowns = {};
    damage = pushed = held = firstHit = lastHit = 0;
    for (const auto& dummy : Dummies::instance->Standing()) {
      places.push_back(dummy->Position());
      dummy->characterHeath->onPlayerGetHit.Add(hero.Get(), [this, index = places.size() - 1](auto, bool, float loss) {
        damage += loss;
        struck.Add(index);
        lastHit = float(Time::Game());
        if (firstHit == 0) firstHit = lastHit;
      });
    }
    hero->onAttack.Add(hero.Get(), [this] {
      for (size_t i = 0; i < cooldowns.size(); ++i) uses[i + 1] += Skills()[i]->timeCooldownCounter > cooldowns[i];
    });
  }

  std::array<BaseHeroSkill*, 4> Skills() const {
    return {hero->skill1.Get(), hero->skill2.Get(), hero->skill3.Get(), hero->ultimateSkill.Get()};
  }

  float CountDraws(BaseHeroSkill& skill) {
    int drawn = 0;
    for (int i = 0; i < draws; ++i, hero->ResetAllSkill()) {
      for (const auto& one : hero->GetListSkill()) one->InstanceReady();
      drawn += hero->skillManager->GetSkillToUseThisTurn() == &skill;
    }
    return float(drawn);
  }

  /// Some begin to cool down only when their cast is over.
  float FullestCooldown(const BaseHeroSkill& skill) {
    float fullest = skill.timeCooldownCounter;
    for (const double end = Time::Game() + longestCast; Time::Game() < end; game.RunFrames())
      fullest = std::max(fullest, skill.timeCooldownCounter);
    return fullest;
  }

  void Watch(float seconds) {
    const auto& dummies = Dummies::instance->Standing();
    for (const double end = Time::Game() + seconds; Time::Game() < end; game.RunFrames()) {
      for (size_t i = 0; i < cooldowns.size(); ++i) cooldowns[i] = Skills()[i]->timeCooldownCounter;
      for (const auto& dummy : dummies)
        if (dummy->IsStunned || dummy->IsFrozen() || dummy->characterStasController->GetSlowVal() < 1)
          held += Time::Frame();
    }
    for (size_t i = 0; i < dummies.size(); ++i) pushed += glm::distance(dummies[i]->Position(), places[i]);
  }

  Testbed game;
  Ref<BaseHeroController> hero;
  std::vector<Vec3> places;
  Set<size_t> struck;
  std::array<int, 5> uses{};
  std::array<float, 4> cooldowns{};  // that were left in the frame before
  float damage = 0, pushed = 0, held = 0, firstHit = 0, lastHit = 0;
};

/// All that must be held before a card is offered, the first first. A mythic one brings the rest of its line: its own
/// share is what comes on top.
Cards DemandsOf(const BaseCard& card) {
  Cards cards;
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
  std::erase_if(cards, [id = TrialSquad::IdOf(heroName)](const Ref<BaseCard>& card) {
    const auto* ofHero = dynamic_cast<const BaseHeroCard*>(card.Get());
    return !ofHero || ofHero->heroId != id;
  });
  REQUIRE(!cards.empty());
  SeedRandom(1);
  RandomSource dice;
  for (size_t tried = 0; tried < FewOrMany<size_t>(4, cards.size()); ++tried) {
    std::swap(cards[tried], cards[tried + size_t(dice.Below(int(cards.size() - tried)))]);
    const BaseCard& card = *cards[tried];
    Cards held = DemandsOf(card);
    const Claim claim = ClaimOf(card);
    const float without = range.Measure(heroName, held, claim);
    held.push_back(cards[tried]);
    const float with = range.Measure(heroName, held, claim);
    INFO(card.slug, ": ", card.GetDescription());
    CHECK(with > without);
    if (std::getenv("TELL")) MESSAGE(card.slug, ": ", without, " -> ", with);
  }
}

}  // namespace

TEST_CASE("no card is dead: arthur" * doctest::skip()) { CheckCardsOf("arthur"); }
TEST_CASE("no card is dead: ariel" * doctest::skip()) { CheckCardsOf("ariel"); }
