/// What is known of a class while the game runs. One line in the class makes it known:
///
///   class HealthComponent : public Component {
///     float health = 100;
///     Ref<Node> bar;
///     FIELDS(HealthComponent, health, bar)
///     METHODS(HealthComponent, Refill)
///   };
///
/// Authored data, JSON, deep copy, equality and the developer menu all work from that table. Fields that it does not
/// name start with their defaults in every copy. A class inherits the fields and methods of its bases. Its header needs
/// a .cpp of the same name, if only to include it: that is where the table is compiled.
#pragma once
#include "engine/objects/object.h"

namespace Engine {

struct Type;
class Routine;
class Value;

struct Field {
  std::string name;
  const Type* type;
  size_t offset;
  std::string jsonName;  // the name in JSON; `name` unless marked otherwise
  bool hidden = false;   // kept out of JSON and authored data, but copied

  void* In(void* record) const { return static_cast<char*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

/// A method that data, delayed calls and the developer menu can run by name.
struct Method {
  std::string name;
  std::vector<const Type*> parameters;
  std::vector<std::string> parameterNames;
  /// `arguments` point at values of the parameters' types.
  void (*call)(Object* object, void* const* arguments);
  Routine (*routine)(Object* object) = nullptr;  // of routines without parameters: not yet started
};

enum class Kind : uint8_t {
  Bool,
  Integer,
  Float,
  Text,
  Enum,
  Floats,     // vectors, rotations, colours: `count` floats
  Record,     // a struct or class with FIELDS
  List,       // std::vector, Set
  Map,        // Map: in order of insertion
  Optional,   // std::optional
  Pointer,    // Own<Base>: an entry of any subclass, with its own fields
  Reference,  // Ref<T>: to a node, component or asset
  AssetKey,   // AssetId<T>: loaded only when asked for
  Dynamic,    // Value
  Custom,     // written as text by its own functions
};

struct Type {
  std::string name;      // as people write it: "HealthComponent"
  std::string fullName;  // "Varnholt::HealthComponent"
  const std::type_info* id = nullptr;
  size_t number = 0;  // of all types, in the order in which they became known
  Kind kind = Kind::Record;
  size_t size = 0;
  bool isSigned = false;
  bool hasReferences = false;  // a copy must look at it closely
  enum Answer : uint8_t { Unknown, Yes, No };
  mutable Answer plain = Unknown;  // copied by assignment; found out when first asked
  int count = 0;
  const Type* element = nullptr;  // of lists, optionals and map values
  const Type* key = nullptr;
  const Type* (*target)() = nullptr;  // of pointers, references and asset keys; asked late, as types refer in circles

  std::vector<Field> fields;  // of the bases first
  std::vector<Method> methods;
  std::vector<const std::type_info*> bases;  // all of them, nearest first
  const void* defaults = nullptr;            // an object fresh from its constructor
  uint32_t hooks = 0;                        // of components: which hooks it has

  void (*construct)(void* place) = nullptr;
  void (*destruct)(void* object) = nullptr;
  void (*assign)(void* to, const void* from) = nullptr;   // none when it can't be copied
  bool (*equal)(const void* a, const void* b) = nullptr;  // of single values only
  Object* (*create)() = nullptr;                          // of objects

  struct ListAccess {
    size_t (*size)(const void* list);
    void (*clear)(void* list);
    /// Appends a fresh element and gives its place; of a set, the place of a copy to fill, and `settle` takes it in.
    void* (*append)(void* list);
    void (*settle)(void* list);
    void* (*at)(void* list, size_t index);
  };
  struct MapAccess {
    size_t (*size)(const void* map);
    void (*clear)(void* map);
    /// The value for a key, made when new.
    void* (*insert)(void* map, const void* key);
    const void* (*keyAt)(const void* map, size_t index);
    void* (*valueAt)(void* map, size_t index);
  };
  const ListAccess* list = nullptr;  // also of optionals: none or one element
  const MapAccess* map = nullptr;

  /// Of references: what they point at.
  Object* (*getReference)(const void* ref) = nullptr;
  bool (*setReference)(void* ref, Object* target) = nullptr;  // false when the object is of another type
  /// Of Own: the entry and its class.
  void* (*getPointer)(const void* own) = nullptr;
  const Type* (*pointerType)(const void* own) = nullptr;
  void* (*makePointer)(void* own, const Type& type) = nullptr;  // none when `type` does not derive from the target

  /// Of custom types and asset keys.
  std::string (*toText)(const void* value) = nullptr;
  bool (*fromText)(void* value, std::string_view text) = nullptr;
  std::vector<std::pair<std::string, int64_t>> names;  // of enums

  const Field* FindField(std::string_view name) const;
  const Method* FindMethod(std::string_view name) const;
  bool DerivesFrom(const Type& base) const;
};

template <class T>
const Type& TypeOf();

/// By the name people write, or with namespaces; none when unknown.
const Type* FindType(std::string_view name);
const Type* FindType(const std::type_info& id);
/// The described class of an object, or of its nearest described base.
const Type& TypeOf(const Object& object);
std::vector<const Type*> AllTypes();

// The one generic algorithm for each.
bool Equal(const Type& type, const void* a, const void* b);
template <class T>
bool Equal(const T& a, const T& b) {
  return Equal(TypeOf<T>(), &a, &b);
}
/// Copied by assignment: nothing in it refers to objects.
bool IsPlain(const Type& type);
/// Copies field by field. `replace` is asked for every referenced object and answers with the one to refer to.
void Copy(const Type& type, void* to, const void* from, const std::function<Object*(Object*)>& replace = {});

/// Names for JSON and fields to keep out of it. A class declares `static void Mark(Engine::FieldMarks& marks)`.
class FieldMarks {
public:
  explicit FieldMarks(Type& type) : type(type) {}
  /// "userId" becomes "UserId" in JSON, for all fields but those named.
  void UpperCaseNames(std::initializer_list<std::string_view> butNot = {});
  void Name(std::string_view field, std::string jsonName);
  void Hide(std::string_view field);
  /// "cardId, customInfo": what the developer menu shows beside the fields for a method's arguments.
  void ParameterNames(std::string_view method, const char* names);

private:
  Type& type;
};

}  // namespace Engine

#include "engine/reflection/describe.h"
