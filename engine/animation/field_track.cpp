/*
 * Moves one field of a living object along the keys of a clip. FindTarget follows the path once,
 * to a property of a node or a field inside a component, and throws when it leads nowhere. The
 * constructor reads the keys in the type of that target and adds a line per float for smooth
 * types. Show then works out the value for a time and writes it: smooth ones blended with what is
 * there, others as the last key that has passed.
 */
#include "engine/animation/field_track.h"

#include "engine/assets/asset.h"
#include "engine/data/convert.h"
#include "engine/data/json.h"

namespace Engine {

// ---- what a path leads to

/// A value somewhere in a living object.
struct FieldTrack::Target {
  virtual ~Target() = default;
  virtual const Type& ValueType() const = 0;
  virtual const float* Read() = 0;  // what is there now, of smooth values
  virtual void Write(void* value) = 0;
};

struct FieldTrack::Jump {
  float time;
  std::unique_ptr<AnyValue> value;
};

namespace {

using Names = std::vector<std::string>;

Names Split(const std::string& path) {
  // Starts with one empty word, so there is a first word even for an empty path. "Window.scale"
  // gives "Window" and "scale".
  Names words(1);
  for (char letter : path)
    if (letter == '.')
      words.emplace_back();
    else
      words.back() += letter;
  return words;
}

enum class OfNode { Place, Turn, Scale, Active };
constexpr std::pair<std::string_view, OfNode> nodeWords[] = {
    {"place", OfNode::Place}, {"turn", OfNode::Turn}, {"scale", OfNode::Scale}, {"active", OfNode::Active}};

std::optional<OfNode> NodeWord(const std::string& word) {
  for (auto [name, what] : nodeWords)
    if (name == word) return what;
  return std::nullopt;
}

Component* FindComponent(const Node& node, const std::string& name) {
  for (Component* component : node.Components())
    if (component->IsAlive() && component->GetType().name == name) return component;
  return nullptr;
}

/// One number of a vector or colour.
int PartNumber(const std::string& word) {
  constexpr std::string_view vector = "xyzw", color = "rgba";
  // npos is the largest size_t, so min picks the row that knows the letter: "z" and "b" both give
  // 2.
  size_t number = word.size() != 1 ? word.npos : std::min(vector.find(word[0]), color.find(word[0]));
  return number == word.npos ? -1 : int(number);
}

}  // namespace

struct NodeTarget final : FieldTrack::Target {
  NodeTarget(Node& node, OfNode what) : node(&node), what(what) {}
  const Type& ValueType() const override { return what == OfNode::Active ? TypeOf<bool>() : TypeOf<Vec3>(); }
  void Write(void* value) override {
    if (!node) return;
    const Vec3& vector = *static_cast<Vec3*>(value);
    switch (what) {
      case OfNode::Place:
        return node->SetLocalPosition(vector);
      case OfNode::Turn:
        return node->SetLocalDegrees(vector);
      case OfNode::Scale:
        return node->SetLocalScale(vector);
      case OfNode::Active:
        return node->SetActive(*static_cast<bool*>(value));
    }
  }
  const float* Read() override {
    if (node)
      now = what == OfNode::Place  ? node->LocalPosition()
            : what == OfNode::Turn ? node->LocalDegrees()
                                   : node->LocalScale();
    return &now.x;
  }

  Ref<Node> node;
  OfNode what;
  Vec3 now{0};
};

struct ComponentTarget final : FieldTrack::Target {
  ComponentTarget(Component& owner, const Names& path, size_t next) : component(&owner) {
    type = &owner.GetType();
    place = dynamic_cast<void*>(&owner);
    for (; next < path.size(); ++next) Enter(path[next], next + 1 == path.size());
  }
  const Type& ValueType() const override { return *type; }
  const float* Read() override {
    static const float nothing[4] = {};
    return component ? static_cast<const float*>(place) : nothing;
  }
  void Write(void* value) override {
    if (!component) return;
    // The call takes a list of pointers to arguments, here a list of one.
    if (setter) return setter->call(component.Get(), &value);
    type->assign(place, value);
    // A direct write goes past the component's own methods, so it is told afterwards.
    component->OnEdited();
  }

  void Enter(const std::string& word, bool isLast) {
    int part = type->kind == Kind::Floats ? PartNumber(word) : -1;
    // "w" has the number 3 and so is no part of a type with three floats; it is then looked for as
    // a field.
    if (part >= 0 && part < type->count) {
      place = static_cast<float*>(place) + part;
      type = &TypeOf<float>();
      return;
    }
    const Field* field = type->FindField(word);
    if (!field) throw DataError(type->name + " has no field " + word);
    // Has to come before type moves on, as the method is looked up there. Only a whole field
    // directly in the component gets a setter: for one number of a vector, a setter of the whole
    // would be wrong.
    if (isLast && type == &component->GetType()) FindSetter(word, *field->type);
    place = field->In(place);
    type = field->type;
  }
  void FindSetter(const std::string& field, const Type& value) {
    std::string name = "Set" + field;
    name[3] = char(std::toupper(name[3]));
    const Method* method = type->FindMethod(name);
    if (method && method->parameters.size() == 1 && method->parameters[0] == &value) setter = method;
  }

  Ref<Component> component;
  const Type* type;
  void* place;
  const Method* setter = nullptr;
};

static std::unique_ptr<FieldTrack::Target> FindTarget(Node& root, const std::string& path) {
  Names words = Split(path);
  Node* node = &root;
  size_t next = 0;
  // A first word that is neither a node word standing alone nor a component of root has to be a
  // child.
  if (!(words.size() == 1 && NodeWord(words[0])) && !FindComponent(root, words[0])) {
    node = root.FindChild(words[next++]);
    if (!node) throw DataError(root.name + " has no child or component " + words[0]);
  }
  if (next >= words.size()) throw DataError(path + " names no field");
  // A node word must end the path, so "place.x" does not reach one number of the place.
  if (auto word = NodeWord(words[next]); word && next + 1 == words.size())
    return std::make_unique<NodeTarget>(*node, *word);
  Component* component = FindComponent(*node, words[next]);
  if (!component || next + 1 == words.size()) throw DataError(node->name + " has no component field " + words[next]);
  return std::make_unique<ComponentTarget>(*component, words, next + 1);
}

// ---- keys

static void ReadKey(const Type& type, void* place, const Value& value) {
  // For a reference, text in a key is the name of an asset.
  if (type.kind == Kind::Reference && value.IsText())
    type.setReference(place, &GetAsset(*type.target(), value.Text()));
  else
    FromValue(type, place, value);
}

// The target is found first, because its type decides how the keys are read.
FieldTrack::FieldTrack(Node& root, const std::string& path, const FieldKeys& keys) : target(FindTarget(root, path)) {
  const Type& type = target->ValueType();
  for (auto& [time, value] : keys) {
    jumps.push_back({time, std::make_unique<AnyValue>(type)});
    ReadKey(type, jumps.back().value->Get(), value);
  }
  std::stable_sort(jumps.begin(), jumps.end(), [](const Jump& a, const Jump& b) { return a.time < b.time; });

  bool isSmooth = type.kind == Kind::Floats || (type.kind == Kind::Float && type.size == sizeof(float));
  // One line per float: a type of 12 bytes gets 3 with floats of 4.
  lines.resize(isSmooth ? type.size / sizeof(float) : 0);
  for (size_t i = 0; i < lines.size(); ++i) {
    for (const Jump& jump : jumps) lines[i].Add(jump.time, static_cast<float*>(jump.value->Get())[i]);
    lines[i].Settle();
  }
}

// Defined here, where Target and Jump are complete types, as destroying or moving a track needs
// them.
FieldTrack::~FieldTrack() = default;
FieldTrack::FieldTrack(FieldTrack&&) noexcept = default;

void FieldTrack::Show(float time, float share) {
  if (jumps.empty()) return;
  if (!lines.empty()) {
    // Room for four floats, so a smooth type may not have more.
    float numbers[4] = {};
    for (size_t i = 0; i < lines.size(); ++i) numbers[i] = lines[i].At(time);
    const float* now = share < 1 ? target->Read() : nullptr;
    // With 2 in the field, 6 on the line and a share of 0.25, this gives 3.
    for (size_t i = 0; now && i < lines.size(); ++i) numbers[i] = now[i] + (numbers[i] - now[i]) * share;
    return target->Write(numbers);
  }
  // Before the first key its value holds already. With keys at 0 and 0.3, the time 0.2 shows the
  // first one; this relies on the sorted order.
  const Jump* shown = &jumps.front();
  for (const Jump& jump : jumps)
    if (jump.time <= time) shown = &jump;
  target->Write(shown->value->Get());
}

}  // namespace Engine
