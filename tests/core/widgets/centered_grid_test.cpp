/*
 * Tests that CenteredGrid centres a last line that isn't full, by the cells' horizontal places
 * alone.
 */
#include "game/core/widgets/centered_grid.h"

#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a short last line stands in the middle") {
  struct {
    int count;
    // Cells are 100 apart: with five in three columns, the two left over stand at -50 and 50.
    std::vector<float> places;  // of the cells, from the middle to the right
  } cases[] = {{1, {0}}, {2, {-50, 50}}, {4, {-100, 0, 100, 0}}, {5, {-100, 0, 100, -50, 50}}};
  for (const auto& [count, places] : cases) {
    TestLoop loop;
    Node* node = NewNode("grid");
    node->Add<Rectangle>()->SetSize({400, 300});
    AddWith<CenteredGrid>(*node, R"({"columns": 3})");
    for (int i = 0; i < count; ++i) NewNode("cell", node)->Add<Rectangle>();
    loop.Frame();
    std::vector<float> found;
    for (const Node* cell : node->Children()) found.push_back(cell->LocalPosition().x);
    CHECK(found == places);
  }
}
