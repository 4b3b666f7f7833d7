/// Several phones in turn, with players who meet at the backend.
#include <filesystem>

#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "game/data/const_string.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

/// The phone that lies in the folders of the game; the others wait beside them.
struct PhoneInUse {
  // The name of the phone a run starts with, so that "phone first" finds the way back to it.
  std::string name = "first";
};

// "/data" of the phone "second" waits as "/data-of-second", next to the real one, so a rename is
// enough to swap them.
std::string Aside(const std::string& folder, const std::string& phone) { return folder + "-of-" + phone; }

void PutAside(const std::string& folder, const std::string& phone) {
  if (Files::Exists(folder)) std::filesystem::rename(folder, Aside(folder, phone));
}
// False for a phone that has nothing put aside under its name, which is how TakePhone knows a new
// one.
bool TakeOut(const std::string& folder, const std::string& phone) {
  if (!Files::Exists(Aside(folder, phone))) return false;
  std::filesystem::rename(Aside(folder, phone), folder);
  return true;
}

/// A new phone with the settings of the one before, whose player signs in there.
void SignInAsBefore(const std::string& preferences) {
  // The copied settings come first, the sign-in is laid over them, and the flush is last, before
  // TakePhone opens the game.
  Files::Write(Files::Persistent() + "/preferences.json", preferences);
  Preferences::SetText(PlayerPrefsKey::REMOTE_USER_ID, Preferences::GetText(PlayerPrefsKey::LOCAL_USER_ID));
  Preferences::Flush();
}

// Stands in the place of a player's name and is compared as text, so no player can be called that.
constexpr const char* samePlayer = "the same";

void TakePhone(Testbed& game, const std::string& phone, const std::string& player) {
  if (!game.options.isAlone) throw Problem("only a game on a device of its own changes places");
  if (game.IsOpen()) game.Close();
  // Read before the folders move away, since a new phone for the same player starts from these
  // settings.
  const std::string preferences = Files::Read(Files::Persistent() + "/preferences.json").value_or("{}");
  std::string& held = game.Kept<PhoneInUse>().name;
  const std::string folders[] = {Files::Persistent(), Device::Folder()};
  for (const std::string& folder : folders) PutAside(folder, held);
  held = phone;
  bool isKnown = false;
  // `|=` and not `||`, which would leave the second folder aside once the first was found.
  for (const std::string& folder : folders) isKnown |= TakeOut(folder, phone);
  if (!isKnown && player.empty()) throw Problem("whose is it? write: phone " + phone + " of PLAYER");
  // A phone that was in use before keeps its own player, whatever name the step gives.
  if (!isKnown) {
    for (const std::string& folder : folders) Files::MakeFolder(folder);
    player == samePlayer ? SignInAsBefore(preferences) : void(PreparePlayer(game.Backend(), player));
  }
  game.Open();
}

}  // namespace

// The forms differ in the player they pass on; an empty one is refused for a new phone.
static const StepForm phoneSteps[] = {
    {"phone NAME of PLAYER", "a new one, as --player prepares it",
     [](Testbed& game, const Step& step) { TakePhone(game, step.texts[0], step.texts[1]); }},
    {"phone NAME too", "another one of whoever plays now",
     [](Testbed& game, const Step& step) { TakePhone(game, step.texts[0], samePlayer); }},
    {"phone NAME", "the game closes, and goes on where that one was left; it began on the `first`",
     [](Testbed& game, const Step& step) { TakePhone(game, step.texts[0], ""); }},
};

}  // namespace Varnholt
