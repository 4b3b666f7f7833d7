/// Data without a fixed shape: what JSON holds. Maps keep their order.
#pragma once
#include "engine/reflection/type.h"

namespace Engine {

class Value {
public:
  using List = std::vector<Value>;
  using Table = std::vector<std::pair<std::string, Value>>;

  Value() = default;
  Value(std::nullptr_t) {}
  Value(bool value) : content(value) {}
  template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
  Value(T value)
      : content(int64_t(value)), beyondSigned(std::is_unsigned_v<T> && uint64_t(value) > uint64_t(INT64_MAX)) {}
  Value(double value) : content(value) {}
  Value(float value);  // the shortest text that reads back as this float
  Value(std::string value) : content(std::move(value)) {}
  Value(std::string_view value) : content(std::string(value)) {}
  Value(const char* value) : content(std::string(value)) {}
  Value(List value) : content(std::move(value)) {}
  Value(Table value) : content(std::move(value)) {}

  bool IsNull() const { return content.index() == 0; }
  bool IsBool() const { return std::holds_alternative<bool>(content); }
  bool IsInteger() const { return std::holds_alternative<int64_t>(content); }
  bool IsNumber() const { return IsInteger() || std::holds_alternative<double>(content); }
  bool IsText() const { return std::holds_alternative<std::string>(content); }
  bool IsList() const { return std::holds_alternative<List>(content); }
  bool IsTable() const { return std::holds_alternative<Table>(content); }

  // What it holds, or `otherwise` when it holds something else. Numbers and texts that read as numbers convert.
  bool Bool(bool otherwise = false) const;
  int64_t Integer(int64_t otherwise = 0) const;
  double Number(double otherwise = 0) const;
  std::string Text(std::string otherwise = "") const;

  size_t Size() const;
  const List& Items() const;     // empty when it is no list
  const Table& Entries() const;  // empty when it is no table
  List& MakeList();
  Table& MakeTable();

  /// Null when it is not there; the last one when a name is given twice.
  const Value& operator[](std::string_view name) const;
  const Value& operator[](size_t index) const;
  const Value* Find(std::string_view name) const;
  /// The entry of that name, made when new.
  Value& Set(std::string_view name);
  void Set(std::string_view name, Value value) { Set(name) = std::move(value); }
  bool Remove(std::string_view name);
  void Add(Value value) { MakeList().push_back(std::move(value)); }

  /// Wherever it was written.
  bool operator==(const Value& other) const { return content == other.content && beyondSigned == other.beyondSigned; }

  bool IsBeyondSigned() const { return beyondSigned; }  // an unsigned 64-bit number stored in Integer's bits

  // Where content wrote it: 0 when it did not come from a file that people write.
  uint32_t line = 0;

private:
  std::variant<std::monostate, bool, int64_t, double, std::string, List, Table> content;
  bool beyondSigned = false;
};

template <>
struct Describing::Fill<Value> {
  static void In(Type& type) { Single<Value>(type, "anything", Kind::Dynamic); }
};

}  // namespace Engine
