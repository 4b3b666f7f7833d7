/*
 * Plays a text file against the running game by pressing fingers and running frames. ReadSteps
 * first turns the lines into Steps, looking each verb up in the table behind FindVerb; PlaySession
 * then hands them one by one to a SessionHand, which finds the same verb again and calls its
 * method. Those methods look for a place or a text on the screen, move finger 0 and let frames
 * pass through RunFrames. A step that can't be done throws Problem, which ends the session with a
 * report and a picture.
 */
#include "engine/app/session.h"

#include <charconv>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/files/files.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/sight.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/physics/collider.h"
#include "engine/ui/controls/joystick.h"
#include "engine/ui/hits.h"
#include "engine/ui/pointer.h"

namespace Engine {

constexpr int tapFrames = 3;     // that a finger stays down
constexpr int swipeFrames = 15;  // from one place to another
constexpr float designWidth = 1080;

// Thrown for an unreadable line and for a failed step. ReadSteps and PlaySession catch just this
// type and add the line to its message; other exceptions pass through them.
struct Problem : std::runtime_error {
  using runtime_error::runtime_error;
};

// `what` is the text between the verb and the trailing numbers, and `numbers` keeps the order of
// the line: "hold Anvil 1.5" gives "hold", "Anvil" and {1.5}.
struct Step {
  int line = 0;
  std::string words;  // as written
  std::string verb, what;
  std::vector<float> numbers;
};

class SessionHand {
public:
  // The functions are kept by reference, so they must outlive the hand; drawEvery divides a count
  // and must not be zero.
  SessionHand(const std::function<bool()>& runFrame, int drawEvery, const std::function<void()>& restart)
      : runFrame(runFrame), drawEvery(drawEvery), restart(restart) {}
  // RunFrames may have left the window unwatched after its last frame.
  ~SessionHand() { Window::SetWatched(true); }
  void Do(const Step& step);
  /// Of one more frame.
  bool TakePicture(const std::filesystem::path& file);

  // Says what a line with this verb must hold: whether a text, and how many numbers at its end.
  // ReadStep checks lines against it, so the methods can index `numbers` without asking.
  struct Verb {
    const char* name;
    bool hasWhat;
    size_t numbers;
    void (SessionHand::*act)(const Step& step);
  };
  static const Verb* FindVerb(std::string_view name);

private:
  void Tap(const Step& step) { Touch(PlaceOf(step.what), tapFrames); }
  void Hold(const Step& step);
  void Drag(const Step& step);
  void Steer(const Step& step);
  void Wait(const Step& step);
  void Gone(const Step& step);
  void See(const Step& step);
  void Not(const Step& step);
  void Pass(const Step& step) { RunFor(step.numbers[0]); }
  void Back(const Step& step);
  void Restart(const Step&) { restart(); }
  void Shot(const Step& step);

  Vec2 PlaceOf(const std::string& what);
  void Touch(Vec2 place, int frames);
  void Swipe(Vec2 from, Vec2 to);
  void RunFrames(int count = 1);
  /// False when the time ran out first.
  bool RunUntil(const std::function<bool()>& holds, float seconds);
  void RunFor(float seconds) {
    RunUntil([] { return false; }, seconds);
  }

  const std::function<bool()>& runFrame;
  const int drawEvery;
  const std::function<void()>& restart;
  int frames = 0;
};

const SessionHand::Verb* SessionHand::FindVerb(std::string_view name) {
  static const Verb verbs[] = {
      {"tap", true, 0, &SessionHand::Tap},    {"hold", true, 1, &SessionHand::Hold},
      {"drag", true, 2, &SessionHand::Drag},  {"steer", false, 3, &SessionHand::Steer},
      {"wait", true, 1, &SessionHand::Wait},  {"gone", true, 1, &SessionHand::Gone},
      {"see", true, 0, &SessionHand::See},    {"not", true, 0, &SessionHand::Not},
      {"pass", false, 1, &SessionHand::Pass}, {"back", false, 0, &SessionHand::Back},
      {"shot", true, 0, &SessionHand::Shot},  {"restart", false, 0, &SessionHand::Restart},
  };
  for (const Verb& verb : verbs)
    if (verb.name == name) return &verb;
  return nullptr;
}

// Relies on ReadStep having refused unknown verbs, for which FindVerb gives null.
void SessionHand::Do(const Step& step) { (this->*FindVerb(step.verb)->act)(step); }

// ---- steps

void SessionHand::Hold(const Step& step) {
  Fingers::Press(0, PlaceOf(step.what));
  RunFor(step.numbers[0]);
  Fingers::Lift(0);
  RunFrames(2);
}

void SessionHand::Drag(const Step& step) {
  // Must look for the same " to " as ReadStep, which reads no numbers for such a step. Both places
  // are found before the finger goes down.
  size_t to = step.what.find(" to ");
  if (to != std::string::npos) return Swipe(PlaceOf(step.what.substr(0, to)), PlaceOf(step.what.substr(to + 4)));
  Vec2 from = PlaceOf(step.what);
  // On a window 540 wide the factor is 540 / 1080 = 0.5, so "drag Map -300 0" moves the finger by
  // -150.
  Swipe(from, from + Vec2(step.numbers[0], step.numbers[1]) * (Window::Size().x / designWidth));
}

void SessionHand::Steer(const Step& step) {
  Joystick* joystick = Find<Joystick>();
  auto middle = joystick ? joystick->PixelFor(Vec2(0)) : std::nullopt;
  if (!middle) throw Problem("there is no joystick");
  Graphic* front = FrontAt(*middle);
  if (!front || !front->node->IsChildOf(*joystick->node)) throw Problem("a finger can't reach the joystick");
  Vec2 way = *joystick->PixelFor({step.numbers[0], step.numbers[1]}) - *middle;
  Fingers::Press(0, *middle);
  RunFrames();
  Fingers::Move(0, *middle + way);
  RunFor(step.numbers[2]);
  Fingers::Lift(0);
  RunFrames(2);
}

void SessionHand::Wait(const Step& step) {
  if (!RunUntil([&] { return IsTextOnScreen(step.what); }, step.numbers[0])) throw Problem("the text did not come");
  RunFrames();  // a text that has just come is not yet drawn, and may not stand at its place
}
void SessionHand::Gone(const Step& step) {
  if (!RunUntil([&] { return !IsTextOnScreen(step.what); }, step.numbers[0])) throw Problem("the text is still there");
}
void SessionHand::See(const Step& step) {
  if (!IsTextOnScreen(step.what)) throw Problem("there is no such text");
}
void SessionHand::Not(const Step& step) {
  if (IsTextOnScreen(step.what)) throw Problem("the text is there");
}

void SessionHand::Back(const Step&) {
  // Nothing stays pressed across the switch. Focus goes before the pause and returns after it; a
  // frame runs only once all four calls are made.
  Fingers::CancelAll();
  Keyboard::ReleaseAll();
  TellFocus(false);
  TellPause(true);
  TellPause(false);
  TellFocus(true);
  RunFrames();
}

void SessionHand::Shot(const Step& step) {
  if (!TakePicture(step.what)) throw Problem("the picture can't be written");
}

// ---- what they are made of

bool SessionHand::TakePicture(const std::filesystem::path& file) {
  // The last frame may have run unwatched, so one more runs with the window watched. That frame
  // can end the game, hence the question whether the window is still open. `absolute` gives a bare
  // file name a parent folder.
  Window::SetWatched(true);
  runFrame();
  return Window::IsOpen() && Files::MakeFolder(std::filesystem::absolute(file).parent_path()) &&
         Window::SavePicture(file);
}

/// An object of the world is touched in the middle of one of its colliders.
static std::optional<Vec2> FindInWorld(std::string_view name, int number) {
  Camera* camera = MainCamera();
  // Holds the named objects already counted, so one with several colliders counts once. An object
  // joins only when it is met at a collider's centre, so a covered collider leaves its others a
  // chance, and `number` counts reachable objects only.
  Set<Node*> found;
  for (Collider* collider : FindAll<Collider>()) {
    Node* named = collider->node;
    while (named && named->name != name) named = named->Parent();
    if (!camera || !named || found.Contains(named)) continue;
    Vec2 pixel = camera->ToScreen(collider->WorldBounds().Center());
    Node* met = MetAt(pixel);
    if (met && met->IsChildOf(*named) && found.Add(named) && int(found.Size()) == number) return pixel;
  }
  return {};
}

/// "Buy #2" is the second "Buy".
Vec2 SessionHand::PlaceOf(const std::string& what) {
  std::string name = what;
  int number = 1;
  // "Buy #2" splits into the name "Buy" and the number 2; without a digit at the very end, the
  // mark stays part of the name.
  size_t mark = name.rfind(" #");
  if (mark != std::string::npos && std::isdigit(static_cast<unsigned char>(name.back()))) {
    number = std::atoi(name.c_str() + mark + 2);
    name.resize(mark);
  }
  // What FindToTouch finds comes before objects of the world. The message tells a text that is
  // shown but out of reach from one that isn't there.
  if (auto sight = FindToTouch(name, number)) return sight->place;
  if (auto place = FindInWorld(name, number)) return *place;
  throw Problem(IsTextOnScreen(name) ? "a finger can't reach it" : "there is no such thing on the screen");
}

void SessionHand::Touch(Vec2 place, int frames) {
  Fingers::Press(0, place);
  RunFrames(frames);
  Fingers::Lift(0);
  RunFrames(2);
}

void SessionHand::Swipe(Vec2 from, Vec2 to) {
  Fingers::Press(0, from);
  // Sixteen frames for the fractions 0/15 to 15/15: the first move stays at the start, the last
  // reaches `to`.
  for (int frame = 0; frame <= swipeFrames; ++frame) {
    RunFrames();
    Fingers::Move(0, from + (to - from) * (float(frame) / swipeFrames));
  }
  RunFrames(tapFrames);  // rests before it lifts, so that nothing is flung
  Fingers::Lift(0);
  RunFrames(2);
}

void SessionHand::RunFrames(int count) {
  for (; count > 0; --count) {
    // With drawEvery 3, frames 3, 6 and 9 are watched. The count runs on through the whole session
    // and doesn't begin anew with a step.
    Window::SetWatched(++frames % drawEvery == 0);
    if (!runFrame()) throw Problem("the game has ended");
  }
}

bool SessionHand::RunUntil(const std::function<bool()>& holds, float seconds) {
  // The condition is asked before the clock, so what comes true in the last frame still counts,
  // and with 0 seconds it is asked once without running a frame.
  for (double end = Time::Unscaled() + seconds; !holds(); RunFrames())
    if (Time::Unscaled() >= end) return false;
  return true;
}

// ---- the file

static std::string_view CutWord(std::string_view& text) {
  size_t space = text.find(' ');
  std::string_view word = text.substr(0, space);
  text.remove_prefix(space == text.npos ? text.size() : space + 1);
  return word;
}

static std::optional<float> CutLastNumber(std::string& text) {
  size_t space = text.rfind(' ');
  size_t begin = space == text.npos ? 0 : space + 1;
  float number;
  auto [end, error] = std::from_chars(text.data() + begin, text.data() + text.size(), number);
  // The number must fill the whole last word, so "10s" is refused and the text stays as it was.
  if (begin == text.size() || error != std::errc() || end != text.data() + text.size()) return {};
  text.resize(space == text.npos ? 0 : space);
  return number;
}

static Step ReadStep(int line, std::string_view words) {
  Step step{.line = line, .words = std::string(words)};
  step.verb = CutWord(words);
  step.what = words;
  const SessionHand::Verb* verb = SessionHand::FindVerb(step.verb);
  if (!verb) throw Problem("there is no such step");
  bool isDragTo = step.verb == "drag" && step.what.find(" to ") != std::string::npos;
  // Numbers are cut from the end, so each goes in front of those already found: "drag Map -300 0"
  // yields 0, then -300, is kept as {-300, 0} and leaves "Map".
  for (size_t i = 0; i < verb->numbers && !isDragTo; ++i) {
    auto number = CutLastNumber(step.what);
    if (!number)
      throw Problem("it ends with " + std::to_string(verb->numbers) + (verb->numbers == 1 ? " number" : " numbers"));
    step.numbers.insert(step.numbers.begin(), *number);
  }
  if (verb->hasWhat == step.what.empty()) throw Problem(verb->hasWhat ? "it needs a text" : "it takes no text");
  return step;
}

static std::string Trimmed(const std::string& line) {
  size_t begin = line.find_first_not_of(" \t\r"), end = line.find_last_not_of(" \t\r");
  return begin == line.npos ? "" : line.substr(begin, end - begin + 1);
}

static void Tell(const std::string& file, int line, const std::string& words, const std::string& problem) {
  std::cerr << file << ":" << line << ": " << words << ": " << problem << "\n";
}

static void TellScreen(SessionHand& hand, const std::string& file) {
  std::cerr << "On the screen:\n";
  for (const Sight& sight : LookAtScreen())
    if (!sight.text.empty()) std::cerr << "  " << sight.text << (sight.isReachable ? "" : "  (out of reach)") << "\n";
  std::string picture = "build/failed/" + std::filesystem::path(file).stem().string() + ".png";
  if (hand.TakePicture(picture)) std::cerr << "Picture: " << picture << "\n";
}

/// Reads all of it first: a mistake at the end shows before anything is played.
static std::optional<std::vector<Step>> ReadSteps(const std::string& file) {
  std::ifstream stream(file);
  if (!stream) return std::cerr << "There is no session " << file << ".\n", std::nullopt;
  std::vector<Step> steps;
  bool isFine = true;
  std::string line;
  for (int number = 1; std::getline(stream, line); ++number) {
    std::string words = Trimmed(line);
    if (words.empty() || words.starts_with("#") || words.starts_with("--")) continue;
    try {
      steps.push_back(ReadStep(number, words));
    } catch (const Problem& problem) {
      Tell(file, number, words, problem.what());
      // Reading goes on, so all mistakes are told in one run, yet a single one is enough to give
      // no steps.
      isFine = false;
    }
  }
  return isFine ? std::optional(steps) : std::nullopt;
}

std::vector<std::string> ReadSessionOptions(const std::string& file) {
  std::vector<std::string> options;
  std::ifstream stream(file);
  for (std::string line; std::getline(stream, line);) {
    if (!line.starts_with("--")) continue;
    std::istringstream words(line);
    for (std::string word; words >> word;) options.push_back(word);
  }
  return options;
}

bool PlaySession(const std::string& file, const std::function<bool()>& runFrame, int drawEvery,
                 const std::function<void()>& restart) {
  auto steps = ReadSteps(file);
  if (!steps) return false;
  SessionHand hand(runFrame, drawEvery, restart);
  for (const Step& step : *steps) {
    try {
      hand.Do(step);
    } catch (const Problem& problem) {
      // The first failed step ends the session. TellScreen lists the texts as the step left them,
      // before its picture runs one more frame.
      Tell(file, step.line, step.words, problem.what());
      TellScreen(hand, file);
      return false;
    }
  }
  return true;
}

}  // namespace Engine
