#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// Ids that come up as often as their weights say, and can be taken out again.
class WeightedArray {
public:
  struct Element {
    std::string id;
    float weight;  // with all before it
  };

  /// An id may be in several times.
  void AddElement(std::string element, float weight);
  void Remove(const std::string& element);  // the first of that id
  bool Contains(const std::string& element) const;
  void Clear() { *this = {}; }
  /// None when it is empty.
  std::optional<std::string> GetRandomItem() const;

  const std::vector<Element>& Elements() const { return elements; }
  float SumWeight() const { return sumWeight; }

private:
  std::vector<Element> elements;
  float sumWeight = 0;
};

}  // namespace Varnholt
