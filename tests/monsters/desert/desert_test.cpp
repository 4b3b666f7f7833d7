/*
 * Checks the sand blader's rhythm of blows and the sandworm's growth, each across several lives of
 * one monster, and then whether copying a monster's prefab is enough to make the sounds of its cue
 * set playable. The first two cases use NextLife to kill and bring back the same monster, so that
 * leftovers of the old life would show.
 */
#include "game/core/sound/audio_player.h"
#include "game/monsters/animation/monster_cues.h"
#include "tests/core/sound/test_sounds.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("every third blow of a sand blader is a heavy one, and each life begins to count anew") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& blader = arena.Spawn("monsters/sand_blader", {0, 0, 1.2f});
  // Waits for the next loss of health and returns its size, so blows are told apart by damage
  // alone.
  const auto nextBlow = [&] {
    const float before = hero.Hp();
    REQUIRE(arena.Within(4, [&] { return hero.Hp() < before; }));
    return before - hero.Hp();
  };
  // The eight blows stop two into the third round of three. If the count outlived the death, the
  // first blow of the next life would be 25 instead of 10.
  for (float damage : {10, 10, 25, 10, 10, 25, 10, 10}) CHECK(nextBlow() == damage);
  arena.NextLife(blader, {0, 0, 1.2f});
  for (float damage : {10, 10, 25}) CHECK(nextBlow() == damage);
}

TEST_CASE("a sandworm grows out of the ground before it does anything") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& worm = arena.Spawn("monsters/sandworm", {0, 0, 3});
  const Node& body = *FigureOf(worm).node;
  for (int life = 0; life < 3; ++life) {
    CAPTURE(life);
    arena.Frame();
    CHECK(body.LocalScale() == Vec3(0));
    arena.Pass(1.3f);
    CHECK(IsNear(worm.Position(), {0, 0, 3}, 0.01f));
    CHECK(hero.Hp() == 1000);
    CHECK(body.LocalScale() == Vec3(1));
    if (life == 2) break;
    arena.NextLife(worm, {0, 0, 3});
    arena.Pass(0.9f);  // half grown
    // Killed while half grown, the worm must start again from scale 0 and not from where it
    // stopped.
    arena.NextLife(worm, {0, 0, 3});
  }
  CHECK(arena.Within(4, [&] { return hero.Hp() < 1000; }));
}

TEST_CASE("rhinos, strangers and those of the desert bring the sounds of their voices along") {
  TestSounds game;
  for (const std::string kind : {"rhino", "stranger", "sand_blader", "sandworm"})
    Copy(GetAsset<Node>("monsters/" + kind));
  game.Frame(3);
  for (const std::string set : {"rhino/cues", "stranger/cues", "desert/blader_cues", "desert/worm_cues"})
    for (const auto& [name, cue] : GetAsset<MonsterCueSet>("monsters/" + set).cues) {
      // A cue without a sound name has nothing to play.
      if (cue.sound.empty()) continue;
      CAPTURE(cue.sound);
      CHECK(AudioPlayer::IsPlaying(game.sounds->PlaySingleSound(cue.sound)));
      game.Pass(0.2f);
    }
}
