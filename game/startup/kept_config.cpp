#include "game/startup/kept_config.h"

#include "engine/base/log.h"
#include "engine/files/files.h"

namespace Varnholt::KeptConfig {

static bool IsPlain(const std::string& name) {
  auto leadsElsewhere = [](unsigned char c) { return c < ' ' || c == 127 || c == '/' || c == '\\'; };
  return !name.empty() && name.find("..") == name.npos && std::ranges::none_of(name, leadsElsewhere);
}

std::string PathOf(const std::string& folder, const std::string& prefix, const std::string& name) {
  if (!IsPlain(name) || (!folder.empty() && !IsPlain(folder))) return "";
  return Files::Persistent() + "/" + (folder.empty() ? "" : folder + "/") + prefix + name;
}

std::string NameOf(const std::string& address) { return address.substr(address.rfind('/') + 1); }

std::optional<std::string> Read(const std::string& path) {
  if (path.empty()) return {};
  return Files::Read(path);
}

void Write(const std::string& path, std::function<std::string()> make) {
  if (path.empty()) return;
  Files::InBackground([path, make = std::move(make)] {
    if (!Files::Write(path, make())) LogWarning("Could not keep " + path);
  });
}

}  // namespace Varnholt::KeptConfig
