#pragma once
#include <random>

#include "engine/data/json.h"
#include "game/core/names.h"

namespace Varnholt {

/// What a bad network, a full disk, an old version or a broken server makes of data; the same for the same seed.
class Damager {
public:
  enum class Harm { Drop, SwapType, UnknownId, HugeNumber };

  explicit Damager(int seed) : random(uint32_t(seed)) {}

  /// Either of the next two.
  std::string To(std::string_view json);
  /// Any text: cut, a bit flipped, a piece lost or doubled, something that no parser takes put in.
  std::string Bytes(std::string text);
  /// A few harms; it is still JSON. Records that are kept as texts within it get their share.
  Value Members(Value record);
  /// Nothing happens when it has no place for that harm.
  void Do(Harm harm, Value& record);

  /// Only by harms after which it can still be read: those get past the parser, to the rules of the game. With a name,
  /// only in that member of its JSON.
  template <class T>
  T Readable(const T& record, std::string_view member = "") {
    T damaged{};
    Readable(TypeOf<T>(), &record, &damaged, member);
    return damaged;
  }

private:
  void Readable(const Type& type, const void* record, void* damaged, std::string_view member);
  size_t Below(size_t count) { return random() % count; }
  template <class T>
  auto& Any(T& choices) {
    return choices[Below(std::size(choices))];
  }

  std::mt19937 random;
};

}  // namespace Varnholt
