/*
 * Reads a session, a text file with one step a line, and plays it in a Testbed; without a session
 * the Testbed just runs until it is closed. RunTestbed merges the options and hands over to
 * PlaySession, which keeps an ErrorWatch around the whole life of the game. PlaySteps carries out
 * the steps in order and, at the first failure, tells the log, the screen and how to repeat the
 * run.
 */
#include "tests/drivers/session.h"

#include <filesystem>
#include <fstream>
#include <iostream>

#include "engine/input/sight.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/error_watch.h"
#include "tests/engine/expected_errors.h"

using namespace Engine;

struct Session {
  struct Line {
    std::string place;  // file, number and words, for messages
    Step step;
  };
  std::string file;
  std::vector<std::string> options;
  std::vector<std::string> errorsOfStart;  // expected before the first step
  std::vector<Line> lines;
};

static const StepForm expectErrorStep("expect-error TEXT", "an error line with this text has to come, and is no fault",
                                      [](Testbed&, const Step& step) { ExpectError(step.texts[0]); });

/// All of it first: a mistake at the end shows before anything is played.
static Session ReadSession(const std::string& file) {
  std::ifstream stream(file);
  if (!stream) throw Problem("There is no session " + file + ".");
  Session session{file};
  std::string line;
  // Skipped lines are counted too, so that the number in a message is the one in the file.
  for (int number = 1; std::getline(stream, line); ++number) {
    const std::vector<std::string> words = WordsOf(line);
    if (words.empty() || words[0].starts_with("#") || words[0] == "seeds") continue;  // those are for ./test
    const std::string place = file + ":" + std::to_string(number) + ": " + line + ": ";
    try {
      // Options and the errors expected at the start are kept apart from the steps, because both
      // are needed before there is a game. After the first step, expect-error is a step like
      // others.
      if (words[0].starts_with("--"))
        session.options.insert(session.options.end(), words.begin(), words.end());
      else if (words[0] == "expect-error" && session.lines.empty())
        session.errorsOfStart.push_back(ReadStep(line).texts[0]);
      else
        session.lines.push_back({place, ReadStep(line)});
    } catch (const Problem& problem) {
      throw Problem(place + problem.what());
    }
  }
  return session;
}

static void TellScreen(Testbed& game, const std::string& file) {
  std::cerr << "On the screen:\n";
  for (const Sight& sight : LookAtScreen())
    if (!sight.text.empty()) std::cerr << "  " << sight.text << (sight.isReachable ? "" : "  (out of reach)") << "\n";
  // For a session a/first.txt this is build/failed/first.png; sessions of the same name in two
  // folders share it.
  const std::string picture = "build/failed/" + std::filesystem::path(file).stem().string() + ".png";
  if (game.TakePicture(picture)) std::cerr << "Picture: " << picture << "\n";
}

static void TellHowToRepeat(const TestbedOptions& options) {
  // The seed has to be set by now, which RunTestbed sees to.
  std::cerr << "Again: ./play --session " << options.session << " --seed " << *options.seed
            << (options.app.fast ? " --fast" : "") << (options.app.offscreen ? " --offscreen" : "")
            << FewOrMany("", " --long") << "\n";
}

static void RefuseErrors(ErrorWatch& watch, const std::string& when = "") {
  if (const auto lines = watch.TakeUnexpected(); !lines.empty()) throw Problem(when + "error line: " + lines[0]);
}

static bool PlaySteps(Testbed& game, const Session& session, ErrorWatch& watch) {
  for (const auto& [place, step] : session.lines) try {
      step.act(game, step);
      // Asked after each step, so that the message names the step during which the error came.
      RefuseErrors(watch);
    } catch (const std::exception& problem) {
      std::cerr << place << problem.what() << "\n";
      std::cerr << "The end of the log:\n" << watch.LastLines();
      // The game has to be alive for this, so a failed step is told here and not in PlaySession.
      TellScreen(game, session.file);
      TellHowToRepeat(game.options);
      return false;
    }
  return true;
}

static bool PlaySession(const Session& session, const TestbedOptions& options, std::function<void()> prepare) try {
  // Made before the game and gone after it, so it also hears errors of starting and closing.
  ErrorWatch watch;
  for (const std::string& text : session.errorsOfStart) ExpectError(text);
  {
    // The inner block closes the game before the last two checks; an expected error may come as
    // late as that.
    Testbed game(options, std::move(prepare));
    RefuseErrors(watch, session.file + ": at the start: ");
    if (!PlaySteps(game, session, watch)) return false;
  }
  RefuseErrors(watch, session.file + ": while closing: ");
  for (const std::string& text : watch.Missing()) throw Problem(session.file + ": no error line said: " + text);
  return true;
} catch (const Problem& problem) {
  std::cerr << problem.what() << "\n";
  TellHowToRepeat(options);
  return false;
}

int RunTestbed(const std::vector<std::string>& arguments, std::function<void()> prepare) try {
  // The arguments are read once just to find the session, whose own options are then put before
  // them.
  const std::string file = TestbedOptions(arguments).session;
  const Session session = file.empty() ? Session() : ReadSession(file);
  std::vector<std::string> words = session.options;  // the command line counts more
  words.insert(words.end(), arguments.begin(), arguments.end());
  TestbedOptions options(words);
  // Drawn here, from 0 to 999999, so that TellHowToRepeat can name it.
  if (!file.empty() && !options.seed) options.seed = int(std::random_device()() % 1'000'000);
  if (options.app.wantsHelp) return std::cout << TestbedOptions::Describe(), 0;
  // Bad options end with 2, a failed session or an exception with 1.
  if (!options.app.problem.empty()) return std::cerr << options.app.problem << "\n" << TestbedOptions::Describe(), 2;

  if (!file.empty()) return PlaySession(session, options, std::move(prepare)) ? 0 : 1;
  Testbed game(options, std::move(prepare));
  while (game.RunOneFrame()) {
  }
  return 0;
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return 1;
}
