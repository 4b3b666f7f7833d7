/*
 * Lists each Static with the function that rebuilds it, so that ResetAll can go through them in
 * the order they were made.
 */
#include "engine/reflection/static.h"

namespace Engine {

struct KnownStatic {
  AnyStatic* value;
  void (*reset)(AnyStatic&);
};
static std::vector<KnownStatic>& KnownStatics() {
  // Made at first use, because statics of other files may register before this one's are ready.
  static auto* known = new std::vector<KnownStatic>;
  return *known;
}

AnyStatic::AnyStatic(void (*reset)(AnyStatic&)) { KnownStatics().push_back({this, reset}); }

void AnyStatic::ResetAll() {
  for (auto [value, reset] : KnownStatics()) reset(*value);
}

}  // namespace Engine
