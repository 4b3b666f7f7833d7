/*
 * Sorts the lines of the log for tests: each error line is counted under its text and marked
 * unexpected unless an expectation is contained in it. The free functions pass what a test expects
 * to the watches that live, which register themselves in a list. Lines may come from several
 * threads, so the methods that touch a watch's records hold its lock.
 */
#include "tests/engine/error_watch.h"

#include <cstdio>

#include "tests/engine/expected_errors.h"

static std::vector<Engine::ErrorWatch*> livingWatches;

void ExpectError(std::string text) {
  for (auto* watch : livingWatches) watch->Excuse(text, true);
}
void AllowError(std::string text) {
  for (auto* watch : livingWatches) watch->Excuse(text, false);
}
// Asks the watch that has lived longest. Throws if none lives.
int CountErrors(std::string_view text) { return livingWatches.at(0)->Count(text); }

namespace Engine {

ErrorWatch::ErrorWatch() { livingWatches.push_back(this); }
ErrorWatch::~ErrorWatch() { std::erase(livingWatches, this); }

void ErrorWatch::Excuse(const std::string& text, bool isAwaited) {
  // An empty text is contained in each line and would excuse them all.
  if (text.empty()) throw std::invalid_argument("an expected error needs a text");
  std::scoped_lock hold(lock);
  expectations.push_back({text, isAwaited});
}

void ErrorWatch::Hear(LogLevel level, std::string_view message) {
  std::scoped_lock hold(lock);
  auto& kept = lastLines[lineCount++ % lastLines.size()];
  std::snprintf(kept.data(), kept.size(), "%c %.*s", "IWE"[int(level)], int(message.size()), message.data());
  if (level != LogLevel::Error) return;

  bool isExpected = false;
  // Goes through all expectations without stopping, as one line may fulfil several. A fulfilled
  // one stays and excuses later lines too.
  for (Expectation& expectation : expectations)
    if (message.find(expectation.text) != message.npos) isExpected = true, expectation.isAwaited = false;
  auto line = std::ranges::find(errors, message, &ErrorLine::text);
  if (line == errors.end()) line = errors.insert(line, {std::string(message)});
  ++line->times;
  // Once unexpected, a text stays so until it is taken, even if it is excused when it comes again.
  line->isUnexpected |= !isExpected;
}

std::vector<std::string> ErrorWatch::TakeUnexpected() {
  std::scoped_lock hold(lock);
  std::vector<std::string> lines;
  // Clears only the mark and keeps the entry, so that Count still knows the line.
  for (ErrorLine& line : errors)
    if (std::exchange(line.isUnexpected, false)) lines.push_back(line.text);
  return lines;
}

std::vector<std::string> ErrorWatch::Missing() const {
  std::scoped_lock hold(lock);
  std::vector<std::string> texts;
  for (const Expectation& expectation : expectations)
    if (expectation.isAwaited) texts.push_back(expectation.text);
  return texts;
}

int ErrorWatch::Count(std::string_view text) const {
  std::scoped_lock hold(lock);
  int count = 0;
  for (const ErrorLine& line : errors)
    if (line.text.find(text) != text.npos) count += line.times;
  return count;
}

std::string ErrorWatch::LastLines() const {
  std::scoped_lock hold(lock);
  std::string text;
  // Oldest first: after 35 lines in 30 slots this runs from 5 to 34, and with fewer than 30 lines
  // it starts at 0.
  for (size_t i = lineCount - std::min(lineCount, lastLines.size()); i < lineCount; ++i)
    text += std::string("  ") + lastLines[i % lastLines.size()].data() + "\n";
  return text;
}

}  // namespace Engine
