/*
 * Moves one plain value between a Value and the memory of a field, guided by the field's Type.
 * ReadSingle picks a reader by kind; integers and enums end in SetInteger, the one place that
 * checks ranges. The readers for numbers, bools and vectors write to the field only once the value
 * fits, so a refusal leaves it as it was. WriteSingle goes the other way, and KeyToText builds on
 * it.
 */
#include "engine/data/convert.h"

#include "engine/base/color.h"
#include "engine/data/json.h"

namespace Engine {

// Folds only A to Z, so the bytes of other UTF-8 letters must match exactly.
bool SameIgnoringCase(std::string_view a, std::string_view b) {
  auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
  return std::equal(a.begin(), a.end(), b.begin(), b.end(), [&](char x, char y) { return lower(x) == lower(y); });
}

namespace {

uint64_t IntegerAt(const Type& type, const void* place) {
  uint64_t bits = 0;
  std::memcpy(&bits, place, type.size);
  // Shifting up and back copies the sign into the unused bytes: an 8-bit -2 is 0xFE, moves up by
  // 56 bits and returns as a 64-bit -2.
  int unused = 64 - int(type.size) * 8;
  return type.isSigned ? uint64_t(int64_t(bits << unused) >> unused) : bits;
}

bool SetInteger(const Type& type, void* place, int64_t number, bool beyondSigned) {
  if (type.isSigned || type.size < 8) {
    // Signed 16 bits leave 15 for the amount, so -32768 to 32767 fit; unsigned 8 bits take 0 to
    // 255. 63 bits are set apart because the subtraction would overflow.
    int bits = int(type.size) * 8 - type.isSigned;
    int64_t most = bits == 63 ? INT64_MAX : (int64_t(1) << bits) - 1;
    if (beyondSigned || number > most || number < (type.isSigned ? -most - 1 : 0)) return false;
  } else if (number < 0 && !beyondSigned) {
    // With beyondSigned the same negative bits mean a number above INT64_MAX, which fits into 64
    // unsigned bits.
    return false;
  }
  std::memcpy(place, &number, type.size);
  return true;
}

bool ReadInteger(const Type& type, void* place, const Value& value) {
  if (value.IsInteger()) return SetInteger(type, place, value.Integer(), value.IsBeyondSigned());
  if (value.IsBool()) return SetInteger(type, place, value.Bool(), false);
  // NaN is unequal to itself, so a value without a number fails the comparisons below.
  double number = value.Number(NAN);
  if (value.IsText() && number == std::trunc(number) && std::abs(number) >= 0x1p53) {  // too long for a double
    // As a double, 9007199254740993 would end in 992; the parser keeps each digit. The inner call
    // gets an integer and goes no deeper.
    Value exact = ParseJson(value.Text());
    return exact.IsInteger() && ReadInteger(type, place, exact);
  }
  return number == std::trunc(number) && std::abs(number) < 0x1p63 && SetInteger(type, place, int64_t(number), false);
}

bool ReadEnum(const Type& type, void* place, const Value& value) {
  if (!value.IsText()) return ReadInteger(type, place, value);
  std::string text = value.Text();
  // The exact pass comes first, so that names differing only in case can still be told apart. A
  // text that matches no name may yet be a number, which need not belong to a name.
  for (bool exactly : {true, false})
    for (const auto& [name, number] : type.names)
      if (exactly ? name == text : SameIgnoringCase(name, text)) return SetInteger(type, place, number, false);
  return ReadInteger(type, place, value);
}

bool ReadFloats(const Type& type, void* place, const Value& value) {
  float numbers[4];
  size_t count = value.Items().size();
  for (size_t i = 0; i < std::min<size_t>(count, 4); ++i)
    if (!ReadSingle(TypeOf<float>(), &numbers[i], value.Items()[i])) return false;

  if (*type.id == typeid(Color)) {
    std::optional<Color> color = value.IsText() ? ColorFromText(value.Text()) : std::nullopt;
    if (count == 3 || count == 4) color = {numbers[0], numbers[1], numbers[2], count == 4 ? numbers[3] : 1};
    if (color) *static_cast<Color*>(place) = *color;
    return color.has_value();
  }
  if (*type.id == typeid(Quat)) {
    // A single number turns about the second axis: 90 is read as the degrees 0, 90, 0. Three
    // numbers are degrees too, while four are copied as the quaternion itself.
    if (!value.IsList() && ReadSingle(TypeOf<float>(), &numbers[1], value)) numbers[0] = numbers[2] = 0, count = 3;
    if (count == 3) *static_cast<Quat*>(place) = FromDegrees({numbers[0], numbers[1], numbers[2]});
    if (count == 4) std::memcpy(place, numbers, type.size);
    return count >= 3;
  }
  // One number stands for all parts: 2 becomes 2, 2, 2 in a type of three. The buffer has room for
  // four, so no type of this kind may be larger.
  bool sameForAll = !value.IsList() && ReadSingle(TypeOf<float>(), &numbers[0], value);
  if (sameForAll) std::fill(numbers + 1, numbers + 4, numbers[0]);
  if (!sameForAll && count != size_t(type.count)) return false;
  std::memcpy(place, numbers, type.size);
  return true;
}

bool ReadBool(void* place, const Value& value) {
  // Going through the text lets true, 1 and "yes" share one path. Case counts here.
  std::string text = value.Text();
  bool yes = text == "true" || text == "yes" || text == "on" || text == "1";
  bool no = text == "false" || text == "no" || text == "off" || text == "0";
  if (yes || no) *static_cast<bool*>(place) = yes;
  return yes || no;
}

/// Lists stand for texts like "Enemy, Building".
bool ReadCustom(const Type& type, void* place, const Value& value) {
  std::string text = value.Text();
  for (const Value& item : value.Items()) text += (text.empty() ? "" : ", ") + item.Text();
  return !value.IsTable() && type.fromText && type.fromText(place, text);
}

}  // namespace

// These are the kinds that ReadSingle has a case for; a new kind must be added to both.
bool IsSingle(const Type& type) {
  switch (type.kind) {
    case Kind::Bool:
    case Kind::Integer:
    case Kind::Float:
    case Kind::Text:
    case Kind::Enum:
    case Kind::Floats:
    case Kind::Custom:
      return true;
    default:
      return false;
  }
}

bool ReadSingle(const Type& type, void* place, const Value& value) {
  switch (type.kind) {
    case Kind::Bool:
      return ReadBool(place, value);
    case Kind::Integer:
      return ReadInteger(type, place, value);
    case Kind::Enum:
      return ReadEnum(type, place, value);
    case Kind::Floats:
      return ReadFloats(type, place, value);
    case Kind::Custom:
      return ReadCustom(type, place, value);
    case Kind::Float: {
      double number = value.Number(NAN);
      if (value.IsNull() || value.IsBool() || std::isnan(number)) return false;
      type.size == sizeof(float) ? void(*static_cast<float*>(place) = float(number))
                                 : void(*static_cast<double*>(place) = number);
      return true;
    }
    case Kind::Text:
      if (value.IsList() || value.IsTable()) return false;
      *static_cast<std::string*>(place) = value.Text();
      return true;
    default:
      return false;
  }
}

Value WriteSingle(const Type& type, const void* place) {
  switch (type.kind) {
    case Kind::Bool:
      return *static_cast<const bool*>(place);
    case Kind::Integer:
    case Kind::Enum: {
      // The sign decides which Value is made; otherwise a large unsigned number would come out
      // negative.
      uint64_t number = IntegerAt(type, place);
      return type.isSigned ? Value(int64_t(number)) : Value(number);
    }
    case Kind::Float:
      return type.size == sizeof(float) ? Value(*static_cast<const float*>(place))
                                        : Value(*static_cast<const double*>(place));
    case Kind::Text:
      return *static_cast<const std::string*>(place);
    case Kind::Floats: {
      Value list = Value::List();
      for (int i = 0; i < type.count; ++i) list.Add(static_cast<const float*>(place)[i]);
      return list;
    }
    default:
      return type.toText ? Value(type.toText(place)) : Value();
  }
}

std::string KeyToText(const Type& type, const void* key) {
  // WriteSingle would give the number of an enum, but a key is written by name.
  if (type.kind == Kind::Enum) return EnumToText(type, int64_t(IntegerAt(type, key)));
  return WriteSingle(type, key).Text();
}

bool IsPairOfLists(const Type& map, const Value& value) {
  // A map whose elements are lists is left out, because there "keys" and "values" could be two
  // ordinary entries.
  return map.element->kind != Kind::List && value.Entries().size() == 2 && value["keys"].IsList() &&
         value["values"].IsList();
}

}  // namespace Engine
