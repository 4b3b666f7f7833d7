#include "engine/files/device.h"

#include <SDL2/SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/sysinfo.h>
#include <unistd.h>

#include <random>

#include "engine/base/log.h"
#include "engine/base/map.h"
#include "engine/files/files.h"
#include "engine/reflection/static.h"

namespace Engine::Device {

static std::string NewGuid() {
  std::random_device device;
  std::string guid;
  for (int i = 0; i < 36; ++i) {
    bool isDash = i == 8 || i == 13 || i == 18 || i == 23;
    guid += isDash ? '-' : i == 14 ? '4' : "0123456789abcdef"[i == 19 ? 8 + device() % 4 : device() % 16];
  }
  return guid;
}

/// Made once for each data folder.
static std::string KeptGuid(const std::string& name) {
  std::string path = Files::Persistent() + "/" + name;
  if (auto kept = Files::Read(path); kept && kept->size() == 36) return *kept;
  std::string guid = NewGuid();
  Files::Write(path, guid);
  return guid;
}

const std::string& Id() {
  static Map<std::string, std::string> ids;
  std::string& id = ids[Files::Persistent()];
  if (id.empty()) id = KeptGuid("device_id");
  return id;
}
const std::string& AdvertisingId() {
  static Map<std::string, std::string> ids;
  std::string& id = ids[Files::Persistent()];
  if (id.empty()) id = KeptGuid("advertising_id");
  return id;
}

int SystemMemory() {
  struct sysinfo info{};
  return ::sysinfo(&info) == 0 ? int(uint64_t(info.totalram) * info.mem_unit >> 20) : 0;
}
int VideoMemory() { return SystemMemory() / 4; }  // phones share one memory

std::string Language() {
  std::string language = "en";
  if (SDL_Locale* locales = SDL_GetPreferredLocales()) {
    if (locales->language) language = locales->language;
    SDL_free(locales);
  }
  return language;
}

const std::string& AppVersion() {
  static const std::string version = "1.0.0";
  return version;
}
const std::string& AppId() {
  static const std::string id = "com.varnholt.game";
  return id;
}

static Static<std::optional<Reachability>> pretendedReachability;
void SetReachability(std::optional<Reachability> pretended) { *pretendedReachability = pretended; }

Reachability GetReachability() {
  if (*pretendedReachability) return **pretendedReachability;
  ifaddrs* all = nullptr;
  if (::getifaddrs(&all) != 0) return Reachability::None;
  bool isUp = false;  // the loopback counts: the game's own backend may live there
  for (ifaddrs* one = all; one; one = one->ifa_next) isUp |= one->ifa_addr && one->ifa_flags & IFF_UP;
  ::freeifaddrs(all);
  return isUp ? Reachability::Local : Reachability::None;
}

void OpenAddress(const std::string& address) {
  for (const char* allowed : {"https://", "http://", "mailto:", "market://"})
    if (address.starts_with(allowed)) {
      if (SDL_OpenURL(address.c_str()) != 0) LogWarning("could not open " + address + ": " + SDL_GetError());
      return;
    }
  LogWarning("refused to open " + address);
}

void SetSleepless(bool sleepless) { sleepless ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

Task<> RequestReview() {
  Log("the store asks for a rating");  // no store on this platform
  co_await NextFrame();
}
bool IsWithoutGraphics() { return false; }

}  // namespace Engine::Device
