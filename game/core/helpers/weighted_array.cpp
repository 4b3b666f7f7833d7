/*
 * Draws ids by weight from a list of running sums. `AddElement` appends the new total, `Remove`
 * lowers the sums behind the gap, and `GetRandomItem` takes the first sum that reaches a random
 * number.
 */
#include "game/core/helpers/weighted_array.h"

#include "engine/random/random.h"

namespace Varnholt {

void WeightedArray::AddElement(std::string element, float weight) {
  sumWeight += weight;
  elements.push_back({std::move(element), sumWeight});
}

static auto PlaceOf(auto& elements, const std::string& id) {
  return std::find_if(elements.begin(), elements.end(), [&](const auto& element) { return element.id == id; });
}

void WeightedArray::Remove(const std::string& element) {
  auto found = PlaceOf(elements, element);
  if (found == elements.end()) return;
  // Its own weight is the step from the sum before it. From sums 2, 5, 10, removing the second
  // takes off 3 and leaves 2, 7.
  float own = found->weight - (found == elements.begin() ? 0 : std::prev(found)->weight);
  for (auto later = elements.erase(found); later != elements.end(); ++later) later->weight -= own;
  sumWeight -= own;
}

bool WeightedArray::Contains(const std::string& element) const { return PlaceOf(elements, element) != elements.end(); }

std::optional<std::string> WeightedArray::GetRandomItem() const {
  float wanted = engineRandom.Float(0, sumWeight);
  // With sums 2, 5, 10, a draw of 6 picks the third.
  for (const Element& element : elements)
    if (element.weight >= wanted) return element.id;
  return std::nullopt;
}

}  // namespace Varnholt
