#pragma once
#include <deque>

#include "game/core/singleton.h"

namespace Engine {
class Label;
}  // namespace Engine

namespace Varnholt {

/// The last lines of the log over the game, while it is switched on.
class LogWindow : public FastSingleton<LogWindow> {
public:
  LogWindow();
  ~LogWindow() override;

  // Whether it opens with every scene.
  static bool IsWanted();
  static void SetWanted(bool wanted);
  void Close() { SetEnabled(false); }

  void OnWake() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  class Ear;
  void Add(const std::string& text, Color color);

  Ref<Node> window, list;
  Ref<Label> lineModel;
  FIELDS(LogWindow, window, list, lineModel)
  METHODS(LogWindow, Close)

  std::unique_ptr<Ear> ear;
  std::deque<Ref<Label>> lines;
};

}  // namespace Varnholt
