/*
 * Tries out a wide set of small helpers: texts and dates, transforms, tags, asset loading,
 * visibility, forbidden words and the fit of canvas and camera. The cases don't depend on each
 * other, and those that need nodes make their own loop. Where a component reads its settings as it
 * wakes, its node is switched off, filled and switched on again.
 */
#include "game/core/helpers/extensions.h"
#include "engine/codecs/codecs.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"
#include "game/core/ads/app_store.h"
#include "game/core/helpers/debug_log_helper.h"
#include "game/core/helpers/tallowend_utils.h"
#include "game/core/helpers/transform_extensions.h"
#include "game/core/helpers/vn_utils.h"
#include "game/core/texts/black_list_manager.h"
#include "game/core/texts/string_extensions.h"
#include "game/core/widgets/canvas_follow_device.h"
#include "game/core/widgets/renderer_extensions.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;

TEST_CASE("texts are split, hashed and read as dates") {
  using namespace StringExtensions;
  CHECK(FirstCharToUpper("gold RUSH") == "Gold Rush");
  // Words lose their punctuation and capitals before each is encoded.
  CHECK(StringExtensions::SplitWords("Hello, World!") == std::vector{ToBase64("hello"), ToBase64("world")});
  CHECK(StringExtensions::SplitWords("").empty());
  // Blanks around an item, empty items and repeats are dropped.
  CHECK(ToList("a, b,,a") == std::vector<std::string>{"a", "b"});
  CHECK(MD5Hash("abc") == "900150983cd24fb0d6963f7d28e17f72");
  CHECK(ComputeHash("abc") == MD5Hash("abc"));
  CHECK(Base64Decode(Base64Encode("đảo")) == "đảo");
  DateTime otherwise(2020, 1, 1);
  // The month comes first, so this is the fifth of March; single digits are accepted. Text that is
  // no date gives the second argument.
  CHECK(ConvertToDateTime("3/5/2024 7:8:9", otherwise) == DateTime(2024, 3, 5, 7, 8, 9));
  CHECK(ConvertToDateTime("3/5/2024", otherwise) == DateTime(2024, 3, 5));
  CHECK(ConvertToDateTime("2024-03-05T07:08:09", otherwise) == DateTime(2024, 3, 5, 7, 8, 9));
  CHECK(ConvertToDateTime("soon", otherwise) == otherwise);
  CHECK(ConvertToDateTime("", otherwise) == otherwise);
  CHECK(Extensions::ToPercentage(0.1234f) == "12.34%");
  CHECK(Extensions::ToPercentage(0.5f) == "50%");
}

TEST_CASE("places are read and changed one number at a time") {
  using namespace TransformExtensions;
  TestLoop loop;
  Node& parent = *NewNode("parent");
  Node& tf = *NewNode("child", &parent);
  SetPosition(parent, 10, 20, 30);
  // The parent stands at 10, 20, 30, so a local 1, 2, 3 reads as 11, 22, 33 in the world.
  SetPosition(tf, {1, 2, 3}, Space::Self);
  CHECK(GetPosition(tf) == Vec3(11, 22, 33));
  // X and Y are set in the world but Z in the parent: 30 + 7 gives 37.
  SetX(tf, 5), SetY(tf, 6), SetLocalZ(tf, 7);
  CHECK(Vec3(GetPosX(tf), GetPosY(tf), GetPosZ(tf)) == Vec3(5, 6, 37));
  SetLocalPosition(tf, Vec3(0)), SetLocalX(tf, 1), SetLocalY(tf, 2);
  CHECK(TransformExtensions::Position(tf) == Vec3(11, 22, 30));
  CHECK(GetLocalPosY(tf) == 2);
  SetScale(tf, 3), SetScaleX(tf, 4), SetScaleY(tf, 5);
  CHECK(GetScale(tf) == Vec3(4, 5, 3));
  // With two numbers the third is not left alone: Z goes from 3 back to 1.
  SetScale(tf, 6, 7);
  CHECK(Vec3(GetScaleX(tf), GetScaleY(tf), tf.LocalScale().z) == Vec3(6, 7, 1));
  SetScale(tf, Vec3(1));

  SetRotation(parent, {0, 90, 0}, Space::World);
  CHECK(GetRotation(tf).y == doctest::Approx(90));
  SetRotation(parent, Vec3(0), Space::World);
  // Angles are read back with a sign: 270 comes out as -90, and 180 as -180.
  for (auto [turned, read] : {std::pair(270, -90), {90, 90}, {180, -180}}) {
    SetRotation2D(tf, float(turned), Space::Self);
    CHECK(GetRotation2D(tf, Space::World) == doctest::Approx(read));
  }
  // Both calls hand the parent on, so they can be chained. No frame passes here, and the child is
  // still listed.
  CHECK(GetChilds(RecycleChild(ClearChild(parent))) == std::vector{&tf});
}

TEST_CASE("objects are found by what they are, and told when they are gone") {
  TestLoop loop;
  Node* parent = NewNode("parent");
  NewNode("child", NewNode("middle", parent));
  VNUtils::ChangeTagRecursively(*parent, "Enemy");
  // Parent, middle and child: the tag goes down more than one level.
  CHECK(FindAllTagged("Enemy").size() == 3);
  CHECK(VNUtils::SampleNavMeshPosition({1, 2, 3}, 5) == Vec3(1, 2, 3));  // there is no ground
  DebugLogHelper::LogWithColor("about to go", "yellow", parent);
  CHECK(!Extensions::IsDestroyed(parent));
  Ref<Node> ref = parent;
  TallowendUtils::DestroyAllObjectsWithTag("Enemy");
  // Seen at once, without a frame in between, through a plain pointer as well as a Ref.
  CHECK(Extensions::IsDestroyed(parent));
  CHECK(Extensions::IsDestroyed(ref));
  // A value that is no object can't be destroyed.
  CHECK(!Extensions::IsDestroyed(7));
}

TEST_CASE("what a scene loads, and where the store is") {
  TestLoop loop;
  std::string loaded;
  // Kept in a variable because the coroutine still uses its captures after a wait; a temporary
  // lambda would be gone by then.
  auto load = [&]() -> Task<> {
    loaded = (co_await Extensions::LoadIcon(AssetId<Sprite>("coin")))->key;
    loaded += " " + (co_await Extensions::LoadObject(AssetId<Node>("core/tip_panel")))->name;
  };
  Task<> loading = load();
  loop.Frame(5);
  CHECK(loaded == "coin tip_panel");

  auto& store = GetAsset<AppStore>("app_store");
  std::string page = std::exchange(store.page, "file:///etc/hostname");  // which no browser is asked to open
  TallowendUtils::GoToAppStore();
  // The asset is shared, so the page is put back for whoever asks for it next.
  store.page = page;
}

TEST_CASE("corners of an element are on the screen or not") {
  TestInterface loop;
  Vec2 screen = Window::Size();
  Rectangle* area = NewNode("element")->Add<Rectangle>();
  area->SetSize({100, 100});
  // The place is the middle of the element. At 50, 50 it spans 0 to 100 and all corners count,
  // even on the edge; at the right edge of the screen the two left ones remain.
  auto cornersAt = [&](Vec2 place) {
    area->node->SetPosition({place, 0});
    return RendererExtensions::CountCornersVisibleOnScreen(*area);
  };
  CHECK(cornersAt({50, 50}) == 4);
  CHECK(RendererExtensions::IsFullyVisibleOnScreen(*area));
  CHECK(cornersAt({screen.x, 200}) == 2);
  CHECK(RendererExtensions::IsVisibleOnScreen(*area));
  CHECK(cornersAt({-100, -100}) == 0);

  Camera* camera = NewNode("camera")->Add<Camera>();
  area->SetSize({1, 1});
  area->node->SetPosition({0, 0, 20});
  CHECK(RendererExtensions::IsFullyVisibleFrom(*area, *camera));
  // Turned aside by 90 degrees, the camera no longer has the element in front of it.
  camera->node->SetDegrees({0, 90, 0});
  CHECK(!RendererExtensions::IsVisibleFrom(*area, *camera));
}

TEST_CASE("forbidden words are whole names in any case") {
  TestLoop loop;
  Node* node = NewNode("words");
  node->SetActive(false);
  auto* words = node->Add<BlackListManager>();
  // Commas and both kinds of line end separate the words. Case is ignored beyond plain Latin
  // letters too, and an empty name counts as forbidden.
  words->textBlackList = TextAsset::From("Bad,worse\r\nУжас\n");
  node->SetActive(true);
  for (const char* name : {"bad", "WORSE", "ужас", ""}) CHECK(words->IsContainOffensiveWord(name));
  for (const char* name : {"badger", "too bad"}) CHECK(!words->IsContainOffensiveWord(name));

  Ref<Node> second = NewNode("second");
  second->Add<BlackListManager>();
  // A second manager takes its whole node with it, without waiting for a frame.
  CHECK(!second);
}

TEST_CASE("canvas and camera follow the shape of the screen") {
  TestInterface loop;
  struct Case {
    Vec2 shape;
    bool isFlat;
    float size, angle;
  };
  Camera* camera = NewNode("camera")->Add<Camera>();
  // The shape decides just one thing: equal sides make the lower entry match the screen exactly,
  // unequal ones put the screen halfway between the entries.
  for (const Case& one : {Case{{1, 1}, true, 6, 35}, {{1, 1.5f}, true, 6.5f, 35}, {{1, 1}, false, 5, 70}}) {
    Vec2 pixels = camera->GetView().pixels;
    float aspect = pixels.y / pixels.x;
    // Set anew each round, because the follower of the round before has changed the camera.
    camera->isFlat = one.isFlat, camera->halfHeight = 5, camera->angle = 35;
    Node* node = NewNode("canvas");
    node->SetActive(false);
    node->Add<Rectangle>(), node->Add<Canvas>();
    auto* follow = node->Add<CanvasFollowDevice>();
    follow->camera = camera;
    follow->isInvert = follow->changeCamSize = true;
    float lower = one.shape.x == one.shape.y ? aspect : aspect - 0.5f;
    // An exact match gives size 6, and halfway between 6 and 7 gives 6.5. A flat camera gets the
    // size and keeps its angle of 35; one that is not flat keeps its size of 5 and gets the angle
    // 70.
    follow->resolutions = {{"lower", lower, 6, 70, 1}, {"upper", lower + 1, 7, 80, 1}};
    node->SetActive(true);
    CHECK(follow->Aspect() == aspect);
    CHECK(camera->halfHeight == doctest::Approx(one.size));
    CHECK(follow->CurCamSize() == camera->halfHeight);
    CHECK(camera->angle == one.angle);
    // The canvas is 1920 units high whatever the window, so a window of 960 pixels would give 0.5.
    CHECK(node->Get<Canvas>()->PixelsPerUnit() == doctest::Approx(Window::Size().y / 1920.0f));
    DestroyNow(node);
  }
  // Needs no node: the list a new follower brings along is put in order by itself.
  CHECK(CanvasFollowDevice().OrderResolutions()[2].name == "Iphone 7");
}
