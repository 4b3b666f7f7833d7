/// Tables and what the game makes of them have most fields in common.
#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// Which fields two records have both, by their names. Those of different types are left out, unless a number becomes a
/// whole one.
class CommonFields {
public:
  CommonFields(const Type& to, const Type& from);
  void Copy(void* to, const void* from) const;

private:
  std::vector<std::pair<const Field*, const Field*>> pairs;
};

/// Whole numbers are cut off.
template <class To, class From>
void CopyCommonFields(To& to, const From& from) {
  static const CommonFields common(TypeOf<To>(), TypeOf<From>());
  common.Copy(&to, &from);
}

}  // namespace Varnholt
