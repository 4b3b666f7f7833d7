#include "game/backend/backend_settings.h"

#include <arpa/inet.h>

namespace Qov {

BackendSettings& BackendSettings::Get() { return GetAsset<BackendSettings>("backend"); }

static bool IsThisMachine(std::string host) {
  const size_t port = host.rfind(':');
  if (port != host.npos && host.find_first_not_of("0123456789", port + 1) == host.npos) host.resize(port);
  in_addr address{};
  return host == "localhost" || host == "[::1]" ||
         (inet_pton(AF_INET, host.c_str(), &address) == 1 && ntohl(address.s_addr) >> 24 == 127);
}

std::string BackendSettings::AddressOf(const std::string& host) const {
  return (scheme == "http" && IsThisMachine(host) ? "http://" : "https://") + host;
}

}  // namespace Qov
