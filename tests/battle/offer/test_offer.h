/// A squad, cards whose effects are counted, and the game's own offer over them.
#pragma once
#include "engine/ui/label.h"
#include "game/battle/offer/battle_card_ui.h"
#include "game/battle/offer/choose_skill_popup.h"
#include "game/core/texts/localization_manager.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/heroes/test_squad.h"

namespace Varnholt {

// Counts its effects and can be told to throw, either when it is asked whether it fits a hero or
// when it is applied.
struct CountedCard : BaseHeroCard {
  int applied = 0, extras = 0;
  bool fails = false, failsTheDraw = false;

  bool CanApply(const BaseHeroController& hero) const override {
    if (failsTheDraw) throw std::runtime_error("no class");
    return BaseHeroCard::CanApply(hero);
  }
  void Apply(BaseHeroController& hero, bool) override {
    if (fails) throw std::runtime_error("no mage");
    // Cards that this one brings along are applied first. If that or the check above throws, the
    // count stays as it was.
    ApplyAllPreviousCard(hero);
    ++applied;
  }
  void ApplyExtra() override { ++extras; }
  FIELDS(CountedCard)
};

struct TestOffer : TestSquad {
  RoguelikeRandomRule& rule = *managers->Add<RoguelikeRandomRule>();
  RoguelikeSystem& levels = *managers->Add<RoguelikeSystem>();
  std::vector<Ref<CountedCard>> deck;
  Ref<ChooseSkillPopup> popup;

  TestOffer() {
    Node& texts = *NewNode("Texts");
    // Kept off while the manager is added and given its text, so that it first becomes active with
    // the text in place.
    texts.SetActive(false);
    texts.Add<LocalizationManager>()->localizedTextData = &GetAsset<TextAsset>("localization");
    texts.SetActive(true);
    for (HeroDataEntry& entry : GetAsset<HeroDataManager>("heroes").entries)
      entry.skillIconRef = entry.cooldownIconRef = std::string(entry.id == 1 ? "hero_tesla" : "hero_ice_bear");
    Link(*HeroCollectionDB::instance, "heroDataManager", &GetAsset<HeroDataManager>("heroes"));
    // An empty set of cards of the test's own, so that offers deal just what MakeDeck adds.
    rule.cardDb = NewAsset<CardDB>();
    Enter({1, 2, 3});
    Node* screen = Copy(GetAsset<Node>("ui/screen"));
    popup = Copy(GetAsset<Node>("battle/choose_skill_popup"), screen)->Get<ChooseSkillPopup>();
  }

  /// For hero 1, each of a line of its own.
  void MakeDeck(int count) {
    for (int i = 0; i < count; ++i) {
      // The reference is to the card itself and not to the vector's element, so it stays valid as
      // the deck grows.
      CountedCard& card = *deck.emplace_back(NewAsset<CountedCard>());
      card.heroId = 1;
      // Numbering starts at card0 on each call, so a second call in one case would repeat the
      // names.
      card.slug = card.slugId = card.rootSkillId = "card" + std::to_string(i);
      rule.cardDb->arthurCards.push_back(deck.back());
    }
  }

  /// The first of that name that shows.
  static Node* Seen(Node& top, std::string_view name) {
    // An inactive node hides its whole branch, so its children are not searched.
    if (!top.IsActive()) return nullptr;
    if (top.name == name) return &top;
    for (Node* child : top.Children())
      if (Node* found = Seen(*child, name)) return found;
    return nullptr;
  }
  static int StarsOn(Node& view) {
    // Counts up from Star1 to the first that is hidden or missing: with Star1 and Star2 showing
    // the result is 2.
    int stars = 0;
    while (Seen(view, "Star" + std::to_string(stars + 1))) ++stars;
    return stars;
  }
  static std::string TextOn(Node& view, std::string_view name) {
    Node* holder = Seen(view, name);
    // A hidden holder reads as empty text; one that shows must have a label in it.
    return holder ? holder->GetInChildren<Label>()->Text() : "";
  }
};

}  // namespace Varnholt
