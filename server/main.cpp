#include <csignal>
#include <iostream>
#include <sstream>

#include "engine/base/log.h"
#include "engine/base/terminal.h"
#include "engine/data/numbers.h"
#include "engine/files/files.h"
#include "game/backend/backend_settings.h"
#include "server/backend.h"
#include "server/store/copies.h"

using namespace Server;

static const char* usage =
    "  --port NUMBER    for requests and live connections, instead of where games look for it\n"
    "  --address WHERE  listen on this address of the machine, or on all with 0.0.0.0; else only programs here get in\n"
    "  --data FOLDER    keep accounts and everything else there\n"
    "  --admin FILE     content tools that send the key in it may change bots, tables and files\n"
    "  --restore        go back to the last copy of the accounts, and end\n";

static std::string FirstWord(const std::string& file) {
  std::string word;
  std::istringstream(Files::Read(file).value_or("")) >> word;
  return word;
}

int main(int count, char** arguments) try {
  Terminal::ShowAllLines();
  const BackendSettings& known = BackendSettings::Get();
  const Keys keys{known.apiKey, known.localToken, known.socketKeyWord};
  Settings settings{.folder = Files::Persistent() + "-backend",
                    .port = known.socketPort,
                    .socketPort = known.socketPort,
                    .keys = keys};
  bool restores = false;
  for (int i = 1; i < count; i += 2) {
    if (arguments[i] == std::string("--restore")) {
      restores = true, --i;
      continue;
    }
    const std::string name = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
    const auto number = TextToNumber<uint16_t>(value);
    if (name == "--data" && !value.empty())
      settings.folder = value;
    else if (name == "--port" && number)
      settings.port = settings.socketPort = *number;
    else if (name == "--address" && !value.empty())
      settings.address = value;
    else if (name == "--admin" && !FirstWord(value).empty())
      settings.keys.adminKey = FirstWord(value);
    else
      return std::cerr << usage, 2;
  }
  if (restores) return Log(Restore(settings.folder)), 0;

  sigset_t ends;
  sigemptyset(&ends), sigaddset(&ends, SIGINT), sigaddset(&ends, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // threads started from here on leave them to this one
  Backend backend(settings);
  if (!backend.Start())
    return LogError("nobody can listen on " + backend.Address() +
                    ": another program may, or the machine has no such address"),
           1;
  Log("players reach the backend at " + backend.Address());
  int which;
  sigwait(&ends, &which);
} catch (const std::exception& error) {
  return LogError(error.what()), 1;
}
