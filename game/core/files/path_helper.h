/// Where things lie on the device, as paths and as addresses.
#pragma once
#include "engine/files/files.h"
#include "game/core/names.h"

namespace Varnholt::PathHelper {

inline std::string GetLocalPath(const std::string& fileName) { return Files::Persistent() + "/" + fileName; }
inline std::string GetTempPath(const std::string& fileName) { return Files::Temporary() + "/" + fileName; }
inline std::string LoadUrl(const std::string& path) { return "file://" + path; }
/// Of the assets inside the installed package.
inline std::string StreamingURL() { return "jar:file://" + Files::Package() + "!/assets/"; }

}  // namespace Varnholt::PathHelper
