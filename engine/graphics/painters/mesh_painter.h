/// All meshes of all scenes in flat arrays. What stands still and does not change costs nothing but the question
/// whether a camera sees it; equal meshes with materials of one family are drawn together.
#pragma once
#include "engine/graphics/gl.h"
#include "engine/graphics/painters/batches.h"
#include "engine/graphics/painters/sheets.h"
#include "engine/graphics/renderer.h"
#include "engine/scenes/move_watch.h"

namespace Engine {

class MeshPainter : public SheetPainter {
public:
  static MeshPainter& Get();

  int Add(MeshRenderer& renderer);
  void Remove(int place);
  void Change(int place) { things[size_t(place)].isOld = true; }
  void Watch(Node& node) { moves.Watch(node); }

  /// Finds out who sees what, for the onlookers of this frame.
  void Gather();
  enum class Which { Early, Late };  // Late are grounds: most of them is hidden by then
  void DrawSolid(SeenBy seenBy, Pass pass, Which which = Which::Early);
  void AddOutlines(SeenBy seenBy, std::vector<const OutlineRenderer*>& outlines) const;
  void DrawChosen(SeenBy seenBy, const OutlineRenderer* outline);
  void AddSheets(SeenBy seenBy, std::vector<Sheet>& sheets);
  void DrawSheet(size_t index) override;

private:
  /// What comes with every single one, as the shaders read it.
  struct Single {
    Vec3 x, y, z, at;
    Vec4 each[Shader::eachSlots];
  };
  struct Thing {
    MeshRenderer* renderer;
    Ref<Mesh> mesh;
    Ref<Material> material;
    const Shader* shader;
    uint32_t family = 0, version = 0;
    uint32_t firstIndex = 0, indexCount = 0;  // of the part of the mesh that it is; 0 is all
    bool isOld = true;
    bool isFaint = false;  // something shines through
    bool receivesShadow = true;
    const OutlineRenderer* outline = nullptr;
  };
  struct Group {
    SeenBy seenBy;
    const Mesh* mesh;
    const Material* material;
    size_t first, count;
    uint32_t firstIndex, indexCount;
    float distance;
    bool isFaint, receivesShadow;
    const OutlineRenderer* outline;
  };

  void Refresh(size_t place);
  void Place(size_t place);
  void Move(MeshRenderer& renderer);
  void FillEach(size_t place);
  void Sort();
  void GatherFor(SeenBy seenBy, Vec3 eye);
  void AddToGroup(SeenBy seenBy, size_t place, float distance);
  void Draw(const Group& group, Pass pass);

  // One entry for each thing in all of these.
  std::vector<Thing> things;
  std::vector<Single> singles;
  std::vector<Bounds> bounds;
  std::vector<Layer> layers;
  std::vector<uint8_t> flags;
  std::vector<SeenBy> seen;

  std::vector<uint32_t> order;  // things that can be drawn together stand side by side
  bool isUnsorted = false;
  std::vector<std::pair<float, uint32_t>> byDistance;
  std::vector<Group> groups;
  std::vector<Single> gathered;
  Gpu::Stream stream;
  MoveWatch moves;
};

}  // namespace Engine
