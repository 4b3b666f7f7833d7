/*
 * Carries one building at a time through the air and back to the ground. Both ways of lifting end
 * in Hang, which notes the building's materials and brings up cursor and grid. After that
 * UpdatePosition only sets the goal and the colours, while OnFrame glides the building there. Land
 * lets go of the building but leaves its tint; StopShowingPreview gives the materials back and
 * destroys what is still held. So for a building that is to stay, Land has to come before
 * StopShowingPreview.
 */
#include "game/buildings/editor/preview_system.h"

#include "engine/graphics/outline_renderer.h"
#include "engine/particles/particles.h"
#include "engine/time/clock.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/building_cursor_indicator.h"
#include "game/buildings/editor/input_manager.h"
#include "game/buildings/traps/trap.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/profile/profile_records.h"
#include "game/data/service_container.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

namespace {

constexpr Color mayStandColor{0, 1, 0}, mayNotColor{1, 0, 0};
// At 60 frames a second, 1 - exp(-22 / 60) is about 0.31, so each frame covers nearly a third of
// what is left.
constexpr float followSpeed = 22;                     // parts of the rest of the way in a second
constexpr float fallTime = 0.13f, returnTime = 0.3f;  // seconds
constexpr float thudVolume = 0.35f, liftVolume = 0.3f, stepVolume = 0.2f;

void Sound(const char* file, float volume) {
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound(file, volume);
}

}  // namespace

// Tints a copy, so that the colours never get into the material set in the fields.
void PreviewSystem::OnWake() {
  tinted = NewAsset<Material>();
  tinted->CopyFrom(*previewMaterial);
}

// ---- into the air

Task<Node*> PreviewSystem::LoadForm(const BuildingDataEntry& kind) {
  co_return co_await InSceneAssetManager::Instance()->LoadAssetAsync(kind.buildingRef);
}

// The new copy has no place on the map yet; isNew makes the first UpdatePosition put it there at
// once instead of letting it glide in from where it was made.
BaseBuilding& PreviewSystem::StartShowingPlacementPreview(Node& form, const BuildingPlacementViewModel& model,
                                                          const Ref<Node>& map, Int2 tileSize, int castleLevel) {
  auto* building = Copy(form, map.Get())->Get<BaseBuilding>();
  building->Init(model.id, model.buildingId, castleLevel);
  if (auto* trap = building->Get<Trap>()) trap->ShowOnPlacementSystem();
  Hang(*building, ServiceContainer::instance->GetEntryById(model.buildingId)->size, tileSize);
  isNew = true;
  return *building;
}

void PreviewSystem::StartShowingRemovePreview(BaseBuilding& building, Int2 size, Int2 tileSize) {
  // A building lifted again while still coming down would otherwise be moved by both the landing
  // tween and OnFrame.
  landing.Finish();
  Hang(building, size, tileSize);
  if (building.buildingId == castleId) cellIndicator->SetActiveRemoveButton(false);
}

// previewObject has to be set first, since InitMaterialPreview searches its children.
void PreviewSystem::Hang(BaseBuilding& building, Int2 size, Int2 tileSize) {
  previewObject = &building;
  InitMaterialPreview();
  building.ShowAttackRange();
  Sound("Building_Lifts.ogg", liftVolume);
  cellIndicator->PrepareCursor(size, tileSize, building.node->name);
  PvPMapManager::Instance()->SetActiveAllGridVisualizations(true);
}

// ---- in the air

float PreviewSystem::Height() const {
  return InputManager::instance->isDraggingBuilding ? draggedYOffset : previewYOffset;
}

// Sets the goal on the ground; height is added when the building is moved. Without isBuilding the
// confirm button is left as it is.
void PreviewSystem::UpdatePosition(Vec3 position, bool validity, bool isBuilding) {
  if (InputManager::instance->isDraggingBuilding) Sound("Building_Steps.ogg", stepVolume);
  canPlace = validity;
  place = position;
  if (std::exchange(isNew, false)) previewObject->node->SetPosition(place + up * Height());
  cellIndicator->node->SetPosition(position);
  ChangColorMaterial();
  if (isBuilding) cellIndicator->SetActiveConfirmButton(validity);
}

void PreviewSystem::OnFrame() {
  if (!previewObject) return;
  // The exponent makes the glide independent of the frame rate: two frames of 1/60 s leave as much
  // of the way as one of 1/30 s, about 48%. Unscaled time keeps it moving when the game's time is
  // slowed or stopped.
  const float share = 1 - std::exp(-followSpeed * Time::FrameUnscaled());
  previewObject->node->SetPosition(glm::mix(previewObject->node->Position(), place + up * Height(), share));
}

// ---- colours

void PreviewSystem::InitMaterialPreview() {
  // Has to run before the first tint, or the tinted material would be noted as the one to give
  // back.
  looks.clear();
  for (Renderer* renderer : previewObject->node->GetAllInChildren<Renderer>(true))
    if (renderer->node->tag == "AllowPreview") looks.push_back({renderer, &renderer->GetMaterial()});
}

// The marked renderers share one material, so a single SetColor recolours them all. The outline is
// white where the building may stand and red where not.
void PreviewSystem::ChangColorMaterial() {
  const Color color = canPlace ? mayStandColor : mayNotColor;
  tinted->SetColor("_Color", color);
  outline->color = canPlace ? Color(1, 1, 1) : color;
  for (const Look& look : looks) {
    look.renderer->SetMaterial(*tinted);
    outline->AddTarget(*look.renderer);
  }
  cellIndicator->SetColor(color);
}

// A renderer may have gone in the meantime, hence the check before its material is given back.
void PreviewSystem::ApplyMaterial() {
  for (const Look& look : looks)
    if (look.renderer) look.renderer->SetMaterial(*look.material);
  outline->ClearTargets();
  looks.clear();
}

// ---- and down

void PreviewSystem::Land() {
  // Emptying previewObject stops OnFrame from moving the building and keeps StopShowingPreview
  // from destroying it.
  const Ref<BaseBuilding> building = std::exchange(previewObject, {});
  // The caller has already put the node where it will stand, so its position is read as the end of
  // the fall before it is lifted back to the hanging height.
  const Vec3 ground = building->node->Position();
  building->node->SetPosition(place + up * previewYOffset);
  // If the building hung over its ground, the distance is 0 and it drops in 0.13 s; if it goes
  // back to a spot 3 m away, it takes 0.3 s.
  const float time = glm::distance(ground, place) < 0.1f ? fallTime : returnTime;
  landing = Sequence(building);
  landing.Then(Tween::Move(building->node, ground, time).With(Ease::InQuad)).Call([this, building, ground] {
    building->SquashOnLanding();
    dust->node->SetPosition(ground);
    dust->node->SetLocalScale(float(building->BuildingSize()));
    dust->Play();
    Sound("Building_Lands.ogg", thudVolume);
  });
}

// After Land, previewObject is empty and only the materials are restored; otherwise the building
// goes too.
void PreviewSystem::StopShowingPreview() {
  cellIndicator->node->SetActive(false);
  PvPMapManager::Instance()->SetActiveAllGridVisualizations(false);
  ApplyMaterial();
  canPlace = false;
  if (previewObject) Destroy(std::exchange(previewObject, {})->node);
}

void PreviewSystem::OnDestroy() {
  if (previewObject) Destroy(previewObject->node);
}

}  // namespace Varnholt
