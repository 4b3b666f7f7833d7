/*
 * Runs the same checks over the whole list of monster prefabs, so that a new kind is covered once
 * its key is added. They compare what a fight does with what the clips promise: when harm comes
 * relative to a clip's marks and length, whether the three deaths differ, and whether effects
 * vanish afterwards. The last case plays the cues' sounds by name to see that they are loaded.
 */
#include "engine/particles/particles.h"
#include "engine/scenes/lookup.h"
#include "game/core/sound/audio_player.h"
#include "game/monsters/animation/instanced_animation_controller.h"
#include "game/monsters/animation/monster_cues.h"
#include "game/monsters/skills/normal_attack_skills.h"
#include "tests/core/sound/test_sounds.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

constexpr const char* bestiary[] = {
    "monsters/dancing_bone",
    soldier,
    "monsters/bone_brute",
    "monsters/bone_archer",
    shaman,
    "monsters/assassin",
    "monsters/harpy",
    "monsters/lich",
    "monsters/crab",
    "monsters/crab_captain",
    "monsters/rhino",
    "monsters/sand_blader",
    "monsters/sandworm",
    "monsters/stranger",
    "monsters/chopping_bone",
    "monsters/cross_bone",
    "monsters/footman",
    "monsters/crossbowman",
    "monsters/vampire_bat",
};
constexpr const char* bomber = "monsters/kaboone";  // does its harm long after its first clip

}  // namespace

TEST_CASE("every monster warns before it does harm, and has played its clip out when it goes on") {
  for (std::string key : bestiary)
    for (float distance : {0.8f, 1.9f}) {  // shooters are cornered at the first
      CAPTURE(key);
      CAPTURE(distance);
      MonsterArena arena;
      TestUnit& hero = arena.Hero();
      BaseMonster& monster = arena.Spawn(key.c_str(), {0, 0, distance});
      if (!dynamic_cast<MonsterNormalAttackSkill*>(monster.monsterNormalAttackSkill.Get())) continue;  // has a mark
      // Given its target directly, so that the check doesn't depend on how soon this kind would
      // notice the hero.
      monster.ForceAddTarget(&hero);
      REQUIRE(arena.Within(4, [&] { return monster.IsAttacking(); }));
      const Clip& clip = *FigureOf(monster).FindClip(FigureOf(monster).CurrentClip());
      REQUIRE_FALSE(clip.marks.empty());
      // Measured from the start of the attack, which is also the start of the clip.
      double harm = TimeUntil(arena, [&] { return hero.Hp() < 1000; });
      // Harm must come more than 0.2 s after the first mark, so a mark at 0.3 s means harm after
      // 0.5 s, and it must leave at least 0.15 s of the clip to play.
      CHECK(harm > clip.marks.front().time + 0.2);
      CHECK(harm + 0.15 < clip.length);
      // The second wait begins when the harm is done, so the sum is the length of the whole
      // attack, which may fall short of the clip by 0.03 s.
      CHECK(harm + TimeUntil(arena, [&] { return !monster.IsAttacking(); }) > clip.length - 0.03);
    }
}

TEST_CASE("every monster has three deaths of its own, and nothing that its clips show stays behind") {
  std::vector<std::string> kinds(std::begin(bestiary), std::end(bestiary));
  kinds.emplace_back(bomber);
  for (const std::string& key : kinds) {
    CAPTURE(key);
    MonsterArena arena;
    BaseMonster& monster = arena.Spawn(key.c_str(), {0, 0, 9});
    // Keeps the monster from choosing clips itself while the test plays them.
    monster.isManualControl = true;
    arena.Pass(0.5f);
    auto& driver = *monster.Get<InstancedAnimationController>();
    Set<std::string> deaths;
    for (DeathType type : {DeathType::Normal, DeathType::Critical, DeathType::KnockBack}) {
      CHECK(driver.PlayDeathAnimation(type) > 0);
      deaths.Add(FigureOf(monster).CurrentClip());
    }
    CHECK(deaths.Size() == 3);

    // Counted after the deaths were started and before the marked clips run, as the number to come
    // back to.
    const size_t shownBefore = FindAll<Particles>(false).size();
    // PlayAnimation returns a duration, so each marked clip is played out before the next begins
    // and its effects get their turn.
    for (const auto& [name, clip] : FigureOf(monster).Model()->clips->clips)
      if (!clip.marks.empty()) arena.Pass(driver.PlayAnimation(name));
    driver.PlayIdleAnimation();
    // Time for the last effects to fade before they are counted again.
    arena.Pass(1.5f);
    CHECK(FindAll<Particles>(false).size() == shownBefore);
  }
}

TEST_CASE("the voices of monsters are among the sounds of a battle") {
  TestSounds game;
  game.sounds->LoadBattleSfx();
  // Held to the end of the case, so that the harpy and the sounds she brings stay loaded.
  const Ref<Node> harpy = Copy(GetAsset<Node>("monsters/harpy"));  // who brings her own
  game.Frame(3);
  for (const char* voice : {"monsters/cues", "monsters/harpies/cues"})
    for (const auto& [name, cue] : GetAsset<MonsterCueSet>(voice).cues) {
      // A cue may come without a sound, and then there is nothing to play.
      if (cue.sound.empty()) continue;
      CAPTURE(cue.sound);
      CHECK(AudioPlayer::IsPlaying(game.sounds->PlaySingleSound(cue.sound)));
      game.Pass(0.1f);
    }
}
