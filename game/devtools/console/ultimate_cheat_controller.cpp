/*
 * Draws a one-line text field across the middle of the screen and hands what is typed to the
 * commands. Tab sets `showConsole`, and while it is set each frame draws the field. Return leads
 * from Draw through OnPressEnter to HandleCommand, which looks for command words in `input`. The
 * commands are made in OnWake, so that must come before the first line is run.
 */
#include "game/devtools/console/ultimate_cheat_controller.h"

#include "engine/base/log.h"
#include "engine/base/strings.h"
#include "engine/devgui/gui.h"
#include "engine/input/keys.h"
#include "game/devtools/console/console_commands.h"
#include "game/devtools/console/test_boss_command.h"

namespace Varnholt {

constexpr float height = 90, margin = 10, topMargin = 5;

void UltimateCheatController::OnWake() {
  Singleton::OnWake();
  TEST_BOSS = std::make_shared<TestBossCommand>("boss", "Test boss balance", "");
  commandList = {TEST_BOSS, std::make_shared<HomeCommand>("home", "go home", ""),
                 std::make_shared<AddResourceCommand>("add", "resource", "amount"),
                 std::make_shared<AddCardsCommand>("cards", "add cards", "amount"),
                 std::make_shared<SpeedCommand>("speed", "buff speed", "amount")};
}

void UltimateCheatController::ShowDebugConsole() {
  showConsole = true;
  Log("The console opens");
}
void UltimateCheatController::HideDebugConsole() {
  showConsole = false;
  Log("The console closes");
}
void UltimateCheatController::ToggleDebugConsole() { showConsole ? HideDebugConsole() : ShowDebugConsole(); }

std::string UltimateCheatController::FirstCharToUpper(std::string input) {
  if (input.empty()) throw std::invalid_argument("ARGH!");
  // The cast matters: std::toupper is undefined for a negative char, which a byte above 127 can
  // be.
  input[0] = char(std::toupper(static_cast<unsigned char>(input[0])));
  return input;
}

void UltimateCheatController::OnFrame() {
  if (WasKeyPressed(Key::Tab)) ShowDebugConsole();
  if (showConsole) Draw();
}

void UltimateCheatController::Draw() {
  const float width = Gui::Size().x, middle = Gui::Size().y / 2;
  Gui::Box({{0, middle}, {width, height}});
  // The field is drawn without a background. The skin is shared, so the usual colour goes back
  // before the command runs.
  const Color usual = std::exchange(Gui::GetSkin().background, Color(0, 0, 0, 0));
  const bool isEntered = Gui::TextField({{margin, middle + topMargin}, {width - 2 * margin, height}}, input, true,
                                        {.fontSize = fontSize, .text = {0, 1, 0, 1}});
  Gui::GetSkin().background = usual;
  if (isEntered) OnPressEnter();
}

void UltimateCheatController::OnPressEnter() {
  try {
    HandleCommand();
  } catch (const std::invalid_argument& error) {
    // Returning here keeps both the text and the open console.
    return Log(error.what());
  }
  input.clear();
  // HandleCommand may have closed the console already, for an empty or unknown line; the test
  // avoids closing it twice.
  if (showConsole) HideDebugConsole();
}

void UltimateCheatController::HandleCommand() {
  if (Trimmed(input).empty()) return ToggleDebugConsole();
  bool isKnown = false;
  for (const auto& command : commandList) {
    // The word may stand anywhere in the line, so one line can run several commands, in the order
    // of the list. Each gets the whole line, its own word included.
    if (input.find(command->_commandId) == input.npos) continue;
    isKnown = true;
    command->_commandFormat = input;
    command->Execute();
  }
  if (isKnown) return;
  Log("NO COMMAND FOUND!");
  ToggleDebugConsole();
}

}  // namespace Varnholt
