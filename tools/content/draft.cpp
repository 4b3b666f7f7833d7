/*
 * Keeps the trees of draft nodes that templates are built from, and the rules for layering one on
 * another. Drafts builds a template on first demand through DraftBuilder and keeps it; whoever
 * extends it works on a Copy. Settings on components are laid over each other with Merge. Each
 * node and setting remembers in `writtenIn` where it was written, and FindObject uses that to
 * decide which object a name means, so copying a tree has to move these pointers too.
 */
#include "tools/content/draft.h"

#include "engine/data/convert.h"
#include "engine/scenes/node.h"
#include "tools/content/draft_builder.h"

namespace Content {

using Engine::Kind;
using Engine::Type;

/// A record that was written as a list, by the names of its fields.
static void NameFields(const Type& type, Value& value) {
  // With the fields x and y, [1, 2] becomes {x: 1, y: 2}, and [1] becomes {x: 1}. A list with more
  // items than fields stays a list, and Merge then replaces it whole.
  if (type.kind != Kind::Record || type.fields.size() < 2 || value.Size() > type.fields.size()) return;
  Value::Table table;
  for (const Value& item : value.Items()) table.emplace_back(type.fields[table.size()].name, item);
  // Assigning the table replaces the whole value, so the line that reports point to is kept aside.
  uint32_t line = value.line;
  value = std::move(table);
  value.line = line;
}

void Merge(const Type& type, Value& base, const Value& over) {
  const Type& inner = type.kind == Kind::Optional ? *type.element : type;
  if (base.IsList() && over.IsTable()) NameFields(inner, base);
  bool mixes = (inner.kind == Kind::Record || inner.kind == Kind::Map) && base.IsTable() && over.IsTable();
  if (!mixes) {
    base = over;
    return;
  }
  for (const auto& [name, value] : over.Entries()) {
    const Engine::Field* field = inner.kind == Kind::Record ? inner.FindField(name) : nullptr;
    const Type* part = inner.kind == Kind::Map ? inner.element : field ? field->type : nullptr;
    // Null removes an entry only from a map. In a record it is a value like others and replaces
    // what the field had.
    if (inner.kind == Kind::Map && value.IsNull())
      base.Remove(name);
    else if (part && base.Find(name))
      Merge(*part, base.Set(name), value);
    else
      base.Set(name, value);
  }
  base.line = over.line;
}

void DraftComponent::Set(const Engine::Field& field, const Value& value, const DraftNode& writtenIn) {
  for (Setting& setting : settings)
    if (setting.field == &field) {
      Merge(*field.type, setting.value, value);
      setting.writtenIn = &writtenIn;
      return;
    }
  settings.push_back({&field, value, &writtenIn});
}

// Settings point to the fields of one particular type, so each is looked up again by name. This
// needs `derived` to have all the fields set so far, as a class deriving from the old one does.
void DraftComponent::Become(const Engine::Type& derived) {
  for (Setting& setting : settings) setting.field = derived.FindField(setting.field->name);
  type = &derived;
}

DraftComponent* DraftNode::Find(std::string_view className) {
  for (DraftComponent& component : components)
    if (component.type->name == className) return &component;
  return nullptr;
}

DraftNode& DraftNode::Add(std::unique_ptr<DraftNode> child) {
  child->parent = this;
  return *children.emplace_back(std::move(child));
}

// ---- copies

using Twins = std::unordered_map<const DraftNode*, const DraftNode*>;

static std::unique_ptr<DraftNode> CopyTree(const DraftNode& model, Twins& twins) {
  auto copy = std::make_unique<DraftNode>();
  twins[&model] = copy.get();
  copy->name = model.name, copy->tag = model.tag, copy->layer = model.layer;
  copy->active = model.active, copy->isStatic = model.isStatic;
  copy->place = model.place, copy->scale = model.scale, copy->turn = model.turn;
  copy->components = model.components;
  copy->parameters = model.parameters;
  copy->writtenIn = model.writtenIn;
  copy->where = model.where;
  for (auto& child : model.children) copy->Add(CopyTree(*child, twins));
  return copy;
}

// Runs after the whole tree is copied, when `twins` knows each node. An origin inside the original
// moves to its twin; one outside it has no twin and stays.
static void MoveOrigins(DraftNode& copy, const Twins& twins) {
  auto move = [&](const DraftNode*& origin) {
    auto twin = twins.find(origin);
    if (twin != twins.end()) origin = twin->second;
  };
  move(copy.writtenIn);
  for (DraftComponent& component : copy.components)
    for (Setting& setting : component.settings) move(setting.writtenIn);
  for (auto& child : copy.children) MoveOrigins(*child, twins);
}

std::unique_ptr<DraftNode> DraftNode::Copy() const {
  Twins twins;
  std::unique_ptr<DraftNode> copy = CopyTree(*this, twins);
  MoveOrigins(*copy, twins);
  return copy;
}

// ---- names

static bool Matches(const DraftNode* node, std::string_view path) {
  // Compares from the last part upward: for "Row/Icon" the node must be called Icon and its parent
  // Row. Parents above the place where the search began count too.
  while (node) {
    size_t slash = path.rfind('/');
    if (node->name != path.substr(slash == path.npos ? 0 : slash + 1)) return false;
    if (slash == path.npos) return true;
    path = path.substr(0, slash);
    node = node->parent;
  }
  return false;
}

static void Collect(const DraftNode& node, const DraftNode* writtenIn, std::string_view path,
                    std::vector<const DraftNode*>& found) {
  if ((!writtenIn || node.writtenIn == writtenIn) && Matches(&node, path)) found.push_back(&node);
  for (auto& child : node.children) Collect(*child, writtenIn, path, found);
}

static std::string PathIn(const DraftNode& node) {
  return node.parent && node.parent->parent ? node.parent->name + "/" + node.name : node.name;
}

const DraftNode* FindObject(const DraftNode& from, const DraftNode& writtenIn, std::string_view path,
                            const Value& where) {
  if (path == ".") return &from;
  // The first round accepts only objects written in `writtenIn`, the second takes any. Each round
  // searches below `from`, then below its parent, and so on up to `writtenIn` or the root. A far
  // object of the same file therefore wins over a near one inside a used template.
  for (const DraftNode* named : {&writtenIn, static_cast<const DraftNode*>(nullptr)})
    for (const DraftNode* top = &from; top; top = top == &writtenIn ? nullptr : top->parent) {
      std::vector<const DraftNode*> found;
      Collect(*top, named, path, found);
      if (found.size() > 1)
        Report(where, "several objects are called \"" + std::string(path) + "\": write \"" + PathIn(*found[0]) +
                          "\" or \"" + PathIn(*found[1]) + "\", or give them names of their own");
      if (!found.empty()) return found.front();
    }
  return nullptr;
}

std::vector<std::string> NamesIn(const DraftNode& top) {
  std::vector<std::string> names{top.name};
  for (auto& child : top.children)
    for (std::string& name : NamesIn(*child)) names.push_back(std::move(name));
  return names;
}

// ---- templates by key

const DraftNode* Drafts::Get(const std::string& path, const Value& where) {
  Source* source = sources.Find(path);
  if (!source || source->kind != SourceKind::Template) {
    Report(where,
           "there is no template \"" + path + "\"" + Suggest(path, sources.KeysOf(Engine::TypeOf<Engine::Node>())));
    return nullptr;
  }
  // `open` holds the templates being built right now. If A extends B and B extends A, the second
  // request for A ends here instead of recursing forever.
  if (std::find(open.begin(), open.end(), source) != open.end()) {
    Report(where, "\"" + path + "\" contains itself");
    return nullptr;
  }
  return &Get(*source);
}

// Does not look for cycles itself, so code that runs during a build has to ask by path.
const DraftNode& Drafts::Get(Source& source) {
  std::unique_ptr<DraftNode>& draft = drafts[&source];
  if (draft) return *draft;
  open.push_back(&source);
  std::unique_ptr<DraftNode> built = DraftBuilder(sources, *this, source).Build();
  open.pop_back();
  return *(drafts[&source] = std::move(built));
}

}  // namespace Content
