/*
 * Writes a table as a .NET hash table in that platform's binary serialization format, and reads
 * such bytes back. The writer puts down the hash table first, then its keys and values as two
 * arrays, then the lists, which are referred to by id. The reader works in two passes: ReadRecord
 * turns records into values and keeps those with an id in `objects`, and Resolved then puts the
 * targets in place of the references. That has to wait for the last record, because a reference
 * may stand before its target.
 */
#include "engine/codecs/object_table.h"

#include "engine/codecs/codecs.h"

namespace Engine {

// Kinds of records, of members, and of plain numbers, as the format numbers them.
enum RecordKind : uint8_t {
  // Counted from 0, so the order is the meaning: MessageEnd is 11 and PlainObjectArray 16. Kinds
  // that are not used here still hold their places.
  StreamHeader,
  ClassWithId,
  SystemClassWithMembers,
  ClassWithMembers,
  SystemClassWithTypes,
  ClassWithTypes,
  ObjectText,
  ObjectArray,
  TypedPrimitive,
  MemberReference,
  ObjectNull,
  MessageEnd,
  Library,
  NullMultiple256,
  NullMultiple,
  PrimitiveArray,
  PlainObjectArray,
  TextArray,
};
enum MemberKind : uint8_t {
  MemberPrimitive,
  MemberText,
  MemberObject,
  MemberSystemClass,
  MemberClass,
  MemberObjectArray,
  MemberTextArray,
  MemberPrimitiveArray,
};
enum Primitive : uint8_t {
  // Given one by one, since the numbers have gaps.
  Boolean = 1,
  Byte = 2,
  Double = 6,
  Int16 = 7,
  Int32 = 8,
  Int64 = 9,
  SByte = 10,
  Single = 11,
  UInt16 = 14,
  UInt32 = 15,
  UInt64 = 16,
};
// Limits the recursion of ReadRecord and of Resolved. Objects that refer to each other in a ring
// end here too, not in a stack overflow.
constexpr int deepest = 64;
constexpr int mostValues = 1 << 17;  // a few bytes can claim to hold any number of them
constexpr const char* tableName = "System.Collections.Hashtable";

// ---- writing

class TableWriter {
public:
  // Good for one table per writer: the bytes are moved out at the end and the ids run on. Ids 1, 2
  // and 3 are the hash table, its keys and its values.
  std::string Write(const Value& table) {
    Put(StreamHeader), Put32(1), Put32(-1), Put32(1), Put32(0);
    // A class record lists all names, then all kinds, then the details of those kinds that need
    // some, and only then the values. ReadClass relies on the same order.
    Put(SystemClassWithTypes), Put32(1), PutText(tableName), Put32(7);
    for (const char* member : {"LoadFactor", "Version", "Comparer", "HashCodeProvider", "HashSize", "Keys", "Values"})
      PutText(member);
    for (MemberKind kind : {MemberPrimitive, MemberPrimitive, MemberSystemClass, MemberSystemClass, MemberPrimitive,
                            MemberObjectArray, MemberObjectArray})
      Put(kind);
    // Details in the order of the members: a number type for each primitive, a class name for each
    // system class, nothing for the two arrays.
    Put(Single), Put(Int32), PutText("System.Collections.IComparer");
    PutText("System.Collections.IHashCodeProvider"), Put(Int32);

    const Value::Table& entries = table.Entries();
    int count = int(entries.size());
    // The values have no names of their own and must follow the list above. Two entries give 0.72,
    // version 2, two nulls and a hash size of 7.
    PutFloat(0.72f), Put32(count), Put(ObjectNull), Put(ObjectNull), Put32(count * 2 + 3);
    Put(MemberReference), Put32(2), Put(MemberReference), Put32(3);
    Put(PlainObjectArray), Put32(2), Put32(count);
    for (auto& [key, value] : entries) PutValue(key);
    Put(PlainObjectArray), Put32(3), Put32(count);
    // A list can't stand inside another array, so a reference with a fresh id takes its place, and
    // the list waits here for its own record.
    std::vector<std::pair<int, const Value*>> lists;
    for (auto& [key, value] : entries)
      if (value.IsList())
        Put(MemberReference), Put32(lists.emplace_back(++lastId, &value).first);
      else
        PutValue(value);
    // Lists inside lists are added to the end while this runs, hence the index and the size asked
    // anew each time.
    for (size_t i = 0; i < lists.size(); ++i) {
      // A copy, because emplace_back below may move the elements.
      auto [id, list] = lists[i];
      Put(PlainObjectArray), Put32(id), Put32(int(list->Size()));
      for (const Value& item : list->Items())
        if (item.IsList())
          Put(MemberReference), Put32(lists.emplace_back(++lastId, &item).first);
        else
          PutValue(item);
    }
    Put(MessageEnd);
    return std::move(bytes);
  }

private:
  void Put(uint8_t byte) { bytes += char(byte); }
  void Put32(int32_t number) { bytes.append(reinterpret_cast<const char*>(&number), 4); }
  void PutFloat(float number) { bytes.append(reinterpret_cast<const char*>(&number), 4); }
  void PutText(std::string_view text) {
    size_t length = text.size();
    // Seven bits to a byte, the lowest first, with the top bit set while more follow: 300 becomes
    // 172, 2.
    for (; length > 127; length >>= 7) Put(uint8_t(length | 128));
    Put(uint8_t(length));
    bytes += text;
  }
  void PutValue(const Value& value) {
    // Lists don't come here, both callers write references for them. Integers are stored in 32
    // bits and other numbers in single precision. A table with one integer entry stands for an
    // enumeration: {"Mode": 2} becomes an object of class "Mode" whose value__ is 2.
    if (value.IsNull())
      Put(ObjectNull);
    else if (value.IsText())
      Put(ObjectText), Put32(++lastId), PutText(value.Text());
    else if (value.IsBool())
      Put(TypedPrimitive), Put(Boolean), Put(value.Bool());
    else if (value.IsInteger())
      Put(TypedPrimitive), Put(Int32), Put32(int32_t(value.Integer()));
    else if (value.IsNumber())
      Put(TypedPrimitive), Put(Single), PutFloat(float(value.Number()));
    else if (value.Entries().size() == 1 && value.Entries()[0].second.IsInteger())
      PutEnum(value.Entries()[0].first, int32_t(value.Entries()[0].second.Integer()));
    else
      throw CodecError("only simple values and lists fit into an object table");
  }

  /// An object of a class of its own, from a library that it names.
  void PutEnum(std::string_view name, int32_t number) {
    // The library needs its id before the class record, which names it behind the member's type.
    int library = ++lastId;
    Put(Library), Put32(library), PutText("Game");
    Put(ClassWithTypes), Put32(++lastId), PutText(name), Put32(1), PutText("value__");
    Put(MemberPrimitive), Put(Int32), Put32(library), Put32(number);
  }

  std::string bytes;
  int lastId = 3;
};

std::string WriteObjectTable(const Value& table) { return TableWriter().Write(table); }

// ---- reading

class TableReader {
public:
  explicit TableReader(std::string_view bytes) : rest(bytes) {}

  // Keeps nothing of what the records return at this level; whatever has an id is found again
  // through `objects`.
  Value Read() {
    if (Byte() != StreamHeader) Fail();
    int root = Number<int32_t>();
    // The header's other three numbers.
    Take(12);
    for (uint8_t kind = Byte(); kind != MessageEnd; kind = Byte()) ReadRecord(kind, 0);
    const Value* table = objects.Find(root);
    if (!table || (*table)["Keys"].IsNull()) throw CodecError("holds no hash table");
    Value keys = Resolved((*table)["Keys"], 0), values = Resolved((*table)["Values"], 0), result{Value::Table()};
    // Keys and values belong together by their position alone.
    if (keys.Size() != values.Size()) Fail();
    for (size_t i = 0; i < keys.Size(); ++i) result.Set(keys[i].Text(), values[i]);
    return result;
  }

private:
  struct Member {
    std::string name;
    uint8_t kind = MemberObject, primitive = 0;
  };

  [[noreturn]] static void Fail() { throw CodecError("damaged object table"); }
  void Spend(int values) {
    // One allowance for the whole input, shared by runs of nulls and by every step of Resolved.
    if ((valuesLeft -= values) < 0) Fail();
  }
  std::string_view Take(size_t size) {
    // Everything is read through here, so no length in the input can lead past its end.
    if (rest.size() < size) Fail();
    std::string_view taken = rest.substr(0, size);
    rest.remove_prefix(size);
    return taken;
  }
  template <class T>
  T Number() {
    T number;
    // Copied, since a number may begin at any address.
    std::memcpy(&number, Take(sizeof(T)).data(), sizeof(T));
    return number;
  }
  uint8_t Byte() { return Number<uint8_t>(); }
  int Count() {
    int count = Number<int32_t>();
    if (count < 0 || size_t(count) > rest.size()) Fail();  // every entry takes a byte at least, runs of nulls apart
    return count;
  }
  std::string Text() {
    size_t length = 0;
    for (int shift = 0;; shift += 7) {
      uint8_t byte = Byte();
      // The reverse of PutText: 172, 2 gives 44 + 2 * 128 = 300.
      length |= size_t(byte & 127) << shift;
      if (byte < 128) break;
      if (shift > 28) Fail();
    }
    return std::string(Take(length));
  }

  Value ReadPrimitive(uint8_t kind) {
    switch (kind) {
      case Boolean:
        return Byte() != 0;
      // Needs its full name, because the method Byte hides it in this class.
      case Primitive::Byte:
        return Byte();
      case SByte:
        return Number<int8_t>();
      case Int16:
        return Number<int16_t>();
      case UInt16:
        return Number<uint16_t>();
      case Int32:
        return Number<int32_t>();
      case UInt32:
        return Number<uint32_t>();
      case Int64:
        return Number<int64_t>();
      case UInt64:
        return Number<uint64_t>();
      case Single:
        return Number<float>();
      case Double:
        return Number<double>();
      default:
        Fail();
    }
  }

  /// The value a record stands for. One that stands elsewhere is a table with the single entry "@".
  Value ReadRecord(uint8_t kind, int depth) {
    if (depth > deepest) Fail();
    switch (kind) {
      case Library:
        // A library record comes in front of the object that needs it, even where a value is
        // expected. Its id and name are dropped, and the record behind it is the result.
        return Number<int32_t>(), Text(), ReadRecord(Byte(), depth + 1);
      case ObjectNull:
        return nullptr;
      case TypedPrimitive:
        return ReadPrimitive(Byte());
      case MemberReference:
        // Only a mark for Resolved, as the target may not have been read yet.
        return Value::Table{{"@", Number<int32_t>()}};
      case ObjectText: {
        int id = Number<int32_t>();
        return Keep(id, Text());
      }
      case ClassWithId: {
        int id = Number<int32_t>(), like = Number<int32_t>();
        const std::vector<Member>* members = classes.Find(like);
        if (!members) Fail();
        // Works on a copy, because records nested in the members can add to `classes` or replace
        // this very entry.
        return ReadMembers(id, std::vector<Member>(*members), depth);
      }
      case SystemClassWithTypes:
      case ClassWithTypes:
        return ReadClass(kind == ClassWithTypes, depth);
      case PlainObjectArray:
      case TextArray: {
        int id = Number<int32_t>(), count = Count();
        return Keep(id, ReadItems(count, depth));
      }
      case PrimitiveArray: {
        int id = Number<int32_t>(), count = Count();
        // One type for all the items, which follow without any record byte.
        uint8_t primitive = Byte();
        Value items{Value::List()};
        while (count-- > 0) items.Add(ReadPrimitive(primitive));
        return Keep(id, std::move(items));
      }
      default:
        Fail();
    }
  }

  Value ReadItems(int count, int depth) {
    Value items{Value::List()};
    while (count > 0) {
      uint8_t kind = Byte();
      // A run of nulls is one record for many entries: of 5 entries a run of 3 leaves 2, to be
      // read one by one.
      int nulls = kind == NullMultiple256 ? Byte() : kind == NullMultiple ? Number<int32_t>() : 0;
      if (nulls < 0 || nulls > count) Fail();
      // A few bytes can stand for a long run, so it is paid for before anything is added.
      Spend(nulls);
      for (int i = 0; i < nulls; ++i) items.Add(nullptr);
      if (kind != NullMultiple256 && kind != NullMultiple) items.Add(ReadRecord(kind, depth + 1)), nulls = 1;
      count -= nulls;
    }
    return items;
  }

  Value ReadClass(bool hasLibrary, int depth) {
    int id = Number<int32_t>();
    Text();  // its name
    std::vector<Member> members;
    members.resize(size_t(Count()));
    for (Member& member : members) member.name = Text();
    for (Member& member : members) member.kind = Byte();
    for (Member& member : members) {
      if (member.kind == MemberPrimitive || member.kind == MemberPrimitiveArray) member.primitive = Byte();
      if (member.kind == MemberSystemClass || member.kind == MemberClass) Text();
      if (member.kind == MemberClass) Number<int32_t>();
    }
    if (hasLibrary) Number<int32_t>();
    // Stored before the values are read, so that a ClassWithId among them can already refer to it.
    classes[id] = members;
    return ReadMembers(id, members, depth);
  }

  Value ReadMembers(int id, const std::vector<Member>& members, int depth) {
    Value object{Value::Table()};
    // Primitives stand there bare, with the type that the class gave; any other member is a record
    // that begins with its kind.
    for (const Member& member : members)
      object.Set(member.name,
                 member.kind == MemberPrimitive ? ReadPrimitive(member.primitive) : ReadRecord(Byte(), depth + 1));
    return Keep(id, std::move(object));
  }

  // Returns a copy, and the kept one stays for references. A later record with the same id
  // replaces it.
  Value Keep(int id, Value value) { return objects[id] = std::move(value); }

  /// With everything it refers to in place; an enumeration as its number, a list object as its items.
  Value Resolved(const Value& value, int depth) {
    if (depth > deepest) Fail();
    // A target is copied for each reference to it, so lists that name others twice over would
    // double at every level without this limit.
    Spend(1);
    if (const Value* id = value.Find("@")) {
      const Value* target = objects.Find(int(id->Integer()));
      // A reference to an id that never came becomes null.
      return target ? Resolved(*target, depth + 1) : Value();
    }
    if (const Value* number = value.Find("value__")) return *number;
    if (const Value* items = value.Find("_items")) {
      Value list = Resolved(*items, depth + 1);
      // The array may have spare places at its end, and _size tells how many count: 4 items with a
      // _size of 3 leave 3. A negative size counts as 0, and one that is too large as all of them.
      list.MakeList().resize(std::min(list.Size(), size_t(std::max<int64_t>(value["_size"].Integer(), 0))));
      return list;
    }
    if (!value.IsList()) return value;
    Value list{Value::List()};
    for (const Value& item : value.Items()) list.Add(Resolved(item, depth + 1));
    return list;
  }

  std::string_view rest;
  int valuesLeft = mostValues;
  Map<int, Value> objects;
  Map<int, std::vector<Member>> classes;
};

Value ReadObjectTable(std::string_view bytes) { return TableReader(bytes).Read(); }

}  // namespace Engine
