/*
 * Turns the draft tree of a template, or the YAML of an asset, into a compact byte string, letting
 * the reflected Type of each field decide how its value is checked and written. A template takes
 * two passes: the first writes the tree and numbers nodes and components, the second writes field
 * values, so a reference can point at an object further down. Write picks a writer by kind, and
 * records, lists and maps come back to it for their parts. The members `node`, `writtenIn` and
 * `fieldName` carry the context for resolving names and wording reports. Some paths report and
 * return without writing, so the bytes are well formed only when nothing was reported.
 */
#include "tools/content/encoder.h"

#include "engine/data/convert.h"
#include "engine/data/json.h"
#include "engine/events/bound_call.h"

namespace Content {

using Engine::BakedReference;
using Engine::Field;
using Engine::Kind;
using Engine::Type;
using Engine::TypeOf;

// ---- bytes

uint32_t ClassTable::Number(const Type& type) {
  // The number is the position in the list: the first class asked for gets 0, the next new one 1.
  // Types are compared by address, and new ones go at the end, so numbers already written stay
  // valid.
  auto place = std::find(types.begin(), types.end(), &type);
  if (place == types.end()) place = types.insert(place, &type);
  return uint32_t(place - types.begin());
}

// Seven bits per byte, lowest first; a set high bit says that more follow. 300 becomes 172 (44 +
// 128) and then 2. Zero still takes one byte.
void PackBytes::Number(uint32_t number) {
  for (; number >= 128; number >>= 7) bytes += char((number & 127) | 128);
  bytes += char(number);
}

// The length in bytes goes first, so the text needs no terminator and may contain zero bytes.
void PackBytes::Text(std::string_view text) {
  Number(uint32_t(text.size()));
  bytes += text;
}

// ---- templates

std::string Encoder::Template(const DraftNode& top) {
  // The maps are keyed by addresses in the previous draft, and `emplace` would keep a stale number
  // if an address came back. The class table is not cleared, since its numbers are shared beyond
  // this template.
  out.bytes.clear(), nodeNumbers.clear(), componentNumbers.clear();
  // Has to run before Fields, which looks up the node and component numbers given out here.
  Structure(top);
  Fields(top);
  node = writtenIn = nullptr;
  return std::move(out.bytes);
}

void Encoder::Structure(const DraftNode& node) {
  // Numbers follow a walk that takes a parent before its children, so the top node is 0.
  nodeNumbers.emplace(&node, nodeNumbers.size());
  bool isPlaced = node.place != Engine::Vec3(0), isTurned = node.turn != Engine::Quat(1, 0, 0, 0);
  bool isScaled = node.scale != Engine::Vec3(1);
  // The flags announce which optional parts follow the name; the reader has no other sign of them.
  // Activity is stored inverted, so an active node with default settings writes 0.
  out.Number((node.active ? 0 : Engine::BakedInactive) | (node.isStatic ? Engine::BakedStatic : 0) |
             (node.tag.IsNull() ? 0 : Engine::BakedTag) | (node.layer.IsNull() ? 0 : Engine::BakedLayer) |
             (isPlaced ? Engine::BakedPlace : 0) | (isTurned ? Engine::BakedTurn : 0) |
             (isScaled ? Engine::BakedScale : 0));
  out.Text(node.name);
  // The conditions and their order from here to the scale must match the flags above. CheckLabels
  // only reports; the text is written either way.
  if (!node.tag.IsNull()) CheckLabels("tag", node.tag), out.Text(node.tag.Text());
  if (!node.layer.IsNull()) CheckLabels("layer", node.layer), out.Text(node.layer.Text());
  // Copies the memory as it lies, so the reader needs the same layout and byte order.
  if (isPlaced) out.Raw(&node.place, sizeof(node.place));
  if (isTurned) out.Raw(&node.turn, sizeof(node.turn));
  if (isScaled) out.Raw(&node.scale, sizeof(node.scale));

  out.Number(uint32_t(node.components.size()));
  for (const DraftComponent& component : node.components) {
    // Counts through the whole template and not per node: if the top node has two components, the
    // first one of its first child gets 2.
    componentNumbers.emplace(&component, componentNumbers.size());
    // The lowest bit marks a disabled component: class 5 is written as 10 when enabled and as 11
    // when disabled.
    out.Number(classes.Number(*component.type) * 2 + !component.enabled);
  }
  out.Number(uint32_t(node.children.size()));
  for (auto& child : node.children) Structure(*child);
}

void Encoder::Fields(const DraftNode& owner) {
  // No node or component number is written here, so this walk must visit both in the same order as
  // Structure.
  for (const DraftComponent& component : owner.components) {
    out.Number(uint32_t(component.settings.size()));
    for (const Setting& setting : component.settings) {
      // `writtenIn` belongs to the single setting, not to the component: two settings side by side
      // may come from different places, and names in them are looked up accordingly.
      node = &owner, writtenIn = setting.writtenIn, fieldName = setting.field->name;
      // The index comes from pointer subtraction, so `setting.field` must point into this very
      // type's `fields` and not at a copy.
      out.Number(uint32_t(setting.field - component.type->fields.data()));
      Write(*setting.field->type, setting.value);
    }
  }
  for (auto& child : owner.children) Fields(*child);
}

// ---- assets

const Type* ClassOf(Source& source) {
  // When the source already has a type, the whole file is its fields. Otherwise the class name is
  // the single key at the top.
  if (source.type) return source.type;
  const Value& yaml = source.Yaml();
  // Anything but exactly one entry leaves the name empty, which selects the first of the two
  // reports below.
  const std::string& name = yaml.Entries().size() == 1 ? yaml.Entries()[0].first : "";
  const Type* type = Engine::FindType(name);
  if (type && type->DerivesFrom(TypeOf<Engine::Asset>())) return type;
  // Used for suggestions only. Classes with an asset folder of their own are left out here, though
  // the test above accepts them.
  std::vector<std::string> known;
  for (const Type* one : Engine::AllTypes())
    if (one->DerivesFrom(TypeOf<Engine::Asset>()) && Engine::AssetFolder::Of(*one).empty()) known.push_back(one->name);
  if (name.empty())
    Report(yaml, "settings are written as `Class: { field: value }`");
  else
    Report(yaml.Entries()[0].second, "there is no settings class " + name + Suggest(name, known));
  return nullptr;
}

/// All that an asset and those it extends say.
static Value FieldsOf(Sources& sources, Source& source, const Type& type, int depth = 0) {
  // For a source without a type this reads the first entry unchecked, so ClassOf must have
  // accepted the source before.
  Value fields = source.type ? source.Yaml() : source.Yaml().Entries()[0].second;
  // If the class has a field of its own named "extends", the key is an ordinary setting and
  // nothing is inherited.
  const Value* extends = type.FindField("extends") ? nullptr : fields.Find("extends");
  if (!extends) return fields;
  std::string key = extends->Text();
  Source* base = sources.Find(sources.PathOf(type, key));
  if (!base) Report(*extends, "there is no " + type.name + " \"" + key + "\"" + Suggest(key, sources.KeysOf(type)));
  // A circle is found by depth, not by remembering files. The 51st file of a chain that still
  // extends another is reported, circle or not.
  if (depth == 50) Report(*extends, "this extends itself");
  if (!base || depth == 50 || !ClassOf(*base)) return fields;
  Value all = FieldsOf(sources, *base, type, depth + 1);
  // Taken out before merging so that it does not count as a field. `extends` pointed into `fields`
  // and must not be used from here on.
  fields.Remove("extends");
  Merge(type, all, fields);
  return all;
}

std::string Encoder::Asset(Source& source) {
  const Type* type = ClassOf(source);
  if (!type) return "";
  out.bytes.clear();
  // An asset stands in no tree of objects. With `node` null, ReferToObject declines and Call
  // reports the event.
  node = writtenIn = nullptr;
  out.Number(classes.Number(*type));
  // Until Record enters a field, reports name the class instead.
  fieldName = type->name;
  Value fields = FieldsOf(sources, source, *type);
  fields.Remove("extends");
  Record(*type, fields);
  return std::move(out.bytes);
}

// ---- values

static std::string Described(const Value& value) {
  if (value.IsTable()) return "a table";
  if (value.IsList()) return "a list of " + std::to_string(value.Size());
  return "\"" + value.Text() + "\"";
}

void Encoder::Misfit(const Type& type, const Value& value) {
  // An unquoted #ff8800 is a comment in YAML, so the value arrives as null; hence the hint about
  // quotes for colours.
  if (value.IsNull())
    return Report(value, "nothing stands after \"" + fieldName + "\"" +
                             (*type.id == typeid(Engine::Color) ? "; a colour needs quotes: \"#ff8800\"" : ""));
  std::string wanted = type.name, cure;
  if (type.kind == Kind::Enum) {
    std::vector<std::string> known;
    for (auto& [name, number] : type.names) known.push_back(name);
    cure = Suggest(value.Text(), known);
  }
  bool vowel = std::string("aeiou").find(char(std::tolower(wanted[0]))) != std::string::npos;
  std::string article = std::isdigit(uint8_t(wanted[0])) ? "" : vowel ? "an " : "a ";
  Report(value, "\"" + fieldName + "\" should be " + article + wanted + ", not " + Described(value) + cure);
}

void Encoder::Write(const Type& type, const Value& value) {
  // Must come before the switch, which would otherwise choose a writer by kind and miss the short
  // forms of events.
  if (*type.id == typeid(Engine::BoundCalls)) return Calls(value);
  switch (type.kind) {
    case Kind::Record:
      return Record(type, value);
    case Kind::List:
      return List(type, value);
    case Kind::Map:
      return Map(type, value);
    case Kind::Pointer:
      return Pointer(type, value);
    case Kind::Reference:
      return Reference(type, value);
    case Kind::AssetKey:
      return AssetKey(type, value);
    case Kind::Dynamic:
      return out.Text(Engine::WriteJson(value));
    case Kind::Optional:
      // Writes 1 and the value, or 0 alone. This is how null gets past the checks of the inner
      // type.
      out.Number(!value.IsNull());
      if (!value.IsNull()) Write(*type.element, value);
      return;
    default:
      return Single(type, value);
  }
}

void Encoder::Single(const Type& type, const Value& value) {
  if (!type.construct) return Misfit(type, value);
  // The value is really converted into a temporary of the field's type, so what is written below
  // is the converted result and not the text from the file.
  Engine::AnyValue read(type);
  bool fits = false;
  try {
    // Null is turned down here for everything but text.
    fits = (!value.IsNull() || type.kind == Kind::Text) && Engine::ReadSingle(type, read.Get(), value);
  } catch (const std::exception& error) {
    // A conversion that throws becomes a report at the place of the value, with the field's name
    // in front.
    return Report(value, "\"" + fieldName + "\": " + error.what());
  }
  if (!fits) return Misfit(type, value);
  if (*type.id == typeid(Engine::Tag)) CheckLabels("tag", value);
  if (*type.id == typeid(Engine::Layer) || *type.id == typeid(Engine::LayerMask)) CheckLabels("layer", value);
  // Text and custom types go out with their length. The rest is copied as `type.size` bytes of
  // memory, so such a type must not contain pointers.
  if (type.kind == Kind::Text)
    out.Text(*static_cast<std::string*>(read.Get()));
  else if (type.kind == Kind::Custom)
    out.Text(type.toText(read.Get()));
  else
    out.Raw(read.Get(), type.size);
}

/// Tags and layers have to stand in the table of all of them, if there is one.
void Encoder::CheckLabels(const char* kind, const Value& names) {
  // Without the table there is nothing to check against. "All" passes without standing in it.
  Source* table = sources.Find("settings/layers");
  if (!table || names.Text() == "All") return;
  std::vector<std::string> known;
  // The kind plus "s" is the key in the table: "tag" looks in "tags", "layer" in "layers".
  for (const Value& name : table->Yaml()["LayerTable"][kind + std::string("s")].Items()) known.push_back(name.Text());
  // A single name is treated as a list of one, so both ways of writing share the loop, and each
  // unknown name gets its own report.
  for (const Value& name : names.IsList() ? names.Items() : Value::List{names})
    if (std::find(known.begin(), known.end(), name.Text()) == known.end())
      Report(names, std::string("there is no ") + kind + " \"" + name.Text() + "\" in " + table->file +
                        Suggest(name.Text(), known));
}

/// { by: name }, or a list in the order of the fields, or only the first of them. A record with a single field is
/// written as that field.
void Encoder::Record(const Type& type, const Value& value) {
  // Collected first because the count is written ahead of the settings, and unknown names must not
  // be counted.
  std::vector<std::pair<const Field*, const Value*>> settings;
  const std::vector<Field>& fields = type.fields;
  // A table is ambiguous when the only field is a map. With a map field `prices`, { gold: 3 } is
  // the map itself, while { prices: { gold: 3 } } names the field.
  bool isWhole =
      fields.size() == 1 && (!value.IsTable() || (fields[0].type->kind == Kind::Map && !value.Find(fields[0].name)));
  if (isWhole && !value.IsNull()) {
    settings.emplace_back(&fields[0], &value);
  } else if (value.IsList() && value.Size() <= fields.size()) {
    // A shorter list leaves the later fields unwritten: [1, 2] for three fields sets the first
    // two. A longer one ends as a misfit.
    for (size_t i = 0; i < value.Size(); ++i) settings.emplace_back(&fields[i], &value.Items()[i]);
  } else if (value.IsTable()) {
    for (const auto& [name, part] : value.Entries()) {
      const Field* field = type.FindField(name);
      // Hidden fields count as unknown when named, and are kept out of the suggestions too.
      if (field && !field->hidden) {
        settings.emplace_back(field, &part);
        continue;
      }
      std::vector<std::string> known;
      for (const Field& one : fields)
        if (!one.hidden) known.push_back(one.name);
      Report(part, type.name + " has no field \"" + name + "\"" + Suggest(name, known));
    }
  } else if (value.IsText() && !fields.empty()) {
    settings.emplace_back(&fields[0], &value);
  } else if (!value.IsNull()) {
    return Misfit(type, value);
  }
  out.Number(uint32_t(settings.size()));
  std::string outer = fieldName;
  for (auto [field, part] : settings) {
    // A value that stands for the whole record keeps the outer name, since the inner field's name
    // does not appear in the file.
    if (!isWhole) fieldName = field->name;
    out.Number(uint32_t(field - fields.data()));
    Write(*field->type, *part);
  }
  // Puts the name back so that later reports in the enclosing record do not name an inner field.
  fieldName = outer;
}

void Encoder::List(const Type& type, const Value& value) {
  // Null is not a misfit here, unlike in Single.
  if (!value.IsList() && !value.IsNull()) return Misfit(type, value);
  out.Number(uint32_t(value.Size()));
  for (const Value& item : value.Items()) Write(*type.element, item);
}

void Encoder::Map(const Type& type, const Value& value) {
  std::vector<std::pair<Value, const Value*>> entries;
  // The second way to write a map: { keys: [...], values: [...] }, paired by position.
  if (Engine::IsPairOfLists(type, value)) {
    const Value::List &keys = value["keys"].Items(), &values = value["values"].Items();
    if (keys.size() != values.size()) return Report(value, "keys and values are lists of the same length");
    for (size_t i = 0; i < keys.size(); ++i) entries.emplace_back(keys[i], &values[i]);
  } else if (value.IsTable() || value.IsNull()) {
    for (const auto& [name, entry] : value.Entries()) {
      Value key = name;
      // The key is made from bare text and has no line of its own, so it borrows the entry's for
      // reports.
      key.line = entry.line;
      // An entry with nothing after it is dropped, unless the element is optional and null is
      // therefore a value.
      if (!entry.IsNull() || type.element->kind == Kind::Optional) entries.emplace_back(std::move(key), &entry);
    }
  } else {
    return Misfit(type, value);
  }
  // Counted after dropping entries, so the number matches the pairs that follow.
  out.Number(uint32_t(entries.size()));
  for (auto& [key, entry] : entries) {
    Write(*type.key, key);
    Write(*type.element, *entry);
  }
}

/// `Class: { fields }`, of any class that derives from the wanted one.
void Encoder::Pointer(const Type& type, const Value& value) {
  // Zero means no object, so class numbers are shifted by one: class 4 is written as 5.
  if (value.IsNull()) return out.Number(0);
  const Type& base = *type.target();
  // A bare class name works as well; Record then gets a default Value in place of a table.
  std::string name = value.IsTable() && value.Size() == 1 ? value.Entries()[0].first : value.Text();
  const Type* entry = Engine::FindType(name);
  if (!entry || !entry->DerivesFrom(base)) {
    std::vector<std::string> known;
    for (const Type* one : Engine::AllTypes())
      if (one->DerivesFrom(base)) known.push_back(one->name);
    return Report(value, "there is no " + base.name + " called " + (name.empty() ? Described(value) : name) +
                             Suggest(name, known));
  }
  out.Number(classes.Number(*entry) + 1);
  Record(*entry, value.IsTable() ? value.Entries()[0].second : Value());
}

void Encoder::AssetKey(const Type& type, const Value& value) {
  std::string key = value.Text();
  const Type& target = *type.target();
  if (value.IsList() || value.IsTable()) return Misfit(type, value);
  // An empty key is allowed and written as empty text. An unknown one is reported and written all
  // the same.
  if (!key.empty() && !sources.Exists(target, key))
    Report(value, "there is no " + target.name + " \"" + key + "\"" + Suggest(key, sources.KeysOf(target)));
  out.Text(key);
}

// ---- references

void Encoder::Reference(const Type& type, const Value& value) {
  const Type& target = *type.target();
  if (value.IsNull() || (value.IsText() && value.Text().empty())) return out.Number(uint32_t(BakedReference::None));
  if (!value.IsText()) return Misfit(type, value);
  bool wantsAsset = target.DerivesFrom(TypeOf<Engine::Asset>());
  // The order decides between equal names: an object in the template wins over a template with
  // that path. Whichever function returns true has dealt with the value, so the other must not
  // run.
  if ((!wantsAsset && ReferToObject(target, value)) || ReferToAsset(target, value)) return;
  std::vector<std::string> known = sources.KeysOf(wantsAsset ? target : TypeOf<Engine::Node>());
  // `writtenIn` is null while an asset is encoded, and then there are no object names to suggest.
  if (!wantsAsset && writtenIn)
    for (std::string& name : NamesIn(*writtenIn)) known.push_back(std::move(name));
  Report(value, "there is no " + (wantsAsset ? target.name : "object or template") + " \"" + value.Text() + "\"" +
                    Suggest(value.Text(), known));
}

static bool IsAnyObject(const Type& target) {
  return *target.id == typeid(Engine::Node) || *target.id == typeid(Engine::Object);
}

// With several fitting components the first in the node's order wins.
static const DraftComponent* FindFitting(const DraftNode& node, const Type& target) {
  for (const DraftComponent& component : node.components)
    if (component.type->DerivesFrom(target)) return &component;
  return nullptr;
}

// True means that the name belongs to an object, even if that object lacks the wanted component.
// That case is reported here, and searching on among templates would only add a misleading second
// report.
bool Encoder::ReferToObject(const Type& target, const Value& value) {
  const DraftNode* object = node ? FindObject(*node, *writtenIn, value.Text(), value) : nullptr;
  if (!object) return false;
  if (IsAnyObject(target)) {
    out.Number(uint32_t(BakedReference::Node));
    // `at` throws for an object that Structure did not number, so the object must belong to the
    // template being written.
    out.Number(nodeNumbers.at(object));
  } else if (const DraftComponent* component = FindFitting(*object, target)) {
    out.Number(uint32_t(BakedReference::Component));
    out.Number(componentNumbers.at(component));
  } else {
    Report(value, "\"" + value.Text() + "\" has no " + target.name + ", which \"" + fieldName + "\" refers to");
  }
  return true;
}

bool Encoder::ReferToAsset(const Type& target, const Value& value) {
  std::string key = value.Text();
  bool wantsAsset = target.DerivesFrom(TypeOf<Engine::Asset>());
  // An asset key is turned into a path by its class; a template is referred to by its path
  // directly.
  std::string path = wantsAsset ? sources.PathOf(target, key) : key;
  if (!sources.Exists(path)) return false;
  Source* source = sources.Find(path);
  // Turns down a template where an asset is wanted, and anything but a template where an object is
  // wanted.
  if ((source && source->kind == SourceKind::Template) == wantsAsset) return false;
  if (source && wantsAsset && source->kind == SourceKind::Asset)
    if (const Type* type = ClassOf(*source); type && !type->DerivesFrom(target))
      Report(value, "\"" + key + "\" is a " + type->name + ", not a " + target.name);
  // Only the top node of the template is searched; a fitting component on one of its children does
  // not count.
  if (!wantsAsset && !IsAnyObject(target))
    if (const DraftNode* top = drafts.Get(path, value); top && !FindFitting(*top, target))
      Report(value, "the template \"" + key + "\" has no " + target.name);
  out.Number(uint32_t(BakedReference::Asset));
  out.Text(path);
  return true;
}

// ---- events

/// The fields of a BoundCalls: one list.
void Encoder::Calls(const Value& value) {
  // The same shape that Record writes: one setting, field index 0, then the list with its count. A
  // single call without a list counts as 1.
  out.Number(1), out.Number(0);
  if (value.IsNull()) return out.Number(0);
  out.Number(value.IsList() ? uint32_t(value.Size()) : 1);
  if (!value.IsList()) return Call(value);
  for (const Value& item : value.Items()) Call(item);
}

/// Whoever runs an operation: a component, or an object itself.
struct Performer {
  // With a method but no component, the node itself performs the operation. Without a method,
  // nobody was found.
  const DraftNode* node = nullptr;
  const DraftComponent* component = nullptr;
  const Engine::Method* method = nullptr;
};

static Performer FindOn(const DraftNode& node, const std::string& operation) {
  // Components are asked before the node, so a component's own method hides a node operation of
  // the same name.
  for (const DraftComponent& component : node.components)
    if (const Engine::Method* method = component.type->FindMethod(operation)) return {&node, &component, method};
  return {&node, nullptr, Engine::FindNodeOperation(operation)};
}

static Performer FindUpward(const DraftNode* node, const std::string& operation) {
  // The nearest node wins. Node operations do not depend on which node is asked, so they are found
  // at the starting node and do not climb.
  for (; node; node = node->parent)
    if (Performer found = FindOn(*node, operation); found.method) return found;
  return {};
}

static std::vector<std::string> OperationsOf(const std::vector<const Type*>& types) {
  // These belong to the node itself, so the loop over component types cannot supply them.
  std::vector<std::string> names{"SetActive", "Destroy"};
  for (const Type* type : types)
    for (const Engine::Method& method : type->methods) names.push_back(method.name);
  return names;
}

/// "Operation", "Object.Operation" or "Object.Operation(arguments)", in parts.
struct WrittenCall {
  explicit WrittenCall(std::string text) {
    size_t bracket = text.find('(');
    // The arguments are cut off before looking for the dot, so a dot inside them does no harm:
    // "Door.Open(3.5)" gives Door, Open and 3.5.
    if (bracket != text.npos && text.ends_with(')')) {
      arguments = text.substr(bracket + 1, text.size() - bracket - 2);
      text.resize(bracket);
    }
    // The last dot separates, so "A.B.Open" means Open on the object "A.B".
    size_t dot = text.rfind('.');
    if (dot != text.npos) object = text.substr(0, dot);
    operation = dot == text.npos ? text : text.substr(dot + 1);
  }
  std::string object, operation, arguments;
};

/// None, and reported, when nobody can; without a method when somebody above whoever copies this template may.
static std::optional<Performer> FindPerformer(const WrittenCall& call, const DraftNode& from,
                                              const DraftNode& writtenIn, const Value& where) {
  std::vector<const Type*> asked;
  Performer found;
  if (call.object.empty()) {
    found = FindUpward(&from, call.operation);
    // Asking all classes tells a misspelt operation from one that exists but has no performer in
    // this tree.
    if (!found.method) asked = Engine::AllTypes();
  } else {
    const DraftNode* object = FindObject(from, writtenIn, call.object, where);
    if (!object) {
      Report(where, "there is no object \"" + call.object + "\"" + Suggest(call.object, NamesIn(writtenIn)));
      return std::nullopt;
    }
    found = FindOn(*object, call.operation);
    for (const DraftComponent& component : object->components) asked.push_back(component.type);
  }
  if (found.method) return found;
  std::vector<std::string> known = OperationsOf(asked);
  // Accepted without a performer because the operation exists somewhere. A call that names its
  // object gets no such leniency, as that object is known here.
  if (call.object.empty() && std::find(known.begin(), known.end(), call.operation) != known.end()) return Performer();
  Report(where, (call.object.empty() ? "no component" : "\"" + call.object + "\"") + " has the operation " +
                    call.operation + Suggest(call.operation, known));
  return std::nullopt;
}

void Encoder::Call(const Value& value) {
  WrittenCall call(value.Text());
  if (!node || call.operation.empty())
    return Report(value, "an event is written as `Operation`, `Object.Operation` or `Object.Operation(argument)`");
  std::optional<Performer> found = FindPerformer(call, *node, *writtenIn, value);
  if (!found) return;
  // Can be checked only when a method was found; for an open performer the arguments pass
  // unchecked.
  if (found->method && found->method->parameters.empty() && !call.arguments.empty())
    Report(value, call.operation + " takes no argument");

  // Written by hand in the shape of a record with three settings, each an index and a value: 0 the
  // performer, 1 the operation, 2 the arguments. The indices must match the order of the fields on
  // the reading side.
  out.Number(3);
  out.Number(0);
  // Three cases: a component by its number, the node by its number, or None when FindPerformer
  // left the performer open.
  if (found->component)
    out.Number(uint32_t(BakedReference::Component)), out.Number(componentNumbers.at(found->component));
  else if (found->method)
    out.Number(uint32_t(BakedReference::Node)), out.Number(nodeNumbers.at(found->node));
  else
    out.Number(uint32_t(BakedReference::None));
  out.Number(1), out.Text(call.operation);
  out.Number(2), out.Text(call.arguments);
}

}  // namespace Content
