/*
 * Collects requests to open and close scenes and carries them out in the SceneSwitch phase, not
 * inside the call that asks. LoadScene puts a shared record into the loading list, and UnloadScene
 * leaves a scene with a completion. SwitchScenes does the closings first, then opens what is ready
 * by priority. Handles and waiting tasks look at the same record, where Open leaves the scene,
 * Fail the failure, and Close takes the scene away again.
 */
#include "engine/scenes/scenes.h"

#include "engine/assets/asset.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"
#include "engine/routines/runner.h"
#include "engine/scenes/world.h"

namespace Engine {

Event<const std::string&> activeSceneChanged;

struct SceneLoad::Shared {
  std::string name;
  SceneMode mode;
  bool activate;
  int priority;
  int begunIn;
  Load<Node> description;
  // Null until the scene opens, and again once it has closed.
  Scene* scene = nullptr;
  bool failed = false;
  WaitList opened;
};

using Loading = std::shared_ptr<SceneLoad::Shared>;
struct SceneChanges {
  // Those in `open` are kept so that Close can clear their scene pointers.
  std::vector<Loading> loading, open;
  std::vector<std::pair<Scene*, Completion<>>> closing;
  Map<std::string, std::function<void(Node&)>> builtByCode;
};
static Static<SceneChanges> changes;

static std::vector<void (*)(Scene&)>& Preparations() {
  // Made on first use, because AtSceneOpening objects in other files may be constructed before the
  // statics of this one.
  static std::vector<void (*)(Scene&)> known;
  return known;
}
AtSceneOpening::AtSceneOpening(void (*prepare)(Scene& scene)) { Preparations().push_back(prepare); }

void AddObjects(Scene& scene, const Node& description) { World::Get().Fill(scene, description); }

void DefineScene(std::string name, std::function<void(Node&)> build) {
  changes->builtByCode[std::move(name)] = std::move(build);
}

static std::string KeyOf(std::string_view name) { return "scenes/" + std::string(name); }

bool SceneExists(std::string_view name) {
  return changes->builtByCode.Contains(std::string(name)) || AssetExists<Node>(KeyOf(name));
}

SceneLoad LoadScene(std::string_view name, SceneMode mode, bool activate, int priority) {
  SceneLoad load;
  load.shared = std::make_shared<SceneLoad::Shared>();
  SceneLoad::Shared& shared = *load.shared;
  shared.name = name, shared.mode = mode, shared.activate = activate, shared.priority = priority;
  shared.begunIn = Time::FrameCount();
  // A scene built by code has no description, and SwitchScenes knows it by that.
  if (!changes->builtByCode.Contains(shared.name)) shared.description = LoadAsset<Node>(KeyOf(name));
  changes->loading.push_back(load.shared);
  return load;
}

bool SceneLoad::IsDone() const { return shared && shared->opened.IsOpen() && !shared->failed; }
bool SceneLoad::HasFailed() const { return shared && shared->failed; }
bool SceneLoad::IsReady() const { return shared && !shared->activate && shared->description.IsDone(); }
void SceneLoad::Activate() { shared->activate = true; }
Scene* SceneLoad::Result() const { return shared ? shared->scene : nullptr; }

Task<Scene*> SceneLoad::Wait() const {
  // The task holds its own share, so the handle may be released while it waits.
  Loading kept = shared;
  co_await kept->opened;
  co_return kept->scene;
}

Task<> UnloadScene(SceneLoad load) {
  Scene* scene = load.Result();
  if (!scene) co_return;  // a single load has closed it
  Completion<> closed;
  changes->closing.emplace_back(scene, closed);
  co_await closed;
}

Scene* ActiveScene() { return World::Get().active; }
const std::vector<Scene*>& LoadedScenes() { return World::Get().scenes; }
bool IsSceneClosing() { return World::Get().isClosing; }

static void Close(const std::vector<Scene*>& scenes) {
  World& world = World::Get();
  // Asked first, because CloseScenes deletes the scenes. Below, their pointers are compared but
  // not followed.
  bool closesActive = std::find(scenes.begin(), scenes.end(), world.active) != scenes.end();
  world.CloseScenes(scenes);
  std::erase_if(changes->open, [&](const Loading& load) {
    if (std::find(scenes.begin(), scenes.end(), load->scene) == scenes.end()) return false;
    load->scene = nullptr;
    return true;
  });
  // SwitchScenes has taken its own batch out of this list; what stands here came later, and would
  // otherwise wait for a scene that is gone.
  for (auto& [scene, closed] : changes->closing)
    if (std::find(scenes.begin(), scenes.end(), scene) != scenes.end()) closed.SetResult();
  if (!closesActive) return;
  // Only the persistent scene is left, which must not become the active one; the new scene goes in
  // front of it.
  if (world.scenes.size() == 1) world.NewScene("empty");
  world.active = world.scenes.front();
}

static void Fail(const Loading& load) {
  load->failed = true;
  // Waiters are let go too, and get no scene.
  load->opened.Open();
}

/// None when the code that builds it throws.
static Node* Build(const std::string& name, const std::function<void(Node&)>& build) {
  Node* built = World::NewTemplate(name);
  try {
    build(*built);
    return built;
  } catch (...) {
    LogError("while building the scene " + name, std::current_exception());
    World::DeleteTemplate(built);
    return nullptr;
  }
}

/// The old scenes go first, whole; only then anything of the new one wakes.
static void Open(const Loading& load) {
  World& world = World::Get();
  Node* built = nullptr;
  // Built before anything else changes, so a failure leaves the old scenes as they are.
  if (auto* build = changes->builtByCode.Find(load->name))
    if (!(built = Build(load->name, *build))) return Fail(load);
  // A copy, taken before NewScene adds to the list, so the new scene isn't among those to close.
  std::vector<Scene*> old = world.scenes;
  old.pop_back();  // all but the persistent one
  load->scene = &world.NewScene(load->name);
  if (load->mode == SceneMode::Single) {
    Close(old);  // still with the old scene as the active one: what last hooks make goes with it
    world.active = load->scene;
  }
  // What these add wakes before the scene's own objects do.
  for (auto prepare : Preparations()) prepare(*load->scene);
  world.Fill(*load->scene, built ? *built : *load->description.Result());
  // Fill has made copies, so the template is no longer needed.
  if (built) World::DeleteTemplate(built);
  load->description.Release();
  changes->open.push_back(load);
  if (load->mode == SceneMode::Single) {
    RestartSteps();  // a scene runs the same way, however long the one before it lasted
    activeSceneChanged(load->name);
  }
  load->opened.Open();
  RoutineRunner::RunWoken();
}

static void SwitchScenes() {
  // Taken out first: what hooks ask for during a closing waits for the next switch.
  for (auto closing = std::exchange(changes->closing, {}); auto& [scene, closed] : closing) {
    const std::vector<Scene*>& scenes = World::Get().scenes;
    // A second request for the same scene finds it gone, and is simply finished.
    if (std::find(scenes.begin(), scenes.end(), scene) != scenes.end()) Close({scene});
    closed.SetResult();
  }
  std::vector<Loading>& loading = changes->loading;
  // Equal priorities keep the order of their requests: 0, 5, 0 opens the 5, then the first 0, then
  // the second.
  std::stable_sort(loading.begin(), loading.end(),
                   [](const Loading& a, const Loading& b) { return a->priority > b->priority; });
  for (size_t i = 0; i < loading.size();) {
    // A share of its own, since the list lets go of it before Open, and hooks may add loads to the
    // list.
    Loading load = loading[i];
    bool isCode = !load->description.IsValid();
    if (load->description.HasFailed()) {
      // A load begun in this frame stays in the list, so hooks that load another scene can't keep
      // this loop going.
      Fail(load);
    } else if (!load->activate || load->begunIn == Time::FrameCount() || (!isCode && !load->description.IsDone())) {
      ++i;
      continue;
    }
    loading.erase(loading.begin() + i);
    if (!load->failed) Open(load);
  }
}
static const AtPhase switches(Phase::SceneSwitch, &SwitchScenes);

}  // namespace Engine
