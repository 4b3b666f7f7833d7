#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

/// What changed in a list since it was last synced. `IsSameEntity` of its records tells which belong together, `Equals`
/// whether they still say the same.
template <class T>
struct SyncListDto : UpperCaseRecord {
  std::vector<T> insertValues, updateValues, deleteValues;

  SyncListDto() = default;
  SyncListDto(const std::vector<T>& lastState, const std::vector<T>& currentState) {
    for (const T& current : currentState)
      if (const T* last = Same(lastState, current); !last)
        insertValues.push_back(current);
      else if (!current.Equals(*last))
        updateValues.push_back(current);
    for (const T& last : lastState)
      if (!Same(currentState, last)) deleteValues.push_back(last);
  }
  bool IsEmpty() const { return insertValues.empty() && updateValues.empty() && deleteValues.empty(); }

private:
  static const T* Same(const std::vector<T>& list, const T& record) {
    for (const T& one : list)
      if (one.IsSameEntity(record)) return &one;
    return nullptr;
  }
  FIELDS(SyncListDto, insertValues, updateValues, deleteValues)
};

}  // namespace Varnholt
