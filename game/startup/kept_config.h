/// Configuration that was downloaded, kept on the device as it came: encrypted.
#pragma once
#include "game/core/names.h"

namespace Varnholt::KeptConfig {

/// Where a file goes; `folder` may be empty. Both names come from afar: if one of them could lead elsewhere the path is
/// empty, and the file is not kept.
std::string PathOf(const std::string& folder, const std::string& prefix, const std::string& name);
/// The end of an address, which names its file.
std::string NameOf(const std::string& address);
/// None when there is no such file.
std::optional<std::string> Read(const std::string& path);
/// Soon, beside the game. `make` gives the text.
void Write(const std::string& path, std::function<std::string()> make);

}  // namespace Varnholt::KeptConfig
