/*
 * Bakes the static mesh renderers below a node into one mesh per material family: their vertices
 * are moved by the node's matrix, and each renderer is told which stretch of the indices is its
 * own.
 */
#include "engine/graphics/meshes/static_batch.h"

#include "engine/graphics/renderer.h"

namespace Engine {

static bool IsStatic(const Node* node) {
  for (; node; node = node->Parent())
    if (node->isStatic) return true;
  return false;
}

void BatchStatic(Node& root) {
  std::vector<MeshRenderer*> renderers = root.GetAllInChildren<MeshRenderer>();
  std::erase_if(renderers, [](MeshRenderer* renderer) {
    return !renderer->GetMesh() || !renderer->GetMaterial().GetShader().hasOutline || !IsStatic(renderer->node);
  });
  auto family = [](const MeshRenderer* renderer) { return renderer->GetMaterial().Family(); };
  // Equal families must stand side by side, since the loop below ends a batch where the family
  // changes.
  std::stable_sort(renderers.begin(), renderers.end(), [&](auto* a, auto* b) { return family(a) < family(b); });
  for (size_t first = 0; first < renderers.size();) {
    size_t end = first + 1;
    while (end < renderers.size() && family(renderers[end]) == family(renderers[first])) ++end;
    MeshData all;
    std::vector<uint32_t> begins;
    for (size_t i = first; i < end; ++i) {
      begins.push_back(uint32_t(all.indices.size()));
      all.Add(renderers[i]->GetMesh()->Data(), renderers[i]->node->Matrix());
    }
    // One begin more than there are renderers, so that the last one's count comes out too: 0, 36,
    // 60 give counts of 36 and 24.
    begins.push_back(uint32_t(all.indices.size()));
    auto* mesh = NewAsset<Mesh>();
    mesh->Set(std::move(all));
    for (size_t i = first; i < end; ++i)
      renderers[i]->JoinBatch(
          {mesh, begins[i - first], begins[i - first + 1] - begins[i - first], renderers[i]->node->MoveNumber()});
    first = end;
  }
}

}  // namespace Engine
