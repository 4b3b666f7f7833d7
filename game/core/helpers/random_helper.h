/// Picks from lists, by weight or evenly, and random texts.
#pragma once
#include "engine/random/random.h"
#include "game/core/names.h"

namespace Varnholt::RandomHelper {

/// The first element at which the running sum of weights reaches a random part of their total. Not for empty lists.
template <class List, class WeightOf>
typename List::value_type RandomElementByWeight(const List& sequence, WeightOf weightOf, RandomSource& random) {
  float total = 0, sum = 0;
  for (const auto& element : sequence) total += weightOf(element);
  float wanted = total * float(random.Double());
  for (const auto& element : sequence)
    if ((sum += weightOf(element)) >= wanted) return element;
  return *std::begin(sequence);
}
template <class List, class WeightOf>
typename List::value_type RandomElementByWeight(const List& sequence, WeightOf weightOf) {
  RandomSource fresh;
  return RandomElementByWeight(sequence, weightOf, fresh);
}

/// What a fresh T is when the list is empty.
template <class T>
T SelectRandom(const std::vector<T>& list) {
  if (list.empty()) return T{};
  return list[list.size() == 1 ? 0 : engineRandom.Below(int(list.size()))];
}

/// Not for empty lists.
template <class List>
typename List::value_type RandomElement(const List& sequence) {
  return *std::next(std::begin(sequence), RandomSource().Below(int(std::size(sequence))));
}

/// Different ones in random order, fewer when the list has fewer.
template <class T>
std::vector<T> GetRandomElements(const std::vector<T>& list, int count) {
  RandomSource random;
  std::vector<std::pair<int, const T*>> order;
  for (const T& element : list) order.emplace_back(random.Integer(), &element);
  std::stable_sort(order.begin(), order.end(), [](auto& a, auto& b) { return a.first < b.first; });
  order.resize(std::clamp<size_t>(std::max(count, 0), 0, list.size()));
  std::vector<T> chosen;
  for (auto& [key, element] : order) chosen.push_back(*element);
  return chosen;
}

template <class T>
void Shuffle(std::vector<T>& list, RandomSource& random = sharedRandom) {
  for (int left = int(list.size()); left > 1;) {
    int chosen = random.Below(left--);
    std::swap(list[chosen], list[left]);
  }
}

std::string RandomNumberStringLength(int length);
std::string RandomStringWithLength(int length);
/// All different; their lengths lie between the two, both included. There must be that many.
std::vector<std::string> NextStrings(RandomSource& random, std::string_view allowedChars, std::pair<int, int> lengths,
                                     int count);

}  // namespace Varnholt::RandomHelper
