/*
 * Exercises the blade dancer in a small battle: her attacks, skills, evasion, ultimate and decoy,
 * and the data rows behind them. A case builds a DanceFloor, unlocks cards on its hero, calls an
 * attack or skill directly, lets time run with Pass or Frame, and then reads damage, health,
 * visible nodes or the number of live objects. What is unlocked stays for the rest of the case, so
 * the order of the lines matters, and objects from one cast must be gone before the next is
 * counted. Where a case has SUBCASEs, doctest runs it again from the top for each, with a new
 * arena.
 */
#include "engine/assets/text_asset.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/character/health_ui.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/combat/projectiles/chakram_controller.h"
#include "game/data/heroes/skill_data.h"
#include "game/heroes/kits/blade_dancer/blade_dance_decoy_clone.h"
#include "game/heroes/kits/blade_dancer/blade_dance_moon_step_mythic.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_illusion.h"
#include "game/heroes/kits/blade_dancer/moon_dance_skill.h"
#include "game/heroes/kits/blade_dancer/moon_step_skill.h"
#include "game/heroes/kits/blade_dancer/war_dance_attack_box.h"
#include "game/heroes/kits/blade_dancer/war_dance_skill.h"
#include "game/startup/data_loader.h"
#include "tests/heroes/kits/kit_arena.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

// The decoy cases ask for level 15 or 30; the other cases that use this floor run at level 1.
class DanceFloor : public KitArena<BladeDancerController> {
public:
  explicit DanceFloor(int level = 1) : KitArena("heroes/blade_dancer/blade_dancer_in_battle", 11, level) {
    BuildGround();
  }
  BaseHeroSkill& Ultimate() const { return *hero->ultimateSkill; }
};

// Counts whatever is in the scene, no matter which cast made it, so a leftover from an earlier
// cast would spoil a later number.
template <class T>
size_t Count() {
  return FindAll<T>().size();
}

}  // namespace

TEST_CASE("the dancer cuts one; with her signature all before her, and a moment later again") {
  DanceFloor floor;
  // Two stand ahead of her, the second a little to the side, and the third stands behind her back.
  // Losses answers in this same order.
  const std::vector<Vec2> places = {{0, 1.5f}, {1.2f, 1.8f}, {0, -1.5f}};
  auto cut = [&] { floor.hero->NormalAttack(); };
  CHECK(floor.Losses(places, cut) == Floats{100, 0, 0});
  floor.hero->UnlockSignatureAttack(0.5f);
  CHECK(floor.Losses(places, cut) == Floats{100, 0, 0});
  // The signature alone leaves the blow as it was. This card adds half, 100 * 1.5 = 150, and
  // brings in the second monster ahead, but not the one behind.
  floor.hero->UnlockAoeAttack(0.5f);
  CHECK(floor.Losses(places, cut) == Floats{150, 150, 0});
  // A second cut after the first doubles the sum: 2 * 150 = 300.
  floor.hero->UnlockMythicAttack(2);
  CHECK(floor.Losses(places, cut) == Floats{300, 300, 0});
  // The cut lands some time after NormalAttack returns, so ending the attack and walking off at
  // once must leave the monsters whole.
  auto walkOff = [&] { cut(), floor.hero->SetIsAttacking(false), floor.hero->PlayMoveAnimation(); };
  CHECK(floor.Losses(places, walkOff) == Floats{0, 0, 0});
}

TEST_CASE("boomerang blades cut on their way out and back, while her hands are bare") {
  DanceFloor floor;
  // The target is dropped first, so that a cast does not aim at a monster chosen during an earlier
  // one.
  auto cast = [&] { floor.hero->characterAttackLogic->ClearTargetAttack(), floor.hero->skill1->UseSkill(); };
  // The third place is too far ahead and the fourth too far to the side. The 2.4 s must cover the
  // way back as well, since both ways count towards the 240.
  CHECK(floor.Losses({{0, 3}, {0, 6}, {0, 11}, {3, 5}}, cast, 2.4f) == Floats{240, 240, 0, 0});
  CHECK(Count<BoomerangController>() == 0);

  cast();
  // After 0.38 s she still holds the blade; after 0.58 s it has left her hand and she is free to
  // act; after 1.98 s it is back.
  floor.Pass(0.38f);
  CHECK(floor.hero->IsAttacking());
  CHECK(floor.Shows("Model/Body/RightBlade"));
  floor.Pass(0.2f);
  CHECK_FALSE(floor.hero->IsAttacking());
  CHECK_FALSE(floor.Shows("Model/Body/RightBlade"));
  floor.Pass(1.4f);
  CHECK(floor.Shows("Model/Body/RightBlade"));

  floor.hero->UnlockBoomerangBladeSignature(2);
  floor.hero->UnlockBoomerangBladeMythic(0, 0);
  // The two at the sides stand about 6 m off, some 30 degrees to the left and right, where the
  // single blade would miss them. The one behind still loses nothing.
  CHECK(floor.Losses({{0, 6}, {3, 5.2f}, {-3, 5.2f}, {0, -3}}, cast, 2.4f) == Floats{240, 240, 240, 0});
}

TEST_CASE("moon step: evasion for its time, whatever is learned meanwhile, and once at a time") {
  DanceFloor floor;
  BladeDancerController& dancer = *floor.hero;
  // Evasions combine by multiplying the chances to be hit. With 0.1 of her own and 0.3 from the
  // step the result is 1 - 0.9 * 0.7 = 0.37; with 0.5 from the step it is 1 - 0.9 * 0.5 = 0.55.
  dancer.characterStasController->generalConfig.evasion = 0.1f;
  dancer.UnlockMoonStep(3, 0.3f);
  CHECK(dancer.skillManager->GetSkillToUseThisTurn() == dancer.skill2.Get());
  CHECK(dancer.GetEvasionRate() == Approx(0.1));
  dancer.skill2->UseSkill();
  floor.Pass(0.6f);
  CHECK(dancer.GetEvasionRate() == Approx(0.37));
  CHECK(floor.Shows("Model/Moonlight"));

  // Learning the skill anew while the step runs changes the evasion at once, with no second cast,
  // and the running step still keeps the skill from being picked.
  dancer.ResetAllSkill();
  dancer.UnlockMoonStep(3, 0.5f);
  CHECK(dancer.GetEvasionRate() == Approx(0.55));
  CHECK(dancer.skillManager->GetSkillToUseThisTurn() != dancer.skill2.Get());

  // The second cast comes 2.1 s after the first. If the first one's end still took the evasion
  // away, the check 3.2 s later would find 0.1 instead of 0.55.
  floor.Pass(1.5f);
  dancer.skill2->UseSkill();  // a second one has its whole time
  floor.Pass(3.2f);
  CHECK(dancer.GetEvasionRate() == Approx(0.55));
  floor.Pass(0.4f);
  CHECK(dancer.GetEvasionRate() == Approx(0.1));
  CHECK_FALSE(floor.Shows("Model/Moonlight"));
}

TEST_CASE("with moon step's signature each evaded blow throws a blade") {
  DanceFloor floor;
  BladeDancerController& dancer = *floor.hero;
  // An evasion of 1 leaves no chance to be hit, so the outcome does not hang on luck.
  dancer.UnlockMoonStep(5, 1);
  // The attacker is the monster that Losses has just placed, so this may run only inside a Losses
  // call.
  auto evade = [&] { dancer.CheckTakeDamage(10, false, false, FindAll<TestUnit>().front()); };
  auto step = [&] { dancer.skill2->UseSkill(), floor.Pass(0.6f), evade(); };
  CHECK(floor.Losses({{0, 4}}, step) == Floats{0});
  dancer.UnlockMoonStepSignature(0, 5, 0);
  // No new cast here: the step begun in the call before must still be running when the blow comes.
  CHECK(floor.Losses({{0, 4}}, evade, 2) == Floats{240});
}

TEST_CASE("the mythic moonlight lends evasion to each friend once, and takes it back however it ends") {
  DanceFloor floor;
  TestUnit& monster = floor.Monster({0, 0, 2});
  auto& friendly = *Copy(GetAsset<Node>("heroes/arthur/arthur_in_battle"), Vec3(1, 0, 0), Quat(1, 0, 0, 0))
                        ->Get<BaseHeroController>();
  floor.hero->UnlockMoonStepMythic(0, 0);
  floor.hero->GetMoonStepSkill().SetData(2, 0.3f);
  floor.hero->skill2->UseSkill();
  floor.Pass(0.6f);
  // Clearly the mythic's own share, as the step itself was given 0.3.
  CHECK(friendly.BuffEvasion() == 0.5f);
  // He walks out of the moonlight and back in. Were the evasion lent a second time without being
  // taken back, he would have 1 instead of 0.5.
  friendly.node->SetPosition({15, 0, 0});
  floor.Pass(0.2f);
  friendly.node->SetPosition({1, 0, 0});
  floor.Pass(0.2f);
  CHECK(friendly.BuffEvasion() == 0.5f);
  // Her own evasion from the step does not show up in BuffEvasion, and monsters get nothing.
  CHECK(floor.hero->BuffEvasion() == 0);
  CHECK(monster.BuffEvasion() == 0);
  SUBCASE("by its time") { floor.Pass(2); }
  // Destroying the node stands for a map that is torn down; the short pass lets the removal take
  // effect before the friend is looked at.
  SUBCASE("with the map") { Destroy(FindAll<BladeDanceMoonStepMythic>().front()->node), floor.Pass(0.1f); }
  CHECK(friendly.BuffEvasion() == 0);
  CHECK(Count<BladeDanceMoonStepMythic>() == 0);
}

TEST_CASE("the chakram cuts in flight, grinds where it halts, and is followed or splits") {
  DanceFloor floor;
  auto cast = [&] { floor.hero->characterAttackLogic->ClearTargetAttack(), floor.hero->skill3->UseSkill(); };
  // The near monster is only passed by, while the far one stands where the chakram halts and so
  // loses more, by an amount that is bounded only from below.
  const Floats plain = floor.Losses({{0, 2.2f}, {0, 5.4f}}, cast, 5);
  CHECK(plain[0] == 160);
  CHECK(plain[1] > 200);
  CHECK(Count<ChakramController>() == 0);

  floor.hero->UnlockChakramSignature(0.3f);
  cast();
  // One is in the air at 1.2 s, and its follower has joined it by 1.6 s.
  floor.Pass(1.2f);
  CHECK(Count<ChakramController>() == 1);
  floor.Pass(0.4f);
  CHECK(Count<ChakramController>() == 2);
  // Long enough for both to vanish, or they would be counted among those of the mythic cast.
  floor.Pass(6);
  floor.hero->UnlockChakramMythic(0, 0);
  cast();
  floor.Pass(0.7f);
  CHECK(Count<ChakramController>() == 3);
  floor.Pass(0.5f);
  CHECK(Count<ChakramController>() == 12);
  floor.Pass(6);
  CHECK(Count<ChakramController>() == 0);
}

TEST_CASE("all who stand on the dance floor share each cut, and nothing reaches her meanwhile") {
  DanceFloor floor;
  const std::vector<Vec2> crowd = {{0, 2}, {2, 2}, {-2, 2}, {0, 9}};
  // With so long a pause between cuts, a dance deals a single one while Losses measures. It costs
  // a lone monster 120 and three who share it 120 / 3 = 40 each; the fourth stands off the floor.
  floor.Ultimate().skillData->damageInterval = 10;
  CHECK(floor.Losses({{0, 2}}, [&] { floor.hero->UseUltimate(); }) == Floats{120});
  // The first dance has to end before the next begins. UseUltimate is called directly, so the
  // cooldown of 32 s does not hold it back.
  floor.Pass(4);
  CHECK(floor.Losses(crowd, [&] { floor.hero->UseUltimate(); }) == Floats{40, 40, 40, 0});
  CHECK_FALSE(floor.Shows("Model"));
  floor.Hit(500);
  CHECK(floor.hero->GetCurrentHp() == 1000);
  CHECK(floor.hero->IsAttacking());

  SUBCASE("until its time is over") { floor.Pass(3.2f); }
  SUBCASE("until the battle is won") { floor.hero->Victory(); }
  SUBCASE("until the stage changes") { floor.hero->UnloadStuffWhenChangeStage(); }
  floor.Frame();
  CHECK(floor.Shows("Model"));
  CHECK_FALSE(floor.hero->IsAttacking());
  CHECK(Count<WarDanceAttackBox>() == 0);
  // The tolerance is about a third of a second, while the dance lasts over three, so the cooldown
  // must not run down during the dance, whichever way it ends.
  CHECK(floor.Ultimate().timeCooldownCounter == Approx(32).epsilon(0.01));
  floor.Hit(500);
  CHECK(floor.hero->GetCurrentHp() == 500);
}

TEST_CASE("back in sight, she has a bar that shows what she was healed by meanwhile") {
  DanceFloor floor;
  // Inactive children are searched too, as the bar may be hidden along with her.
  const Renderer& bar = *floor.hero->node->GetInChildren<HealthUI>(true)->healthSlider;
  floor.Hit(800);
  // 1000 - 800 leaves 200, and 0.4 of 1000 brings her to 600, hence 0.6 on the bar. The healing
  // falls in the time she is out of sight.
  const auto heal = [&] { floor.Pass(1), floor.hero->RecoverHP(0.4f); };
  SUBCASE("after her dance") {
    floor.hero->UseUltimate();
    heal();
    floor.Pass(6);
  }
  SUBCASE("out of a worm") {
    floor.hero->OnGobble();
    heal();
    floor.hero->OnRelease(forward, 1, 0.2f);
  }
  CHECK(bar.Values().GetFloat("_Progress") == Approx(0.6));
}

TEST_CASE("images of her ring the dance floor, throw their blades, and go") {
  DanceFloor floor;
  floor.hero->UnlockWarDanceSignature(1, 4, 4);
  floor.hero->UseUltimate();
  floor.Pass(4.1f);
  const auto images = FindAll<BladeDancerIllusion>();
  REQUIRE(images.size() == 4);
  const Vec3 middle(0, 0, 2);  // ahead of her, as she had no target
  // They stand on a circle of 4.4 around the middle and look inward; four of them make steps of
  // 360 / 4 = 90 degrees.
  for (const BladeDancerIllusion* image : images) {
    const Vec3 inward = middle - image->node->Position();
    CHECK(glm::length(inward) == Approx(4.4));
    CHECK(glm::dot(Normalized(inward), image->node->Forward()) == Approx(1).epsilon(0.001));
  }
  CHECK(std::abs(DegreesBetween(images[0]->node->Forward(), images[1]->node->Forward())) == Approx(90).epsilon(0.01));

  SUBCASE("when they have caught them") {
    floor.Pass(0.6f);
    CHECK(Count<BoomerangController>() == 4);
    floor.Pass(3);
  }
  SUBCASE("at once when she falls") {
    // The dance must be over by now, since nothing could hurt her during it.
    floor.Hit(5000);
    floor.Pass(1);
  }
  CHECK(Count<BladeDancerIllusion>() == 0);
  CHECK(Count<BoomerangController>() == 0);
}

TEST_CASE("she can fall in the midst of her dance, and gets up whole") {
  DanceFloor floor;
  floor.hero->UseUltimate();
  floor.Pass(1);
  floor.hero->Dead();
  // Checked without a frame in between: her death itself has to bring the model back.
  CHECK(floor.Shows("Model"));
  floor.Pass(4);
  CHECK(Count<WarDanceAttackBox>() == 0);
  floor.hero->Revival(1);
  floor.hero->UseUltimate();
  floor.Pass(3.5f);
  REQUIRE_FALSE(floor.hero->isImmortal);  // what the revival gave is over before the dance
  floor.Hit(100);
  CHECK(floor.hero->GetCurrentHp() == 1000);
  floor.Pass(1);
  CHECK(floor.Shows("Model"));
  floor.Hit(100);
  CHECK(floor.hero->GetCurrentHp() == 900);
}

TEST_CASE("a decoy comes when she has lost enough, one at a time, with the health of its level") {
  DanceFloor floor(30);
  floor.hero->LoadCharacterStats(30, GameLimitBreak::LB0, &floor.stats, true);  // counts no hit twice
  // 150 + 149 = 299 is one short, and the next point makes the 300 that calls the decoy.
  floor.Hit(150);
  floor.Hit(149);
  CHECK(Count<BladeDanceDecoyClone>() == 0);
  floor.Hit(1);
  // REQUIRE, because the next line takes the first element of the list.
  REQUIRE(Count<BladeDanceDecoyClone>() == 1);
  BladeDanceDecoyClone& decoy = *FindAll<BladeDanceDecoyClone>().front();
  CHECK(decoy.characterHeath->hp == 700);
  floor.Hit(300);
  CHECK(Count<BladeDanceDecoyClone>() == 1);

  SUBCASE("the next one only after that") {
    decoy.CheckTakeDamage(5000, false, false, nullptr);
    floor.Frame(2);
    CHECK(decoy.node->GetInChildren<Animator>()->StateName() == "Die");
    floor.Pass(2);
    CHECK(Count<BladeDanceDecoyClone>() == 0);
    // The 300 she lost while the decoy lived do not count towards the next one; otherwise these
    // 290 would be more than enough.
    floor.Hit(290);
    CHECK(Count<BladeDanceDecoyClone>() == 0);
  }
  SUBCASE("it falls with her, and her last wound makes none") {
    floor.Hit(5000);
    CHECK(decoy.IsDead());
    floor.Pass(2);
    CHECK(Count<BladeDanceDecoyClone>() == 0);
  }
}

TEST_CASE("a decoy draws the monsters near it, until it falls") {
  DanceFloor floor(15);
  BaseMonster& monster = PlaceMonster(floor, soldier, {0, 0, 4});
  BaseMonster& far = PlaceMonster(floor, soldier, {0, 0, 14});
  // Fixes the random place of the decoy, so that the near monster is in its reach and the far one
  // is not.
  ScriptRandom(RandomKind::Engine, {0.5});  // behind her
  floor.Hit(300);
  BladeDanceDecoyClone& decoy = *FindAll<BladeDanceDecoyClone>().front();
  // The decoy starts to draw monsters between 1.4 and 1.6 s after it appears.
  floor.Pass(1.4f);
  CHECK(monster.TargetAttack() != &decoy);
  floor.Pass(0.2f);
  CHECK(monster.TargetAttack() == &decoy);
  CHECK(far.TargetAttack() != &decoy);
  decoy.CallEndGame();
  CHECK(monster.TargetAttack() != &decoy);
}

TEST_CASE("the moon dance is a blow as hard as a skill") {
  DanceFloor floor;
  BladeDancerController& dancer = *floor.hero;
  // She is given a hand-made attack box. It stays inactive until the blow, or it could hurt the
  // monster before the skill sets its damage.
  Node& box = *NewNode("Box", dancer.node);
  box.SetActive(false);
  box.SetLayer("HeroAttack");
  auto* volume = box.Add<BoxCollider>();
  volume->SetTrigger(true);
  volume->SetSize({2, 2, 4});
  Link<BladeDancerController>(dancer, "attackBox", box.Add<AttackBox>());
  dancer.LoadCharacterStats(1, GameLimitBreak::LB0, &floor.stats, true);
  auto& dance = *dancer.node->Add<MoonDanceSkill>();
  SkillData row{.rateActiveSkill = 1, .rateDamage = 3};
  dance.SetData(row, dancer);
  dance.Unlock();
  TestUnit& monster = floor.Monster();
  floor.Frame(2);
  dancer.ChooseTargetAttack();
  // The inner parentheses are needed: doctest takes single comparisons apart and does not accept a
  // bare && in its macros.
  REQUIRE((dance.CanUseSkill() && dance.CanTargetUnit()));
  dance.UseSkill();
  box.SetActive(true);  // as its clip would
  floor.Pass(0.1f);
  // Three times her 100 damage is 300, which leaves 700.
  CHECK(monster.Hp() == 700);
  // Ending the attack has to hide the box and put its rate back to 1, or the next blow would keep
  // the threefold damage.
  dancer.EndAttackNew();
  CHECK_FALSE(box.ActiveSelf());
  CHECK(box.Get<AttackBox>()->rateDmg == 1);
}

TEST_CASE("what the dancer gets without a card") {
  DanceFloor floor;
  BladeDancerController& dancer = *floor.hero;
  dancer.UnlockUltimate();
  CHECK(dancer.ultimateSkill->timeCooldownCounter == 32);
  dancer.UnlockEpicSkill();
  CHECK_FALSE(dancer.skill3->IsLocked());
  // The first draw, 0.2, opens skill1 and leaves skill2 locked; the second call then opens skill2.
  ScriptRandom(RandomKind::Engine, {0.2, 0.8});
  dancer.UnlockSignatureDefaultSkill();
  CHECK_FALSE(dancer.skill1->IsLocked());
  CHECK(dancer.skill2->IsLocked());
  dancer.UnlockSignatureDefaultSkill();
  CHECK_FALSE(dancer.skill2->IsLocked());
}

TEST_CASE("the dancer's rows of the tables are those of her template") {
  TestSquad battle;
  DataLoader::HandleConfig("characters", GetAsset<TextAsset>("characters").text);
  auto& dancer = *Copy(GetAsset<Node>("heroes/blade_dancer/blade_dancer_in_battle"))->Get<BladeDancerController>();
  const HeroSkillConfig& written = GetAsset<HeroSkillConfig>("blade_dancer/skills");
  // The assignment in the last argument both passes true and sets the flag on her before Init
  // runs.
  dancer.Init(11, 1, GameLimitBreak::LB0, dancer.characterAttackLogic->attackChecker.Get(), dancer.isNPC = true);
  auto numbers = [](const SkillData& row) {
    return Floats{row.timeCountdown,  row.rateActiveSkill, row.rateDamage,
                  row.rangeAttack,    row.timeActiveSkill, row.projectileRange,
                  row.damageInterval, row.damageRadius,    row.damageProjectileSpeed};
  };
  // Matched with GetListSkill by position, so this must keep its order: skill3 first and the
  // ultimate last. The list may not be longer than these four.
  const SkillData* rows[] = {&written.skill3, &written.skill1, &written.skill2, &written.ultimate};
  for (size_t i = 0; const Ref<BaseHeroSkill>& skill : dancer.GetListSkill()) {
    const SkillData& row = *rows[i++];
    CHECK(skill->skillData->skillName == row.skillName);
    CHECK(numbers(*skill->skillData) == numbers(row));
  }
}
