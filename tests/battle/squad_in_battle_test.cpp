/*
 * Tests what happens to a squad of three in a battle with its services and panels: revival,
 * healing items, orbs at victory, the ultimate's button and the verdict of a raid. The fixture
 * prepares the hero data and panels before the squad enters. Cases then kill, hurt or remove
 * members directly and let frames pass until the battle has reacted.
 */
#include "engine/ui/label.h"
#include "game/battle/hud/ui_ultimate_skill_count_down.h"
#include "game/battle/results/popup_revive.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/health_component.h"
#include "game/pve/battle_item.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;

namespace {

struct ServedSquad : TestSquad {
  ServedSquad() {
    auto& looks = GetAsset<HeroDataManager>("heroes");
    // Gives each hero the same icon for the cooldown, set before the panels are made and the
    // heroes enter.
    for (HeroDataEntry& entry : looks.entries) entry.cooldownIconRef = {"heroes/arthur"};
    Link(*HeroCollectionDB::instance, "heroDataManager", &looks);
    Copy(GetAsset<Node>("battle/battle_services"));
    Copy(GetAsset<Node>("battle/battle_ui"));
    Enter({1, 2, 3});
  }
  std::vector<float> Health() { return {Member(0).GetCurrentHp(), Member(1).GetCurrentHp(), Member(2).GetCurrentHp()}; }
};

}  // namespace

TEST_CASE("a squad of three that takes the offer gets up with the share for three") {
  ServedSquad game;
  for (int i = 0; i < 3; ++i) game.Member(i).Dead();
  // The popup for reviving comes with a delay after the last death, so it cannot be looked for at
  // once.
  game.Pass(2.1f);
  REQUIRE(Find<PopupRevive>());
  Find<PopupRevive>()->Revive();
  CHECK(game.Health() == std::vector<float>{400, 400, 400});
  CHECK(game.joystick->IsActive());
}

TEST_CASE("a healing item heals the weakest of the living, or all of them") {
  ServedSquad game;
  game.Member(0).Dead();
  // The dead hero has the lowest health of the three, which tests that the search for the weakest
  // passes over him.
  game.Member(0).characterHeath->hp = 0;
  game.Member(1).SetCurrentHp(500);
  game.Member(2).SetCurrentHp(300);
  for (bool isForAll : {false, true}) {
    auto& item = *NewNode("Heart")->Add<BattleItem>();
    item.itemData = {.amountBuff = 0.1f, .isBuffAllTeam = isForAll};
    item.CollectItemBattle();
    // A second collection of the same item must have no effect. Each item gives 100 once: first
    // 300 becomes 400, then 500 and 400 become 600 and 500, while the dead hero stays at 0.
    item.CollectItemBattle();
  }
  CHECK(game.Health() == std::vector<float>{0, 600, 500});
}

TEST_CASE("at victory the orbs that still lie about fly to a hero") {
  ServedSquad game;
  // The first hero is dead, so the orb has to find one of the living.
  game.Member(0).Dead();
  RoguelikeSystem::SpawnOrb(ResourceType::COIN, {15, 0, 15}, 9);
  game.battle->CallEndGame();
  game.Pass(2);
  CHECK(RoguelikeSystem::instance->goldCollected == 9);
}

TEST_CASE("the button of an ultimate follows its hero through every life") {
  ServedSquad game;
  TestHero& hero = game.Member(1);
  Node& button = *FindAll<UIUltimateSkillCountDown>().at(1)->node;
  auto shown = [&]() -> std::string {
    // Gives the button time to follow the hero before it is read. The lock is looked at first,
    // then the ready sign, and the seconds count just when neither shows.
    game.Frame(2);
    if (button.FindChild("Lock")->IsActive()) return "locked";
    return button.FindChild("Ready")->IsActive() ? "ready" : button.FindChild("Seconds")->Get<Label>()->Text();
  };
  CHECK(shown() == "locked");
  // Unlocked once before the loop: the second life must find the ultimate still unlocked after the
  // revival.
  hero.UnlockUltimate();
  for (int life = 0; life < 2; ++life) {
    hero.ForceRefreshUltimate();
    CHECK(shown() == "ready");
    hero.ultimateSkill->UseSkill();
    game.Pass(2.5f);
    CHECK(shown() == "7");
    hero.Dead();
    // A dead hero's button shows neither a sign nor a number.
    CHECK(shown() == "");
    hero.Revival(1);
  }
  game.factory->RemoveHeroFromTeam(1);
  game.Frame(2);
  CHECK(!button.IsActive());
}

TEST_CASE("a raid whose last building falls in the same frame as the last of the squad is won") {
  ServedSquad game;
  game.battle->battleMode = BattleMode::Pvp;
  game.battle->endGameByClearBuildings = true;
  auto& house = *NewNode("House")->Add<BaseBuilding>();
  house.ApplyBuildingStats({.health = 100, .canBeDamaged = true});
  // Started anew after the house was added, so that the battle counts it among the buildings left.
  game.battle->ChangeGameState(BattleState::LOADING);
  game.battle->ShowStartGame();
  game.Pass(2);
  REQUIRE(game.battle->GetBuildingLeft() == 1);
  const auto fellSquad = [&] {
    for (int i = 0; i < 3; ++i) game.Member(i).Dead();
  };
  // The subcases change just the order of the blows. Within one frame either order is a win, since
  // the verdict must not depend on who fell first; with a frame in between, the fallen squad has
  // already lost.
  bool isWon = true;
  SUBCASE("the building first") { house.CheckTakeDamage(100, true, false, nullptr), fellSquad(); }
  SUBCASE("the squad first") { fellSquad(), house.CheckTakeDamage(100, true, false, nullptr); }
  SUBCASE("a frame later") {
    fellSquad();
    game.Frame();
    house.CheckTakeDamage(100, true, false, nullptr);
    isWon = false;
  }
  game.Frame();
  CHECK(BattleController::IsDecided());
  CHECK(BattleController::IsGameOver() == !isWon);
}
