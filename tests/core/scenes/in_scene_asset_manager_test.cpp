/*
 * Asks the asset managers for nodes and texts and follows how long the loads stay valid. The
 * scene's manager shares its loads among callers and dies with its scene, which ends handles and
 * cancels tasks that still wait. The editor's manager is reached without opening a scene.
 */
#include "game/core/scenes/in_scene_asset_manager.h"

#include "engine/assets/text_asset.h"
#include "engine/graphics/textures/texture.h"
#include "game/core/scenes/in_editor_asset_manager.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

struct AssetTest : TestLoop {
  AssetTest() {
    Open("home", [](Node&) {});
  }
  static InSceneAssetManager& Assets() { return *InSceneAssetManager::Instance(); }
};

TEST_CASE_FIXTURE(AssetTest, "an asset is loaded once for all who ask, and goes with its scene") {
  Task<Node*> first = Assets().LoadAssetAsync<Node>("core/curtain");
  Task<Node*> second = Assets().LoadAssetAsync<Node>("core/curtain");
  Load<Node> handle = Assets().LoadAssetHandle<Node>("core/curtain");
  CHECK(!first.IsDone());
  Node* curtain = Await(std::move(first));
  CHECK(curtain->name == "curtain");
  CHECK(Await(std::move(second)) == curtain);
  // Already loaded, so the task is done without a frame in between.
  CHECK(Assets().LoadAssetAsync<Node>("core/curtain").IsDone());
  CHECK(Await(Assets().LoadAssetAsync<TextAsset>("versions")));

  AssetId<Node> elsewhere("core/popup");
  // A load begun on the id itself, before the manager is asked for the same asset; it too ends
  // with the scene.
  Load<Node> own = elsewhere.Begin();
  CHECK(Await(Assets().LoadAssetAsync(elsewhere))->name == "popup");

  Ref<InSceneAssetManager> old = &Assets();
  Open("battle", [](Node&) {});
  CHECK(!old);
  CHECK(!handle.IsValid());
  CHECK(!own.IsValid());
  // The old Ref is empty by now, so this says that the new scene has a manager at all.
  CHECK(InSceneAssetManager::Instance() != old.Get());
}

TEST_CASE_FIXTURE(AssetTest, "what can't be had, or comes too late, fails its caller") {
  ExpectError("there is no Node \"no/such\"");
  ExpectError("Failed to load asset from AssetReference: no/such");
  CHECK_THROWS(Await(Assets().LoadAssetAsync<Node>("no/such")));
  CHECK_THROWS(Await(Assets().LoadAssetAsync(AssetId<Node>("no/such"))));
  Task<Node*> late = Assets().LoadAssetAsync<Node>("core/curtain");
  Task<Node*> second = Assets().LoadAssetAsync(AssetId<Node>("core/popup"));
  // Destroys the manager with both loads under way. Their tasks must still finish, or whoever
  // awaits them would hang.
  DestroyNow(Assets().node);
  Frame(3);
  // A result can only be taken from a finished task, so the case stops here if one isn't.
  REQUIRE((late.IsDone() && second.IsDone()));
  CHECK_THROWS_AS(late.await_resume(), Cancelled);
  CHECK_THROWS_AS(second.await_resume(), Cancelled);
}

TEST_CASE_FIXTURE(AssetTest, "assets can be let go before their scene") {
  Load<Node> handle = Assets().LoadAssetHandle(AssetId<Node>("core/popup"));
  Assets().ReleaseAsset("core/curtain");  // never loaded
  Assets().ReleaseAsset("core/popup");
  CHECK(!handle.IsValid());
  // A released asset can be loaded anew, and this fresh handle is what releasing everything must
  // end.
  handle = Assets().LoadAssetHandle<Node>("core/popup");
  Assets().TestReleaseAll();
  CHECK(!handle.IsValid());
  CHECK(AddressableHelper::IsAssetReferenceNull({}));
}

TEST_CASE_FIXTURE(AssetTest, "tools load assets without a scene") {
  InEditorAssetManager& assets = InEditorAssetManager::Instance();
  assets.EnsureInitialize();
  CHECK(Await(assets.LoadAssetAsync<Node>("core/popup"))->name == "popup");
  CHECK_THROWS(Await(assets.LoadAssetAsync<Node>("no/such")));
  // Unlike the load by name, the form that takes an id gives null at once, with nothing to await.
  CHECK(assets.LoadAssetAsync(AssetId<Node>("core/popup")) == nullptr);
  CHECK(assets.GetAssetPathFromAddress("core/popup") == "");
}
