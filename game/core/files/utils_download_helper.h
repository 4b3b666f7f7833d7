/// Downloads for components, which start them as routines. Each has 5 seconds, and tells its callback whether it
/// worked.
#pragma once
#include "engine/graphics/textures/texture.h"
#include "game/core/names.h"

namespace Varnholt::Utils::DownloadHelper {

Routine IEDownLoadTexture(std::string url, std::function<void(bool, Texture*)> callback);
/// An empty text counts as a failure.
Routine IEDownLoadText(std::string url, std::function<void(bool, const std::string&)> callback);
Routine IEDownloadAndSave(std::string url, std::string savedPath, std::function<void(bool)> callback);
/// Of the latest download, from 0 to 1.
float GetDownloadProgress();

}  // namespace Varnholt::Utils::DownloadHelper
