/// Maps and sets that are walked in the order in which things were put in. Anything with a hash can be a key,
/// references too, also after their object is gone.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

template <class K, class V>
class Map {
public:
  struct Entry {
    K first;
    V second;
  };

  Map() = default;
  Map(std::initializer_list<Entry> list) {
    for (const Entry& entry : list) (*this)[entry.first] = entry.second;
  }

  V& operator[](const K& key) {
    if (V* value = Find(key)) return *value;
    places.emplace(key, entries.size());
    return entries.emplace_back(Entry{key, V()}).second;
  }
  V* Find(const K& key) {
    auto place = places.find(key);
    return place == places.end() ? nullptr : &entries[place->second].second;
  }
  const V* Find(const K& key) const { return const_cast<Map*>(this)->Find(key); }
  /// The value, or `otherwise` when there is none.
  V Get(const K& key, V otherwise = V()) const {
    const V* value = Find(key);
    return value ? *value : otherwise;
  }
  bool Contains(const K& key) const { return places.contains(key); }
  bool Remove(const K& key) {
    auto place = places.find(key);
    if (place == places.end()) return false;
    size_t index = place->second;
    places.erase(place);
    entries.erase(entries.begin() + index);
    for (; index < entries.size(); ++index) places[entries[index].first] = index;
    return true;
  }
  void Clear() { entries.clear(), places.clear(); }

  size_t Size() const { return entries.size(); }
  bool IsEmpty() const { return entries.empty(); }
  Entry& At(size_t index) { return entries[index]; }
  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

private:
  std::vector<Entry> entries;
  std::unordered_map<K, size_t> places;
};

template <class K>
class Set {
public:
  Set() = default;
  Set(std::initializer_list<K> list) {
    for (const K& key : list) Add(key);
  }

  /// False when it was in already.
  bool Add(const K& key) {
    if (!places.emplace(key, entries.size()).second) return false;
    entries.push_back(key);
    return true;
  }
  bool Contains(const K& key) const { return places.contains(key); }
  bool Remove(const K& key) {
    auto place = places.find(key);
    if (place == places.end()) return false;
    size_t index = place->second;
    places.erase(place);
    entries.erase(entries.begin() + index);
    for (; index < entries.size(); ++index) places[entries[index]] = index;
    return true;
  }
  void Clear() { entries.clear(), places.clear(); }

  size_t Size() const { return entries.size(); }
  bool IsEmpty() const { return entries.empty(); }
  const K& At(size_t index) const { return entries[index]; }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

private:
  std::vector<K> entries;
  std::unordered_map<K, size_t> places;
};

}  // namespace Engine

template <>
struct std::hash<Engine::Int2> {
  size_t operator()(Engine::Int2 v) const { return std::hash<int64_t>()(int64_t(v.x) << 32 ^ uint32_t(v.y)); }
};
