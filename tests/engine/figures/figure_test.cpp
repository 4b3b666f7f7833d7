/*
 * Checks figures from their description to the pixels on the screen. Small models are written as
 * JSON within the tests and compared by the parts, joints and sizes that come out, while others
 * from the game's content are played to see clips, pausing and joints at work. One test goes
 * through all figures in the pack, so new content is covered without a change here.
 */
#include "engine/figures/figure.h"

#include "engine/assets/pack.h"
#include "engine/figures/on_joint.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "tests/engine/animation/written_asset.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

TEST_CASE("a body is built from joints on joints, on both sides where there are two") {
  TestLoop loop;
  // The hand is described before the arm that it hangs on, so the order of joints must not matter.
  auto& model = WrittenAsset<FigureModel>(R"({
    "scale": 2, "colors": { "cloth": "#ff0000" },
    "joints": { "hand": { "on": "arm", "at": [0, -1, 0], "pair": true }, "arm": { "at": [1, 2, 0], "pair": true } },
    "parts": { "palm": { "on": "hand", "color": "cloth", "size": 1 }, "ring": { "on": "handLeft", "color": "cloth dark" },
               "glove": { "on": "hand", "hidden": true } } })");
  // The palm sits on a paired joint and counts twice, the ring names one side and counts once, and
  // the hidden glove isn't counted.
  CHECK(model.Body().size() == 3);
  // A joint's place is relative to the one it hangs on: the hand is straight below the arm, so its
  // x is 0 although the arm stands at the side.
  CHECK(model.Skeleton()[size_t(model.FindJoint("handLeft"))].at.x == 0);
  // Without a side, the name of a paired joint means the right one.
  CHECK(model.FindJoint("hand") == model.FindJoint("handRight"));
  CHECK(model.FindJoint("foot") == -1);
  CHECK(model.Size().max.x == doctest::Approx(3));  // (1 + 0.5) * 2
  CHECK(model.Size().min.x == doctest::Approx(-3));
  CHECK(model.Body()[0].look.color == 0xff0000ff);

  // In order: a part on an unknown joint, a joint on an unknown one, two joints that hang on each
  // other, and a colour that nobody defined.
  for (const char* wrong : {R"({ "parts": { "hat": { "on": "head" } } })", R"({ "joints": { "a": { "on": "b" } } })",
                            R"({ "joints": { "a": { "on": "b" }, "b": { "on": "a" } } })",
                            R"({ "parts": { "hat": { "color": "loud" } } })"}) {
    CAPTURE(wrong);
    CHECK_THROWS_AS(WrittenAsset<FigureModel>(wrong), DataError);
  }
}

TEST_CASE("a part stands in rows and rings") {
  TestLoop loop;
  auto& wall = WrittenAsset<FigureModel>(R"({ "parts": { "brick": { "color": "#ffffff", "size": 1, "at": [5, 1, 0],
    "row": { "count": 3, "step": [1, 0, 0] }, "rows": { "count": 2, "step": [0, 1, 0] }, "bond": true, "vary": 0.3 } } })");
  // Five and not six: with "bond" the second row is shifted by half a step and has one brick less,
  // so it fits within the first.
  REQUIRE(wall.Body().size() == 5);
  // Rows are centred on "at": three bricks around x = 5 start at 4, and two rows around y = 1 lie
  // at 0.5 and 1.5. Brick 3 is the first of the upper row, half a step further in.
  CHECK(wall.Body()[0].place.at == Vec3(4, 0.5f, 0));
  CHECK(wall.Body()[3].place.at == Vec3(4.5f, 1.5f, 0));
  // This comes from "vary", as both bricks have the same colour in the description.
  CHECK(wall.Body()[0].look.color != wall.Body()[1].look.color);

  auto& wheel = WrittenAsset<FigureModel>(
      R"({ "parts": { "spoke": { "color": "#ffffff", "size": [0.1, 0.1, 2], "at": [0, 0, 1], "ring": 4 } } })");
  CHECK(wheel.Body().size() == 4);
  // A spoke of length 2 with its middle at z = 1 reaches from the centre to 2. Turned around the
  // centre four times, it reaches as far on each side.
  CHECK(wheel.Size().min.x == doctest::Approx(-2));
  CHECK(wheel.Size().max.z == doctest::Approx(2));
}

TEST_CASE("a figure plays what it is asked for, also while nobody sees it") {
  TestLoop loop;
  auto* figure = NewNode("Slime")->Add<Figure>();
  figure->SetModel(&GetAsset<FigureModel>("monsters/slimes/slime"));
  CHECK(figure->IsReady());
  // Play gives the length of the clip, or 0 for one that the figure doesn't have. In that case the
  // clip before it goes on.
  CHECK(figure->Play("Attack") == 0.7f);
  CHECK(figure->Play("Sing") == 0);
  CHECK(figure->CurrentClip() == "Attack");

  figure->node->SetActive(false);
  // Asked for while the node is inactive, the clip still has to be the current one when the node
  // comes back.
  figure->Play("Run");
  loop.Pass(1);
  figure->node->SetActive(true);
  CHECK(figure->CurrentClip() == "Run");
  figure->Stop();
  CHECK(figure->CurrentClip().empty());
}

TEST_CASE("a paused figure stands, and what hangs on its joints stands with it") {
  TestLoop loop;
  auto* figure = NewNode("Hero")->Add<Figure>();
  figure->SetModel(&GetAsset<FigureModel>("heroes/arthur"));
  figure->node->SetPosition({5, 0, 0});
  Node* sword = NewNode("Glow", figure->node);
  sword->Add<Figure>()->SetModel(&GetAsset<FigureModel>("missiles/blade"));
  // Moves its node along with the named joint of the figure above it, so the blade follows the
  // running hand.
  auto* holder = sword->Add<OnJoint>();
  holder->SetJoint("handRight");
  figure->Play("Run");
  loop.Pass(0.1f);
  Vec3 before = sword->Position();
  CHECK(before.x > 5);  // on its right side
  loop.Pass(0.1f);
  CHECK(sword->Position() != before);
  figure->Pause();
  loop.Frame();
  // Measured again after a frame that follows the pause, so that only movement during the pause
  // itself would be noticed.
  before = sword->Position();
  loop.Pass(0.2f);
  CHECK(sword->Position() == before);
}

TEST_CASE("every figure and clip of the content is whole") {
  TestLoop loop;
  auto& pack = Pack::Game();
  Map<std::string, bool> moves;  // a clip: some figure, as a machine may share clips with its rider
  for (const Pack::Entry& entry : pack.Entries()) {
    std::string path(pack.PathOf(entry));
    if (!path.starts_with("figures/")) continue;
    CAPTURE(path);
    auto& model = GetAsset<FigureModel>(path.substr(strlen("figures/")));
    // Stops here if there are no clips, as the lines below look into them.
    REQUIRE(model.clips);
    const bool isScenery =
        model.clips->key == "bodies/building" || model.clips->key == "chart";  // need not move at all
    bool isMoved = isScenery;
    for (auto& [name, clip] : model.clips->clips) {
      const bool isBound = !model.Bind(clip).empty();
      // One figure that a clip can move is enough, so results are gathered over all figures and
      // judged after the loop. A clip without poses moves nobody and is let through.
      moves[model.clips->key + ": " + name] |= clip.poses.IsEmpty() || isBound || isScenery;
      isMoved |= isBound;
    }
    // The other direction: each figure that isn't scenery needs at least one clip that moves some
    // joint of it.
    CHECK(isMoved);
  }
  for (const auto& [clip, movesSomebody] : moves) {
    CAPTURE(clip);
    CHECK(movesSomebody);
  }
}

TEST_CASE("a face of its own is worn by each head, and painted where it says") {
  TestLoop loop;
  const std::string head =
      R"("parts": { "head": { "color": "#ffffff", "size": 1, "face": "Friendly", "eyes": "#0000ff" } })";
  // Puts the given face on the same head each time, so that two models differ in nothing else.
  auto own = [&](const char* face) -> FigureModel& {
    return WrittenAsset<FigureModel>("{ \"face\": " + std::string(face) + ", " + head + " }");
  };
  FigureModel& low = own(R"({ "eyes": { "at": [0.2, -0.2], "size": [0.2, 0.2] }, "cheeks": 0 })");
  const int number = low.Body()[0].look.face;
  CHECK(number != int(Face::Friendly));
  // Same face with its settings in another order: it gets the same number, so equal faces are
  // shared. The raised eyes below make a different one.
  CHECK(own(R"({ "cheeks": 0, "eyes": { "at": [0.2, -0.2], "size": [0.2, 0.2] } })").Body()[0].look.face == number);
  FigureModel& high = own(R"({ "eyes": { "at": [0.2, 0.2], "size": [0.2, 0.2] }, "cheeks": 0 })");
  CHECK(high.Body()[0].look.face != number);

  Window::Open({"", {100, 100}, true});
  auto* camera = NewNode("Camera")->Add<Camera>();
  camera->node->SetPosition({0, 0, 10});
  camera->node->LookAt(Vec3(0));
  // The view is one unit high on 100 pixels, so the head of size 1 fills the window. Eyes at 0.2
  // to each side lie at columns 30 and 70; 0.2 below the middle is row 70, and 0.2 above it is row
  // 30.
  camera->isFlat = true, camera->halfHeight = 0.5f;
  auto* figure = NewNode("Head")->Add<Figure>();
  // The quality holds for the whole program, so it is put back at the end for the tests that
  // follow.
  const Quality usual = CurrentQuality();
  for (const Quality& quality : {Quality(), Quality::Low()}) {
    CAPTURE(quality.fineLight);
    SetQuality(quality);
    for (FigureModel* model : {&low, &high}) {
      figure->SetModel(model);
      loop.Frame();
      // The head is white and the eyes are blue, so little red means an eye.
      auto isEye = [](Int2 at) { return Window::PixelAt(at).r < 0.3f; };
      const int below = model == &low ? 70 : 30;
      CHECK(isEye({30, below}));
      CHECK(isEye({70, below}));
      // The mirrored row has to be free, which would catch a face that is painted upside down.
      CHECK(!isEye({30, 100 - below}));
      CHECK(!isEye({50, below}));
    }
  }
  SetQuality(usual);
  Window::Close();
}
