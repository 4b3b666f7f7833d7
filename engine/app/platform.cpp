/*
 * Reads the device's language, opens addresses and keeps the screen awake through SDL; a function
 * given to SetBrowser stands in for the real browser, but only after an address has passed the
 * prefix check.
 */
#include "engine/app/platform.h"

#include <SDL2/SDL.h>

#include "engine/base/log.h"
#include "engine/reflection/static.h"

namespace Engine::Device {

std::string Language() {
  std::string language = "en";
  if (SDL_Locale* locales = SDL_GetPreferredLocales()) {
    // Only the first, most preferred entry counts; it is copied before the list is freed.
    if (locales->language) language = locales->language;
    SDL_free(locales);
  }
  return language;
}

static Static<std::function<void(const std::string&)>> pretendedBrowser;
void SetBrowser(std::function<void(const std::string&)> pretended) { *pretendedBrowser = std::move(pretended); }

void OpenAddress(const std::string& address) {
  for (const char* allowed : {"https://", "http://", "mailto:", "market://"})
    if (address.starts_with(allowed)) {
      if (*pretendedBrowser) return (*pretendedBrowser)(address);
      if (SDL_OpenURL(address.c_str()) != 0) LogWarning("could not open " + address + ": " + SDL_GetError());
      return;
    }
  LogWarning("refused to open " + address);
}

void SetSleepless(bool sleepless) { sleepless ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

}  // namespace Engine::Device
