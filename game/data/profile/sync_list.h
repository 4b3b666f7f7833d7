#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

/// Records of which only changes are sent: `IsSameEntity` tells which of two states belong together, `Equals` whether
/// they still say the same.
template <class T>
concept ISyncEntity = requires(const T& record) {
  { record.IsSameEntity(record) } -> std::same_as<bool>;
  { record.Equals(record) } -> std::same_as<bool>;
};

/// What changed in a list since it was last synced.
template <ISyncEntity T>
struct SyncListDto : UpperCaseRecord {
  std::vector<T> insertValues, updateValues, deleteValues;

  SyncListDto() = default;
  /// Whatever `unanswered` names goes along, changed or not: nobody knows whether it arrived.
  SyncListDto(const std::vector<T>& lastState, const std::vector<T>& currentState, const SyncListDto& unanswered = {}) {
    for (const T& current : currentState)
      if (!Has(lastState, current))
        insertValues.push_back(current);
      else if (IsChanged(lastState, current) || unanswered.Names(current))
        updateValues.push_back(current);
    for (auto* known : {&lastState, &unanswered.insertValues, &unanswered.updateValues, &unanswered.deleteValues})
      for (const T& last : *known)
        if (!Has(currentState, last) && !Has(deleteValues, last)) deleteValues.push_back(last);
  }
  bool Names(const T& record) const {
    return Has(insertValues, record) || Has(updateValues, record) || Has(deleteValues, record);
  }
  bool IsEmpty() const { return insertValues.empty() && updateValues.empty() && deleteValues.empty(); }

private:
  static bool Has(const std::vector<T>& list, const T& record) {
    return std::ranges::any_of(list, [&](const T& one) { return one.IsSameEntity(record); });
  }
  static bool IsChanged(const std::vector<T>& list, const T& record) {
    return std::ranges::any_of(list, [&](const T& one) { return record.IsSameEntity(one) && !record.Equals(one); });
  }
  FIELDS(SyncListDto, insertValues, updateValues, deleteValues)
};

/// What was done to a `SyncList`, in the order in which it happened.
template <class T>
struct SyncDto : UpperCaseRecord {
  std::vector<T> insertItems, removeItems, updateItems;
  FIELDS(SyncDto, insertItems, removeItems, updateItems)
};

/// A list that remembers what was done to it.
template <class T>
class SyncList {
public:
  SyncList() = default;
  explicit SyncList(std::vector<T> items) : items(std::move(items)) {}

  void Add(T item) { Insert(Count(), std::move(item)); }
  void Insert(int index, T item) {
    changes.insertItems.push_back(item);
    items.insert(items.begin() + index, std::move(item));
  }
  void Set(int index, T item) {
    changes.updateItems.push_back(item);
    items[index] = std::move(item);
  }
  void RemoveAt(int index) {
    changes.removeItems.push_back(items[index]);
    items.erase(items.begin() + index);
  }
  bool Remove(const T& item) {
    const int index = IndexOf(item);
    if (index >= 0) RemoveAt(index);
    return index >= 0;
  }
  /// What was put in and changed before no longer counts.
  void Clear() {
    changes.insertItems.clear(), changes.updateItems.clear();
    changes.removeItems.insert(changes.removeItems.end(), items.begin(), items.end());
    items.clear();
  }
  const SyncDto<T>& GetSyncDto() const { return changes; }

  int Count() const { return int(items.size()); }
  const T& operator[](int index) const { return items[index]; }
  int IndexOf(const T& item) const {
    auto place = std::find(items.begin(), items.end(), item);
    return place == items.end() ? -1 : int(place - items.begin());
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }
  void CopyTo(std::vector<T>& list, int index) const { std::copy(items.begin(), items.end(), list.begin() + index); }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }

private:
  std::vector<T> items;
  SyncDto<T> changes;
};

/// Rows for a sheet that designers work with.
template <class T>
struct SyncToSheetBaseDto : UpperCaseRecord {
  std::string gSheetId;
  std::string range;  // "GameCards!A2:F10000"
  std::vector<T> values;
  FIELDS(SyncToSheetBaseDto, gSheetId, range, values)
};

/// What another device has done to records of a list, entry by entry; `join` gets ours first.
template <ISyncEntity T>
void JoinEntries(std::vector<T>& mine, const std::vector<T>& theirs, const auto& join) {
  for (const T& other : theirs) {
    auto same = std::ranges::find_if(mine, [&](const T& one) { return one.IsSameEntity(other); });
    same == mine.end() ? void(mine.push_back(other)) : join(*same, other);
  }
}

/// Set here or there.
inline void JoinFlags(std::vector<bool>& mine, const std::vector<bool>& theirs) {
  if (mine.size() < theirs.size()) mine.resize(theirs.size());
  for (size_t i = 0; i < theirs.size(); ++i) mine[i] = mine[i] || theirs[i];
}

}  // namespace Varnholt
