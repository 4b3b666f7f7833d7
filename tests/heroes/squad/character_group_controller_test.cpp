/*
 * Watches how a squad moves: where its middle goes, which slots the heroes take around it, and how
 * each of them follows, fights and returns. Steer and Release play the player's thumb, and
 * positions are compared after a measured time, mostly at the plain speed of 5 m a second. While
 * steered, the heroes keep beside the middle and leave enemies alone; once released, they fight,
 * then take their places. The middle is also drawn by the heroes, since it goes to a lone survivor
 * and waits for the stunned.
 */
#include "engine/graphics/renderer.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE_FIXTURE(TestSquad, "formations") {
  auto& config = GetAsset<CharacterGroupConfig>("heroes/squad");
  // Five equal rows, one for each size of squad up to five. The slots lie 2 m from the middle
  // (1.732 is 2 * cos 30°), except for a pair, who stand 1 m to each side. For five each index
  // gets the front place, and a sixth hero has no row, so asking for one throws.
  config.formationsData.assign(5, {90, 2});
  const std::vector<std::vector<Vec3>> formations = {{{2, 0, 0}},
                                                     {{-1, 0, 0}, {1, 0, 0}},
                                                     {{0, 0, 2}, {1, 0, -1.732f}, {-1, 0, -1.732f}},
                                                     {{0, 0, 2}, {2, 0, 0}, {-2, 0, 0}, {0, 0, -2}},
                                                     std::vector<Vec3>(5, {0, 0, 2})};
  for (const auto& slots : formations)
    for (int index = 0, total = int(slots.size()); index < total; ++index)
      CHECK(IsNear(config.CalculateFormationPosition(total, index), slots[index], 0.001f));
  CHECK_THROWS(config.CalculateFormationPosition(6, 0));
}

TEST_CASE_FIXTURE(TestSquad, "steered heroes walk side by side at once; released, they take their slots") {
  Enter({1, 2, 3});
  // A light touch gives full speed: 0.1 m in the first frame, and 5 m after the 0.98 seconds that
  // follow.
  Steer({0.3f, 0});
  Frame();
  CHECK(squad->node->Position().x == Approx(0.1f));
  Pass(0.98f);
  CHECK(IsNear(squad->node->Position(), {5, 0, 0}));
  for (int index : {0, 1, 2}) {
    CHECK(IsNear(Member(index).Position(), Vec3(5, 0, 0) + Member(index).FormationPosition()));
    CHECK(IsNear(Member(index).node->Forward(), right));
  }
  Release();
  Pass(2);
  CHECK(IsNear(squad->node->Position(), {5, 0, 0}));
  CHECK(IsNear(FindNode("CameraPoint")->Position(), {5, 0, 0}));
  // The slots now turn with the squad, which faces right. At a radius of 1.5 the first stands 1.5
  // m ahead, and the others 1.5 * cos 30° = 1.3 m behind and 0.75 m to each side.
  CHECK(IsNear(Member(0).Position(), {6.5f, 0, 0}));
  CHECK(IsNear(Member(1).Position(), {3.7f, 0, -0.75f}));
  CHECK(IsNear(Member(2).Position(), {3.7f, 0, 0.75f}));
  CHECK(IsNear(Member(2).node->Forward(), right));
}

TEST_CASE_FIXTURE(TestSquad, "the farther behind a hero is, the faster it runs after the squad") {
  Enter({1, 2});
  TestHero& hero = Member(0);
  for (auto [distance, speed] : {std::pair(1.3f, 0.0f), {1.45f, 5.0f}, {2.5f, 7.464f}, {4.0f, 8.0f}}) {
    hero.node->SetPosition({0, 0, -distance});
    // Cleared each round, because an earlier round may have left the hero counted as in its place,
    // and then it wouldn't run. The speed is measured from the way made in a single call: none
    // while near, 5 once it has to move, and no more than 8.
    hero.heroMovementInGroupController->isInFormation = false;
    hero.FollowFormation(8, 5, false);
    CHECK((hero.Position().z + distance) / Time::Frame() == Approx(speed).epsilon(0.001));
  }
  // In 2 seconds the squad makes 10 m and a hero at full speed 16, so this gap of 6 m is just
  // about closed.
  hero.node->SetPosition({0, 0, -6});
  Steer({0, 1});
  Pass(2);
  CHECK(IsNear(hero.Position(), squad->node->Position(), 2.3f));
}

TEST_CASE_FIXTURE(TestSquad, "steered heroes pass enemies by; released, they fight and come back") {
  Enter({1, 2, 3});
  const auto marker = [] { return FindNode("Marker")->Get<Renderer>()->GetMaterial().GetColor("_Color"); };
  CHECK(marker() == squad->Config().safeColor);
  Steer({0, 1});
  Frame();
  // Placed 5 m beside the point where the squad arrives, so that the marker warns while nobody
  // strikes.
  TestUnit& monster = Monster({5, 0, 5});
  Pass(0.98f);
  CHECK(monster.Hp() == 1000);
  CHECK(marker() == squad->Config().dangerColor);
  Release();
  // Time enough both to kill the monster and to walk back into the slots.
  Pass(7);
  CHECK(monster.IsDead());
  CHECK(marker() == squad->Config().safeColor);
  for (int index : {0, 1, 2}) {
    CHECK(Member(index).blows > 0);
    CHECK(IsNear(Member(index).Position(), Vec3(0, 0, 5) + Member(index).FormationPosition(), 0.2f));
  }
}

TEST_CASE_FIXTURE(TestSquad, "a hero who is pulled doesn't walk back") {
  Enter({1, 2});
  Member(0).SetIsPulling(true);
  for (int index : {0, 1}) Member(index).node->SetPosition({0, 0, 5});
  Pass(1);
  CHECK(IsNear(Member(0).Position(), {0, 0, 5}));
  CHECK(IsNear(Member(1).Position(), {1, 0, 0}));
}

TEST_CASE_FIXTURE(TestSquad, "a hero who is pulled is not elbowed off the way") {
  Enter({1, 2});
  Member(0).SetIsPulling(true);
  // Both are marked as attacking, which keeps them from walking to their slots. Any movement left
  // would come from their standing only 0.1 m apart.
  for (int index : {0, 1})
    Member(index).node->SetPosition({0.1f * float(index), 0, 5}), Member(index).SetIsAttacking(true);
  Pass(0.5f);
  CHECK(IsNear(Member(0).Position(), {0, 0, 5}, 0.01f));
}

TEST_CASE_FIXTURE(TestSquad, "the squad is where its last hero is, who makes way when another returns") {
  Enter({1, 2});
  Member(1).Dead();
  Frame();
  // With one hero left the middle moves onto him, to x = -1, and not he to the middle.
  CHECK(IsNear(squad->node->Position(), {-1, 0, 0}, 0.2f));
  Steer({0, -1});
  Pass(1);
  CHECK(IsNear(squad->node->Position(), {-1, 0, -5}, 0.2f));
  CHECK(IsNear(squad->LeaderVirtual()->Position(), Member(0).Position()));
  CHECK(squad->Leader() == &Member(0));

  Release();
  Frame(2);
  Member(1).Revival(1);
  Pass(1);
  // The squad has turned by walking back, so the slot is compared in its own space, not in that of
  // the world.
  CHECK(IsNear(Member(0).Position(), squad->node->ToWorld(-right)));
}

TEST_CASE_FIXTURE(TestSquad, "the squad's middle waits for stunned heroes, also when one has fallen") {
  Enter({1, 2, 3});
  SUBCASE("all live") { Member(2).Stun(2); }
  // The dead can't be stunned, and mustn't count as somebody who is still able to walk.
  SUBCASE("one has fallen") { Member(2).Dead(); }
  for (int index : {0, 1}) Member(index).Stun(2);
  Steer({0, 1});
  // The stun lasts 2 seconds: half a second before its end nothing has moved, and a second after
  // it the squad is well on its way.
  Pass(1.5f);
  CHECK(IsNear(squad->node->Position(), {0, 0, 0}));
  Pass(1.5f);
  CHECK(squad->node->Position().z > 3);
}

TEST_CASE_FIXTURE(TestSquad, "nobody is put where there is no ground") {
  Enter({1, 2, 3});
  // There is no ground at 21 m. Walking back from there for 2 seconds would bring the middle to 11
  // m at best, so a value below 11 shows that it never stood there.
  squad->SetStartPos({0, 0, 21});
  Pass(0.6f);
  Member(0).Dead();
  Member(0).Revival(1);
  Steer({0, -1});
  Pass(2);
  CHECK(squad->node->Position().z < 11);
  for (int index : {0, 1, 2}) CHECK(Member(index).Position().z < 12);
}

TEST_CASE_FIXTURE(TestSquad, "a hero whom a narrow water parts from the squad comes round it") {
  Node& stream = *NewNode("Stream");
  // Only 0.3 m wide but 16 m long, so the hero on the other bank is near in a straight line and
  // has to walk round the end at z = -8. It must exist before the squad enters.
  AddWith<BoxCollider>(stream, "{}").SetSize({0.3f, 1, 16});
  stream.Add<NavObstacle>();
  Enter({1, 2, 3});
  squad->SetStartPos({0.6f, 0, -6});
  Pass(0.7f);
  TestHero& hero = Member(2);
  hero.node->SetPosition({-0.8f, 0, -6});
  SUBCASE("while the others walk on") {
    Steer({0, 1});
    Pass(2);
    CHECK(squad->node->Position().z < 5);
  }
  SUBCASE("while they stand, with its place beyond the water") { Pass(2); }
  CHECK(hero.Position().x > 0);
  CHECK(IsNear(hero.Position(), squad->node->Position(), 2.3f));
}

TEST_CASE_FIXTURE(TestSquad, "a map whose ground comes after the start place is entered at that place") {
  Enter({1, 2});
  squad->SetStartPos({100, 0, 0});
  Node& ground = *FindNode("Ground");
  ground.SetPosition({100, -0.5f, 0});
  // Built only after the start place was set, so the place has to be looked up on the ground when
  // the heroes are put down, not when it is given.
  ground.Get<NavSurface>()->Build();
  Pass(0.6f);
  CHECK(IsNear(Member(0).Position(), {99, 0, 0}));
  CHECK(IsNear(squad->LeaderVirtual()->Position(), {100, 0, 0}));
}

TEST_CASE_FIXTURE(TestSquad, "the joystick goes when the battle stops, and is back half a second after a start") {
  Enter({1});
  Steer({1, 0});
  Frame();
  battle->ChangeGameState(BattleState::LOADING);
  // The thumb is still on the stick, so the direction has to be cleared by the change of state.
  CHECK(squad->InputDirection() == Vec3(0));
  battle->ChangeToPlaying();
  squad->SetStartPos({3, 0, 3});
  Pass(0.4f);
  CHECK_FALSE(joystick->IsActive());
  Pass(0.2f);
  CHECK(joystick->IsActive());
  CHECK(IsNear(Member(0).Position(), {3, 0, 3}));

  battle->ChangeGameState(BattleState::LOADING);
  // Hidden heroes hold the joystick and the health bars back, even long after the half second is
  // over, until they are shown again.
  squad->HideAllHeroVisual();  // they are still aboard
  squad->SetStartPos({0, 0, 0});
  Pass(1);
  const Node& bar = *Member(0).characterHeath->node;
  CHECK_FALSE((joystick->IsActive() || bar.IsActive()));
  squad->GetBattleHeroFactory().ShowAllHeroVisual();
  Pass(0.1f);
  CHECK((joystick->IsActive() && bar.IsActive()));
}

TEST_CASE_FIXTURE(TestSquad, "cards make the squad up to half again as fast, for this battle only") {
  Enter({1});
  squad->BuffMoveSpdToTeam(0.3f);
  CHECK(Member(0).node->FindChild("Effects/Moving/Aura")->IsActive());
  CHECK_FALSE(squad->Config().HasReachMaxBuffSpeed());
  // The two cards make 0.6, but the sum stops at 0.5: 5 * 1.5 = 7.5 and 8 * 1.5 = 12. The asset
  // keeps its 5, as the squad works on a copy, so the next battle starts without the cards.
  squad->BuffMoveSpdToTeam(0.3f);
  CHECK(squad->Config().speed == 7.5f);
  CHECK(squad->Config().returnSpeed == 12);
  CHECK(GetAsset<CharacterGroupConfig>("heroes/squad").speed == 5);
}

TEST_CASE_FIXTURE(TestSquad, "the scan stays on when a knight joins the fight, and when the heroes' checkers go off") {
  Enter({1});
  squad->AddOrRemoveHeroToTeam(2);
  Pass(0.5f);
  CHECK(squad->node->FindChild("Scan")->IsActive());
  squad->ToggleAttackChecker(false);
  CHECK(squad->node->FindChild("Scan")->IsActive());
}

TEST_CASE_FIXTURE(TestSquad, "heroes neither pile up nor tremble, in a fight or in a corner") {
  Enter({1, 2, 3});
  for (int index : {0, 1, 2}) Member(index).node->SetPosition({0, 0, -float(index)});
  SUBCASE("one behind the other at one enemy") { Monster({0, 0, 5.5f}).characterHeath->SetHP(1e6f, 1e6f); }
  SUBCASE("steered along the edge") { Steer({1, 0.5f}); }
  SUBCASE("steered into a corner") { Steer({1, 1}); }
  // The first 7 seconds are for finding places; only after that do the steps have to be steady.
  Pass(7);
  std::array<Vec3, 3> lastSteps{};
  for (int frame = 0; frame < 50; ++frame) {
    const std::array before{Member(0).Position(), Member(1).Position(), Member(2).Position()};
    Frame();
    for (int index : {0, 1, 2}) {
      Vec3 step = Member(index).Position() - before[index];
      // A hero who trembles steps back against its last step, which makes the product negative;
      // the small margin forgives rounding. The exchange stores this step while it hands out the
      // one before, and the zeros at the start let the first frame pass.
      REQUIRE(glm::dot(step, std::exchange(lastSteps[index], step)) > -1e-4f);
      // With (index + 1) % 3 the three rounds compare each pair once.
      REQUIRE_FALSE(IsNear(Member(index).Position(), Member((index + 1) % 3).Position(), 0.5f));
    }
  }
}
