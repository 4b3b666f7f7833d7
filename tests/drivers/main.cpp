#include "engine/base/terminal.h"
#include "tests/drivers/session.h"

/// With `--then` between them, several games are played one after the other, each with options of its own: the start of
/// this program takes longer than that of a game. All are played, even if one fails.
int main(int count, char** arguments) {
  int result = 0;
  const auto end = arguments + count;
  for (auto begin = arguments; begin != end;) {
    const auto next = std::find(++begin, end, std::string_view("--then"));
    Engine::Terminal::ShowAllLines(false);  // the last one may have wanted them
    result = std::max(result, RunTestbed({begin, next}));
    begin = next;
  }
  return result;
}
