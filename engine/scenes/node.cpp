/*
 * Works out world places late: a setter writes the local place, Moved marks the node's descendants
 * as old and tells the watches, and the next read through InWorld calculates what it needs from
 * the parent. Changes to the tree, activity and lifetime go through World, which keeps the sibling
 * lists and runs the hooks. Components pass their routines on to RoutineRunner and their delayed
 * calls to DelayedCalls, after checking the names against their type.
 */
#include "engine/scenes/node.h"

#include "engine/base/log.h"
#include "engine/routines/runner.h"
#include "engine/scenes/calls.h"
#include "engine/scenes/closing.h"
#include "engine/scenes/move_watch.h"
#include "engine/scenes/world.h"

namespace Engine {

// ---- place

Node::~Node() {
  // The watches hold bare pointers, so a watched node has to leave their lists before its memory
  // goes.
  if (watchedBy) MoveWatch::Left(*this);
}

void Node::UpdateWorld() const {
  placeIsOld = false;
  if (!parent) {
    world = local;
    return;
  }
  // This climbs until it meets a place that is up to date, and refreshes each parent on the way
  // back.
  const Place& outer = parent->InWorld();
  // Scale first, then rotation, then offset: under an unrotated parent at x = 10 with scale 2,
  // local x = 1 becomes 12.
  world.position = outer.position + outer.rotation * (outer.scale * local.position);
  world.rotation = outer.rotation * local.rotation;
  world.scale = outer.scale * local.scale;
}

/// Whoever stands on an old place has told its children already.
void Node::Moved() {
  // Reading a child refreshes its parents first, so nothing below an old node can be fresh, and
  // the walk may stop here.
  if (placeIsOld) return;
  if (parent)
    placeIsOld = true;
  else
    world = local;
  ++moveNumber;
  TellWatches();
  for (Node* child : children) child->Moved();
}

void Node::TellWatches() {
  // Leaves out those that have it listed: watched by 0b011 and reported to 0b001 gives news for
  // 0b010.
  if (uint8_t news = watchedBy & ~reportedTo) MoveWatch::Report(*this, news);
}

void Node::SetLayer(Layer next) {
  layer = next;
  TellWatches();
}

static Vec3 Divided(Vec3 a, Vec3 b) {
  // An axis scaled to zero has no way back; it gives 0 instead of a division by zero.
  return {b.x != 0 ? a.x / b.x : 0, b.y != 0 ? a.y / b.y : 0, b.z != 0 ? a.z / b.z : 0};
}

Vec3 Node::ToLocal(Vec3 point) const {
  const Place& place = InWorld();
  // Undoes UpdateWorld in reverse order: with the parent at x = 10 and scale 2, world x = 12 gives
  // 1. The conjugate is the inverse for unit rotations only.
  return Divided(glm::conjugate(place.rotation) * (point - place.position), place.scale);
}

Mat4 Node::Matrix() const {
  const Place& place = InWorld();
  Mat4 matrix = glm::mat4_cast(place.rotation);
  // The first three columns are the node's axes, so each takes the scale of its own axis.
  for (int i = 0; i < 3; ++i) matrix[i] *= place.scale[i];
  matrix[3] = Vec4(place.position, 1);
  return matrix;
}

void Node::SetLocalPosition(Vec3 position) {
  local.position = position;
  Moved();
}
void Node::SetLocalRotation(Quat rotation) {
  local.rotation = rotation;
  Moved();
}
void Node::SetLocalScale(Vec3 scale) {
  local.scale = scale;
  Moved();
}
void Node::SetPosition(Vec3 position) { SetLocalPosition(parent ? parent->ToLocal(position) : position); }
void Node::SetRotation(Quat rotation) {
  SetLocalRotation(parent ? glm::conjugate(parent->Rotation()) * rotation : rotation);
}
void Node::SetPlace(Vec3 position, Quat rotation) {
  // Written directly, because SetRotation ends in Moved and so reports both changes at once.
  local.position = parent ? parent->ToLocal(position) : position;
  SetRotation(rotation);
}

void Node::TurnAround(Vec3 point, Vec3 axis, float degrees) {
  Quat turn = TurnAbout(axis, degrees);
  // Half a turn about the up axis through the origin takes a node from x = 1 to x = -1 and turns
  // the node itself just as far.
  SetPlace(point + turn * (Position() - point), turn * Rotation());
}

// ---- tree

Node* Node::Root() {
  Node* root = this;
  while (root->parent) root = root->parent;
  return root;
}

bool Node::IsTemplate() const { return !scene; }

std::vector<Node*> Node::Children() const {
  // A list of its own, so the caller may change the tree while going through it.
  std::vector<Node*> living;
  for (Node* child : children)
    if (child->IsAlive()) living.push_back(child);
  return living;
}

// A node counts as a child of itself, which is how SetParent refuses the node itself along with
// its descendants.
bool Node::IsChildOf(const Node& other) const {
  for (const Node* node = this; node; node = node->parent)
    if (node == &other) return true;
  return false;
}

int Node::ChildIndex() const {
  const std::vector<Node*>& siblings = World::Get().Siblings(const_cast<Node&>(*this));
  return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetChildIndex(int index) {
  std::vector<Node*>& siblings = World::Get().Siblings(*this);
  auto from = siblings.begin() + ChildIndex();
  auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
  // Those in between move up by one: in A B C D, A to 2 gives B C A D, and D to 1 gives A D B C.
  if (from < to)
    std::rotate(from, from + 1, to + 1);
  else
    std::rotate(to, from, from + 1);
  World::TellOfChildren(parent);
}

Node* Node::FindChild(std::string_view path) const {
  size_t slash = path.find('/');
  for (Node* child : children)
    if (child->IsAlive() && child->name == path.substr(0, slash)) {
      if (slash == path.npos) return child;
      // When the rest of the path isn't found here, the search goes on with the next child of the
      // same name.
      if (Node* found = child->FindChild(path.substr(slash + 1))) return found;
    }
  return nullptr;
}

void Node::SetParent(Node* next, bool keepWorldPlace) {
  if (next == parent || (next && next->IsChildOf(*this))) return;
  // A copy, since Attach makes the old world place invalid.
  Place before = InWorld();
  Node* last = parent;
  World::Get().Detach(*this);
  // Without a new parent it becomes a root of the scene it is in.
  World::Get().Attach(*this, next, next ? next->scene : scene);
  World::TellOfChildren(last);
  World::TellOfChildren(next);  // a parent that places its children does so before this one goes back to its place
  if (keepWorldPlace) {
    // World scale 4 under a parent of scale 2 becomes local 2. SetPlace then calls Moved for the
    // scale too.
    local.scale = next ? Divided(before.scale, next->Scale()) : before.scale;
    SetPlace(before.position, before.rotation);
  }
  World::Get().ChangeActivity(*this);
}

void Node::SetActive(bool on) {
  if (activeSelf == on) {
    // Switching on what is on does something only for a window that is closing: it goes off and on
    // again, so that its disable and enable hooks run.
    const IClosing* window = on ? Get<IClosing>() : nullptr;
    if (!window || !window->IsClosing()) return;
    SetActive(false);
  }
  activeSelf = on;
  World::Get().ChangeActivity(*this);
  World::TellOfChildren(parent);
}

void Node::KeepAcrossScenes() {
  World& world = World::Get();
  // An object that stays a root with a scene stays as active as it was, so no hooks have to run
  // below.
  if (parent || !scene || scene == world.persistent) return;
  world.Detach(*this);
  world.Attach(*this, nullptr, world.persistent);
}

Component* Node::Add(const Type& type) {
  if (!type.create) throw std::logic_error(type.name + " can't be made: it is abstract or needs arguments");
  auto* component = static_cast<Component*>(type.create());
  component->node = this;
  component->type = &type;
  components.push_back(component);
  TellWatches();
  // Goes over the active tree from here, but components that have woken and run already are passed
  // over. The new one's wake and enable hooks run before this returns.
  if (activeInTree) World::Get().WakeTree(*this);
  return component;
}

Component* SameComponent(const Component& model, const Node& copy) {
  size_t index = 0;
  for (Component* component : model.node->Components()) {
    if (component == &model) return copy.Components()[index];
    // Only living components count, because a copy has no twins of the others: behind one
    // destroyed component, the second has index 0 in the copy.
    index += component->IsAlive();
  }
  return nullptr;
}

// ---- components

void Component::SetEnabled(bool on) {
  if (enabled == on) return;
  // Set before the call, since World::Enable asks IsActive. Routines go on when a component is
  // disabled; they stop when its node becomes inactive.
  enabled = on;
  if (on)
    World::Get().Enable(*this);
  else
    World::Get().Disable(*this);
}

bool Component::IsActive() const { return enabled && IsAlive() && node->IsActive(); }

RoutineHandle Component::StartRoutine(Routine routine) {
  return RoutineHandle(RoutineRunner::Start(*this, std::move(routine)));
}

RoutineHandle Component::StartRoutine(std::string_view name) {
  const Method* method = type->FindMethod(name);
  if (!method || !method->routine) throw std::logic_error(type->name + " has no routine \"" + std::string(name) + "\"");
  return RoutineHandle(RoutineRunner::Start(*this, method->routine(this), name));
}

/// A misspelt name would never stop anything, and nobody would hear of it. What follows still has to happen.
static void CheckName(const Type& type, std::string_view method) {
  if (!type.FindMethod(method))
    LogError(type.name + " has no method \"" + std::string(method) + "\" that could be under way: add it to METHODS");
}

void Component::StopRoutine(std::string_view method) {
  CheckName(*type, method);
  RoutineRunner::StopNamed(*this, method);
}
void Component::StopAllRoutines() { RoutineRunner::StopAll(*this); }

void Component::After(std::string_view name, float seconds) {
  const Method* method = type->FindMethod(name);
  // A delayed call has no arguments to pass, so methods with parameters are refused.
  if (!method || !method->parameters.empty())
    throw std::logic_error(type->name + " has no method \"" + std::string(name) +
                           "\" to call later: add it to METHODS");
  if (!IsAlive()) return;
  // While this is false, the cancelling and asking methods needn't look into DelayedCalls.
  hasCalls = true;
  DelayedCalls::Add(*this, *method, seconds);
}
void Component::CancelCalls(std::string_view method) {
  CheckName(*type, method);
  if (hasCalls) DelayedCalls::Cancel(*this, method);
}
void Component::CancelCalls() {
  if (std::exchange(hasCalls, false)) DelayedCalls::CancelAll(*this);
}
bool Component::IsCallPending(std::string_view method) const {
  CheckName(*type, method);
  return hasCalls && DelayedCalls::IsPending(*this, method);
}
bool Component::IsCallPending() const { return hasCalls && DelayedCalls::IsPending(*this, {}); }

// ---- making, ending, finding

Node* NewNode(std::string name, Node* parent) {
  World& world = World::Get();
  // It has no components yet, so no hooks run here; ChangeActivity sets the flag by which Add
  // later wakes them at once.
  Node* node = World::NewTemplate(std::move(name));
  world.Attach(*node, parent, parent ? parent->GetScene() : world.active);
  world.ChangeActivity(*node);
  World::TellOfChildren(parent);
  return node;
}

Node* Copy(Node& model, Node* parent) { return World::Get().Copy(model, parent, nullptr, nullptr); }
Node* Copy(Node& model, Vec3 position, Quat rotation, Node* parent) {
  return World::Get().Copy(model, parent, &position, &rotation);
}

void Destroy(Node* node, float delay) {
  if (!node || !node->IsAlive()) return;
  if (delay > 0)
    DelayedCalls::DestroyLater(node, nullptr, delay);
  else
    World::Get().Destroy(*node);
}
void Destroy(Component* component, float delay) {
  if (!component || !component->IsAlive()) return;
  if (delay > 0)
    DelayedCalls::DestroyLater(nullptr, component, delay);
  else
    World::Get().Destroy(*component);
}
void DestroyNow(Node* node) {
  if (node && node->IsAlive()) World::Get().DestroyNow(*node);
}

const std::vector<Node*>& AllRoots() {
  // One list shared by all callers: the next call refills it, so don't keep the reference.
  static std::vector<Node*> roots;
  roots.clear();
  for (Scene* scene : World::Get().scenes) roots.insert(roots.end(), scene->Roots().begin(), scene->Roots().end());
  return roots;
}

static Node* FindWhere(auto&& matches) {
  Node* found = nullptr;
  for (Node* root : AllRoots())
    if (WalkTree(*root, false, [&](Node& node) { return matches(node) && (found = &node); })) break;
  return found;
}
Node* FindNode(std::string_view name) {
  return FindWhere([&](Node& node) { return node.name == name; });
}
std::vector<Node*> FindAllTagged(Tag tag) {
  std::vector<Node*> found;
  FindWhere([&](Node& node) {
    if (node.tag == tag) found.push_back(&node);
    return false;
  });
  return found;
}

}  // namespace Engine
