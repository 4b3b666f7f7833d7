/*
 * Plays clips on a canvas figure by track number and counts the blows that reach another component
 * on the same node. Then it ends the clip in three ways, after which no further blow may come.
 */
#include "engine/figures/flat_figure.h"

#include "engine/ui/canvas.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

namespace {

class Hammer : public Component {
public:
  // Listed in METHODS so that it can be called by name; nothing in this test calls it directly.
  void OnAttackFrame() { ++blows; }
  int blows = 0;
  FIELDS(Hammer)
  METHODS(Hammer, OnAttackFrame)
};

}  // namespace

TEST_CASE("a figure on a canvas plays clips on tracks") {
  TestLoop loop;
  Node* canvas = NewNode("Canvas");
  canvas->Add<Canvas>();
  Node* smith = NewNode("Smith", canvas);
  smith->Add<Rectangle>()->SetSize({200, 300});
  auto* hammer = smith->Add<Hammer>();
  auto* figure = smith->Add<FlatFigure>();
  figure->SetModel(&GetAsset<FigureModel>("heroes/arthur"));

  CHECK(figure->Play(0, "Swim", true) == 0);
  CHECK(figure->Play(0, "Attack", true) == 0.7f);  // loops here, whatever the clip says
  // 1.9 seconds of a clip of 0.7 are two full rounds and 0.5 of a third, so the blow has to fall
  // within the first 0.5 of a round to come three times.
  loop.Pass(1.9f);
  CHECK(hammer->blows == 3);

  // doctest runs the whole case anew for each of these, so the lines below are checked after each
  // way of stopping.
  SUBCASE("cleared, it stands still") { figure->Clear(); }
  SUBCASE("an empty animation ends a track") { figure->PlayNothing(0); }
  SUBCASE("another body begins anew") { figure->SetModel(&GetAsset<FigureModel>("monsters/slimes/slime")); }
  loop.Pass(1);
  CHECK(hammer->blows == 3);
  DrawList list;
  // Drawing has to work with no clip running; what is drawn isn't checked.
  figure->Draw(list);
}
