/*
 * Converts, searches and edits a value that holds one of several shapes. The conversions lean on
 * each other: Bool asks Number and Text, Integer falls back to Number, and where nothing fits the
 * caller's `otherwise` comes back. Lookups leave the value alone, while MakeList, MakeTable and a
 * Set that adds an entry turn another shape into the one they need and drop what it held.
 */
#include "engine/data/value.h"

#include "engine/data/numbers.h"

namespace Engine {

// Goes through text so that 0.1f becomes the double 0.1 and not 0.10000000149011612, as a plain
// cast would give.
Value::Value(float value) : content(TextToNumber<double>(NumberToText(value)).value_or(value)) {}

bool Value::Bool(bool otherwise) const {
  if (const bool* value = std::get_if<bool>(&content)) return *value;
  if (IsNumber()) return Number() != 0;
  std::string text = Text();
  return text == "true" ? true : text == "false" ? false : otherwise;
}

int64_t Value::Integer(int64_t otherwise) const {
  if (const int64_t* value = std::get_if<int64_t>(&content)) return *value;
  if (const bool* value = std::get_if<bool>(&content)) return *value;
  if (const std::string* text = std::get_if<std::string>(&content))
    if (auto number = TextToNumber<int64_t>(*text)) return *number;
  // Reached by doubles and by texts such as "12.7", which gives 12. NaN and magnitudes from 2^63
  // up fail the test below, since casting them would be undefined.
  double number = Number(double(otherwise));
  return std::abs(number) < 0x1p63 && !IsNull() ? int64_t(number) : otherwise;
}

double Value::Number(double otherwise) const {
  if (const double* value = std::get_if<double>(&content)) return *value;
  // An unsigned number above INT64_MAX lies here as negative bits: 2^64 - 1 is stored as -1 and
  // must be read back as unsigned.
  if (const int64_t* value = std::get_if<int64_t>(&content)) return beyondSigned ? double(uint64_t(*value)) : *value;
  if (const std::string* text = std::get_if<std::string>(&content))
    return TextToNumber<double>(*text).value_or(otherwise);
  return otherwise;
}

std::string Value::Text(std::string otherwise) const {
  if (const std::string* text = std::get_if<std::string>(&content)) return *text;
  if (const bool* value = std::get_if<bool>(&content)) return *value ? "true" : "false";
  if (const double* value = std::get_if<double>(&content)) return NumberToText(*value);
  if (const int64_t* value = std::get_if<int64_t>(&content))
    return beyondSigned ? NumberToText(uint64_t(*value)) : NumberToText(*value);
  return otherwise;
}

size_t Value::Size() const { return IsTable() ? Entries().size() : Items().size(); }

const Value::List& Value::Items() const {
  static const List none;
  const List* list = std::get_if<List>(&content);
  return list ? *list : none;
}

const Value::Table& Value::Entries() const {
  static const Table none;
  const Table* table = std::get_if<Table>(&content);
  return table ? *table : none;
}

Value::List& Value::MakeList() { return IsList() ? std::get<List>(content) : content.emplace<List>(); }
Value::Table& Value::MakeTable() { return IsTable() ? std::get<Table>(content) : content.emplace<Table>(); }

const Value* Value::Find(std::string_view name) const {
  const Table& table = Entries();
  for (auto entry = table.rbegin(); entry != table.rend(); ++entry)
    if (entry->first == name) return &entry->second;
  return nullptr;
}

const Value& Value::operator[](std::string_view name) const {
  // One lasting null for all misses, so value["a"]["b"] works even where "a" is missing.
  static const Value null;
  const Value* found = Find(name);
  return found ? *found : null;
}

const Value& Value::operator[](size_t index) const {
  static const Value null;
  return index < Items().size() ? Items()[index] : null;
}

Value& Value::Set(std::string_view name) {
  if (const Value* found = Find(name)) return const_cast<Value&>(*found);
  // A new entry may move the table's storage, so references from earlier calls may not outlive
  // this.
  return MakeTable().emplace_back(name, Value()).second;
}

bool Value::Remove(std::string_view name) {
  // Takes every entry of that name; removing only the last would let an earlier one show through
  // Find again.
  return IsTable() && std::erase_if(MakeTable(), [&](const auto& entry) { return entry.first == name; }) > 0;
}

}  // namespace Engine
