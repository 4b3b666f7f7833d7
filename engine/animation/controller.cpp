/*
 * Turns parameters and conditions into text and back, and ties a loaded state machine together.
 * FromText splits a condition at each "and", and ReadTerm makes a term of each piece, which knows
 * its parameter only by name. OnLoaded then has CheckWays fill in the parameter's number, which
 * the animator needs to find its value. A way to an unknown state or parameter ends the load with
 * a DataError.
 */
#include "engine/animation/controller.h"

#include "engine/base/strings.h"
#include "engine/data/json.h"
#include "engine/data/numbers.h"

namespace Engine {

using Term = AnimationCondition::Term;

// ---- parameters as text

std::string TextForm<AnimationParameter>::ToText(const AnimationParameter& parameter) {
  switch (parameter.kind) {
    case AnimationParameter::Kind::Trigger:
      return "trigger";
    case AnimationParameter::Kind::Bool:
      return parameter.value != 0 ? "yes" : "no";
    case AnimationParameter::Kind::Int:
      return NumberToText(int(parameter.value));
    case AnimationParameter::Kind::Float:
      break;
  }
  std::string text = NumberToText(parameter.value);
  // The point keeps the kind: 2 is written as "2.0", since a bare "2" would be read back as an
  // Int.
  return text.find('.') == text.npos ? text + ".0" : text;
}

bool TextForm<AnimationParameter>::FromText(AnimationParameter& parameter, std::string_view text) {
  using Kind = AnimationParameter::Kind;
  if (text == "trigger") return parameter = {Kind::Trigger, 0}, true;
  if (text == "yes" || text == "true") return parameter = {Kind::Bool, 1}, true;
  if (text == "no" || text == "false") return parameter = {Kind::Bool, 0}, true;
  std::optional<float> number = TextToNumber<float>(text);
  if (!number) return false;
  // The point alone decides: "0" becomes an Int and "0.5" a Float.
  parameter = {text.find('.') == text.npos ? Kind::Int : Kind::Float, *number};
  return true;
}

// ---- conditions as text

constexpr std::pair<std::string_view, Term::Test> comparisons[] = {
    {"==", Term::Test::Equal}, {"!=", Term::Test::NotEqual}, {">", Term::Test::Greater}, {"<", Term::Test::Less}};

/// A name may be several words, when the first and the last begin with a capital: "Power Strike", "Rain of Arrows".
static bool IsOneName(std::span<const std::string> words) {
  auto isCapital = [](const std::string& word) { return word[0] >= 'A' && word[0] <= 'Z'; };
  // A single word needs no capital. In "Rain of Arrows" only "Rain" and "Arrows" are looked at.
  return words.size() == 1 || (!words.empty() && isCapital(words.front()) && isCapital(words.back()));
}

static std::string Joined(std::span<const std::string> words) {
  std::string name = words[0];
  for (const std::string& word : words.subspan(1)) name += " " + word;
  return name;
}

static bool ReadTerm(std::span<const std::string> words, Term& term) {
  // Names are tried first. "not Running" and "after 0.9" fail here by their small first letter,
  // "AttackIndex > 0" by the digit at its end.
  if (IsOneName(words)) {
    term = {Joined(words), Term::Test::IsSet};
    return true;
  }
  if (words.size() > 1 && words[0] == "not" && IsOneName(words.subspan(1))) {
    term = {Joined(words.subspan(1)), Term::Test::IsNotSet};
    return true;
  }
  std::optional<float> number = words.empty() ? std::nullopt : TextToNumber<float>(words.back());
  if (!number) return false;
  if (words.size() == 2 && words[0] == "after") {
    term = {"", Term::Test::After, *number};
    return true;
  }
  // Exactly three words are needed, so the parameter of a comparison has to be a single word.
  for (auto [sign, test] : comparisons)
    if (words.size() == 3 && words[1] == sign) {
      term = {words[0], test, *number};
      return true;
    }
  return false;
}

bool TextForm<AnimationCondition>::FromText(AnimationCondition& condition, std::string_view text) {
  std::vector<std::string> words = Words(text);
  condition.terms.clear();
  for (auto begin = words.begin(); begin < words.end();) {
    auto end = std::find(begin, words.end(), "and");
    // "Attack and AttackIndex > 0" comes here as "Attack", then as "AttackIndex > 0". An empty
    // piece, as between two "and" in a row, makes the whole text fail.
    if (!ReadTerm({begin, end}, condition.terms.emplace_back())) return false;
    begin = end == words.end() ? end : end + 1;
  }
  // Empty text is refused; a condition without terms would hold at once.
  return !condition.terms.empty();
}

static std::string Written(const Term& term) {
  switch (term.test) {
    case Term::Test::After:
      return "after " + NumberToText(term.value);
    case Term::Test::IsSet:
      return term.parameter;
    case Term::Test::IsNotSet:
      return "not " + term.parameter;
    default:
      break;
  }
  for (auto [sign, test] : comparisons)
    if (test == term.test) return term.parameter + " " + std::string(sign) + " " + NumberToText(term.value);
  return "";
}

std::string TextForm<AnimationCondition>::ToText(const AnimationCondition& condition) {
  std::string text;
  for (const Term& term : condition.terms) text += (text.empty() ? "" : " and ") + Written(term);
  return text;
}

// ---- the whole

void AnimationController::CheckWays(const std::string& from, Map<std::string, AnimationCondition>& ways) {
  for (auto& [state, condition] : ways) {
    if (!states.Contains(state)) throw DataError(from + " goes to " + state + ", which is no state");
    for (Term& term : condition.terms) {
      // After has no parameter, so its number stays -1, which UseTriggers takes as a sign to skip
      // the term.
      if (term.test == Term::Test::After) continue;
      auto known = std::find_if(parameters.begin(), parameters.end(),
                                [&](const auto& parameter) { return parameter.first == term.parameter; });
      if (known == parameters.end()) throw DataError(from + " waits for " + term.parameter + ", which is no parameter");
      // The place in the map is also the place in the animator's values: AttackIndex, second after
      // Running, gets 1.
      term.number = int(known - parameters.begin());
    }
  }
}

void AnimationController::OnLoaded() {
  for (auto& [name, state] : states) CheckWays("the state " + name, state.go);
  CheckWays("any state", any);
}

}  // namespace Engine
