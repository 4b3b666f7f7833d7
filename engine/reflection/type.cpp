/*
 * Keeps the records that classes leave at start and builds a Type from one when it is first asked
 * for. The record's fill function comes back here through FinishRecord, which walks the base
 * classes and collects their methods and fields. One recursive lock covers all describing, and
 * readers without the lock see new types only when the outermost description ends. Look-ups,
 * equality and copying then work from the finished tables.
 */
#include "engine/reflection/type.h"

#include <cxxabi.h>

#include <mutex>

#include "engine/reflection/own.h"

namespace Engine {

// ---- which classes there are

struct KnownClass {
  ClassRecord record;
  Type* type = nullptr;

  const Type& Described() {
    if (type) return *type;
    type = NewType();  // known before it is filled: types refer to each other in circles
    record.fill(*type);
    return *type;
  }
};
struct Registry {
  std::unordered_map<std::type_index, KnownClass> classes;
  // Points into `classes`, whose entries keep their address when the map grows. Classes of
  // different namespaces can share a short name.
  std::unordered_map<std::string, std::vector<KnownClass*>> byName;
  std::unordered_map<std::type_index, MethodRecord> methods;
};
static Registry& Known() {
  static auto* registry = new Registry;
  return *registry;
}

/// Held while types are described, also by whoever looks for one: what another thread finds is complete.
static std::recursive_mutex& DescribingLock() {
  // Recursive, because describing a class asks for the types of its fields, which locks again on
  // the same thread.
  static std::recursive_mutex mutex;
  return mutex;
}

/// Publishes the types described so far once none is half-done: they refer to each other in circles.
class Description {
public:
  Description() : hold(DescribingLock()) { ++depth; }
  ~Description() {
    if (--depth > 0) return;
    // Reached by the outermost description only, and still under the lock, which is released after
    // this body. If A has a field of B and B a list of A, both appear to other threads together.
    for (TypePlace* place : std::exchange(finished, {})) place->type.store(place->begun, std::memory_order_release);
  }
  void Finish(TypePlace& place) { finished.push_back(&place); }

private:
  static inline std::vector<TypePlace*> finished;
  static inline int depth = 0;
  std::scoped_lock<std::recursive_mutex> hold;
};

const Type& DescribeType(TypePlace& place, const std::type_info* described, void (*fill)(Type& type)) {
  Description description;
  // Begun either by a caller further up in a circle, where it may be half filled, or by a thread
  // that held the lock before.
  if (place.begun) return *place.begun;
  if (described) {
    // Here KnownClass breaks the circle, by remembering its type before it fills it.
    place.begun = &DescribedType(*described);
  } else {
    Type* fresh = NewType();
    // Set before `fill`, or a type that contains itself would begin again without end.
    place.begun = fresh;
    fill(*fresh);
  }
  description.Finish(place);
  return *place.begun;
}

// "Engine::Node" gives "Node". Without a colon rfind returns npos, and npos + 1 is 0, so the whole
// name stays.
static std::string ShortName(const std::string& fullName) { return fullName.substr(fullName.rfind(':') + 1); }

bool ClassRecord::Register() {
  // A second record of the same class changes nothing: the first is kept, and byName gets no
  // double.
  auto [place, isNew] = Known().classes.emplace(*id, KnownClass{*this});
  if (isNew) Known().byName[ShortName(CleanTypeName(*id))].push_back(&place->second);
  return true;
}

bool MethodRecord::Register() { return Known().methods.emplace(*id, *this).second; }

const Type& DescribedType(const std::type_info& id) {
  std::scoped_lock hold(DescribingLock());
  auto found = Known().classes.find(id);
  if (found != Known().classes.end()) return found->second.Described();
  throw std::logic_error(CleanTypeName(id) + " is not known: its header needs a .cpp file of the same name");
}

const Type* FindType(std::string_view name) {
  std::scoped_lock hold(DescribingLock());
  auto found = Known().byName.find(ShortName(std::string(name)));
  if (found == Known().byName.end()) return nullptr;
  // A name without a colon takes the class of that short name which registered first; with a
  // colon, the full name has to match.
  for (KnownClass* known : found->second)
    if (name.find(':') == name.npos || known->Described().fullName == name) return &known->Described();
  return nullptr;
}

// Null for a class without a FIELDS line, where DescribedType throws.
const Type* FindType(const std::type_info& id) {
  std::scoped_lock hold(DescribingLock());
  auto found = Known().classes.find(id);
  return found == Known().classes.end() ? nullptr : &found->second.Described();
}

std::vector<const Type*> AllTypes() {
  std::scoped_lock hold(DescribingLock());
  std::vector<const Type*> types;
  for (auto& [id, known] : Known().classes) types.push_back(&known.Described());
  std::sort(types.begin(), types.end(), [](const Type* a, const Type* b) { return a->fullName < b->fullName; });
  return types;
}

std::string CleanTypeName(const std::type_info& id) {
  // The buffer has to be freed here. If the name can't be read, `clean` is null, the raw name
  // serves instead, and freeing null does nothing.
  char* clean = abi::__cxa_demangle(id.name(), nullptr, nullptr, nullptr);
  std::string name = clean ? clean : id.name();
  std::free(clean);
  return name;
}

void NameAfter(Type& type, const std::type_info& id) {
  type.fullName = CleanTypeName(id);
  type.name = ShortName(type.fullName);
}

void Describing::Name(Type& type, const char* name, Kind kind, int count) {
  type.name = type.fullName = name;
  type.kind = kind;
  type.count = count;
}

void Describing::Holds(Type& type, Kind kind, const Type& element) {
  type.kind = kind;
  type.element = &element;
  // An optional goes by the name of its element alone, while a list of integers is a "list of
  // integer".
  type.name = type.fullName = (kind == Kind::List ? "list of " : kind == Kind::Map ? "map of " : "") + element.name;
}

Type* NewType() {
  static size_t count = 0;
  auto* type = new Type;
  // `count` has no guard of its own; the callers here hold the describing lock.
  type->number = count++;
  return type;
}

// ---- bases, as the compiler's own tables tell them

struct Base {
  const std::type_info* id;
  // From the start of the complete object to this base.
  ptrdiff_t offset;
};

// The C++ ABI says how the tables look; not every standard library has a header that does.
struct TableStart {
  const void* functions;
  const char* name;
};
struct OneBase : TableStart {
  const std::type_info* id;
};
struct SeveralBases : TableStart {
  unsigned flags, count;
  struct Entry {
    const std::type_info* id;
    ptrdiff_t offsetAndFlags;  // the offset from the ninth bit on
  };
  // The entries follow directly after the fixed part, which is where `this + 1` points.
  std::span<const Entry> Entries() const { return {reinterpret_cast<const Entry*>(this + 1), count}; }
};
constexpr ptrdiff_t isVirtual = 1;

/// The farthest bases first, so that their fields come first.
static void CollectBases(const std::type_info& id, ptrdiff_t offset, std::vector<Base>& bases) {
  // The class of the type_info object itself tells which table it is: one base at offset 0,
  // several bases, or else none.
  std::string_view table = typeid(id).name();
  if (table == "N10__cxxabiv120__si_class_type_infoE") {
    CollectBases(*reinterpret_cast<const OneBase&>(id).id, offset, bases);
  } else if (table == "N10__cxxabiv121__vmi_class_type_infoE") {
    // 0x1002 >> 8 is 16, the offset in bytes. Virtual bases are left out: what their entry holds
    // is not an offset within the object.
    for (auto& base : reinterpret_cast<const SeveralBases&>(id).Entries())
      if (!(base.offsetAndFlags & isVirtual)) CollectBases(*base.id, offset + (base.offsetAndFlags >> 8), bases);
  }
  // After its bases, so the class that was asked for ends the list.
  bases.push_back({&id, offset});
}

void FinishRecord(Type& type) {
  NameAfter(type, *type.id);
  // This object is kept for good: field offsets are measured on it, and it holds the default
  // values. An abstract class has none and so gets methods, but no fields.
  if (type.create)
    type.defaults = dynamic_cast<void*>(type.create());
  else if (type.construct)
    type.construct(const_cast<void*>(type.defaults = ::operator new(type.size)));

  std::vector<Base> bases;
  CollectBases(*type.id, 0, bases);
  for (Base base : bases) {
    // Put in front each time, so the nearest comes first: for C from B from A, the list ends up as
    // B, A.
    if (base.id != type.id) type.bases.insert(type.bases.begin(), base.id);
    if (auto methods = Known().methods.find(*base.id); methods != Known().methods.end())
      for (Method& method : methods->second.list()) {
        // A subclass's method takes the place of one with the same name from a base.
        std::erase_if(type.methods, [&](const Method& older) { return older.name == method.name; });
        type.methods.push_back(std::move(method));
      }
    auto record = Known().classes.find(*base.id);
    if (record == Known().classes.end() || !type.defaults) continue;
    FieldList list(type, type.defaults);
    // Hands over the base's part of the object, while `list` counts from the start of the whole: a
    // member 8 bytes into a base at 16 gets offset 24.
    record->second.record.listFields(static_cast<char*>(const_cast<void*>(type.defaults)) + base.offset, list);
    if (record->second.record.mark) {
      FieldMarks marks(type);
      // Runs after the fields and methods of this class are in, since marks look them up by name.
      // Those of its bases are there by now too.
      record->second.record.mark(marks);
    }
  }
}

// Cuts at commas outside parentheses and drops white space: "A, B = F(1, 2)" gives "A" and
// "B=F(1,2)". Empty entries are left out, so a comma at the end does no harm.
std::vector<std::string> FieldList::Split(const char* names) {
  std::vector<std::string> split;
  std::string name;
  int depth = 0;
  for (const char* c = names;; ++c) {
    if (!*c || (*c == ',' && depth == 0)) {
      if (!name.empty()) split.push_back(std::move(name));
      name.clear();
      if (!*c) return split;
    } else if (!std::isspace(static_cast<unsigned char>(*c))) {
      depth += *c == '(' ? 1 : *c == ')' ? -1 : 0;
      name += *c;
    }
  }
}

void FieldList::AddAll(const char* names, std::initializer_list<Member> members) {
  // Names and members were written by the same FIELDS line, so they run side by side and there are
  // as many of one as of the other.
  const Member* member = members.begin();
  for (const std::string& name : Split(names)) {
    type.fields.push_back({name, &member->type(), size_t(static_cast<const char*>(member->place) - base), name});
    ++member;
  }
}

void FieldMarks::UpperCaseNames(std::initializer_list<std::string_view> butNot) {
  // Fields of the bases are changed as well. A jsonName of "speed" becomes "Speed"; `butNot` is
  // compared with the name in the code.
  for (Field& field : type.fields)
    if (std::find(butNot.begin(), butNot.end(), field.name) == butNot.end())
      field.jsonName[0] = char(std::toupper(field.jsonName[0]));
}
void FieldMarks::Name(std::string_view field, std::string jsonName) {
  for (Field& one : type.fields)
    if (one.name == field) one.jsonName = jsonName;
}
void FieldMarks::Hide(std::string_view field) {
  for (Field& one : type.fields)
    if (one.name == field) one.hidden = true;
}

void FieldMarks::ParameterNames(std::string_view method, const char* names) {
  for (Method& one : type.methods)
    if (one.name == method) one.parameterNames = FieldList::Split(names);
}

// ---- enums

/// "1 << 3", "0x10", "-1"
static int64_t ReadEnumValue(const std::string& text) {
  size_t shift = text.find("<<");
  // Split has dropped the spaces: "1<<3" is read as 1 and 3 and gives 8.
  if (shift != text.npos) return ReadEnumValue(text.substr(0, shift)) << ReadEnumValue(text.substr(shift + 2));
  // Base 0 reads "0x10" as 16 and takes a leading 0 for octal. Text that is no number gives 0.
  return std::strtoll(text.c_str(), nullptr, 0);
}

void ReadEnumNames(Type& type, const char* text) {
  // As in C++, an entry without a value is one more than the one before: "HERO, MONSTER, BUILDING
  // = 5, TOWER" gives 0, 1, 5 and 6.
  int64_t next = 0;
  for (const std::string& entry : FieldList::Split(text)) {
    size_t equals = entry.find('=');
    std::string name = entry.substr(0, equals);
    if (equals != entry.npos) {
      std::string value = entry.substr(equals + 1);
      // The value may be the name of an earlier entry, which then lends its number.
      auto same = std::find_if(type.names.begin(), type.names.end(), [&](auto& known) { return known.first == value; });
      next = same == type.names.end() ? ReadEnumValue(value) : same->second;
    }
    type.names.emplace_back(name, next++);
  }
}

std::string EnumToText(const Type& type, int64_t value) {
  // If several names share a value, the first one written is given.
  for (auto& [name, known] : type.names)
    if (known == value) return name;
  return std::to_string(value);
}

// ---- look-ups

const Field* Type::FindField(std::string_view wanted) const {
  for (const Field& field : fields)
    if (field.name == wanted) return &field;
  return nullptr;
}
const Method* Type::FindMethod(std::string_view wanted) const {
  for (const Method& method : methods)
    if (method.name == wanted) return &method;
  return nullptr;
}
// Compares ids rather than Types, because `bases` also lists classes without a FIELDS line.
bool Type::DerivesFrom(const Type& base) const {
  return this == &base ||
         std::any_of(bases.begin(), bases.end(), [&](const std::type_info* id) { return *id == *base.id; });
}

const Type& TypeOf(const Object& object) {
  if (const Type* type = FindType(typeid(object))) return *type;
  std::vector<Base> bases;
  CollectBases(typeid(object), 0, bases);
  // Read from the back, where the class itself stands, so that a base close to it is found before
  // those further away.
  for (auto base = bases.rbegin(); base != bases.rend(); ++base)
    if (const Type* type = FindType(*base->id)) return *type;
  throw std::logic_error(CleanTypeName(typeid(object)) + " has no FIELDS line");
}

void* NewRecord(const Type& type, const Type& base) {
  if (!type.DerivesFrom(base)) return nullptr;
  std::vector<Base> bases;
  CollectBases(*type.id, 0, bases);
  // DerivesFrom has made sure that it is in the list, so the result needs no test.
  auto found = std::find_if(bases.begin(), bases.end(), [&](Base one) { return *one.id == *base.id; });
  // `create` returns the Object part. The cast goes to the start of the whole object, from which
  // the offset of the base counts.
  if (type.create) return static_cast<char*>(dynamic_cast<void*>(type.create())) + found->offset;
  if (!type.construct) return nullptr;
  void* record = ::operator new(type.size);
  type.construct(record);
  return static_cast<char*>(record) + found->offset;
}

// ---- equality and copy

bool Equal(const Type& type, const void* a, const void* b) {
  if (type.equal) return type.equal(a, b);
  if (type.kind == Kind::Record)
    return std::all_of(type.fields.begin(), type.fields.end(),
                       [&](const Field& field) { return Equal(*field.type, field.In(a), field.In(b)); });
  if (type.list) {
    size_t size = type.list->size(a);
    if (size != type.list->size(b)) return false;
    for (size_t i = 0; i < size; ++i)
      if (!Equal(*type.element, type.list->at(const_cast<void*>(a), i), type.list->at(const_cast<void*>(b), i)))
        return false;
    return true;
  }
  // Goes by position: the same entries in another order are not equal.
  if (type.map) {
    size_t size = type.map->size(a);
    if (size != type.map->size(b)) return false;
    for (size_t i = 0; i < size; ++i)
      if (!Equal(*type.key, type.map->keyAt(a, i), type.map->keyAt(b, i)) ||
          !Equal(*type.element, type.map->valueAt(const_cast<void*>(a), i), type.map->valueAt(const_cast<void*>(b), i)))
        return false;
    return true;
  }
  if (type.kind == Kind::Pointer) {
    const void *left = type.getPointer(a), *right = type.getPointer(b);
    // Two empty pointers are equal, an empty and a full one are not. Past this line both are full,
    // as `pointerType` needs.
    if (!left || !right) return left == right;
    const Type &leftType = *type.pointerType(a), &rightType = *type.pointerType(b);
    // Entries of different classes differ, whatever their fields hold.
    return &leftType == &rightType && Equal(leftType, left, right);
  }
  // A type that can't be compared in one of these ways is unequal even to itself.
  return false;
}

/// Whether references lie anywhere inside, so that a copy has to look.
static bool HoldsReferences(const Type& type, std::vector<const Type*>& seen) {
  if (type.hasReferences) return true;
  // What was seen before adds nothing new. This also ends circles, such as a class with a list of
  // itself.
  if (std::find(seen.begin(), seen.end(), &type) != seen.end()) return false;
  seen.push_back(&type);
  if (type.element && HoldsReferences(*type.element, seen)) return true;
  if (type.key && HoldsReferences(*type.key, seen)) return true;
  return std::any_of(type.fields.begin(), type.fields.end(),
                     [&](const Field& field) { return HoldsReferences(*field.type, seen); });
}

bool IsPlain(const Type& type) {
  // Remembered in the type, as finding out means going through everything it contains.
  if (type.plain == Type::Unknown) {
    std::vector<const Type*> seen;
    type.plain = type.assign && !HoldsReferences(type, seen) ? Type::Yes : Type::No;
  }
  return type.plain == Type::Yes;
}

void Copy(const Type& type, void* to, const void* from, const std::function<Object*(Object*)>& replace) {
  // Without `replace` nothing inside needs a look, so one assign does for all that have it. The
  // rest are copied part by part.
  if (IsPlain(type) || (!replace && type.assign)) return type.assign(to, from);
  switch (type.kind) {
    case Kind::Reference: {
      Object* target = type.getReference(from);
      // An empty reference stays empty and is not passed to `replace`.
      Object* wanted = target ? replace(target) : nullptr;
      if (wanted == target)
        type.assign(to, from);
      else
        type.setReference(to, wanted);
      return;
    }
    case Kind::Record:
      for (const Field& field : type.fields) Copy(*field.type, field.In(to), field.In(from), replace);
      return;
    case Kind::List:
    case Kind::Optional:
      // `to` and `from` must be two different lists, since one is emptied before the other is
      // read.
      type.list->clear(to);
      for (size_t i = 0, size = type.list->size(from); i < size; ++i) {
        Copy(*type.element, type.list->append(to), type.list->at(const_cast<void*>(from), i), replace);
        // Only now does a set or a list of bools take the element in, so it has to be filled
        // first.
        type.list->settle(to);
      }
      return;
    case Kind::Map:
      type.map->clear(to);
      for (size_t i = 0, size = type.map->size(from); i < size; ++i) {
        std::vector<char> space;
        const void* key = type.map->keyAt(from, i);
        // The key has to be replaced before the insert, which goes by it; otherwise the copy would
        // still be keyed by the old objects.
        if (type.key->kind == Kind::Reference && replace) {
          space.resize(type.key->size);
          type.key->construct(space.data());
          Copy(*type.key, space.data(), key, replace);
          key = space.data();
        }
        Copy(*type.element, type.map->insert(to, key), type.map->valueAt(const_cast<void*>(from), i), replace);
        // The vector holds bare bytes, so the key built in them has to be destroyed by hand.
        if (!space.empty()) type.key->destruct(space.data());
      }
      return;
    case Kind::Pointer: {
      const void* entry = type.getPointer(from);
      // Assigning an empty pointer empties `to`.
      if (!entry) return type.assign(to, from);
      const Type& entryType = *type.pointerType(from);
      // Makes a new entry of the same real class in `to`, then copies from whole object to whole
      // object.
      return Copy(entryType, type.makePointer(to, entryType), entry, replace);
    }
    default:
      // A value that can't be assigned leaves `to` as it was.
      if (type.assign) type.assign(to, from);
  }
}

}  // namespace Engine
