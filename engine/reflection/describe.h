/// How `FIELDS`, `METHODS` and `ENUM` fill the tables of type.h.
#pragma once
#include "engine/base/map.h"

namespace Engine {

class Component;
class Routine;
template <class T>
class Own;
template <class T>
class AssetId;

/// Which hooks a component class has: only those are ever called.
enum Hook : uint32_t {
  HookWake,
  HookEnable,
  HookStart,
  HookStep,
  HookFrame,
  HookLate,
  HookDisable,
  HookDestroy,
  HookChildrenChange,
  HookContactEnter,
  HookContactStay,
  HookContactExit,
  HookParticleHit,
  HookPause,
  HookFocus,
  HookQuit,
  // HooksOf keeps one bit for each hook in 32 bits, so this must not go beyond 32; it is 16 now.
  HookCount
};

// Turns the members named in a FIELDS line into offsets: DescribeFields runs on a default object,
// and the distance of a member from `base` is its place in other objects of that class too.
class FieldList {
public:
  FieldList(Type& type, const void* base) : type(type), base(static_cast<const char*>(base)) {}
  template <class... T>
  void Add(const char* names, T&... members) {
    // Keeps the address of TypeOf<T>, not its result; AddAll calls it when it writes the field
    // down.
    AddAll(names, {Member{&TypeOf<T>, &members}...});
  }
  // Taken when a FIELDS line names a class and no members: __VA_OPT__ then leaves out the comma
  // and only the empty text is passed.
  void Add(const char*) {}

  /// "a, b = 2, c" as a, b, c.
  static std::vector<std::string> Split(const char* names);

private:
  struct Member {
    const Type& (*type)();
    const void* place;
  };
  void AddAll(const char* names, std::initializer_list<Member> members);

  Type& type;
  // The start of the complete object, also while the fields of a base class are listed.
  const char* base;
};

/// What one FIELDS line leaves behind at start; the table is built when somebody asks for it.
struct ClassRecord {
  const std::type_info* id;
  void (*fill)(Type& type);
  void (*listFields)(void* object, FieldList& list) = nullptr;
  // Null when the class has no Mark function.
  void (*mark)(FieldMarks& marks) = nullptr;
  bool Register();
};
// What one METHODS line leaves behind at start. `list` runs again for each subclass that is
// described, so every type gets its own copies.
struct MethodRecord {
  const std::type_info* id;
  std::vector<Method> (*list)();
  bool Register();
};

/// Of a class with a FIELDS line.
const Type& DescribedType(const std::type_info& id);

/// Everything about a class is compiled once, with the folder of its header: whoever else includes the header compiles
/// quickly. A folder is compiled as units/FOLDER/unit.cpp.
constexpr bool IsHome(std::string_view header, std::string_view source) {
  constexpr std::string_view units = "units/";
  // Outside a unit file, a class is at home only where it is written in the compiled source file
  // itself.
  if (!source.ends_with("/unit.cpp")) return header == source;
  // "build/units/engine/scenes/unit.cpp" becomes "engine/scenes". The header
  // "src/engine/scenes/node.h" lies in "src/engine/scenes", which ends with that, so this unit is
  // its home.
  source = source.substr(0, source.rfind('/')).substr(source.rfind(units) + units.size());
  if (source == "shared") return header.find("/game/") != header.npos;  // game/shared.txt
  return header.substr(0, header.rfind('/')).ends_with(source);
}

/// Reads base classes, their fields and methods into `type`, whose defaults are in place.
void FinishRecord(Type& type);
/// A fresh `type`, as a pointer to its base.
void* NewRecord(const Type& type, const Type& base);
void ReadEnumNames(Type& type, const char* text);
std::string EnumToText(const Type& type, int64_t value);
std::string CleanTypeName(const std::type_info& id);
/// Names a type that has no FIELDS line to say how people write it.
void NameAfter(Type& type, const std::type_info& id);
Type* NewType();

// FIELDS makes this struct a friend of the class. Whatever touches private members, constructors
// or hooks of a described class therefore has to be done in here.
struct Access {
  template <class T>
  static bool Describe() {
    ClassRecord record{&typeid(T), &FillRecord<T>};
    // `object` must point at the T part of an object, not at the start of a larger one: a cast
    // from void* can't adjust the address. FinishRecord adds the base's offset for this reason.
    record.listFields = [](void* object, FieldList& list) { static_cast<T*>(object)->T::DescribeFields(list); };
    if constexpr (requires(FieldMarks& marks) { T::Mark(marks); })
      record.mark = [](FieldMarks& marks) { T::Mark(marks); };
    return record.Register();
  }

  template <class T>
  static bool DescribeMethods() {
    return MethodRecord{&typeid(T), &T::template ListMethods<Method>}.Register();
  }

  template <class T>
  static void FillRecord(Type& type);

  template <class T>
  static constexpr bool IsDescribed() {
    // A subclass without a FIELDS line inherits the name DescribedClass from its base, so it isn't
    // enough that the name exists; it has to mean T itself.
    if constexpr (requires { typename T::DescribedClass; })
      return std::is_same_v<typename T::DescribedClass, T>;
    else
      return false;
  }

  template <class T>
  static uint32_t HooksOf() {
    using Base = typename T::BaseComponent;
    // The type of a member pointer names the class that declares the member. If T inherits OnStep
    // from Base unchanged, both pointers have one type and the bit stays 0; if T declares its own,
    // the types differ. A class with only OnStep gets 1 << 3 = 8.
    auto bit = []<class Own, class Inherited>(Hook hook, Own, Inherited) {
      return std::is_same_v<Own, Inherited> ? 0u : 1u << hook;
    };
    return bit(HookWake, &T::OnWake, &Base::OnWake) | bit(HookEnable, &T::OnEnable, &Base::OnEnable) |
           bit(HookStart, &T::OnStart, &Base::OnStart) | bit(HookStep, &T::OnStep, &Base::OnStep) |
           bit(HookFrame, &T::OnFrame, &Base::OnFrame) | bit(HookLate, &T::OnLate, &Base::OnLate) |
           bit(HookDisable, &T::OnDisable, &Base::OnDisable) | bit(HookDestroy, &T::OnDestroy, &Base::OnDestroy) |
           bit(HookChildrenChange, &T::OnChildrenChange, &Base::OnChildrenChange) |
           bit(HookContactEnter, &T::OnContactEnter, &Base::OnContactEnter) |
           bit(HookContactStay, &T::OnContactStay, &Base::OnContactStay) |
           bit(HookContactExit, &T::OnContactExit, &Base::OnContactExit) |
           bit(HookParticleHit, &T::OnParticleHit, &Base::OnParticleHit) | bit(HookPause, &T::OnPause, &Base::OnPause) |
           bit(HookFocus, &T::OnFocus, &Base::OnFocus) | bit(HookQuit, &T::OnQuit, &Base::OnQuit);
  }

  template <class T>
  static Object* Create() {
    // The caller owns the result, which points at the Object part. Whoever needs the start of the
    // whole object goes back with dynamic_cast<void*>.
    return new T;
  }
  template <class T>
  static void Construct(void* place) {
    // `place` must have room for a T and be aligned for it; the memory stays the caller's.
    new (place) T;
  }
  template <class T>
  static constexpr bool CanConstruct() {
    // False for abstract classes and for those that need arguments. Asked in here, so that a
    // private constructor of a described class counts too.
    return requires { new T; };
  }
};

// FIELDS takes the address of `isKnown`, which makes the compiler create the variable, and its
// starting value registers the class. Without that use nothing would be registered.
template <class T, bool isHome>
struct ClassAtHome {
  static inline bool isKnown = Access::Describe<T>();
};
template <class T, bool isHome>
struct MethodsAtHome {
  static inline bool areKnown = Access::DescribeMethods<T>();
};
// Everywhere else a constant is enough, so neither Describe nor FillRecord is compiled there for
// this class.
template <class T>
struct ClassAtHome<T, false> {
  static constexpr bool isKnown = false;
};
template <class T>
struct MethodsAtHome<T, false> {
  static constexpr bool areKnown = false;
};

// Has no body of its own: the cases below serve member functions with and without const, and
// static_method.h adds static functions.
template <auto method>
struct MethodCall;
template <class Class, class Result, class... Arguments, Result (Class::*method)(Arguments...)>
struct MethodCall<method> {
  // `arguments[i]` must point at a value of the i-th parameter's type without const and reference:
  // for (const std::string&, int) at a std::string and an int. The types listed by Describe tell
  // the caller which.
  static void Call(Object* object, void* const* arguments) {
    [&]<size_t... i>(std::index_sequence<i...>) {
      auto* self = static_cast<Class*>(object);
      // A routine is handed to the object to be started; any other result is dropped.
      if constexpr (std::is_same_v<Result, Routine>)
        self->StartRoutine((self->*method)(*static_cast<std::decay_t<Arguments>*>(arguments[i])...));
      else
        (void)(self->*method)(*static_cast<std::decay_t<Arguments>*>(arguments[i])...);
    }(std::index_sequence_for<Arguments...>());
  }
  static Method Describe(std::string name) {
    // Filled by position, so the order must follow the members of Method. Asking for the parameter
    // types here also describes those that are new.
    Method described{std::move(name), {&TypeOf<std::decay_t<Arguments>>()...}, {}, &Call};
    // Without parameters the routine can be had without starting it: `routine` returns it to the
    // caller, while `call` passes it to StartRoutine.
    if constexpr (std::is_same_v<Result, Routine> && sizeof...(Arguments) == 0)
      described.routine = [](Object* object) { return (static_cast<Class*>(object)->*method)(); };
    return described;
  }
};
// Const methods have pointers of another type and need a case of their own. Here every result is
// dropped.
template <class Class, class Result, class... Arguments, Result (Class::*method)(Arguments...) const>
struct MethodCall<method> {
  static void Call(Object* object, void* const* arguments) {
    [&]<size_t... i>(std::index_sequence<i...>) {
      (void)(static_cast<Class*>(object)->*method)(*static_cast<std::decay_t<Arguments>*>(arguments[i])...);
    }(std::index_sequence_for<Arguments...>());
  }
  static Method Describe(std::string name) {
    return {std::move(name), {&TypeOf<std::decay_t<Arguments>>()...}, {}, &Call};
  }
};

/// Types of your own that are written as one text: specialise it with
/// `static std::string ToText(const T&)` and `static bool FromText(T&, std::string_view)`.
template <class T>
struct TextForm;

// What is a template here is compiled again for every type of every folder: whatever can be is a plain function.
namespace Describing {

void Name(Type& type, const char* name, Kind kind, int count);
/// A list, an optional or a map.
void Holds(Type& type, Kind kind, const Type& element);

// What each kind of type has in common. Functions that T can't offer stay null, so callers have to
// test `construct` and `assign` before they use them.
template <class T>
void Basics(Type& type) {
  type.id = &typeid(T);
  type.size = sizeof(T);
  if constexpr (Access::CanConstruct<T>()) type.construct = &Access::Construct<T>;
  type.destruct = [](void* object) { static_cast<T*>(object)->~T(); };
  if constexpr (std::is_copy_assignable_v<T>)
    type.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
}

// For values compared as a whole with their own ==. Types that don't come through here have no
// `equal`, and Equal goes through their parts.
template <class T>
void Single(Type& type, const char* name, Kind kind, int count = 1) {
  Basics<T>(type);
  Name(type, name, kind, count);
  type.equal = [](const void* a, const void* b) { return *static_cast<const T*>(a) == *static_cast<const T*>(b); };
}

// The order of the cases matters. bool is an integral type as well and has to come first, and an
// enum is written by its names even if it has a TextForm.
template <class T>
struct Fill {
  static void In(Type& type) {
    if constexpr (std::is_same_v<T, bool>) {
      Single<T>(type, "bool", Kind::Bool);
    } else if constexpr (std::is_integral_v<T>) {
      Single<T>(type, "integer", Kind::Integer);
      type.isSigned = std::is_signed_v<T>;
    } else if constexpr (std::is_floating_point_v<T>) {
      Single<T>(type, "number", Kind::Float);
    } else if constexpr (std::is_enum_v<T>) {
      Single<T>(type, "", Kind::Enum);
      NameAfter(type, typeid(T));
      type.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
      // ENUM writes NamesOf beside the enum, where the call finds it by its argument. An enum
      // without it has no names here, and EnumToText gives its numbers.
      if constexpr (requires { NamesOf(T()); }) ReadEnumNames(type, NamesOf(T()));
    } else if constexpr (requires(T& value) { TextForm<T>::FromText(value, ""); }) {
      Single<T>(type, "", Kind::Custom);
      NameAfter(type, typeid(T));
      type.toText = [](const void* value) { return TextForm<T>::ToText(*static_cast<const T*>(value)); };
      type.fromText = [](void* value, std::string_view text) {
        return TextForm<T>::FromText(*static_cast<T*>(value), text);
      };
    } else {
      Basics<T>(type);  // nothing but copied; a parameter may be such a type, content can't give it
      NameAfter(type, typeid(T));
      type.kind = Kind::Custom;
    }
  }
};

template <>
struct Fill<std::string> {
  static void In(Type& type) { Single<std::string>(type, "text", Kind::Text); }
};
template <>
struct Fill<Vec2> {
  static void In(Type& type) { Single<Vec2>(type, "2 numbers", Kind::Floats, 2); }
};
template <>
struct Fill<Vec3> {
  static void In(Type& type) { Single<Vec3>(type, "3 numbers", Kind::Floats, 3); }
};
template <>
struct Fill<Vec4> {
  static void In(Type& type) { Single<Vec4>(type, "4 numbers", Kind::Floats, 4); }
};
/// The corner with the lowest numbers, then the size.
template <>
struct Fill<Rect> {
  static void In(Type& type) { Single<Rect>(type, "4 numbers", Kind::Floats, 4); }
};
template <>
struct Fill<Quat> {
  static void In(Type& type) { Single<Quat>(type, "rotation", Kind::Floats, 4); }
};
template <>
struct Fill<Color> {
  static void In(Type& type) { Single<Color>(type, "colour", Kind::Floats, 4); }
};

// Also serves sets, optionals and shared pointers: whatever can be counted, emptied, appended to
// and read by index.
template <class T>
void ListOf(Type& type, const Type& element, Kind kind = Kind::List) {
  Basics<T>(type);
  Holds(type, kind, element);
}

template <class T>
struct Fill<std::vector<T>> {
  using List = std::vector<T>;
  static void In(Type& type) {
    ListOf<List>(type, TypeOf<T>());
    // In the order size, clear, append, settle, at. `append` returns the place of a new element
    // for the caller to fill, and `settle` follows once it is filled, with nothing left to do
    // here. The place is good until the next append, which may move the elements.
    static const Type::ListAccess access{
        [](const void* list) { return static_cast<const List*>(list)->size(); },
        [](void* list) { static_cast<List*>(list)->clear(); },
        [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back(); }, [](void*) {},
        [](void* list, size_t index) -> void* { return &(*static_cast<List*>(list))[index]; }};
    type.list = &access;
  }
};
/// Its elements have no places of their own.
template <>
struct Fill<std::vector<bool>> {
  using List = std::vector<bool>;
  // The new element between append and settle: append hands out this value, settle pushes it. Each
  // thread has its own, so that lists filled at the same time don't mix.
  static bool& Waiting() {
    static thread_local bool value;
    return value;
  }
  static void In(Type& type) {
    ListOf<List>(type, TypeOf<bool>());
    static const Type::ListAccess access{[](const void* list) { return static_cast<const List*>(list)->size(); },
                                         [](void* list) { static_cast<List*>(list)->clear(); },
                                         [](void*) -> void* { return &(Waiting() = false); },
                                         [](void* list) { static_cast<List*>(list)->push_back(Waiting()); },
                                         [](void* list, size_t index) -> void* {
                                           // A bit has no address, so the caller gets that of a
                                           // constant with the same value. It is for reading;
                                           // nothing may be written through it.
                                           static constexpr bool values[] = {false, true};
                                           return const_cast<bool*>(&values[(*static_cast<List*>(list))[index]]);
                                         }};
    type.list = &access;
  }
};

template <class T>
struct Fill<Set<T>> {
  // The element is filled in here and joins the set in `settle`, once its value is known.
  static T& Waiting() {
    static thread_local T value;
    return value;
  }
  static void In(Type& type) {
    ListOf<Set<T>>(type, TypeOf<T>());
    // `append` first sets the waiting element back to T(), or it would begin with what the last
    // one left behind.
    static const Type::ListAccess access{
        [](const void* set) { return static_cast<const Set<T>*>(set)->Size(); },
        [](void* set) { static_cast<Set<T>*>(set)->Clear(); }, [](void*) -> void* { return &(Waiting() = T()); },
        [](void* set) { static_cast<Set<T>*>(set)->Add(Waiting()); },
        [](void* set, size_t index) -> void* { return const_cast<T*>(&static_cast<Set<T>*>(set)->At(index)); }};
    type.list = &access;
  }
};

template <class T>
struct Fill<std::optional<T>> {
  using Maybe = std::optional<T>;
  static void In(Type& type) {
    ListOf<Maybe>(type, TypeOf<T>(), Kind::Optional);
    // Treated as a list of none or one. `append` replaces a value that is there, and `at` ignores
    // the index, so it may be asked only when the size is 1.
    static const Type::ListAccess access{
        [](const void* maybe) { return size_t(static_cast<const Maybe*>(maybe)->has_value()); },
        [](void* maybe) { static_cast<Maybe*>(maybe)->reset(); },
        [](void* maybe) -> void* { return &static_cast<Maybe*>(maybe)->emplace(); }, [](void*) {},
        [](void* maybe, size_t) -> void* { return &**static_cast<Maybe*>(maybe); }};
    type.list = &access;
  }
};

/// None or one, and copies mean the same one.
template <class T>
  requires(Access::IsDescribed<T>())
struct Fill<std::shared_ptr<T>> {
  using Shared = std::shared_ptr<T>;
  static void In(Type& type) {
    ListOf<Shared>(type, TypeOf<T>(), Kind::Optional);
    // `append` makes a new object and leaves the old one to its other owners. A plain assign
    // shares the object, but Copy with replacements comes through here if T holds references, and
    // then the copy gets an object of its own.
    static const Type::ListAccess access{
        [](const void* shared) { return size_t(*static_cast<const Shared*>(shared) != nullptr); },
        [](void* shared) { static_cast<Shared*>(shared)->reset(); },
        [](void* shared) -> void* { return (*static_cast<Shared*>(shared) = std::make_shared<T>()).get(); },
        [](void*) {}, [](void* shared, size_t) -> void* { return static_cast<Shared*>(shared)->get(); }};
    type.list = &access;
  }
};

template <class K, class V>
struct Fill<Map<K, V>> {
  using Table = Map<K, V>;
  static void In(Type& type) {
    Basics<Table>(type);
    type.key = &TypeOf<K>();
    Holds(type, Kind::Map, TypeOf<V>());
    // In the order size, clear, insert, keyAt, valueAt. `insert` returns the place of the value
    // that belongs to the key; the last two go by position.
    static const Type::MapAccess access{
        [](const void* map) { return static_cast<const Table*>(map)->Size(); },
        [](void* map) { static_cast<Table*>(map)->Clear(); },
        [](void* map, const void* key) -> void* { return &(*static_cast<Table*>(map))[*static_cast<const K*>(key)]; },
        [](const void* map, size_t index) -> const void* {
          return &const_cast<Table*>(static_cast<const Table*>(map))->At(index).first;
        },
        [](void* map, size_t index) -> void* { return &static_cast<Table*>(map)->At(index).second; }};
    type.map = &access;
  }
};

template <class T>
struct Fill<Ref<T>> {
  static void In(Type& type) {
    Single<Ref<T>>(type, "reference", Kind::Reference);
    type.hasReferences = true;
    // A function, so that describing a reference doesn't describe its target as well.
    type.target = []() -> const Type* { return &TypeOf<T>(); };
    type.getReference = [](const void* ref) -> Object* {
      T* target = static_cast<const Ref<T>*>(ref)->Get();
      // T may be an interface outside of Object. The cast then looks for the Object part of the
      // real object and gives null if there is none.
      if constexpr (std::is_base_of_v<Object, T>)
        return const_cast<std::remove_const_t<T>*>(target);
      else
        return dynamic_cast<Object*>(target);
    };
    type.setReference = [](void* ref, Object* target) {
      T* fitting = dynamic_cast<T*>(target);
      *static_cast<Ref<T>*>(ref) = fitting;
      // A target of the wrong class leaves the reference empty and gives false. Null empties it
      // too, but counts as success.
      return !target || fitting;
    };
  }
};

template <class T>
struct Fill<Own<T>> {
  static void In(Type& type) {
    // No `equal` is set, so that Equal compares the entries themselves and not their addresses.
    Basics<Own<T>>(type);
    type.kind = Kind::Pointer;
    type.hasReferences = true;
    type.target = []() -> const Type* { return &TypeOf<T>(); };
    NameAfter(type, typeid(T));
    type.getPointer = [](const void* own) -> void* {
      T* value = static_cast<const Own<T>*>(own)->Get();
      // The T part may lie further inside the object, while field offsets count from its start;
      // this cast goes to the start.
      return value ? dynamic_cast<void*>(value) : nullptr;
    };
    // Ask only when there is an entry. Null if its class has no FIELDS line.
    type.pointerType = [](const void* own) { return FindType(typeid(**static_cast<const Own<T>*>(own))); };
    type.makePointer = [](void* own, const Type& entry) -> void* {
      // Null when `entry` doesn't derive from T or can't be constructed; `own` is then left empty.
      T* value = static_cast<T*>(NewRecord(entry, TypeOf<T>()));
      *static_cast<Own<T>*>(own) = std::unique_ptr<T>(value);
      return value ? dynamic_cast<void*>(value) : nullptr;
    };
  }
};

}  // namespace Describing

template <class T>
void Access::FillRecord(Type& type) {
  Describing::Basics<T>(type);
  type.kind = Kind::Record;
  if constexpr (std::is_base_of_v<Object, T>) {
    if constexpr (CanConstruct<T>()) type.create = &Create<T>;
    if constexpr (requires { typename T::BaseComponent; }) type.hooks = HooksOf<T>();
  }
  // Has to come last: it builds the default object with the id, size and functions set above.
  FinishRecord(type);
}

/// Where one type is remembered.
struct TypePlace {
  std::atomic<const Type*> type = nullptr;  // complete, with all that it refers to
  // Read and written only under the describing lock; `type` is what the others read without it.
  const Type* begun = nullptr;              // types refer to each other in circles
};
/// The first who asks, on whichever thread, has it described.
const Type& DescribeType(TypePlace& place, const std::type_info* described, void (*fill)(Type& type));

template <class T>
const Type& TypeOf() {
  // One for each T in the whole program. It is ready before any code runs, so types can be asked
  // for while other statics are still being built.
  static constinit TypePlace place;
  // The usual way, without a lock. The acquire belongs to the release in ~Description: who sees
  // the pointer also sees the finished type.
  if (const Type* type = place.type.load(std::memory_order_acquire)) return *type;
  // A described class is found through its registered record, because its FillRecord is compiled
  // only in its home. Other types can be filled from wherever they are used.
  if constexpr (Access::IsDescribed<T>())
    return DescribeType(place, &typeid(T), nullptr);
  else
    return DescribeType(place, nullptr, &Describing::Fill<T>::In);
}

}  // namespace Engine

// Passes the members twice, as one text and as references in the same order, which AddAll pairs up
// again. DescribeFields is a template so that its body is compiled only where Describe uses it.
// The pointer at the end is what brings ClassAtHome to life.
#define FIELDS(Class, ...)                                       \
  friend struct Engine::Access;                                  \
  using DescribedClass = Class;                                  \
  template <class List>                                          \
  void DescribeFields(List& fields_) {                           \
    fields_.Add(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);        \
  }                                                              \
  [[maybe_unused]] static constexpr const bool* fieldsAreKnown = \
      &Engine::ClassAtHome<Class, Engine::IsHome(__FILE__, __BASE_FILE__)>::isKnown;

// Applies `do` to each argument.
#define ENGINE_EXPAND(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
// Three layers of four give at least 4 * 4 * 4 = 64 rescans, and each can unfold one more step of
// ENGINE_EACH. A METHODS list much longer than that needs another layer.
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
// Kept apart from ENGINE_EACH_AGAIN so that the two meet only in the next rescan. A macro isn't
// expanded inside itself, and a direct call would stop after the first argument.
#define ENGINE_PARENTHESES ()
#define ENGINE_EACH(do, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_ONE(do, __VA_ARGS__)))
#define ENGINE_EACH_ONE(do, one, ...) \
  do (one) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENTHESES(do, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_ONE
// Takes the address of the method, so the name must not be overloaded. The comma after the last
// entry is allowed in a braced list.
#define ENGINE_METHOD(name) Engine::MethodCall<&Self::name>::Describe(#name),

// `Self` is what ENGINE_METHOD looks the names up in. Method is a template parameter so that the
// body is compiled only in the home of the class.
#define METHODS(Class, ...)                                       \
  template <class Method>                                         \
  static std::vector<Method> ListMethods() {                      \
    using Self = Class;                                           \
    return {ENGINE_EACH(ENGINE_METHOD, __VA_ARGS__)};             \
  }                                                               \
  [[maybe_unused]] static constexpr const bool* methodsAreKnown = \
      &Engine::MethodsAtHome<Class, Engine::IsHome(__FILE__, __BASE_FILE__)>::areKnown;

/// An enumeration whose names are known while the game runs: ENUM(UnitType, HERO, MONSTER, BUILDING = 5)
#define ENUM(Name, ...)                  \
  enum class Name : int { __VA_ARGS__ }; \
  inline const char* NamesOf(Name) { return #__VA_ARGS__; }
