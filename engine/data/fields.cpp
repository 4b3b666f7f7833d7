/*
 * Walks a Type and a Value side by side: FromValue fills an object and ToValue describes one. Both
 * pick a helper by kind, and the helpers call back for their parts, so nesting follows the data.
 * Reading goes through ReadPart, which puts the path in front of an error on its way out. A
 * DataError stops the reading midway, and fields read before it keep their new values.
 */
#include "engine/data/convert.h"
#include "engine/data/json.h"

namespace Engine {

namespace {

std::string ShapeOf(const Value& value) {
  if (value.IsTable()) return "a table";
  if (value.IsList()) return "a list of " + std::to_string(value.Size());
  return value.IsNull() ? "null" : "\"" + value.Text() + "\"";
}

[[noreturn]] void Misfit(const Type& type, const Value& value) {
  throw DataError("expected " + type.name + ", found " + ShapeOf(value));
}

/// Reads one part, and says which one it was when that fails.
void ReadPart(const std::string& name, const Type& type, void* place, const Value& value) {
  try {
    FromValue(type, place, value);
  } catch (const DataError& error) {
    // Each level adds its name in front: "expected ..." becomes "Speed: expected ...", then
    // "[0].Speed: expected ...", then "Enemies[0].Speed: expected ...".
    std::string_view inner = error.what();
    throw DataError(name +
                    (inner.starts_with("expected ") ? ": "
                     : inner.starts_with('[')       ? ""
                                                    : ".") +
                    std::string(inner));
  }
}

// Members without a field are skipped, and fields without a member keep what they hold.
void ReadRecord(const Type& type, void* record, const Value& value) {
  size_t next = 0;  // members mostly come in the order of the fields
  for (const auto& [name, member] : value.Entries())
    for (size_t i = 0; i < type.fields.size(); ++i) {
      // The search starts behind the field found last and wraps around, so members in order match
      // at once and others are still found.
      const Field& field = type.fields[(next + i) % type.fields.size()];
      if (field.hidden || !SameIgnoringCase(field.jsonName, name)) continue;
      ReadPart(name, *field.type, field.In(record), member);
      next += i + 1;
      break;
    }
}

void ReadList(const Type& type, void* list, const Value& value) {
  type.list->clear(list);
  for (const Value& item : value.Items()) {
    // The index comes from the address of the item, so item must stay a reference into Items. The
    // element is filled in place, and settle is called only after that.
    ReadPart("[" + std::to_string(&item - value.Items().data()) + "]", *type.element, type.list->append(list), item);
    type.list->settle(list);
  }
}

void ReadEntry(const Type& type, void* map, const Value& name, const Value& value) {
  // The key is read before anything is inserted, so a bad one adds no entry. Its type is known
  // only at run time, hence AnyValue.
  AnyValue key(*type.key);
  if (!ReadSingle(*type.key, key.Get(), name)) Misfit(*type.key, name);
  ReadPart(name.Text(), *type.element, type.map->insert(map, key.Get()), value);
}

void ReadMap(const Type& type, void* map, const Value& value) {
  if (IsPairOfLists(type, value)) {
    const Value::List &keys = value["keys"].Items(), &values = value["values"].Items();
    if (keys.size() != values.size()) return;
    type.map->clear(map);
    for (size_t i = 0; i < keys.size(); ++i) ReadEntry(type, map, keys[i], values[i]);
    return;
  }
  type.map->clear(map);
  // The name becomes a text Value, from which ReadSingle also gets numbers and enums.
  for (const auto& [name, entry] : value.Entries()) ReadEntry(type, map, name, entry);
}

/// { "Class": { its fields } }
void ReadPointer(const Type& type, void* own, const Value& value) {
  // Whatever is not a table has no entries and fails here too.
  if (value.Entries().size() != 1) Misfit(type, value);
  const auto& [name, fields] = value.Entries().front();
  const Type* entry = FindType(name);
  // An unknown class and one that makePointer gives nothing for end in the same error.
  void* made = entry ? type.makePointer(own, *entry) : nullptr;
  if (!made) throw DataError("expected " + type.name + ", found " + name);
  ReadPart(name, *entry, made, fields);
}

// Null empties lists, optionals, maps, texts and pointers. Numbers, bools, enums and records keep
// their value.
void ReadNull(const Type& type, void* place) {
  if (type.list)
    type.list->clear(place);
  else if (type.map)
    type.map->clear(place);
  else if (type.kind == Kind::Text)
    static_cast<std::string*>(place)->clear();
  else if ((type.kind == Kind::Pointer || type.kind == Kind::Dynamic) && type.assign)
    type.assign(place, AnyValue(type).Get());
}

Value WriteRecord(const Type& type, const void* record) {
  Value::Table table;
  for (const Field& field : type.fields)
    if (!field.hidden) table.emplace_back(field.jsonName, ToValue(*field.type, field.In(record)));
  return table;
}

Value WriteList(const Type& type, const void* list) {
  Value::List items;
  // The cast is needed because at takes a mutable list; the element is only read.
  for (size_t i = 0; i < type.list->size(list); ++i)
    items.push_back(ToValue(*type.element, type.list->at(const_cast<void*>(list), i)));
  return items;
}

Value WriteMap(const Type& type, const void* map) {
  Value::Table table;
  for (size_t i = 0; i < type.map->size(map); ++i)
    table.emplace_back(KeyToText(*type.key, type.map->keyAt(map, i)),
                       ToValue(*type.element, type.map->valueAt(const_cast<void*>(map), i)));
  return table;
}

Value WritePointer(const Type& type, const void* own) {
  const void* entry = type.getPointer(own);
  if (!entry) return nullptr;
  // The class of the object itself, not the declared one, so that ReadPointer can find it again by
  // name.
  const Type& entryType = *type.pointerType(own);
  return Value::Table{{entryType.name, ToValue(entryType, entry)}};
}

}  // namespace

void FromValue(const Type& type, void* object, const Value& value) {
  // The order of these cases matters: a dynamic field stores even null as its value, and null must
  // be handled before an optional gets an element.
  if (type.kind == Kind::Dynamic) {
    *static_cast<Value*>(object) = value;
  } else if (value.IsNull()) {
    ReadNull(type, object);
  } else if (type.kind == Kind::Optional) {
    // An optional works as a list of at most one element, so the old one goes first.
    type.list->clear(object);
    FromValue(*type.element, type.list->append(object), value);
  } else if (type.kind == Kind::AssetKey && value.IsText()) {
    type.fromText(object, value.Text());
  } else if (type.kind == Kind::Pointer) {
    ReadPointer(type, object, value);
  } else if (type.kind == Kind::Record && value.IsTable()) {
    ReadRecord(type, object, value);
  } else if (type.kind == Kind::List && value.IsList()) {
    ReadList(type, object, value);
  } else if (type.kind == Kind::Map && value.IsTable()) {
    ReadMap(type, object, value);
  } else if (!IsSingle(type) || !ReadSingle(type, object, value)) {
    // Also reached by a record, list or map given the wrong shape, and by a reference given
    // anything but null.
    Misfit(type, value);
  }
}

Value ToValue(const Type& type, const void* object) {
  switch (type.kind) {
    case Kind::Record:
      return WriteRecord(type, object);
    case Kind::List:
      return WriteList(type, object);
    case Kind::Map:
      return WriteMap(type, object);
    case Kind::Optional:
      // An empty optional becomes null, which FromValue reads back as empty.
      return type.list->size(object) ? ToValue(*type.element, type.list->at(const_cast<void*>(object), 0)) : Value();
    case Kind::Dynamic:
      return *static_cast<const Value*>(object);
    case Kind::AssetKey:
      return type.toText(object);
    case Kind::Reference:
      return nullptr;  // objects do not travel
    case Kind::Pointer:
      return WritePointer(type, object);
    default:
      return WriteSingle(type, object);
  }
}

}  // namespace Engine
