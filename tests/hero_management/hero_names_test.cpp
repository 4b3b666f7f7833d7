/*
 * Puts the localized hero names into four cramped labels, one language after another, and measures
 * whether the letters still fit at a readable size. HeroNames() reads whatever text table is
 * loaded, so UseTextTable() has to run before it. Places() builds its labels inside the TestLoop
 * of the round, so they are made anew for each language.
 */
#include "engine/assets/text_asset.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/home/offers/iap_button_character_pack.h"
#include "tests/core/texts/text_table.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

constexpr float smallestName = 22;

// A character counts as a hero here if its slug with "_title" has a translation. Localized() gives
// back the key itself when there is none, and such characters are left out.
static std::vector<std::string> HeroNames() {
  std::vector<std::string> names;
  const Value characters = ParseJson(GetAsset<TextAsset>("characters").text);
  for (const Value& one : characters.Items())
    if (const std::string slug = one["Slug"].Text(), title = slug + "_title"; Localized(title) != title)
      names.push_back(Localized(slug));
  return names;
}

/// Wherever a name has little room.
static std::vector<Label*> Places() {
  std::vector<Label*> places;
  Node* screen = Copy(GetAsset<Node>("ui/screen"));
  for (const auto& [card, name] : {std::pair("home/offers/hero_offer", "Caption"),
                                   {"progression/adventure/reward_tile", "HeroName"},
                                   {"battle/results/hero_stats_card", "HeroName"},
                                   {"battle/offer/learned_column", "HeroName"}}) {
    Node* copy = Copy(GetAsset<Node>(card), screen);
    if (auto* offer = copy->Get<IapButtonCharacterPack>()) offer->SetEnabled(false);  // has nothing to sell here
    for (ImageView* picture : copy->GetAllInChildren<ImageView>(true))
      picture->SetSprite(&GetAsset<Sprite>("heroes/arthur"));  // without one it takes no room
    for (Label* label : copy->GetAllInChildren<Label>(true)) {
      if (label->node->name != name) continue;
      // One inactive parent would hide the label, so the whole chain below the screen is switched
      // on.
      for (Node* shown = label->node; shown != screen; shown = shown->Parent()) shown->SetActive(true);
      places.push_back(label);
    }
  }
  REQUIRE(places.size() == 4);
  return places;
}

TEST_CASE("the names of heroes fit their cards in every language") {
  std::vector<std::string> languages{LocalizationManager::defaultLanguage};
  // Goes by index because the list is replaced inside the loop: it starts as the default language
  // alone and becomes the supported ones. The second round takes entry 1, which counts on the
  // default being entry 0.
  for (size_t i = 0; i < languages.size(); ++i) {
    TestLoop loop;
    UseTextTable(languages[i]);
    languages = LocalizationManager::instance->SupportedList();
    const std::vector<Label*> places = Places();
    CHECK(HeroNames().size() == 7);
    for (const std::string& name : HeroNames()) {
      for (Label* label : places) label->SetText(name);
      loop.Frame(2);
      for (Label* label : places) {
        INFO(languages[i], ", ", name, " on ", label->node->Parent()->name);
        const Vec2 excess = label->Letters().Box().size - label->Box().size;
        CHECK(std::max(excess.x, excess.y) <= 1);
        CHECK(label->Letters().Size() >= smallestName);
      }
    }
  }
}
