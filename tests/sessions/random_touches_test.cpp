/*
 * Plays random touches from a seed and checks that they can be repeated, that play goes on after
 * the game quits, and that it fails where touches have no effect.
 */
#include <doctest/doctest.h>

#include "engine/base/log.h"
#include "engine/loop/loop.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/controls/control.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

struct TouchDiary : LogListener {
  void Hear(LogLevel, std::string_view line) override {
    // The frame number is part of the text, so touches that differ only in their timing count as
    // different.
    if (line.starts_with("random: ")) text += std::to_string(Time::FrameCount()) + " " + std::string(line) + "\n";
  }
  std::string text;
};

static std::string TouchesWith(int seed) {
  TouchDiary diary;
  Testbed("--size 108x192 --seed " + std::to_string(seed)).Do("random 12\nkill anywhere in random 4\nrandom 12");
  return diary.text;
}

TEST_CASE("the same seed gives the same touches, frame for frame") {
  const std::string first = TouchesWith(1);
  CHECK(TouchesWith(1) == first);
  CHECK(TouchesWith(2) != first);
}

TEST_CASE("random touches begin a game again that quits, and fail where nothing answers") {
  int starts = 0;
  Testbed game("--scene kit --size 108x192", [&] { ++starts; });
  for (Button* button : FindAll<Button>()) button->clicked.Add(button, [] { Quit(); });
  game.Do("random 30");
  // Only the buttons of the first start quit; those of the second have no such listener, so it
  // stops at 2.
  CHECK(starts == 2);

  DefineScene("void", [](Node&) {});
  LoadScene("void");
  game.RunFrames(3);
  CHECK_THROWS_WITH_AS(game.Do("random 1"), doctest::Contains("reached nothing"), Problem);
}
