/*
 * Answers what the game asks about its device: lasting ids, memory, version and network. Several
 * answers can be replaced by a pretended one, which is looked at first; setting it to nothing
 * brings the real answer back. Ids are random when first made, then held in memory and in a file,
 * so that later runs find the same ones.
 */
#include "engine/files/device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/sysinfo.h>
#include <unistd.h>

#include <fstream>

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/data/guid.h"
#include "engine/files/files.h"
#include "engine/reflection/static.h"

namespace Engine::Device {

// Appended to the path itself: /data/game gives /data/game-device, a folder beside it and not
// within.
std::string Folder() { return Files::Persistent() + "-device"; }

static Static<Map<std::string, std::string>> ids;  // by their files

/// Made once for each device.
static std::string KeptId(const std::string& name, std::string (*make)()) {
  const std::string path = Folder() + "/" + name;
  std::string& id = (*ids)[path];
  if (!id.empty()) return id;
  // Made before the file is read, because its length is the measure for what was kept. A file that
  // is absent, cut short or holds other characters is replaced by this new id.
  id = make();
  const std::string kept = Files::Read(path).value_or("");
  if (kept.size() == id.size() && kept.find_first_not_of("0123456789abcdef-") == kept.npos) return id = kept;
  Files::WritePrivate(path, id);
  return id;
}

static std::string RandomBits128() { return ToHex(RandomBytes(16)); }
static std::string RandomGuid() { return TextForm<Guid>::ToText(Guid::New()); }

std::string Id() { return KeptId("device_id", RandomBits128); }

static Static<std::optional<std::string>> pretendedAdvertisingId;
void SetAdvertisingId(std::optional<std::string> pretended) { *pretendedAdvertisingId = std::move(pretended); }
std::string AdvertisingId() {
  // Asks whether a value was set, not whether it has text, so a pretended empty id counts too.
  return *pretendedAdvertisingId ? **pretendedAdvertisingId : KeptId("advertising_id", RandomGuid);
}

int SystemMemory() {
  struct sysinfo info{};
  // The system counts in units of mem_unit bytes. Widening comes before the product, which could
  // overflow where long has 32 bits; the shift then gives mebibytes, 4096 for 4 GiB. A failed call
  // gives 0, and so no video memory either.
  return ::sysinfo(&info) == 0 ? int(uint64_t(info.totalram) * info.mem_unit >> 20) : 0;
}

static Static<std::optional<int>> pretendedVideoMemory;
void SetVideoMemory(std::optional<int> pretended) { *pretendedVideoMemory = pretended; }
int VideoMemory() { return pretendedVideoMemory->value_or(SystemMemory() / 4); }  // phones share one memory

static Static<std::optional<std::string>> pretendedAppVersion;
void SetAppVersion(std::optional<std::string> pretended) { *pretendedAppVersion = std::move(pretended); }
const std::string& AppVersion() {
  static const std::string version = "1.0.0";
  return *pretendedAppVersion ? **pretendedAppVersion : version;
}
const std::string& AppId() {
  static const std::string id = "com.varnholt.game";
  return id;
}

static Static<std::optional<Reachability>> pretendedReachability;
void SetReachability(std::optional<Reachability> pretended) { *pretendedReachability = pretended; }

static Reachability AskForNetwork() {
  ifaddrs* all = nullptr;
  if (::getifaddrs(&all) != 0) return Reachability::None;
  bool isUp = false;  // the loopback counts: the game's own backend may live there
  // An interface may come without an address; such an entry does not count, even when it is up.
  for (ifaddrs* one = all; one; one = one->ifa_next) isUp |= one->ifa_addr && one->ifa_flags & IFF_UP;
  ::freeifaddrs(all);
  return isUp ? Reachability::Local : Reachability::None;
}

Reachability GetReachability() {
  if (*pretendedReachability) return **pretendedReachability;
  constexpr auto lasts = std::chrono::seconds(1);  // the system takes a while to answer, and some ask in every frame
  static auto askedAt = std::chrono::steady_clock::time_point::min();
  static Reachability answer;
  // The time is taken from now and not askedAt from now: askedAt begins at the least value there
  // is, and subtracting that would overflow. So the first call does ask, and later ones within a
  // second get the same answer.
  if (const auto now = std::chrono::steady_clock::now(); now - lasts > askedAt) askedAt = now, answer = AskForNetwork();
  return answer;
}
std::string ReachabilityName() { return EnumToText(TypeOf<Reachability>(), int64_t(GetReachability())); }

static Static<std::function<void()>> pretendedStore;
void SetStore(std::function<void()> pretended) { *pretendedStore = std::move(pretended); }

Task<> RequestReview() {
  Log("the store asks for a rating");  // no store on this platform
  co_await NextFrame();
  // Calling an empty function would throw, so it is tested first.
  if (*pretendedStore) (*pretendedStore)();
}
bool IsWithoutGraphics() { return false; }

}  // namespace Engine::Device
