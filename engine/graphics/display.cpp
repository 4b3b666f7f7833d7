#include "engine/graphics/display.h"

#include <dlfcn.h>

namespace Engine {

struct Display;  // as its library calls it; that may be missing
using OnError = int (*)(Display*);

static void (*lastWords)();

void OnDisplayGone(void (*call)()) {
  lastWords = call;
  auto setHandler = reinterpret_cast<OnError (*)(OnError)>(dlsym(RTLD_DEFAULT, "XSetIOErrorHandler"));
  OnError handler = [](Display*) {
    if (lastWords) std::exchange(lastWords, nullptr)();
    return 0;
  };
  if (setHandler) setHandler(handler);
}

}  // namespace Engine
