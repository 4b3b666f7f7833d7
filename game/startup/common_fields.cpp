/*
 * Pairs the fields of two reflected types by name once, so that each later copy only walks the
 * pairs.
 */
#include "game/startup/common_fields.h"

namespace Varnholt {

// The one conversion there is, from float to int and toward zero: 2.9 becomes 2, and -2.9 becomes
// -2.
static bool IsCutOff(const Field& to, const Field& from) {
  return to.type == &TypeOf<int>() && from.type == &TypeOf<float>();
}

CommonFields::CommonFields(const Type& to, const Type& from) {
  for (const Field& field : to.fields)
    if (const Field* same = from.FindField(field.name))
      if (same->type == field.type || IsCutOff(field, *same)) pairs.emplace_back(&field, same);
}

void CommonFields::Copy(void* to, const void* from) const {
  for (auto [target, source] : pairs)
    if (IsCutOff(*target, *source))
      *static_cast<int*>(target->In(to)) = int(*static_cast<const float*>(source->In(from)));
    else
      target->type->assign(target->In(to), source->In(from));
}

}  // namespace Varnholt
