#pragma once
#include "engine/precompiled.h"

namespace Server {

/// A long list or table of a profile, cut into entries that stay text: whoever changes one needn't read and write all
/// of it, for which everybody else would wait. Only for JSON that the server has written. A record goes by its `Id`, or
/// else by its first member, an entry of a table by its name, as they stand there. No text is copied.
class Pieces {
public:
  explicit Pieces(std::string_view json);
  static std::string_view KeyOf(std::string_view piece);

  bool Has(std::string_view key) const { return places.contains(key); }
  size_t Size() const { return places.size(); }
  std::vector<std::string_view> Keys() const;
  /// In place of the one with the same key, else at the end.
  void Set(std::string_view text);
  /// False when there was none.
  bool Remove(std::string_view key);
  std::string Json() const;

private:
  struct Piece {
    std::string_view key, text;  // removed ones have no text
  };
  void Add(std::string_view text);

  char first, last;  // brackets
  std::vector<Piece> all;
  std::unordered_map<std::string_view, size_t> places;
};

}  // namespace Server
