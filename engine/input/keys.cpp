/*
 * Gathers key changes and typed text as they arrive, and hands them to the game one frame at a
 * time. Keyboard fills the waiting lists; its BeginFrame, run in the input phase, turns them into
 * the flags behind the shortcuts and the strokes behind Typing. While a field is typed into, the
 * shortcuts answer false.
 */
#include "engine/input/keys.h"

#include "engine/base/developer_run.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"

namespace Engine {

struct Board {
  struct Change {
    Key key;
    bool down;
  };
  using Flags = std::array<bool, size_t(Key::Count)>;

  std::vector<Change> news;
  std::vector<Typing::Stroke> typed, strokes;
  Flags down{}, pressed{}, released{};
  int fields = 0;  // that are typed into

  bool IsTyping() const { return fields > 0; }
};
static Static<Board> board;

static bool Answer(const Board::Flags& flags, Key key) {
  return IsDeveloperRun() && !board->IsTyping() && flags[size_t(key)];
}
bool WasKeyPressed(Key key) { return Answer(board->pressed, key); }
bool IsKeyDown(Key key) { return Answer(board->down, key); }
bool WasKeyReleased(Key key) { return Answer(board->released, key); }

namespace Typing {
void Begin() { ++board->fields; }
void End() { --board->fields; }
bool IsOn() { return board->IsTyping(); }
const std::vector<Stroke>& Strokes() { return board->strokes; }
}  // namespace Typing

namespace Keyboard {

void Press(Key key) {
  board->news.push_back({key, true});
  board->typed.push_back({"", key});
}
void Release(Key key) { board->news.push_back({key, false}); }
void Type(std::string_view text) { board->typed.push_back({std::string(text), Key::None}); }
void ReleaseAll() {
  // Only queues the releases, so they show as released in the next frame like others.
  for (size_t key = 0; key < board->down.size(); ++key)
    if (board->down[key]) Release(Key(key));
}

void BeginFrame() {
  board->pressed.fill(false);
  board->released.fill(false);
  size_t taken = 0;
  for (; taken < board->news.size(); ++taken) {
    auto [key, down] = board->news[taken];
    size_t k = size_t(key);
    // If a press and its release arrive together, the first frame shows the press and the release
    // waits for the second. Stopping here, rather than skipping it, keeps later changes in order.
    if (!down && board->pressed[k]) break;  // however short, a press lasts a frame
    // A held key that repeats its press changes no flag, though Press has still added a stroke for
    // it.
    if (down != board->down[k]) (down ? board->pressed : board->released)[k] = true;
    board->down[k] = down;
  }
  board->news.erase(board->news.begin(), board->news.begin() + taken);
  board->strokes.clear();
  std::swap(board->strokes, board->typed);
  // Strokes made while no field was active are dropped, so they don't turn up in the next one that
  // begins.
  if (!board->IsTyping()) board->strokes.clear();
}

}  // namespace Keyboard

static const AtPhase showKeys(Phase::Input, Keyboard::BeginFrame);

}  // namespace Engine
