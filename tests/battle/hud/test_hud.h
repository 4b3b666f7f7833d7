/// A squad of three in a fight that has begun, under the game's own HUD and with its texts.
#pragma once
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/offer/battle_card_ui.h"
#include "game/battle/offer/choose_skill_popup.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/battle/offer/test_offer.h"
#include "tests/core/texts/text_table.h"

namespace Varnholt {

struct TestHud : TestSquad {
  // The app's instance and the fixture share this object, so a change made here is what the game's
  // code reads. It is replaced for each test case, before the constructor's body runs.
  std::shared_ptr<VnUserProfile> profile = Qov::QovApp::Instance().profile = std::make_shared<VnUserProfile>();
  Ref<BattleUIManager> hud;
  Ref<BattleProgressUI> bar;
  Ref<RoguelikeSystem> real;

  /// In the fourth chapter, with levels of 10, 20 and 30.
  TestHud() {
    UseTextTable();
    profile->rpgLevel = profile->currentRpgLevel = 3;
    auto& looks = GetAsset<HeroDataManager>("heroes");
    for (HeroDataEntry& entry : looks.entries) {
      entry.skillIconRef = entry.cooldownIconRef = {"heroes/arthur"};
      entry.ultimateVFXRef = {"heroes/banners/arthur_ultimate"};
    }
    Link(*HeroCollectionDB::instance, "heroDataManager", &looks);
    GetAsset<RoguelikeConfig>("roguelike").experiences = {10, 20, 30};
    // Takes away the joystick of the base fixture at once, so that the search further down can
    // find the HUD's own.
    DestroyNow(joystick->node->Parent());

    Copy(GetAsset<Node>("battle/battle_services"));
    (RoguelikeRandomRule::Instance()->cardDb = NewAsset<CardDB>())->arthurCards = Deck();
    hud = Copy(GetAsset<Node>("battle/battle_ui"))->Get<BattleUIManager>();
    bar = hud->GetBattleProgressUI();
    real = RoguelikeSystem::instance;
    joystick = Find<Joystick>(true);
    Enter({1, 2, 3});
    hud->ToggleJoystick(true);
    hud->StartGame();
    Pass(0.5f);
  }

  static Cards Deck() {
    Cards deck;
    // Each card has its own slug, used as its id and root skill too, so the six count as different
    // skills of hero 1.
    for (const char* slug : {"a", "b", "c", "d", "e", "f"}) {
      Ref<CountedCard> card = NewAsset<CountedCard>();
      card->heroId = 1;
      card->slug = card->slugId = card->rootSkillId = slug;
      deck.push_back(card);
    }
    return deck;
  }

  static bool Shows(std::string_view name) { return FindNode(name) != nullptr; }
  /// All that can be read on it.
  static std::string Reads(std::string_view name) {
    std::string texts;
    // Puts a blank between labels and strips the markup at the end. The node has to be there, as
    // the result of FindNode is used unchecked.
    for (Label* label : FindNode(name)->GetAllInChildren<Label>()) texts += (texts.empty() ? "" : " ") + label->Text();
    return PlainText(texts);
  }
  /// With a second finger: the first one steers.
  void Tap(const Node& element) {
    Fingers::Press(1, Vec2(AreaOf(element).WorldPoint(Vec2(0.5f))));
    // Press and lift fall into separate frames, so that the element can notice both.
    Frame();
    Fingers::Lift(1);
    Frame();
  }
  void Tap(std::string_view name) {
    REQUIRE(Within(1, [&] { return Shows(name); }));
    // Lets an opening animation settle. Cases that measure time have to count these 0.4 s in.
    Pass(0.4f);
    Tap(*FindNode(name));
  }
  // Ends as soon as an offer shows, so expecting none costs the full time.
  bool OfferComes(float seconds = 2) { return Within(seconds, BattleUIManager::IsShowingLevelUpPanel); }
  void Pick() {
    // Waits until the popup accepts a choice, taps the first card it finds and then requires the
    // panel to be gone. Two calls in a row therefore prove two separate offers, with a moment
    // between them in which none is open.
    REQUIRE(Within(4, [] { return Find<ChooseSkillPopup>() && Find<ChooseSkillPopup>()->IsWaitingForPick(); }));
    Pass(0.5f);
    Tap(*Find<BattleCardUI>()->node);
    REQUIRE(Within(2, [] { return !BattleUIManager::IsShowingLevelUpPanel(); }));
  }
};

}  // namespace Varnholt
