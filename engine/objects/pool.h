/// For what comes and goes many times a second: memory given back is handed out again to things of about that size.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Pooled {
  static void* operator new(size_t size);
  static void* operator new(size_t, void* place) { return place; }
  static void operator delete(void* memory, size_t size);
};

}  // namespace Engine
