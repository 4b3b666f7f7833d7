#pragma once
#include "engine/tweens/tween.h"
#include "game/core/singleton.h"

namespace Engine {
class Material;
class OutlineRenderer;
class Particles;
class Renderer;
}  // namespace Engine

namespace Varnholt {

class BaseBuilding;
class BuildingCursorIndicator;
struct BuildingDataEntry;
struct BuildingPlacementViewModel;

/// Shows the building that hangs in the air: green where it may stand, red where not, and high enough to be seen above
/// a finger.
class PreviewSystem : public Component {
public:
  Ref<BaseBuilding> previewObject;
  bool canPlace = false;

  /// None when it can't be had.
  Task<Node*> LoadForm(const BuildingDataEntry& kind);
  /// One from storage.
  BaseBuilding& StartShowingPlacementPreview(Node& form, const BuildingPlacementViewModel& model, const Ref<Node>& map,
                                             Int2 tileSize, int castleLevel);
  /// One from the map.
  void StartShowingRemovePreview(BaseBuilding& building, Int2 size, Int2 tileSize);
  /// With `isBuilding` it can be confirmed where it may stand.
  void UpdatePosition(Vec3 position, bool validity, bool isBuilding);
  /// It stays on the map, where its object stands by now, and comes down there with weight.
  void Land();
  /// Whatever is still shown goes.
  void StopShowingPreview();

  /// On the ground below it.
  Vec3 Place() const { return place; }
  const BuildingCursorIndicator& Cursor() const { return *cellIndicator; }

  void OnWake() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  struct Look {
    Ref<Renderer> renderer;
    Ref<Material> material;
  };

  void Hang(BaseBuilding& building, Int2 size, Int2 tileSize);
  void InitMaterialPreview();
  void ChangColorMaterial();
  void ApplyMaterial();
  float Height() const;

  Ref<BuildingCursorIndicator> cellIndicator;
  float previewYOffset = 1.2f, draggedYOffset = 5;  // metres; the second while a finger holds it
  Ref<Material> previewMaterial;                    // for renderers with the tag "AllowPreview"
  Ref<OutlineRenderer> outline;                     // shows it behind others too
  Ref<Particles> dust;
  FIELDS(PreviewSystem, cellIndicator, previewYOffset, draggedYOffset, previewMaterial, outline, dust)

  Ref<Material> tinted;
  std::vector<Look> looks;  // that the marked renderers had
  Vec3 place{0};
  bool isNew = false;  // and nowhere yet
  Sequence landing;
};

}  // namespace Varnholt
