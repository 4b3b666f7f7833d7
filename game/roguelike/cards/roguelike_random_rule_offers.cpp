// Which cards are offered.
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/helpers/random_helper.h"
#include "game/data/const_string.h"
#include "game/data/saves/core_data.h"
#include "game/data/tables/level_configs.h"
#include "game/heroes/base_hero_controller.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

constexpr int cardsOfAnOffer = 3;
constexpr int starsForMythic = 4;
// Chapters count from 0.
constexpr int firstChapterOfOldUsers = 2, firstChapterWithClassCards = 3;
// Levels of the squad.
constexpr int firstLevelWithClassCards = 4, firstLevelWithUpgrade = 4, firstLateLevel = 6, lastLevelOfFirstBan = 11;

// Without a profile the player counts as being in the first chapter, and so as a new user.
static int ChapterOfOffers() {
  const auto& profile = Qov::QovApp::Instance().profile;
  return profile ? profile->currentRpgLevel : 0;
}

// Compares with ==, and serves cards, levels, card types and line ids alike.
template <class List, class Entry>
static bool IsAmong(const List& list, const Entry& entry) {
  return std::ranges::find(list, entry) != list.end();
}

static void TakeOut(Cards& cards, const Cards& unwanted) {
  std::erase_if(cards, [&](const Ref<BaseCard>& card) { return IsAmong(unwanted, card); });
}

/// The given cards, then as many from the pool as are missing.
static Cards FillOffer(Cards offer, Cards pool) {
  // Without this a card already in the offer could be drawn a second time.
  TakeOut(pool, offer);
  // One given card leaves two to draw. When the pool holds fewer, the offer stays short.
  const int missing = cardsOfAnOffer - int(offer.size());
  for (const Ref<BaseCard>& card : RoguelikeRandomRule::GetRandomCards(std::move(pool), missing)) offer.push_back(card);
  return offer;
}

/// True once on a device.
static bool ClaimFirstRevivalCard() {
  // With no save data the right can't be recorded, so it isn't granted.
  if (!CoreData::Exists()) return false;
  GlobalData& device = CoreData::Instance()->globalData;
  // Sets the flag and reads its old value in one step, so only the first call gets past here and
  // saves.
  if (std::exchange(device.hasGrantRevivalCardFirstDie, true)) return false;
  device.Save();
  return true;
}

void RoguelikeRandomRule::OnStart() {
  // In the first chapter this replaces whatever levels were loaded; later chapters keep theirs.
  if (ChapterOfOffers() == 0) specialLevels = {5, lastLevelOfFirstBan};
}

bool RoguelikeRandomRule::IsNewUser() { return ChapterOfOffers() < firstChapterOfOldUsers; }

// ---- the offers

Cards RoguelikeRandomRule::Get3Card(int level, bool isBonus, bool isOnlyMythicCard) {
  // Leaves before weights, reserved ultimates and pools come into play.
  if (isOnlyMythicCard) return GetMythicCards(cardsOfAnOffer);
  // Both weight calls must come before the pools are built, as the early pool lets an ultimate in
  // only if its bonus is above 0. They touch different kinds of cards, so their own order doesn't
  // matter.
  SetBonusRateForLengendaryCard(level);
  SetBonusRateForMythicCard();
  // Class cards need both the fourth chapter, counted as 3, and squad level 4.
  Cards cards = OpenCards(ChapterOfOffers() >= firstChapterWithClassCards && level >= firstLevelWithClassCards);
  // Reserved before the ban below, so on a special level of the first chapter even a banned
  // ultimate can come. It also leaves `cards`, so it can't be drawn twice.
  const Ref<BaseCard> reserved = ReserveUltimate(cards, level, isBonus);
  if (level <= lastLevelOfFirstBan && ChapterOfOffers() == 0)
    TakeOut(cards, listUltimateCardNotShowInFirst11LevelChap1);
  // One upgrade is drawn first and stays in front; the rest comes from all open cards, not from a
  // pool by level. No reserved ultimate is lost here, since there are no upgrade candidates on
  // special levels.
  if (Cards upgrades = UpgradeCandidates(level); !upgrades.empty())
    return FillOffer(GetRandomCards(std::move(upgrades), 1), std::move(cards));

  Cards pool = level >= firstLateLevel ? GetCardInPoolLateGame(cards) : GetCardInPoolEarlyBattle(cards);
  if (BattleController::IsStage(CampaignMapType::Boss)) TakeOut(pool, listBannedCardInBossRush);
  Cards certain;
  // The claim is tried only when a revival card exists and a hero is dead, so the one guaranteed
  // offer isn't spent for nothing. After that the card only joins the draw.
  if (revivalCard && BattleController::HasHeroDie()) (ClaimFirstRevivalCard() ? certain : pool).push_back(revivalCard);
  if (reserved) certain.push_back(reserved);
  Cards offer = FillOffer(certain, std::move(pool));
  // FillOffer puts the certain cards first; shuffling hides which ones were fixed.
  if (!certain.empty()) RandomHelper::Shuffle(offer);
  return offer;
}

Cards RoguelikeRandomRule::Get3CardTower(int level, bool isBonus) {
  // Class cards are let in at any chapter and level, and the pools by level are passed over.
  Cards cards = OpenCards(true), certain;
  if (Ref<BaseCard> reserved = ReserveUltimate(cards, level, isBonus)) certain.push_back(reserved);
  Cards offer = FillOffer(certain, std::move(cards));
  RandomHelper::Shuffle(offer);
  return offer;
}

Cards RoguelikeRandomRule::GetMythicCards(int count) {
  Cards pool = cardDb->GetAllMythicCardAvailableForteam(BattleController::ListHeroesAll());
  // Only held and excluded cards are removed. CheckCardEquippable isn't asked, so neither the
  // condition card nor the four stars are needed.
  for (const Cards* unwanted : {&listCardNotShowInMythicLevelUp, &unlockedCards, &startedCards})
    TakeOut(pool, *unwanted);
  return GetRandomCards(std::move(pool), count);
}

BaseCard* RoguelikeRandomRule::GetRandomHeroCard() {
  const Cards all = cardDb->GetAllCardsAvailableForTeam(BattleController::ListHeroesNoNPC(), true);
  // A copy, because the full list is still needed as the fallback when nothing useful remains.
  Cards useful = all;
  std::erase_if(useful, [this](const Ref<BaseCard>& card) { return !CanBeTaken(*card); });
  return RandomHelper::SelectRandom(useful.empty() ? all : useful).Get();
}

Cards RoguelikeRandomRule::GetRandomCards(Cards allCards, int count) {
  // An empty list and a count of 0 or less are logged as different errors, and both give an empty
  // result.
  if (allCards.empty() || count <= 0) {
    CoreAnalytic::SafeLogEvent(false,
                               allCards.empty() ? ConstString::error_random_card_1 : ConstString::error_random_card_2);
    return {};
  }
  // Leaves only positive weights, so the total below is above 0 as long as a card remains. If none
  // remains, the result is empty and nothing is logged.
  std::erase_if(allCards, [](const Ref<BaseCard>& card) { return card->ConvertRate() <= 0; });
  RandomSource random;
  Cards drawn;
  while (int(drawn.size()) < count && !allCards.empty()) {
    // Summed anew for each draw, because the card drawn last took its weight with it.
    int total = 0;
    for (const Ref<BaseCard>& card : allCards) total += card->ConvertRate();
    auto card = allCards.begin();
    // Walks along the weights until the number falls inside one. With weights 5, 3 and 2 the total
    // is 10; a 6 passes the first card, leaves 1, and 1 is below 3, so the second is taken. The
    // number has to be below the total or the walk would run off the end.
    for (int left = random.Below(total); left >= (*card)->ConvertRate(); ++card) left -= (*card)->ConvertRate();
    drawn.push_back(*card);
    // Comes after the push, since erasing invalidates the iterator. It is also what keeps a card
    // from being drawn twice.
    allCards.erase(card);
  }
  return drawn;
}

// ---- weights

void RoguelikeRandomRule::SetBonusRateForLengendaryCard(int level) {
  const RelicRootData& relics = RelicDatabase::RootData();
  // Only exactly levels 4 and 16 give a bonus. Any other level writes 0, which clears what an
  // earlier offer left on the shared cards.
  const float rate = level == 4    ? relics.bonusUltimateRateInLevel4
                     : level == 16 ? relics.bonusUltimateRateInLevel16
                                   : 0;
  for (const Ref<BaseCard>& card : cardDb->HeroCards())
    if (card->subCardType == SubCardType::Ultimate) card->bonusRelicWeightRate = std::max(rate, 0.0f);
}

void RoguelikeRandomRule::SetBonusRateForMythicCard() {
  const float ofRelic = RelicDatabase::RootData().bonusMythicCardRate;
  // The relic's rate replaces the one for new users and isn't added to it: 0.5 from a relic gives
  // a new user 0.5, not 1.5.
  const float rate = ofRelic > 0 ? ofRelic : IsNewUser() ? 1 : 0;
  for (const Ref<BaseCard>& card : cardDb->HeroCards())
    if (card->subCardType == SubCardType::BasicSkill && card->cardRarity == CardRarity::Mythic)
      card->bonusRelicWeightRate = rate;
}

// ---- who may come

bool RoguelikeRandomRule::IsConditionHeld(const BaseCard& card) const {
  return !card.conditionCard || HasChooseCard(*card.conditionCard);
}

bool RoguelikeRandomRule::CheckCardEquippable(const BaseCard& card) const {
  if (!IsConditionHeld(card)) return false;
  // The star test applies only to mythic cards that have a condition card; others are done here.
  if (!card.conditionCard || card.cardRarity != CardRarity::Mythic) return true;
  // Counts the stars of the condition card's line. If that line has none recorded, this card's own
  // starStar stands in.
  return GetSkillStar(card.conditionCard->rootSkillId, card.starStar) >= starsForMythic;
}

bool RoguelikeRandomRule::CheckCardEquippableForTeam(const BaseCard& card) {
  return std::ranges::any_of(BattleController::ListHeroesNoNPC(), [&](const Ref<BaseHeroController>& hero) {
    // A fallen hero doesn't count, so a card that only he could use drops out until he is back.
    return !hero->IsDead() && card.CanApply(*hero);
  });
}

bool RoguelikeRandomRule::CanBeTaken(const BaseCard& card) const {
  return !HasChooseCard(card) && CheckCardEquippable(card) && CheckCardEquippableForTeam(card);
}

Cards RoguelikeRandomRule::OpenCards(bool withClassCards) const {
  Cards cards = cardDb->GetAllCardsAvailableForTeam(BattleController::ListHeroesAll(), withClassCards);
  // Doesn't ask whether a living hero can take the card; PoolOf does that later through
  // CanBeTaken.
  std::erase_if(cards, [&](const Ref<BaseCard>& card) { return HasChooseCard(*card) || !CheckCardEquippable(*card); });
  return cards;
}

/// It is taken out of `cards`; none on ordinary levels.
Ref<BaseCard> RoguelikeRandomRule::ReserveUltimate(Cards& cards, int level, bool isBonus) const {
  // Bonus offers never hold a reserved ultimate, not even on a special level.
  if (isBonus || !IsAmong(specialLevels, level)) return nullptr;
  const Ref<BaseCard> reserved = RandomHelper::SelectRandom(PoolOf(cards, {SubCardType::Ultimate}));
  std::erase(cards, reserved);
  return reserved;
}

// ---- new players are led to their first mythic card

Cards RoguelikeRandomRule::UpgradeCandidates(int level) const {
  // Special levels are left out because Get3Card returns early when there are upgrades, and would
  // then drop the ultimate it reserved.
  if (!IsNewUser() || level < firstLevelWithUpgrade || IsAmong(specialLevels, level)) return {};
  Cards held = GetListAllHeroSkillUnlocked();
  if (std::ranges::any_of(held, [](const Ref<BaseCard>& card) { return card->cardRarity == CardRarity::Mythic; }))
    return {};
  const std::vector<std::string> bestLines = GetListCardWithHighestLevel();
  // Leaves only skills from the lines with the most stars, so the upgrade pushes the line that is
  // already furthest ahead.
  std::erase_if(held, [&](const Ref<BaseCard>& card) { return !IsAmong(bestLines, card->rootSkillId); });
  return GetAllUpgradeCard(held);
}

Cards RoguelikeRandomRule::GetListAllHeroSkillUnlocked() const {
  Cards held;
  for (const Cards& ofHero : listUnlockedHeroSkills)
    for (const Ref<BaseCard>& card : ofHero)
      if (card->subCardType == SubCardType::BasicSkill) held.push_back(card);
  return held;
}

std::vector<std::string> RoguelikeRandomRule::GetListCardWithHighestLevel() const {
  // Starts at 1, so lines below one star never qualify. Ties all count: with stars of 3, 3 and 1
  // the first two lines are returned.
  int highest = 1;
  for (const auto& [line, star] : dictUnlockedSkillsStar) highest = std::max(highest, star);
  std::vector<std::string> lines;
  for (const auto& [line, star] : dictUnlockedSkillsStar)
    if (star == highest) lines.push_back(line);
  return lines;
}

Cards RoguelikeRandomRule::GetAllUpgradeCard(const Cards& held) const {
  Cards upgrades;
  for (const Ref<BaseCard>& card : cardDb->HeroCards()) {
    const bool isOfTheirLines =
        std::ranges::any_of(held, [&](const Ref<BaseCard>& one) { return one->rootSkillId == card->rootSkillId; });
    // A mythic card waits for four stars in its own line: with three it is held back, with four it
    // may come. Other rarities need no stars here.
    const bool isTooEarly =
        card->cardRarity == CardRarity::Mythic && GetSkillStar(card->rootSkillId, card->starStar) < starsForMythic;
    if (isOfTheirLines && !isTooEarly && !HasChooseCard(*card)) upgrades.push_back(card);
  }
  return upgrades;
}

// ---- the pools

Cards RoguelikeRandomRule::PoolOf(const Cards& cards, const std::vector<SubCardType>& types) const {
  Cards pool;
  for (const Ref<BaseCard>& card : cards)
    if (IsAmong(types, card->subCardType) && CanBeTaken(*card)) pool.push_back(card);
  return pool;
}

// True as soon as one living hero of the squad can take one hero card.
bool RoguelikeRandomRule::HasHeroWithCards() const {
  return std::ranges::any_of(cardDb->HeroCards(),
                             [](const Ref<BaseCard>& card) { return CheckCardEquippableForTeam(*card); });
}

Cards RoguelikeRandomRule::GetCardInPoolEarlyBattle(const Cards& cards) const {
  Log("Get random in erly");
  using enum SubCardType;
  // PoolOf keeps only cards that a living hero can take and the squad doesn't hold yet.
  Cards pool = PoolOf(cards, {BasicSkill, ClassSupport, BasicAttackUpgrade});
  // Only a relic brings ultimates so early.
  for (const Ref<BaseCard>& card : PoolOf(cards, {Ultimate}))
    if (card->bonusRelicWeightRate > 0) pool.push_back(card);
  // New players begin with their heroes' own cards, unless these have none.
  if (IsOldUser() || !HasHeroWithCards())
    for (const Ref<BaseCard>& card : cardDb->GetNeutralCards())
      if (!HasChooseCard(*card) && IsConditionHeld(*card)) pool.push_back(card);
  return pool;
}

Cards RoguelikeRandomRule::GetCardInPoolMidBattle(const Cards& cards) const {
  Log("Get random in Mid");
  using enum SubCardType;
  std::vector<SubCardType> types = {BasicSkill, ClassSupport, Ultimate};
  // New users get no basic attack upgrades from this pool, though the early one offers them to
  // everybody.
  if (IsOldUser()) types.push_back(BasicAttackUpgrade);
  return PoolOf(cards, types);
}

Cards RoguelikeRandomRule::GetCardInPoolLateGame(const Cards& cards) const {
  Log("Get random in late");
  // The late pool is the middle one with neutral cards added, so the rule above for new users
  // holds here too.
  Cards pool = GetCardInPoolMidBattle(cards), more = cardDb->GetNeutralCards();
  std::ranges::reverse(more);
  if (BattleController::IsAddConsumeableCard())
    more.insert(more.end(), cardDb->consumeableCards.begin(), cardDb->consumeableCards.end());
  // Stricter than the early pool, which asks neutral cards only for their condition: here a living
  // hero must be able to take them as well.
  for (const Ref<BaseCard>& card : more)
    if (CanBeTaken(*card)) pool.push_back(card);
  return pool;
}

}  // namespace Varnholt
