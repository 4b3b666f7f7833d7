/// What the loop does with all scenes: waking, stepping and clearing away. Game code uses node.h and scenes.h.
#pragma once
#include "engine/scenes/scenes.h"

namespace Engine {

/// Active components that have one of the hooks that run all the time, in the order of waking.
class HookList {
public:
  void Add(Component& component);
  void Remove(Component& component);
  void Run(void (Component::*hook)(), const char* name);

private:
  void Settle();
  struct Entry {
    uint32_t wakeNumber;
    Component* component;
  };
  std::vector<Entry> entries, added;
  bool hasHoles = false;
};

class World {
public:
  static World& Get();

  Scene& NewScene(std::string name);
  /// Copies the children of a template into a scene, then wakes them all.
  void Fill(Scene& scene, const Node& description);
  void CloseScenes(const std::vector<Scene*>& closing);
  void CloseAllScenes();

  void RunStarts();
  void RunSteps();
  void RunFrames();
  void RunLates();
  /// Destroyed objects run their last hooks, then their memory goes.
  void Flush();
  /// Calls a hook of everything active that has it.
  void Tell(Hook hook, const std::function<void(Component&)>& call);

  Node* Copy(Node& model, Node* parent, const Vec3* position, const Quat* rotation);
  void Destroy(Node& node);
  void DestroyNow(Node& node);
  void Destroy(Component& component);
  /// A tree outside all scenes, which never wakes.
  static Node* NewTemplate(std::string name);
  static void DeleteTemplate(Node* root);

  /// Contacts reach components that have started, also switched-off ones.
  static bool HearsContacts(const Component& component) {
    return component.started && component.IsAlive() && component.node->IsActive();
  }
  static void Run(Component& component, void (Component::*hook)(), const char* name);
  static void TellOfChildren(Node* parent);

  std::vector<Scene*> scenes;
  Scene* active = nullptr;
  Scene* persistent;  // objects that survive scene switches; always last
  bool isClosing = false;

private:
  friend class Node;
  friend class Component;
  friend class Scratch;
  friend Node* NewNode(std::string name, Node* parent);
  friend void StartNow(Node& root);
  World();

  void Attach(Node& node, Node* parent, Scene* scene);
  void Detach(Node& node);
  void TakeOut(Node& node);
  std::vector<Node*>& Siblings(Node& node);
  static void SetScene(Node& node, Scene* scene);
  static void Collect(const Node& node, std::vector<Component*>& into);

  void ChangeActivity(Node& node);
  void WakeTree(Node& node);
  void WakeAll(const std::vector<Component*>& components);
  void Enable(Component& component);
  void Start(Component& component);
  void Disable(Component& component);
  void Enlist(Component& component);
  void Delist(Component& component);

  Node* CloneUnwoken(const Node& model);
  Node* CloneTree(const Node& model);
  void CopyFields(const Node& model);
  void ForgetTwins(const Node& model);

  void MarkAbsent(Node& node);
  void MarkAbsent(Component& component);
  void EndComponents(const std::vector<Component*>& components);
  void FreeMemory();
  static void MarkUnusable(Node& node);
  static bool IsRead(const Object& object);
  static bool IsAnyRead(const Node& node);
  static void Delete(Node* node);

  HookList steps, frames, lates;
  std::vector<Component*> starting;
  uint32_t wakeCount = 0;
  std::vector<Node*> dying, spent;  // spent: their last hooks have run
  std::vector<Component*> dyingComponents, spentComponents;
  std::vector<std::vector<Component*>> scratch;
};

}  // namespace Engine
