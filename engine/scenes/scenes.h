/// Scenes: whole trees of objects that come and go together.
#pragma once
#include "engine/events/event.h"
#include "engine/scenes/node.h"

namespace Engine {

class Scene {
public:
  explicit Scene(std::string name) : name(std::move(name)) {}
  const std::string& Name() const { return name; }
  const std::vector<Node*>& Roots() const { return roots; }

private:
  friend class World;
  friend class Node;
  std::string name;
  std::vector<Node*> roots;
};

enum class SceneMode {
  Single,    // closes all others, once it is ready to take over
  Additive,  // beside them
};

class SceneLoad;
/// Never finishes inside the call. Throws when there is no such scene. Of several that are ready, the one with the
/// highest priority opens first.
SceneLoad LoadScene(std::string_view name, SceneMode mode = SceneMode::Single, bool activate = true, int priority = 0);

class SceneLoad {
public:
  struct Shared;
  bool IsValid() const { return shared != nullptr; }
  bool IsDone() const;     // its objects have woken
  bool HasFailed() const;  // the scenes before it run on
  bool IsReady() const;    // loaded, and waits for Activate
  void Activate();
  Scene* Result() const;  // none once it is closed
  /// Goes on right after its enable hooks; gives none when it failed.
  Task<Scene*> Wait() const;
  Task<Scene*> operator co_await() const { return Wait(); }
  void Release() { shared.reset(); }
  bool operator==(const SceneLoad&) const = default;  // the same load

private:
  friend SceneLoad LoadScene(std::string_view, SceneMode, bool, int);
  std::shared_ptr<Shared> shared;
};

/// Runs each time a scene opens, before anything in it wakes: the place to add objects to scenes of others.
struct AtSceneOpening {
  explicit AtSceneOpening(void (*prepare)(Scene& scene));
};
/// Copies of a template's children wake in the scene.
void AddObjects(Scene& scene, const Node& description);

bool SceneExists(std::string_view name);
/// A scene built by code instead of content: `build` puts objects under the node it is given.
void DefineScene(std::string name, std::function<void(Node&)> build);
/// Finished at once when a single load has closed it already.
Task<> UnloadScene(SceneLoad load);
Scene* ActiveScene();
const std::vector<Scene*>& LoadedScenes();
/// True while a switch runs the disable and destroy hooks of the old scenes: no time for effects and loot.
bool IsSceneClosing();
/// With the name of the scene that a single load opened.
extern Event<const std::string&> activeSceneChanged;

}  // namespace Engine
