/*
 * Shows recent log lines over the game. The listener may be called from any thread, so it only
 * stores text under a lock, and the window takes the stored lines in its own frame, where labels
 * can be made. Both sides keep at most 25 lines and drop the oldest. A stored preference decides
 * whether the window starts enabled.
 */
#include "game/devtools/panel/log_window.h"

#include <mutex>

#include "engine/base/log.h"
#include "engine/files/preferences.h"
#include "engine/ui/label.h"

namespace Varnholt {

constexpr const char* wantedKey = "showLogXxx";
constexpr size_t mostLines = 25, longestLine = 240;
constexpr Color colors[] = {{1, 1, 1, 1}, {1, 0.85f, 0.3f, 1}, {1, 0.45f, 0.4f, 1}};  // by level

/// Hears lines from any thread, and keeps them until the window takes them.
class LogWindow::Ear : public LogListener {
public:
  struct Line {
    LogLevel level;
    std::string text;
  };

  // Cuts the message to 240 bytes and copies it, because a view doesn't own its text. The limit on
  // lines also holds while the window is off and nobody takes them.
  void Hear(LogLevel level, std::string_view message) override {
    std::scoped_lock hold(lock);
    heard.push_back({level, std::string(message.substr(0, longestLine))});
    if (heard.size() > mostLines) heard.pop_front();
  }
  // Swaps in an empty queue, so the lock is held briefly and no line is delivered twice.
  std::deque<Line> Take() {
    std::scoped_lock hold(lock);
    return std::exchange(heard, {});
  }

private:
  std::mutex lock;
  std::deque<Line> heard;
};

// Defined here and not in the header, because the unique_ptr needs the complete Ear to destroy it.
LogWindow::LogWindow() = default;
LogWindow::~LogWindow() = default;

bool LogWindow::IsWanted() { return Preferences::GetInt(wantedKey) == 1; }
// Changes the preference alone; a window that is already there stays as it is.
void LogWindow::SetWanted(bool wanted) { Preferences::SetInt(wantedKey, wanted); }

void LogWindow::OnWake() {
  FastSingleton::OnWake();
  // Made before the window can be enabled, since OnFrame uses it without a check.
  ear = std::make_unique<Ear>();
  SetEnabled(IsWanted());
}

void LogWindow::OnEnable() { window->SetActive(true); }
void LogWindow::OnDisable() { window->SetActive(false); }

void LogWindow::OnFrame() {
  for (const Ear::Line& line : ear->Take()) Add(line.text, colors[int(line.level)]);
}

void LogWindow::Add(const std::string& text, Color color) {
  // Compares with the newest line only: A, A, B, A is shown as A, B, A.
  if (!lines.empty() && lines.back()->Text() == text) return;  // some are said in every frame
  Label* line = Copy(lineModel, list.Get());
  line->SetText(text);
  line->SetColor(color);
  lines.push_back(line);
  if (lines.size() <= mostLines) return;
  Destroy(lines.front()->node);
  lines.pop_front();
}

}  // namespace Varnholt
