#pragma once
#include "game/core/singleton.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

class CardDB;
class CustomCardPool;

struct UnlockedSkillData {
  std::string rootSkillI;
  int star = 0;
};

/// Decides which cards a battle offers, and knows those that the squad holds. Where it is missing there are no cards.
class RoguelikeRandomRule : public Singleton<RoguelikeRandomRule> {
public:
  static constexpr size_t squadSlots = 3;

  Ref<CardDB> cardDb;
  Cards listCardNotShowInMythicLevelUp, listUltimateCardNotShowInFirst11LevelChap1, listBannedCardInBossRush;
  Ref<BaseCard> revivalCard;       // joins the offers while a hero lies dead
  std::vector<int> specialLevels;  // whose offers hold a card of an ultimate
  Cards cardsBug;                  // for `ApplyLastDebugCard`

  // ---- roguelike_random_rule_offers.cpp; an offer may be short, or empty
  Cards Get3Card(int level, bool isBonus, bool isOnlyMythicCard);
  /// For the first picks of towers and farms: any card, whatever the level.
  Cards Get3CardTower(int level, bool isBonus);
  /// Whatever stars their lines have.
  Cards GetMythicCards(int count);
  /// A held one only when nothing else is left; none when the squad can take none at all.
  BaseCard* GetRandomHeroCard();
  /// By weight, each entry once at most, in the order of the draw. What weighs nothing never comes.
  static Cards GetRandomCards(Cards allCards, int count);
  /// Its condition is held; that of a mythic card with four stars.
  bool CheckCardEquippable(const BaseCard& card) const;
  static bool CheckCardEquippableForTeam(const BaseCard& card);
  // In the first two chapters, and after them.
  static bool IsNewUser();
  static bool IsOldUser() { return !IsNewUser(); }

  // ---- what the squad holds
  /// Only records it: `BaseCard::ApplyToSquad` comes first.
  void ChooseCard(BaseCard& card);
  /// The same for one that comes with a mythic card, as it does again when the run is continued.
  void BringCard(BaseCard& card);
  /// A hero holds it from the start, as if it had been chosen.
  static void LoadHeroStartCard(BaseCard& card);
  /// The same for one that is won on the way.
  static void WinCard(BaseCard& card);
  /// Chosen, or held from the start.
  bool HasChooseCard(const BaseCard& card) const;
  bool HasUnlockSkill(const std::string& rootSkillId) const;
  int GetSkillStar(const std::string& rootSkillId, int startStar) const;
  void ClearPool();
  /// In the order of the picks.
  const Cards& UnlockedCards() const { return unlockedCards; }
  /// With those won on the way, as they came: what a saved run keeps.
  const Cards& CardsOfRun() const { return cardsOfRun; }
  // The first card of each line: for each place of the squad, and for the team.
  const std::array<Cards, squadSlots>& ListUnlockedHeroSkills() const { return listUnlockedHeroSkills; }
  const Cards& ListCardNt() const { return listUnlockedSkillNt; }

  /// Slugs without a card are skipped.
  static Cards GetCardData(const std::vector<std::string>& slugs);
  static BaseCard* GetCardData(const std::string& slug);
  void ParseCards(const std::vector<GameCardConfig>& cardConfigs);

  // For developers. These raise no stars.
  /// -1 for all.
  void GetAllHeroCards(int customNumCard);
  void ApplyLastDebugCard();

  void OnStart() override;

private:
  void SetBonusRateForLengendaryCard(int level);
  void SetBonusRateForMythicCard();
  Cards OpenCards(bool withClassCards) const;
  Ref<BaseCard> ReserveUltimate(Cards& cards, int level, bool isBonus) const;
  Cards UpgradeCandidates(int level) const;
  Cards GetListAllHeroSkillUnlocked() const;
  std::vector<std::string> GetListCardWithHighestLevel() const;
  Cards GetAllUpgradeCard(const Cards& held) const;
  Cards PoolOf(const Cards& cards, const std::vector<SubCardType>& types) const;
  Cards GetCardInPoolEarlyBattle(const Cards& cards) const;
  Cards GetCardInPoolMidBattle(const Cards& cards) const;
  Cards GetCardInPoolLateGame(const Cards& cards) const;
  bool IsConditionHeld(const BaseCard& card) const;
  bool CanBeTaken(const BaseCard& card) const;
  bool HasHeroWithCards() const;
  void AddCardToList(BaseCard& card);
  void AddStar(const BaseCard& card);

  Ref<CustomCardPool> customMap11PoolForLv1, customMap21PoolForLv1, customMap11PoolForLv3;
  FIELDS(RoguelikeRandomRule, cardDb, customMap11PoolForLv1, customMap21PoolForLv1, customMap11PoolForLv3,
         listCardNotShowInMythicLevelUp, listUltimateCardNotShowInFirst11LevelChap1, revivalCard, cardsBug,
         listBannedCardInBossRush, specialLevels)
  METHODS(RoguelikeRandomRule, GetAllHeroCards, ApplyLastDebugCard)

  Cards unlockedCards, startedCards, cardsOfRun;
  Map<std::string, int> dictUnlockedSkillsStar;
  std::array<Cards, squadSlots> listUnlockedHeroSkills;
  Cards listUnlockedSkillNt;
};

}  // namespace Varnholt
