/*
 * Builds the draft of one template from its YAML table. Build starts from a copy of the template
 * it extends, or from an empty node, and Apply lays the table over it; children are built the same
 * way, so the two call each other down the tree. Parameters are short names for places deeper
 * inside: FindTarget works out the place, and SetTarget writes there through the same methods that
 * handle direct entries. Mistakes are reported and the build goes on with what is left. `top` is
 * the root of the file being built and must be set before Apply, since nodes and settings take it
 * as their origin.
 */
#include "tools/content/draft_builder.h"

#include "engine/data/convert.h"
#include "engine/scenes/component.h"

namespace Content {

using Engine::Field;
using Engine::Type;

// These names are taken on each object: a parameter may not use them, and a parameter's target may
// name them.
constexpr const char* objectKeys[] = {"name", "extends", "tag",        "layer",    "active", "static",    "place",
                                      "turn", "scale",   "components", "children", "remove", "parameters"};

static const char* ShapeOf(const Value& value) {
  return value.IsTable() ? "a table" : value.IsList() ? "a list" : value.IsNull() ? "nothing" : "a word";
}

/// A list, or a report and an empty one.
static const Value::List& ListIn(const Value& value, const std::string& name) {
  // Null passes without a report, so a key with nothing after it counts as an empty list.
  if (!value.IsList() && !value.IsNull())
    Report(value, "\"" + name + "\" is a list: begin each entry with a dash, not " + ShapeOf(value));
  return value.Items();
}

/// `Button: { ... }`, the only entry of a table and capitalised, names a template or class.
static const std::pair<std::string, Value>* NamedEntry(const Value& value) {
  const Value::Table& entries = value.Entries();
  // `Button: {...}` alone is a named entry; with a second key beside it, it is an ordinary table.
  // An empty key is no trouble, as its first character reads as zero. The cast is needed because
  // isupper must not get a negative number.
  return entries.size() == 1 && std::isupper(uint8_t(entries[0].first[0])) ? &entries[0] : nullptr;
}

// ---- objects

std::unique_ptr<DraftNode> DraftBuilder::Build() {
  const Value& table = source.Yaml();
  if (!table.IsTable() && !table.IsNull()) Report(table, std::string("an object is a table, not ") + ShapeOf(table));
  const Value* base = table.Find("extends");
  std::unique_ptr<DraftNode> node = Extend(base ? drafts.Get(base->Text(), *base) : nullptr, table);
  // Copy has already turned origins in the base into origins in this node, so what the extended
  // file wrote counts as written here. The name is set before Apply, so the file's name replaces
  // the inherited one and a `name` in the table still wins.
  top = node.get();
  node->writtenIn = top;
  node->name = source.name;
  Apply(*node, table);
  return node;
}

// Without a base the node is blank. A template that was not found thus gives an empty object, and
// the rest of the table is still checked.
std::unique_ptr<DraftNode> DraftBuilder::Extend(const DraftNode* base, const Value& where) {
  std::unique_ptr<DraftNode> node = base ? base->Copy() : std::make_unique<DraftNode>();
  node->where = where;
  return node;
}

std::unique_ptr<DraftNode> DraftBuilder::BuildChild(const Value& value) {
  std::unique_ptr<DraftNode> node;
  if (auto* named = NamedEntry(value)) {
    node = CopyOf(named->first, named->second);
  } else if (value.IsText() && !value.Text().empty()) {
    // A bare `Button` is a copy with nothing set. The empty value carries the line, so reports
    // still point to the right place.
    Value nothing;
    nothing.line = value.line;
    node = CopyOf(value.Text(), nothing);
  } else if (value.IsTable()) {
    const Value* base = value.Find("extends");
    node = Extend(base ? drafts.Get(base->Text(), *base) : nullptr, value);
    node->writtenIn = top;
    // Only for an object with no name from a base; a `name` in the table replaces it in Apply.
    if (node->name.empty()) node->name = "Object";
    Apply(*node, value);
  } else {
    Report(value,
           std::string("an object is written as `Template`, `Template: {...}` or a table, not as ") + ShapeOf(value));
    // A blank node rather than null, because callers use the result without looking.
    node = std::make_unique<DraftNode>();
  }
  return node;
}

/// What is no table goes to the first parameter of the template.
std::unique_ptr<DraftNode> DraftBuilder::CopyOf(const std::string& className, const Value& content) {
  Source* model = sources.FindByClassName(className, source, content);
  std::unique_ptr<DraftNode> node = Extend(model ? drafts.Get(model->path, content) : nullptr, content);
  node->name = className;
  // Only the outermost node counts as written in this file. The nodes inside keep the copy as
  // their origin, so names in this file find its own objects first.
  node->writtenIn = top;
  if (!model || content.IsNull()) return node;
  if (content.IsTable())
    Apply(*node, content);
  else if (node->parameters.empty())
    Report(content, className + " has no parameters: write `" + className + ": { name: value }`");
  else
    SetParameter(*node, node->parameters.front().first, content, *top);
  return node;
}

static const Value* ParameterOf(const DraftNode& node, std::string_view name) {
  for (auto& [known, target] : node.parameters)
    if (known == name) return &target;
  return nullptr;
}

// The order matters. Removal comes first and so touches only what was inherited; then come
// parameters, then the object's own entries. New parameters are declared last, because their
// targets may be objects or components that this very table adds. For the same reason a table can
// set inherited parameters, but not those it declares itself.
void DraftBuilder::Apply(DraftNode& node, const Value& table) {
  if (const Value* remove = table.Find("remove")) Remove(node, *remove);
  // Say `look: green` sets size to 1 and `size: 2` stands in the same table: choices go in the
  // first round and plain parameters in the second, so size ends as 2 whichever is written first.
  for (bool choices : {true, false})  // what is set by itself wins over what a choice sets
    for (const auto& [name, value] : table.Entries())
      if (const Value* target = ParameterOf(node, name); target && target->IsTable() == choices)
        SetParameter(node, name, value, *top);

  for (const auto& [name, value] : table.Entries()) {
    // Parameters were set above and are only skipped here.
    if (ParameterOf(node, name) || SetProperty(node, name, value)) continue;
    bool isScene = &node == top && source.path.starts_with("scenes/");
    if (name == "components") {
      AddComponents(node, value);
    } else if (name == "children" || (isScene && name == "objects")) {
      AddChildren(node, value);
    } else if (name != "extends" && name != "remove" && name != "parameters") {
      std::vector<std::string> known(std::begin(objectKeys), std::end(objectKeys));
      for (auto& [parameter, target] : node.parameters) known.push_back(parameter);
      Report(value, "an object has no \"" + name + "\"" + Suggest(name, known));
    }
  }
  if (const Value* parameters = table.Find("parameters")) CheckParameters(node, *parameters);
}

template <class T>
static void ReadInto(T& place, const Value& value, const std::string& name) {
  const Type& type = Engine::TypeOf<T>();
  if (!Engine::ReadSingle(type, &place, value)) Report(value, "\"" + name + "\" should be " + type.name);
}

// False means that the name is no property, and Apply goes on to try other meanings. A property
// with a bad value still gives true, as ReadInto has reported it.
bool DraftBuilder::SetProperty(DraftNode& node, const std::string& name, const Value& value) {
  if (name == "name")
    node.name = value.Text();
  else if (name == "tag")
    node.tag = value;
  else if (name == "layer")
    node.layer = value;
  else if (name == "active")
    ReadInto(node.active, value, name);
  else if (name == "static")
    ReadInto(node.isStatic, value, name);
  else if (name == "place")
    ReadInto(node.place, value, name);
  else if (name == "turn")
    ReadInto(node.turn, value, name);
  else if (name == "scale")
    ReadInto(node.scale, value, name);
  else
    return false;
  return true;
}

// ---- children

void DraftBuilder::AddChildren(DraftNode& node, const Value& list) {
  // Counted before anything is added, so entries can only change children that were there already.
  // Two new entries with the same name in one list become two children; the second does not change
  // the first.
  size_t inherited = node.children.size();
  for (const Value& value : ListIn(list, "children")) ChangeChild(node, value, inherited);
}

// `count` limits the first level only; further down the path, all children are considered. The
// first child with a matching name is followed, and a later one of the same name is not tried when
// the rest of the path fails.
static const DraftNode* FindBelow(const DraftNode& node, std::string_view path, size_t count) {
  size_t slash = path.find('/');
  for (size_t i = 0; i < std::min(count, node.children.size()); ++i)
    if (node.children[i]->name == path.substr(0, slash)) {
      if (slash == path.npos) return node.children[i].get();
      return FindBelow(*node.children[i], path.substr(slash + 1), SIZE_MAX);
    }
  return nullptr;
}

/// A child named like an inherited one changes it, or takes its place when it is a copy of another template.
void DraftBuilder::ChangeChild(DraftNode& parent, const Value& value, size_t inherited) {
  auto* named = NamedEntry(value);
  // For `Button: {name: Ok}` the name stands inside the entry, otherwise in the table itself.
  const Value* name = (named ? named->second : value).Find("name");
  auto* old = name ? const_cast<DraftNode*>(FindBelow(parent, name->Text(), inherited)) : nullptr;
  if (!old) {
    if (name && name->Text().find('/') != std::string::npos)
      Report(*name, "there is no inherited child \"" + name->Text() + "\"" + Suggest(name->Text(), NamesIn(parent)));
    parent.Add(BuildChild(value));
  } else if (named || value.Find("extends")) {
    std::unique_ptr<DraftNode> child = BuildChild(value);
    // The written name may be a path such as "Row/Icon", so the plain name comes from the old
    // child. The new child takes the same slot, which keeps the order of the children. That
    // assignment destroys `old`, so its name and parent are read before.
    child->name = old->name;
    child->parent = old->parent;
    for (auto& place : old->parent->children)
      if (place.get() == old) place = std::move(child);
  } else {
    // Apply would set the name to the written path, so the old one is put back afterwards. An
    // inherited child can't be renamed this way.
    std::string kept = old->name;
    Apply(*old, value);
    old->name = kept;
  }
}

void DraftBuilder::Remove(DraftNode& node, const Value& list) {
  for (const Value& value : ListIn(list, "remove")) {
    std::string name = value.Text();
    // A component is preferred to a child of the same name, and one entry removes one thing: with
    // two inherited Labels, "Label" takes out the first.
    if (DraftComponent* component = node.Find(name)) {
      node.components.erase(node.components.begin() + (component - node.components.data()));
    } else if (const DraftNode* child = FindBelow(node, name, SIZE_MAX)) {
      // Goes through the child's own parent, because a path can lead deeper than the children of
      // `node`.
      std::erase_if(child->parent->children, [&](auto& one) { return one.get() == child; });
    } else {
      std::vector<std::string> known;
      for (DraftComponent& one : node.components) known.push_back(one.type->name);
      for (auto& one : node.children) known.push_back(one->name);
      Report(value, "nothing inherited is called \"" + name + "\"" + Suggest(name, known));
    }
  }
}

// ---- components

static const Type* FindComponent(const std::string& name, const Value& where) {
  const Type* type = Engine::FindType(name);
  const Type& component = Engine::TypeOf<Engine::Component>();
  // A class without `create` can't be made, so it is refused even if it derives from Component.
  if (type && type->DerivesFrom(component) && type->create) return type;
  std::vector<std::string> known;
  for (const Type* one : Engine::AllTypes())
    if (one->DerivesFrom(component) && one->create) known.push_back(one->name);
  Report(where, type ? name + " is no component" : "there is no component " + name + Suggest(name, known));
  return nullptr;
}

/// The first entry of a class changes the first inherited component of that class, the second the second one.
/// Where there is none, it takes over an inherited component of one of its base classes.
void DraftBuilder::AddComponents(DraftNode& node, const Value& list) {
  std::vector<DraftComponent*> changed;
  // `changed` and `component` point into this vector, and growing it would leave them dangling.
  // Each entry adds at most one component, so this much room is enough.
  node.components.reserve(node.components.size() + list.Size());
  for (const Value& value : ListIn(list, "components")) {
    auto* named = NamedEntry(value);
    if (!named && !value.IsText()) {
      Report(value, "a component is written as `Class` or `Class: { field: value }`");
      continue;
    }
    const Type* type = FindComponent(named ? named->first : value.Text(), value);
    if (!type) continue;
    // With two inherited Labels and three entries `Label`, the first two entries change one each.
    // The third finds none free and adds a new one, which is marked as changed as well.
    auto isFree = [&](DraftComponent& one) { return std::ranges::find(changed, &one) == changed.end(); };
    auto same = std::ranges::find_if(node.components, [&](auto& one) { return one.type == type && isFree(one); });
    if (same == node.components.end())
      same =
          std::ranges::find_if(node.components, [&](auto& one) { return type->DerivesFrom(*one.type) && isFree(one); });
    DraftComponent& component =
        same != node.components.end() ? *same : node.components.emplace_back(DraftComponent{type, true, {}});
    // Must come before SetFields, which looks names up in the component's current type: a
    // component taken over from a base class doesn't know the fields of the derived one until now.
    component.Become(*type);
    changed.push_back(&component);
    if (named) SetFields(component, named->second);
  }
}

static std::vector<std::string> FieldNames(const Type& type) {
  std::vector<std::string> names;
  for (const Field& field : type.fields)
    if (!field.hidden) names.push_back(field.name);
  return names;
}

void DraftBuilder::SetFields(DraftComponent& component, const Value& fields) {
  const Type& type = *component.type;
  if (!fields.IsTable() && !fields.IsNull())
    Report(fields, "write the fields of " + type.name + " as `" + type.name + ": { field: value }`");
  for (const auto& [name, value] : fields.Entries()) {
    const Field* field = type.FindField(name);
    // A hidden field is treated as if it didn't exist. A visible field called "enabled" would win
    // over the switch of the component.
    if (field && !field->hidden)
      component.Set(*field, value, *top);
    else if (name == "enabled")
      ReadInto(component.enabled, value, name);
    else
      Report(value, type.name + " has no field \"" + name + "\"" + Suggest(name, FieldNames(type)));
  }
}

// ---- parameters

void DraftBuilder::SetParameter(DraftNode& node, const std::string& name, const Value& value,
                                const DraftNode& writtenIn) {
  // The parameter must exist; callers check that first. Its target has one of three shapes: a
  // table offers choices, a list gives the same value to several places, and a text names a single
  // place.
  Value target = *ParameterOf(node, name);
  if (target.IsTable()) return Choose(node, name, target, value);
  if (!target.IsList()) return SetTarget(node, target, value, writtenIn);
  for (const Value& one : target.Items()) SetTarget(node, one, value, writtenIn);
}

/// `look: green` sets the parameters that stand under green.
void DraftBuilder::Choose(DraftNode& node, const std::string& name, const Value& choices, const Value& value) {
  const Value* chosen = choices.Find(value.Text());
  if (!chosen) {
    std::vector<std::string> known;
    for (auto& [choice, sets] : choices.Entries()) known.push_back(choice);
    return Report(value, "there is no " + name + " \"" + value.Text() + "\"" + Suggest(value.Text(), known));
  }
  // These values stand in the template and not with whoever chose, so `node` is passed as their
  // origin and names in them are looked up from there.
  for (const auto& [parameter, sets] : chosen->Entries())
    if (ParameterOf(node, parameter))
      SetParameter(node, parameter, sets, node);
    else
      Report(sets, "there is no parameter \"" + parameter + "\" to set");
}

static std::vector<std::string> SplitAtDots(const std::string& text) {
  // Starts with one part, so even an empty text gives a part and FindTarget can always take the
  // first.
  std::vector<std::string> parts(1);
  for (char c : text)
    if (c == '.')
      parts.emplace_back();
    else
      parts.back() += c;
  return parts;
}

/// Also one of a derived class that has taken its place.
static DraftComponent* FindOrHeir(DraftNode& node, const std::string& className) {
  if (DraftComponent* same = node.Find(className)) return same;
  if (const Type* base = Engine::FindType(className))
    for (DraftComponent& component : node.components)
      if (component.type->DerivesFrom(*base)) return &component;
  return nullptr;
}

/// What "Label.Label.text" means on an object; parts are looked for in this order.
DraftBuilder::Target DraftBuilder::FindTarget(DraftNode& node, std::vector<std::string> parts, const Value& where) {
  std::string first = parts.front();
  parts.erase(parts.begin());
  if (parts.empty()) {
    if (first == "children") return {Target::Children, &node, {}};
    if (ParameterOf(node, first)) return {Target::Parameter, &node, {first}};
    if (std::find(std::begin(objectKeys), std::end(objectKeys), first) != std::end(objectKeys))
      return {Target::Property, &node, {first}};
  }
  if (DraftComponent* component = FindOrHeir(node, first); component && !parts.empty()) {
    if (component->type->FindField(parts[0])) return {Target::Field, &node, parts, component};
    if (parts[0] == "enabled") return {Target::Enabled, &node, parts, component};
  }
  // Passing `node` as both start and origin keeps the search to the node and what lies below it.
  // The node itself is refused as a result, so each step goes further down and the recursion ends.
  auto* inner = const_cast<DraftNode*>(FindObject(node, node, first, where));
  if (!inner || inner == &node) return {};
  return FindTarget(*inner, parts.empty() ? std::vector<std::string>{"children"} : parts, where);
}

void DraftBuilder::SetTarget(DraftNode& node, const Value& where, const Value& value, const DraftNode& writtenIn) {
  Target target = FindTarget(node, SplitAtDots(where.Text()), where);
  switch (target.what) {
    case Target::None:
      return;  // reported where the parameter stands
    case Target::Children:
      // What the object has by now counts as inherited, so an entry can change one of those
      // children by name as well as add new ones.
      return AddChildren(*target.node, value);
    case Target::Property:
      SetProperty(*target.node, target.names[0], value);
      return;
    case Target::Parameter:
      return SetParameter(*target.node, target.names[0], value, writtenIn);
    case Target::Enabled:
      return ReadInto(target.component->enabled, value, "enabled");
    case Target::Field:
      break;
  }
  Value whole = value;  // "style.size" is { style: { size: value } }
  // Wraps from the inside out: for "style.font.size" the value becomes {size: value}, then {font:
  // {size: value}}, and `style` is the field that is set. Set merges it, so in records and maps
  // the neighbours of size stay. With a single name nothing is wrapped.
  for (size_t i = target.names.size() - 1; i > 0; --i) {
    Value outer = Value::Table{{target.names[i], std::move(whole)}};
    outer.line = value.line;
    whole = std::move(outer);
  }
  target.component->Set(*target.component->type->FindField(target.names[0]), whole, writtenIn);
}

// Tries a target without setting anything, so a wrong one is reported where it is declared, even
// if nobody sets the parameter. Of choices only the shape is checked here; the parameters they
// name are looked up in Choose.
void DraftBuilder::CheckTarget(DraftNode& node, const Value& target) {
  if (target.IsList() || target.IsTable()) {
    for (const Value& one : target.Items()) CheckTarget(node, one);
    for (const auto& [choice, sets] : target.Entries())
      if (!sets.IsTable()) Report(sets, "a choice is written as `" + choice + ": { parameter: value }`");
  } else if (FindTarget(node, SplitAtDots(target.Text()), target).what == Target::None) {
    Report(target, "nothing here is called \"" + target.Text() +
                       "\": a parameter sets Object.Component.field, Component.field, Object.parameter, or the "
                       "Object whose children it takes");
  }
}

void DraftBuilder::CheckParameters(DraftNode& node, const Value& table) {
  if (!table.IsTable()) return Report(table, "parameters are written as `name: what it sets`");
  size_t own = 0;  // come before inherited ones, so that the first is what this template is mainly about
  for (const auto& [name, target] : table.Entries()) {
    if (std::find(std::begin(objectKeys), std::end(objectKeys), name) != std::end(objectKeys))
      Report(target, "a parameter can't be called \"" + name + "\": every object has that already");
    // The inherited parameter goes before the target is checked, so a new one of the same name
    // can't have the old one as its target. A target may name a parameter further up in this
    // table, but one further down only if it is inherited.
    std::erase_if(node.parameters, [&](auto& known) { return known.first == name; });
    CheckTarget(node, target);
    // With a and b inherited and a table of c and a, c goes in at 0 and a, taken out first, at 1:
    // the result is c, a, b. The front one is what CopyOf sets for a value that is no table.
    node.parameters.emplace(node.parameters.begin() + ptrdiff_t(own++), name, target);
  }
}

}  // namespace Content
