/*
 * Takes nodes and components from waking to the end of their memory. ChangeActivity gathers the
 * components of a tree that goes on or off; WakeAll and Enable run their first hooks and queue
 * them for Start, which puts them into the hook lists that the phases run. Destroy only marks and
 * queues; Flush runs the last hooks and takes the nodes out of the tree, and FreeMemory deletes
 * what no coroutine reads. Hooks may change the tree at any point, so the code works on gathered
 * lists and checks each component again before it calls.
 */
#include "engine/scenes/world.h"

#include "engine/base/log.h"
#include "engine/loop/loop.h"
#include "engine/routines/runner.h"
#include "engine/scenes/calls.h"
#include "engine/scenes/start_now.h"

namespace Engine {

// ---- hooks that run all the time

void HookList::Add(Component& component) { added.push_back({component.wakeNumber, &component}); }

// Entries are sorted by wake number, which allows the binary search. One that isn't there may
// still wait in `added`.
void HookList::Remove(Component& component) {
  auto place = std::lower_bound(entries.begin(), entries.end(), component.wakeNumber,
                                [](const Entry& entry, uint32_t number) { return entry.wakeNumber < number; });
  if (place != entries.end() && place->component == &component) {
    place->component = nullptr;  // closed before the next run; this one may be under way
    hasHoles = true;
  } else {
    std::erase_if(added, [&](const Entry& entry) { return entry.component == &component; });
  }
}

void HookList::Settle() {
  if (hasHoles) std::erase_if(entries, [](const Entry& entry) { return !entry.component; });
  hasHoles = false;
  if (added.empty()) return;
  auto earlier = [](const Entry& a, const Entry& b) { return a.wakeNumber < b.wakeNumber; };
  std::sort(added.begin(), added.end(), earlier);
  // New ones mostly woke last and can just go at the end: 8 and 9 behind 1, 4, 7. A component
  // enabled again, say 5, needs the full sort.
  bool inOrder = entries.empty() || earlier(entries.back(), added.front());
  entries.insert(entries.end(), added.begin(), added.end());
  if (!inOrder) std::sort(entries.begin(), entries.end(), earlier);
  added.clear();
}

void HookList::Run(void (Component::*hook)(), const char* name) {
  Settle();
  // One try covers many calls, and is entered again only after a throw. By then i is past the
  // thrower, so the next one follows. The count stays good because newcomers go to `added` and
  // leavers only empty their entry.
  for (size_t i = 0, count = entries.size(); i < count;) try {
      while (i < count)
        if (Component* component = entries[i++].component) (component->*hook)();
    } catch (...) {
      const Component* thrower = entries[i - 1].component;  // none when it has left the list meanwhile
      LogError(name + (thrower ? " of " + thrower->GetType().name : ""), std::current_exception());
    }
}

// A throwing hook is logged here, so the remaining components still get theirs.
void World::Run(Component& component, void (Component::*hook)(), const char* name) {
  try {
    (component.*hook)();
  } catch (...) {
    LogError(component.GetType().name + "::" + name, std::current_exception());
  }
}

void World::TellOfChildren(Node* parent) {
  if (!parent || !parent->IsAlive()) return;
  // By index, with the size read anew, because a hook may add components to this very node.
  for (size_t i = 0; i < parent->components.size(); ++i) {
    Component& component = *parent->components[i];
    if (component.type->hooks & 1u << HookChildrenChange && component.woken && component.IsAlive())
      Run(component, &Component::OnChildrenChange, "OnChildrenChange");
  }
}

/// A list for the time of one call, taken from those used before.
class Scratch {
public:
  // Hooks can lead back into World while a list is in use, so each call borrows its own. Returned
  // lists keep their memory.
  Scratch() : pool(World::Get().scratch) {
    if (pool.empty()) return;
    list = std::move(pool.back());
    pool.pop_back();
  }
  ~Scratch() {
    list.clear();
    pool.push_back(std::move(list));
  }
  std::vector<Component*> list;

private:
  std::vector<std::vector<Component*>>& pool;
};

// ---- the tree

World::World() : persistent(new Scene("persistent")) {
  active = new Scene("empty");
  scenes = {active, persistent};
}

World& World::Get() {
  // Never deleted, so it is still there while other statics are destroyed at exit.
  static auto* world = new World;
  return *world;
}

std::vector<Node*>& World::Siblings(Node& node) {
  static std::vector<Node*> alone;
  if (node.parent) return node.parent->children;
  if (node.scene) return node.scene->roots;
  // A template without a parent is in no list, so it gets one of its own, good until the next such
  // call. Erasing from it changes nothing else.
  alone = {&node};
  return alone;
}

void World::SetScene(Node& node, Scene* scene) {
  // A whole tree shares one scene, so when the top has it already, the rest does too.
  if (node.scene == scene) return;
  node.scene = scene;
  for (Node* child : node.children) SetScene(*child, scene);
}

// Doesn't leave the old siblings: a node that has some must go through Detach first.
void World::Attach(Node& node, Node* parent, Scene* scene) {
  node.parent = parent;
  SetScene(node, scene);
  if (parent || scene) Siblings(node).push_back(&node);
  node.Moved();
}

void World::Detach(Node& node) {
  // Before the parent is cleared, since Siblings picks the list by it.
  std::erase(Siblings(node), &node);
  node.parent = nullptr;
}

/// Whoever still holds it finds it where it was.
void World::TakeOut(Node& node) {
  // Has to come before Detach, while the parent can still be asked for the world place.
  node.local = node.InWorld();
  Detach(node);
  spent.push_back(&node);
}

// Takes in inactive and destroyed ones too. The components of one node stay next to each other,
// which EndComponents relies on.
void World::Collect(const Node& node, std::vector<Component*>& into) {
  into.insert(into.end(), node.components.begin(), node.components.end());
  for (Node* child : node.children) Collect(*child, into);
}

// ---- activity

static void EachActive(Node& node, auto&& visit) {
  // The first node's own flag isn't asked; a child that is off hides everything below it.
  visit(node);
  for (int i = 0; i < node.ChildCount(); ++i)
    if (node.Child(i)->ActiveSelf()) EachActive(*node.Child(i), visit);
}

void World::ChangeActivity(Node& node) {
  // A root needs a scene to be active, which is why templates stay asleep.
  bool wanted = node.activeSelf && node.IsAlive() && (node.parent ? node.parent->activeInTree : node.scene != nullptr);
  if (wanted == node.activeInTree) return;
  Scratch changed;
  EachActive(node, [&](Node& one) {
    // The whole tree gets its flags before the first hook runs, so hooks see the final state.
    one.activeInTree = wanted;
    // Adds 1 when switching on and 0 when switching off.
    one.life->waking += wanted;
    for (Component* component : one.components) {
      component->life->waking += wanted;
      changed.list.push_back(component);
    }
  });
  if (wanted) return WakeAll(changed.list);
  for (Component* component : changed.list) Disable(*component);
  for (Component* component : changed.list)
    if (!component->node->IsActive()) RoutineRunner::StopAll(*component);
}

void World::WakeTree(Node& node) {
  Scratch woken;
  EachActive(node,
             [&](Node& one) { woken.list.insert(woken.list.end(), one.components.begin(), one.components.end()); });
  WakeAll(woken.list);
}

/// All wake hooks, then all enable hooks. One that ends or switches off its object keeps the rest of it asleep.
void World::WakeAll(const std::vector<Component*>& components) {
  for (Component* component : components) {
    // Asked for each one, as the hooks before it may have destroyed it or switched it off.
    if (component->woken || !component->IsAlive() || !component->node->activeInTree) continue;
    component->woken = true;
    // Given once: a component that is disabled and enabled again returns to its old position in
    // the hook lists.
    component->wakeNumber = ++wakeCount;
    if (component->type->hooks & 1u << HookWake) Run(*component, &Component::OnWake, "OnWake");
  }
  for (Component* component : components) Enable(*component);
}

void World::Enable(Component& component) {
  if (component.running || !component.woken || !component.IsActive()) return;
  // Set before the hook, so that a component that disables itself in OnEnable is noticed: Disable
  // clears the flag, and the check below ends it here.
  component.running = true;
  if (component.type->hooks & 1u << HookEnable) Run(component, &Component::OnEnable, "OnEnable");
  if (!component.running) return;
  if (component.started) {
    Enlist(component);
  } else if (!component.waitsForStart) {
    component.waitsForStart = true;
    starting.push_back(&component);
  }
}

void World::Enlist(Component& component) {
  uint32_t hooks = component.type->hooks;
  if (hooks & 1u << HookStep) steps.Add(component);
  if (hooks & 1u << HookFrame) frames.Add(component);
  if (hooks & 1u << HookLate) lates.Add(component);
}

void World::Delist(Component& component) {
  // Before its start a component is in none of the lists.
  if (!component.started) return;
  uint32_t hooks = component.type->hooks;
  if (hooks & 1u << HookStep) steps.Remove(component);
  if (hooks & 1u << HookFrame) frames.Remove(component);
  if (hooks & 1u << HookLate) lates.Remove(component);
}

void World::Disable(Component& component) {
  // The exchange gives one OnDisable for each time it was running, however often this is called.
  if (!std::exchange(component.running, false)) return;
  Delist(component);
  if (component.type->hooks & 1u << HookDisable) Run(component, &Component::OnDisable, "OnDisable");
}

void World::Start(Component& component) {
  // A component that is off when its turn comes loses its place in the queue; Enable puts it back.
  if (!std::exchange(component.waitsForStart, false) || !component.running || !component.IsAlive()) return;
  component.started = true;
  if (component.type->hooks & 1u << HookStart) Run(component, &Component::OnStart, "OnStart");
  if (component.running && component.IsAlive()) Enlist(component);
}

void World::RunStarts() {
  // By index, because start hooks may make objects whose components join the queue; those start in
  // this same pass.
  for (size_t i = 0; i < starting.size(); ++i) Start(*starting[i]);
  starting.clear();
}

void StartNow(Node& root) {
  World& world = World::Get();
  // Entries stay in the queue, but Start has cleared their waitsForStart, so RunStarts passes over
  // them.
  for (size_t i = 0; i < world.starting.size(); ++i)
    if (Component& waiting = *world.starting[i]; waiting.node->IsChildOf(root)) world.Start(waiting);
}

void World::RunSteps() { steps.Run(&Component::OnStep, "in a physics step"); }
void World::RunFrames() { frames.Run(&Component::OnFrame, "in a frame hook"); }
void World::RunLates() { lates.Run(&Component::OnLate, "in a late hook"); }

void World::Tell(Hook hook, const std::function<void(Component&)>& call) {
  Scratch all;
  for (Scene* scene : scenes)
    for (Node* root : scene->roots) Collect(*root, all.list);
  for (Component* component : all.list) {
    // Checked at the time of the call, since an earlier one may have disabled or destroyed this
    // component.
    if (!(component->type->hooks & 1u << hook) || !component->running || !component->IsAlive()) continue;
    try {
      call(*component);
    } catch (...) {
      LogError("in " + component->type->name, std::current_exception());
    }
  }
}

// ---- copies

Node* World::NewTemplate(std::string name) { return new Node(std::move(name)); }

/// Objects and components only; each leaves word of its twin.
Node* World::CloneTree(const Node& model) {
  Node* copy = new Node(model.name);
  // CopyFields looks here to lead references from the model to the copy.
  model.life->twin = copy;
  copy->tag = model.tag;
  copy->layer = model.layer;
  copy->isStatic = model.isStatic;
  copy->activeSelf = model.activeSelf;
  // Right for the top node, which has no parent yet. Children are marked as old below, once theirs
  // is set.
  copy->local = copy->world = model.local;
  copy->components.reserve(model.components.size());
  for (Component* component : model.components) {
    if (!component->IsAlive()) continue;
    auto* twin = static_cast<Component*>(component->type->create());
    component->life->twin = twin;
    twin->node = copy;
    twin->type = component->type;
    twin->enabled = component->enabled;
    copy->components.push_back(twin);
  }
  copy->children.reserve(model.children.size());
  for (Node* child : model.children) {
    if (!child->IsAlive()) continue;
    Node* twin = CloneTree(*child);
    twin->parent = copy;
    twin->placeIsOld = true;
    copy->children.push_back(twin);
  }
  return copy;
}

// A second pass, because a reference may point to an object that is cloned later. A reference to a
// child in the model leads to the child's twin; one to an object outside has no twin and stays as
// it is.
void World::CopyFields(const Node& model) {
  static const std::function<Object*(Object*)> replace = [](Object* object) {
    return object->life->twin ? object->life->twin : object;
  };
  for (Component* component : model.components)
    if (Object* twin = component->life->twin)
      Engine::Copy(*component->type, dynamic_cast<void*>(twin), dynamic_cast<const void*>(component), replace);
  for (Node* child : model.children) CopyFields(*child);
}

// A twin left behind would draw references of the next copy into this one.
void World::ForgetTwins(const Node& model) {
  model.life->twin = nullptr;
  for (Component* component : model.components) component->life->twin = nullptr;
  for (Node* child : model.children) ForgetTwins(*child);
}

Node* World::CloneUnwoken(const Node& model) {
  Node* copy = CloneTree(model);
  CopyFields(model);
  ForgetTwins(model);
  return copy;
}

Node* World::Copy(Node& model, Node* parent, const Vec3* position, const Quat* rotation) {
  Node* copy = CloneUnwoken(model);
  copy->name += "(Clone)";
  Attach(*copy, parent, parent ? parent->scene : active);
  // Position and rotation are given together or not at all, so one test is enough.
  if (position) copy->SetPlace(*position, *rotation);
  ChangeActivity(*copy);
  TellOfChildren(parent);
  return copy;
}

// ---- endings

/// Nothing finds it, steps it or calls it from now on.
void World::MarkAbsent(Node& node) {
  // What is absent has marked everything below it already.
  if (!node.IsAlive()) return;
  node.life->exists = false;
  for (Component* component : node.components) MarkAbsent(*component);
  for (Node* child : node.children) MarkAbsent(*child);
}

void World::MarkAbsent(Component& component) {
  // The disable and destroy hooks still have to come: `running` and `woken` stay as they are until
  // EndComponents.
  component.life->exists = false;
  Delist(component);
  RoutineRunner::StopAll(component);
  component.CancelCalls();
}

void World::Destroy(Node& node) {
  MarkAbsent(node);
  // It stays among its siblings until the flush takes it out.
  dying.push_back(&node);
  TellOfChildren(node.parent);
}

void World::Destroy(Component& component) {
  MarkAbsent(component);
  dyingComponents.push_back(&component);
}

void World::DestroyNow(Node& node) {
  MarkAbsent(node);
  Scratch last;
  Collect(node, last.list);
  EndComponents(last.list);
  // Kept, because TakeOut clears it. The memory stays until the next flush.
  Node* parent = node.parent;
  TakeOut(node);
  TellOfChildren(parent);
}

void World::EndComponents(const std::vector<Component*>& components) {
  // All are disabled before the first OnDestroy runs.
  for (Component* component : components) Disable(*component);
  for (size_t i = 0; i < components.size(); ++i) {
    Component& component = *components[i];
    Disable(component);  // another one's last hook may have switched it on
    // What never woke gets no OnDestroy, and a component that is listed twice gets one.
    if (std::exchange(component.woken, false) && component.type->hooks & 1u << HookDestroy)
      Run(component, &Component::OnDestroy, "OnDestroy");
    if (!isClosing) continue;
    MarkAbsent(component);  // when its scene closes, it is there until now, and so is its object
    // The node goes with the last of its components: in A1, A2, B1, node A becomes absent after
    // A2.
    if (i + 1 == components.size() || components[i + 1]->node != component.node) component.node->life->exists = false;
  }
}

void World::Flush() {
  while (!dying.empty() || !dyingComponents.empty()) {  // last hooks may destroy more
    // Taken out whole, so that what the hooks destroy gathers in the empty lists for the next
    // round.
    std::vector<Node*> nodes = std::exchange(dying, {});
    std::vector<Component*> components = std::exchange(dyingComponents, {});
    Scratch last;
    for (Node* node : nodes) Collect(*node, last.list);
    last.list.insert(last.list.end(), components.begin(), components.end());
    EndComponents(last.list);
    for (Component* component : components) {
      // Out of its node's list, or deleting the node would delete it a second time.
      std::erase(component->node->components, component);
      spentComponents.push_back(component);
    }
    // A destroyed child of a destroyed parent is detached too, so each is a tree of its own and is
    // deleted once.
    for (Node* node : nodes) TakeOut(*node);
  }
  FreeMemory();
}

bool World::IsRead(const Object& object) { return object.life->coroutines > 0; }

/// Use throws from now on. What coroutines still read stays until they end.
void World::FreeMemory() {
  if (spent.empty() && spentComponents.empty()) return;
  // The start queue holds bare pointers, so the dead must leave it before they are deleted.
  std::erase_if(starting, [](Component* component) { return !component->IsAlive(); });
  // Taken out whole; what is still being read goes back below and is tried again at the next
  // flush.
  std::vector<Node*> trees = std::exchange(spent, {});
  std::vector<Component*> components = std::exchange(spentComponents, {});
  for (Node* tree : trees) MarkUnusable(*tree);
  for (Component* component : components) component->life->usable = false;
  for (Component* component : components) {
    bool wasHeld = component->isHeld;
    component->isHeld = IsRead(*component);
    // A held component has left its node's list but still points to the node, so it counts as one
    // reader there. It adds 1 when first held and takes it back when released, in time for the
    // trees below.
    if (component->isHeld != wasHeld) component->node->life->coroutines += component->isHeld ? 1 : -1;
    if (component->isHeld)
      spentComponents.push_back(component);
    else
      delete component;
  }
  for (Node* tree : trees)
    if (IsAnyRead(*tree))
      spent.push_back(tree);
    else
      Delete(tree);
}

void World::MarkUnusable(Node& node) {
  node.life->usable = false;
  for (Component* component : node.components) component->life->usable = false;
  for (Node* child : node.children) MarkUnusable(*child);
}

bool World::IsAnyRead(const Node& node) {
  auto isRead = [](const Component* component) { return IsRead(*component); };
  auto isAnyRead = [](const Node* child) { return IsAnyRead(*child); };
  return IsRead(node) || std::any_of(node.components.begin(), node.components.end(), isRead) ||
         std::any_of(node.children.begin(), node.children.end(), isAnyRead);
}

void World::Delete(Node* node) {
  for (Node* child : node->children) Delete(child);
  for (Component* component : node->components) delete component;
  delete node;
}

void World::DeleteTemplate(Node* root) {
  MarkUnusable(*root);
  // Templates don't wake, so there are no last hooks to run and no flush to wait for.
  Delete(root);
}

// ---- scenes

Scene& World::NewScene(std::string name) {
  auto* scene = new Scene(std::move(name));
  scenes.insert(scenes.end() - 1, scene);  // persistent objects stay last
  return *scene;
}

void World::Fill(Scene& scene, const Node& description) {
  Node* built = CloneUnwoken(description);
  // The top node is only a container: its children become the roots, and emptying its list leaves
  // them out of its deletion.
  std::vector<Node*> roots = std::exchange(built->children, {});
  delete built;
  for (Node* root : roots) Attach(*root, nullptr, &scene);
  Scratch all;
  // All roots are attached by now and wake as one list, so each wake hook finds the whole scene in
  // place, and no enable hook runs before the last wake hook.
  for (Node* root : roots)
    if (root->activeSelf)
      EachActive(*root, [&](Node& one) {
        one.activeInTree = true;
        ++one.life->waking;
        for (Component* component : one.components) {
          ++component->life->waking;
          all.list.push_back(component);
        }
      });
  WakeAll(all.list);
}

void World::CloseScenes(const std::vector<Scene*>& closing) {
  // Makes EndComponents mark objects as absent one by one, so last hooks can still reach those
  // whose turn is to come.
  isClosing = true;
  std::vector<Node*> roots;
  do {  // last hooks may make new objects: they go the same way
    roots.clear();
    for (Scene* scene : closing) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    Scratch last;
    for (Node* root : roots) Collect(*root, last.list);
    EndComponents(last.list);
    for (Node* root : roots) {
      std::vector<Node*>& there = Siblings(*root);
      if (std::find(there.begin(), there.end(), root) == there.end()) continue;  // a last hook took it out at once
      MarkAbsent(*root);
      // It may have been destroyed earlier in this frame; left there, the flush would take it out
      // a second time.
      std::erase(dying, root);
      TakeOut(*root);
    }
  } while (!roots.empty());
  isClosing = false;
  // Before the scenes are deleted, because taking out a node that is still dying may need the root
  // list of its scene.
  Flush();
  for (Scene* scene : closing) {
    std::erase(scenes, scene);
    delete scene;
  }
}

void World::CloseAllScenes() {
  // A copy, because CloseScenes removes from the original. The persistent scene goes too, and both
  // are made anew as in the constructor.
  std::vector<Scene*> all = scenes;
  CloseScenes(all);
  active = new Scene("empty");
  persistent = new Scene("persistent");
  scenes = {active, persistent};
}

static const AtPhase starts(Phase::Start, [] { World::Get().RunStarts(); });
static const AtPhase stepHooks(Phase::Step, [] { World::Get().RunSteps(); });
static const AtPhase frameHooks(Phase::Frame, [] { World::Get().RunFrames(); });
static const AtPhase calls(Phase::Calls, [] {
  DelayedCalls::Run();
  RoutineRunner::RunWaits();
});
static const AtPhase lateHooks(Phase::Late, [] { World::Get().RunLates(); });
static const AtPhase flush(Phase::Flush, [] { World::Get().Flush(); });
static const AtPhase endOfFrame(Phase::EndOfFrame, [] {
  RoutineRunner::RunEndOfFrame();
  // What routines destroy at the end of the frame doesn't wait for the next one.
  World::Get().Flush();
});

}  // namespace Engine
