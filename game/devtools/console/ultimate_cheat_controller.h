#pragma once
#include "game/core/singleton.h"
#include "game/devtools/console/debug_command.h"

namespace Varnholt {

/// One line for what testers type, as "add gem 500"; console_commands.h and test_boss_command.h tell what it knows. Tab
/// opens it, Return runs the line and closes it.
class UltimateCheatController : public Singleton<UltimateCheatController> {
public:
  static inline std::shared_ptr<DebugCommand> TEST_BOSS;
  bool showConsole = false;

  void ShowDebugConsole();
  void HideDebugConsole();
  void ToggleDebugConsole();
  /// Runs every command whose word is in the line. Throws `std::invalid_argument` at the first that can't read it.
  void HandleCommand();
  /// A line that can't be read stays there to be mended.
  void OnPressEnter();
  /// Throws `std::invalid_argument` for an empty text.
  static std::string FirstCharToUpper(std::string input);

  void OnWake() override;
  void OnFrame() override;

private:
  void Draw();

  int fontSize = 48;
  FIELDS(UltimateCheatController, fontSize)

  std::string input;
  std::vector<std::shared_ptr<DebugCommand>> commandList;
};

}  // namespace Varnholt
