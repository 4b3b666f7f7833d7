#pragma once
#include "engine/format/number.h"
#include "game/backend/qov_app.h"
#include "game/data/saves/core_data.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "tests/heroes/test_squad.h"

namespace Varnholt {

/// A squad in a chapter of the campaign, with the game's own cards and rules. Hero 1 is offered Arthur's cards, but
/// has not his kit.
struct CardTable : TestSquad {
  CardDB& db = GetAsset<CardDB>("cards");
  Ref<RoguelikeRandomRule> rule;

  CardTable(int chapter, std::initializer_list<int> team) {
    auto& profile = Qov::QovApp::Instance().profile = std::make_shared<VnUserProfile>();
    profile->currentRpgLevel = chapter;
    NewNode("Device")->Add<CoreData>();
    rule = Copy(GetAsset<Node>("battle/battle_services"))->GetInChildren<RoguelikeRandomRule>();
    Enter(team);
  }

  BaseCard& Card(const std::string& slug) const {
    BaseCard* card = slug == "resurrection" ? rule->revivalCard.Get() : db.GetCard(slug);
    REQUIRE_MESSAGE(card, slug);
    return *card;
  }
  /// Without their effects.
  void Hold(const std::string& slugs) {
    for (const std::string& slug : SplitWords(slugs)) rule->ChooseCard(Card(slug));
  }
  void Kill(int index) { Member(index).Dead(); }
};

inline std::string SlugsOf(const Cards& cards) {
  std::string slugs;
  for (const Ref<BaseCard>& card : cards) slugs += (slugs.empty() ? "" : " ") + card->slug;
  return slugs;
}

}  // namespace Varnholt
