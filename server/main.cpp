#include <malloc.h>
#include <sys/stat.h>

#include <csignal>
#include <iostream>
#include <sstream>

#include "engine/base/command_line.h"
#include "engine/base/log.h"
#include "engine/base/terminal.h"
#include "engine/data/numbers.h"
#include "engine/files/files.h"
#include "game/backend/backend_settings.h"
#include "server/backend.h"
#include "server/store/copies.h"

using namespace Server;

static std::string FirstWord(const std::string& file) {
  std::string word;
  std::istringstream(Files::Read(file).value_or("")) >> word;
  return word;
}

/// The signals that end it. A terminal sends one when it is closed, unless `nohup` has switched that off.
static sigset_t Ends() {
  sigset_t ends;
  sigemptyset(&ends), sigaddset(&ends, SIGINT), sigaddset(&ends, SIGTERM);
  struct sigaction hangUp{};
  if (::sigaction(SIGHUP, nullptr, &hangUp) == 0 && hangUp.sa_handler != SIG_IGN) sigaddset(&ends, SIGHUP);
  return ends;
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
  const Choice choices[] = {
      {"--port", "NUMBER", "for requests and live connections, instead of where games look for it",
       [&](const std::string& value) {
         const auto port = TextToNumber<uint16_t>(value);
         settings.port = settings.socketPort = port.value_or(0);
         return port.has_value();
       }},
      {"--address", "WHERE",
       "listen on this address of the machine, or on all with 0.0.0.0; else only programs here get in",
       [&](const std::string& value) { return !(settings.address = value).empty(); }},
      {"--data", "FOLDER", "keep accounts and everything else there",
       [&](const std::string& value) { return !(settings.folder = value).empty(); }},
      {"--admin", "FILE", "content tools that send the key in it may change bots, tables and files",
       [&](const std::string& value) { return !(settings.keys.adminKey = FirstWord(value)).empty(); }},
      {"--restore", nullptr, "go back to the last copy of the accounts, and end",
       [&](const std::string&) { return restores = true; }},
  };
  const CommandLine said = ReadCommandLine({arguments + 1, arguments + count}, choices);
  if (said.wantsHelp) return std::cout << Describe(choices), 0;
  if (!said.problem.empty()) return std::cerr << said.problem << "\n" << Describe(choices), 2;
  ::umask(077);  // the folder may be open to others
  // Each connection has a thread, and the library keeps memory apart for as many as eight a core: what long requests
  // have left in all of it would be more than the machine has.
  ::mallopt(M_ARENA_MAX, 8);
  if (restores) return Log(Restore(settings.folder)), 0;

  const sigset_t ends = Ends();
  pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // threads started from here on leave them to this one
  Backend backend(settings);
  if (!backend.Start())
    return LogError("nobody can listen on " + backend.Address() +
                    ": another program may, or the machine has no such address"),
           1;
  Log("players reach the backend at " + backend.Address());
  int which;
  sigwait(&ends, &which);
  Log(std::string("the backend ends: ") + ::strsignal(which));
} catch (const std::exception& error) {
  return LogError(error.what()), 1;
}
