/*
 * Draws series into a graph and reads single pixels back to pin down its scale, its edges and its
 * clearing.
 */
#include "game/devtools/recorder/apm_graph.h"

#include "engine/ui/image_view.h"
#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a series is drawn from the lowest left pixel to its largest value at the top") {
  TestLoop loop;
  Node* node = NewNode("Graph");
  // Off until target is linked, so that the graph doesn't wake without its image.
  node->SetActive(false);
  node->Add<Rectangle>();
  auto& graph = *node->Add<APMGraph>();
  Link(graph, "target", node->Add<ImageView>());
  node->SetActive(true);

  const Color ground = graph.PixelAt({0, 0}), line = Color::Hex(0xff0000);
  graph.DrawSeries({7}, line);
  CHECK(graph.PixelAt({0, 159}) == ground);
  graph.DrawSeries({0, 5}, line);
  CHECK(graph.PixelAt({0, 0}) == line);
  CHECK(graph.PixelAt({1, 159}) == line);
  CHECK(graph.PixelAt({2, 159}) == ground);

  graph.Clear();
  // Each value takes one column: 596 fit, and the rest of the 700 are dropped.
  graph.DrawSeries(std::vector<float>(700, 1), line);
  CHECK(graph.PixelAt({595, 159}) == line);
  CHECK(graph.PixelAt({596, 159}) == ground);
  graph.DrawLine({-3, 2}, {3, 2}, line);
  CHECK(graph.PixelAt({0, 2}) == line);
}
