/*
 * Matches the words of a session line against the forms that `StepForm` objects register as the
 * program starts. The first form that fits, in order of registration, gives the `Step` with its
 * texts, its numbers and the function to run. `Testbed::Do` calls that function, which may call
 * `Do` again, as `repeat` does.
 */
#include "tests/drivers/steps.h"

#include <sstream>

#include "engine/data/numbers.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/testbed.h"

struct KnownStep {
  std::string form;
  void (*act)(Testbed& game, const Step& step);
};

// Local to a function, because forms register from several source files whose order of
// initialisation isn't fixed.
static std::vector<KnownStep>& KnownSteps() {
  static std::vector<KnownStep> known;
  return known;
}

StepForm::StepForm(const char* form, const char*, void (*act)(Testbed& game, const Step& step)) {
  KnownSteps().push_back({form, act});
}

std::vector<std::string> WordsOf(const std::string& line) {
  std::vector<std::string> words;
  std::istringstream stream(line);
  for (std::string word; stream >> word;) words.push_back(word);
  return words;
}

/// "3|200" is few or many.
static std::optional<double> NumberIn(std::string_view word) {
  if (size_t bar = word.find('|'); bar != word.npos) {
    auto few = NumberIn(word.substr(0, bar)), many = NumberIn(word.substr(bar + 1));
    return few && many ? FewOrMany(few, many) : std::nullopt;
  }
  return word.starts_with('+') ? std::nullopt : Engine::TextToNumber<double>(word);  // "+10" is what a gain reads
}

/// A text takes as few words as let the rest fit.
static std::optional<Step> Fit(std::span<const std::string> form, std::span<const std::string> words) {
  if (form.empty() || words.empty()) return form.empty() && words.empty() ? std::optional(Step()) : std::nullopt;
  const std::string& wanted = form[0];
  auto restAfter = [&](size_t taken) { return Fit(form.subspan(1), words.subspan(taken)); };
  // The first letter alone decides: a small one makes the word stand for itself.
  if (!std::isupper(wanted[0])) return wanted == words[0] ? restAfter(1) : std::nullopt;
  if (wanted == "N" || wanted == "X" || wanted == "Y" || wanted == "SECONDS") {
    auto number = NumberIn(words[0]);
    auto step = number ? restAfter(1) : std::nullopt;
    // Put in front, since the recursion comes back from the end of the line.
    if (step) step->numbers.insert(step->numbers.begin(), *number);
    return step;
  }
  std::string text = words[0];
  // For "repeat 3 tap Buy", STEP first takes "tap", which leaves "Buy" over, then "tap Buy", which
  // fits.
  for (size_t taken = 1;; text += " " + words[taken++]) {
    if (auto step = restAfter(taken)) return step->texts.insert(step->texts.begin(), text), step;
    if (taken == words.size()) return {};
  }
}

Step ReadStep(const std::string& line) {
  const std::vector<std::string> words = WordsOf(line);
  std::string forms;
  for (const KnownStep& known : KnownSteps()) {
    const std::vector<std::string> form = WordsOf(known.form);
    if (auto step = Fit(form, words)) {
      // Read only to be checked: a misspelt inner step fails here, before the first round.
      if (form.back() == "STEP") ReadStep(step->texts.back());
      return step->act = known.act, *step;
    }
    if (!words.empty() && form[0] == words[0]) forms += (forms.empty() ? "" : ", or ") + known.form;
  }
  throw Problem(forms.empty() ? "there is no such step; ./play --help lists them" : "it is written " + forms);
}

static void RepeatStep(Testbed& game, const Step& step) {
  for (int round = 1; round <= step.numbers[0]; ++round) try {
      game.Do(step.texts[0]);
    } catch (const Problem& problem) {
      // Gives "in round 2, tap Buy: ...", as the inner `Do` has already put its line in front.
      throw Problem("in round " + std::to_string(round) + ", " + problem.what());
    }
}
static const StepForm repeatStep("repeat N STEP", "so many times", RepeatStep);
