/// What the game asks of whatever shows its window.
#pragma once
#include "engine/precompiled.h"

namespace Engine::Device {

std::string Language();                        // "en", "vi", ...: of the device's settings
void OpenAddress(const std::string& address);  // in the browser; only http, https, mailto and market addresses
void SetBrowser(std::function<void(const std::string& address)> pretended);  // for tests; none is the real one
void SetSleepless(bool sleepless);                                           // the screen stays on while the game shows

}  // namespace Engine::Device
