/// Maps and sets that are walked in the order in which things were put in. Anything with a hash can be a key,
/// references too, also after their object is gone.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// What maps and sets share: entries in order, and where each key stands.
template <class K, class Entry>
class InOrder {
public:
  bool Contains(const K& key) const { return places.contains(key); }
  bool Remove(const K& key) {
    auto place = places.find(key);
    if (place == places.end()) return false;
    size_t index = place->second;
    places.erase(place);
    entries.erase(entries.begin() + index);
    for (; index < entries.size(); ++index) places[KeyOf(entries[index])] = index;
    return true;
  }
  void Clear() { entries.clear(), places.clear(); }

  size_t Size() const { return entries.size(); }
  bool IsEmpty() const { return entries.empty(); }
  const Entry& At(size_t index) const { return entries[index]; }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

protected:
  static const K& KeyOf(const Entry& entry) {
    if constexpr (std::is_same_v<Entry, K>)
      return entry;
    else
      return entry.first;
  }

  std::vector<Entry> entries;
  std::unordered_map<K, size_t> places;
};

template <class K, class V>
struct MapEntry {
  K first;
  V second;
};

template <class K, class V>
class Map : public InOrder<K, MapEntry<K, V>> {
public:
  using Entry = MapEntry<K, V>;

  Map() = default;
  Map(std::initializer_list<Entry> list) {
    for (const Entry& entry : list) (*this)[entry.first] = entry.second;
  }

  V& operator[](const K& key) {
    if (V* value = Find(key)) return *value;
    this->places.emplace(key, this->entries.size());
    return this->entries.emplace_back(Entry{key, V()}).second;
  }
  V* Find(const K& key) {
    auto place = this->places.find(key);
    return place == this->places.end() ? nullptr : &this->entries[place->second].second;
  }
  const V* Find(const K& key) const { return const_cast<Map*>(this)->Find(key); }
  /// The value, or `otherwise` when there is none.
  V Get(const K& key, V otherwise = V()) const {
    const V* value = Find(key);
    return value ? *value : otherwise;
  }

  using InOrder<K, Entry>::At;
  using InOrder<K, Entry>::begin;
  using InOrder<K, Entry>::end;
  Entry& At(size_t index) { return this->entries[index]; }
  auto begin() { return this->entries.begin(); }
  auto end() { return this->entries.end(); }
};

template <class K>
class Set : public InOrder<K, K> {
public:
  Set() = default;
  Set(std::initializer_list<K> list) {
    for (const K& key : list) Add(key);
  }

  /// False when it was in already.
  bool Add(const K& key) {
    if (!this->places.emplace(key, this->entries.size()).second) return false;
    this->entries.push_back(key);
    return true;
  }
};

}  // namespace Engine

template <>
struct std::hash<Engine::Int2> {
  size_t operator()(Engine::Int2 v) const { return std::hash<int64_t>()(int64_t(v.x) << 32 ^ uint32_t(v.y)); }
};
