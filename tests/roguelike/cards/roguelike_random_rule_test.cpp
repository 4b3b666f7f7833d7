/*
 * Draws offers from the random rule under chosen chapters, levels, held cards and relics, and
 * checks what can and cannot appear. Since the draws are random, most cases gather the slugs of
 * many offers into a set and ask what it contains. Held cards are entered through Hold, which
 * records them without their effects. Weights and the draw itself are also tested directly, the
 * latter with scripted random numbers. The last cases play long runs and check how held cards are
 * filed.
 */
#include <set>

#include "game/pve/pve_manager.h"
#include "tests/roguelike/cards/card_table.h"

using namespace Varnholt;

namespace {

using Slugs = std::set<std::string>;
// A check that a card comes relies on this being enough draws to meet it. With far fewer, a rare
// card could be missed by chance.
constexpr int manyOffers = 150;

/// All that comes in many offers, none of which holds a card twice.
Slugs SeenIn(const std::function<Cards()>& draw) {
  Slugs seen;
  for (int i = 0; i < manyOffers; ++i) {
    const std::vector<std::string> offer = SplitWords(SlugsOf(draw()));
    // A repeated card would make the set smaller than the list.
    REQUIRE(Slugs(offer.begin(), offer.end()).size() == offer.size());
    seen.insert(offer.begin(), offer.end());
  }
  return seen;
}

// Nothing is chosen between the offers, so all of them are drawn with the same cards held.
Slugs SeenAt(CardTable& table, int level, bool isBonus = false) {
  return SeenIn([&] { return table.rule->Get3Card(level, isBonus, false); });
}

// Compares whole slugs, so one that is merely part of another does not count.
bool Offers(const Cards& offer, const std::string& slug) {
  return std::ranges::count(SplitWords(SlugsOf(offer)), slug);
}

}  // namespace

TEST_CASE("chapter and level decide which kinds of cards come") {
  // Neighbouring rows mark the thresholds. With chapter 3, shield_wall is missing at level 3 and
  // comes at level 4; justice_sword is missing at level 6 of chapter 0 but comes at the same level
  // of chapter 1.
  const struct {
    int chapter, level;
    const char *come, *dont;
  } rows[] = {
      {0, 2, "power_strike wing_slash grand_cross wide_sweep", "sharp_steel_1 justice_sword shockwave elixir"},
      {0, 6, "power_strike sharp_steel_1 elixir", "justice_sword wide_sweep sharp_steel_2 strike_frenzy second_wind"},
      {0, 12, "justice_sword", "judgement shield_wall resurrection"},
      {1, 6, "justice_sword", "wide_sweep"},
      {2, 2, "power_strike sharp_steel_1", "justice_sword elixir"},
      {2, 6, "wide_sweep", "shield_wall"},
      {3, 3, "power_strike", "shield_wall"},
      {3, 4, "shield_wall", "far_sight"},
  };
  for (const auto& row : rows) {
    CAPTURE(row.chapter);
    CAPTURE(row.level);
    CardTable table(row.chapter, {1, 2});
    const Slugs seen = SeenAt(table, row.level);
    for (const std::string& slug : SplitWords(row.come)) CHECK_MESSAGE(seen.contains(slug), slug);
    for (const std::string& slug : SplitWords(row.dont)) CHECK_MESSAGE(!seen.contains(slug), slug);
  }
}

TEST_CASE("the special levels hold a card of the ultimate, unless the pick is a bonus") {
  CardTable table(0, {1});
  // Collects the card in first place. More than one slug there shows that the certain card does
  // not always take the front.
  std::set<std::string> firsts;
  for (int i = 0; i < 30; ++i) {
    const Cards offer = table.rule->Get3Card(5, false, false);
    CHECK((offer.size() == 3 && Offers(offer, "justice_sword")));
    CHECK(Offers(table.rule->Get3CardTower(5, false), "justice_sword"));
    firsts.insert(offer[0]->slug);
  }
  CHECK(firsts.size() > 1);
  CHECK_FALSE(SeenAt(table, 5, true).contains("justice_sword"));
  table.Hold("justice_sword");
  // With justice_sword held, the certain card of the next special level is another one of the
  // ultimate.
  CHECK(Offers(table.rule->Get3Card(11, false, false), "judgement"));
}

TEST_CASE("a mythic card waits for four stars, but not in an offer of mythic cards") {
  CardTable table(2, {1});
  // Three cards of power_strike's line are one short of the four stars, so swift_strike is still
  // offered and earthbreaker is not. Once swift_strike is held too, earthbreaker can come.
  table.Hold("power_strike shockwave mighty_strike justice_sword");
  for (const Slugs& seen : {SeenAt(table, 8), SeenIn([&] { return table.rule->Get3CardTower(8, false); })})
    CHECK((seen.contains("swift_strike") && !seen.contains("earthbreaker") && !seen.contains("sun_king") &&
           !seen.contains("shockwave")));
  table.Hold("swift_strike judgement");
  CHECK((SeenAt(table, 8).contains("earthbreaker") && SeenAt(table, 8).contains("sun_king")));

  table.Hold("earthbreaker");
  // The last argument asks for mythic cards alone. Both come although no card of their lines is
  // held, and earthbreaker stays away because it is held already.
  CHECK(SeenIn([&] { return table.rule->Get3Card(1, false, true); }) == Slugs{"archangel", "colossal_cross"});
  table.rule->listCardNotShowInMythicLevelUp = {&table.Card("archangel")};
  CHECK(SlugsOf(table.rule->GetMythicCards(3)) == "colossal_cross");
}

TEST_CASE("from level 4 a new player's first card betters the best skill") {
  CardTable table(1, {1});
  // Wing Slash has two cards against one for Power Strike, so it is the best skill, and its two
  // missing ordinary cards are the only ones that may come first.
  table.Hold("power_strike wing_slash razor_wings");
  const auto firstsAt = [&](int level) {
    return SeenIn([&] { return Cards{table.rule->Get3Card(level, false, false).at(0)}; });
  };
  CHECK(firstsAt(4) == Slugs{"golden_wings", "eager_wings"});
  CHECK(firstsAt(3).contains("grand_cross"));
  // The other places of the offer stay open to other cards.
  CHECK(SeenAt(table, 4).contains("sharp_steel_1"));
  // Four cards of the line are now held, which leaves the mythic one to come first.
  table.Hold("golden_wings eager_wings");
  CHECK(firstsAt(7) == Slugs{"archangel"});
}

TEST_CASE("the revival card is certain once on a device, and afterwards only possible") {
  CardTable table(2, {1, 2});
  table.Kill(1);
  // Runs the rest with the squad as it is. The other subcase repeats it with a living NPC added,
  // who must not change the result.
  SUBCASE("two") {}
  SUBCASE("and a companion, who lives") {
    table.factory->AddOrRemoveHeroToTeamInCheat(3);
    table.Pass(0.5f);
    table.Member(2).isNPC = true;
  }
  const Cards first = table.rule->Get3Card(5, false, false);
  // Level 5 also owes a card of the ultimate, so both certain cards must fit into one offer.
  CHECK((first.size() == 3 && Offers(first, "resurrection") && Offers(first, "justice_sword")));
  GlobalData saved;
  // Reads into a new object, so the check sees what was stored and not a value in memory.
  GlobalData::Load(saved);
  CHECK(saved.hasGrantRevivalCardFirstDie);

  int times = 0;
  // Nobody is revived in between, so the card stays possible: it must come at least once, but not
  // in every offer.
  for (int i = 0; i < manyOffers; ++i) times += Offers(table.rule->Get3Card(7, false, false), "resurrection");
  CHECK((times > 0 && times < manyOffers));
}

TEST_CASE("boss maps offer nothing that is banned or used up") {
  CardTable table(2, {1});
  CHECK(SeenAt(table, 7).contains("magnet"));
  // The rule is not handed this manager, so it has to find it by itself. The check before shows
  // that magnet is offered without it.
  NewNode("Stage")->Add<PVEManager>()->currentMapType = CampaignMapType::Boss;
  const Slugs seen = SeenAt(table, 7);
  CHECK((seen.contains("sharp_steel_1") && !seen.contains("magnet") && !seen.contains("elixir")));
}

TEST_CASE("relics and being new raise the weights") {
  CardTable table(1, {1});
  // The offer is drawn for its side effect, as the weights are set anew during Get3Card. They have
  // to be read after it.
  const auto weightsAt = [&](int level) {
    table.rule->Get3Card(level, false, false);
    return std::pair{table.Card("justice_sword").ConvertRate(), table.Card("archangel").ConvertRate()};
  };
  CHECK(weightsAt(4) == std::pair{30, 120});
  table.relics.bonusUltimateRateInLevel4 = 0.25f, table.relics.bonusUltimateRateInLevel16 = 1;
  table.relics.bonusMythicCardRate = 2;
  // 30 * 1.25 = 37.5, and the fraction is dropped.
  CHECK(weightsAt(4) == std::pair{37, 180});
  CHECK(weightsAt(16).first == 60);
  // The bonus of level 16 is gone one level later, so the weights start from their base each time
  // and do not add up.
  CHECK(weightsAt(17).first == 30);
}

TEST_CASE("the relic of level 4 brings ultimates, which never come so early without it") {
  CardTable table(5, {1});
  CHECK(!SeenAt(table, 4).contains("justice_sword"));
  table.relics.bonusUltimateRateInLevel4 = 3;
  CHECK(SeenAt(table, 4).contains("justice_sword"));
  // The relic is still held, and level 3 stays without ultimates.
  CHECK(!SeenAt(table, 3).contains("justice_sword"));
}

TEST_CASE("a draw goes by weight, and ends when nothing weighs anything") {
  TestLoop loop;
  Cards cards;
  for (auto [slug, weight] : {std::pair{"a", 1}, {"none", 0}, {"b", 1}, {"c", 2}}) {
    BaseCard& card = *cards.emplace_back(NewAsset<BaseCard>());
    card.slug = slug, card.randomWeight = weight;
  }
  // The weights sum to 4, so 0.1 lands at 0.4 in a, 0.3 at 1.2 in b, and both 0.6 and 0.9 in the
  // last half, which is c. The zeros that follow take the first card left. Nine are asked for, but
  // three come, as the weightless card is never drawn.
  for (auto [draw, order] : {std::pair{0.1, "a b c"}, {0.3, "b a c"}, {0.6, "c a b"}, {0.9, "c a b"}}) {
    ScriptRandom(RandomKind::Fresh, {draw, 0, 0});
    CHECK(SlugsOf(RoguelikeRandomRule::GetRandomCards(cards, 9)) == order);
  }
  CHECK(RoguelikeRandomRule::GetRandomCards({cards[1]}, 1).empty());
  CHECK(RoguelikeRandomRule::GetRandomCards(cards, 0).empty());
}

TEST_CASE("every squad gets full offers that it can use, for a long run") {
  for (int chapter : {0, 1, 2, 3})
    for (std::initializer_list<int> team : {std::initializer_list<int>{1}, {2}, {3, 1, 2}, {2, 3, 4}}) {
      CAPTURE(chapter);
      CAPTURE(*team.begin() * 10 + team.size());
      CardTable table(chapter, team);
      // Squads with hero 1 have his cards to draw from as well, so their offers must stay full for
      // longer.
      const int levels = std::ranges::count(team, 1) ? 45 : 25;
      for (int level = 2; level <= levels; ++level) {
        CAPTURE(level);
        const Cards offer = table.rule->Get3Card(level, false, false);
        // Must stop the test here, because one of three places is picked below.
        REQUIRE(offer.size() == 3);
        for (const Ref<BaseCard>& card : offer)
          CHECK((table.rule->CheckCardEquippableForTeam(*card) && table.rule->CheckCardEquippable(*card) &&
                 !table.rule->HasChooseCard(*card)));
        // The card is recorded after the checks, so the next offer has to do without it.
        table.rule->ChooseCard(*offer[size_t(engineRandom.Below(3))]);
      }
    }
}

TEST_CASE("each holder files the first card of a line") {
  // Slots follow the order of the squad and not the hero ids, so hero 1 is in slot 1. A class card
  // is filed with each hero it suits, as shield_wall is here with two. shockwave adds a star to
  // power_strike's line but no entry of its own.
  CardTable table(3, {2, 1, 3});
  table.Member(2).heroClassTypes = {HeroClassType::Ranger};
  table.Hold("power_strike shockwave shield_wall far_sight sharp_steel_1 stout_heart_1");
  const auto& slots = table.rule->ListUnlockedHeroSkills();
  CHECK(SlugsOf(slots[0]) == "shield_wall");
  CHECK(SlugsOf(slots[1]) == "power_strike shield_wall");
  CHECK(SlugsOf(slots[2]) == "far_sight");
  CHECK(SlugsOf(table.rule->ListCardNt()) == "sharp_steel_1 stout_heart_1");
  CHECK(table.rule->GetSkillStar("power_strike", 0) == 2);
  CHECK_FALSE(table.rule->HasUnlockSkill("wing_slash"));
}

TEST_CASE("developers take cards by the handful; a fallen squad has only neutral ones left") {
  CardTable table(3, {2});
  table.Member(0).id = 4;  // of a monster: there are no cards for that one
  table.rule->GetAllHeroCards(2);
  CHECK(SlugsOf(table.rule->UnlockedCards()) == "shield_wall sharp_steel_1");
  // Unlike Hold, this way of taking cards also applies them: 100 rises by 15%.
  CHECK(table.Member(0).Stats().dmg == doctest::Approx(115));
  table.Kill(0);
  CHECK(table.rule->GetRandomHeroCard()->cardType == CardType::NeutralSupportCard);
  table.db.neutralCards.clear();
  // With nobody alive and no neutral cards left, the result is empty and must be tested before
  // use.
  CHECK_FALSE(table.rule->GetRandomHeroCard());
}
