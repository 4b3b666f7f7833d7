#include "engine/reflection/static.h"

namespace Engine {

struct KnownStatic {
  AnyStatic* value;
  void (*reset)(AnyStatic&);
};
static std::vector<KnownStatic>& Known() {
  static auto* known = new std::vector<KnownStatic>;
  return *known;
}

AnyStatic::AnyStatic(void (*reset)(AnyStatic&)) { Known().push_back({this, reset}); }

void AnyStatic::ResetAll() {
  for (auto [value, reset] : Known()) reset(*value);
}

}  // namespace Engine
