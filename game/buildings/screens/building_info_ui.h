#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Particles;
}  // namespace Engine

namespace Varnholt {

class UITextFloatEffect;
enum class CurrencyType : int;
struct BuildingConfig;
struct BuildingDataEntry;

/// The castle's figures, and what its next level costs and brings. The whole island rises with it.
class BuildingInfoUI : public Component {
public:
  /// `isLevelUp` offers the next level, if there is one.
  void InitPanel(bool isShown, const BuildingDataEntry& kind, bool isLevelUp);
  /// What hangs in the air comes down first: only what stands on the island is raised.
  void OfferNextLevel();
  void ClosePanel();
  void TogglePanel(bool isShown);
  void UpgradeCastle();

  void OnWake() override;

private:
  Task<> LoadIcon(const BuildingDataEntry& kind);
  void UpdateInfoText();
  void UpdateUpgradeText();
  void OnLevelUpdate();
  void OnCurrencyUpdate();
  static void UpdateCurrencyText(Label& costText, CurrencyType type, int required);
  void RaiseIsland(int level);
  void Celebrate();
  Routine RippleThroughIsland();
  Routine ShowUpgradeStatEffects();
  void SpawnUpgradeStatEffect(const std::string& shortStat, int value);

  Ref<Label> buildingName, buildingLevel, currentLevel, nextLevel;
  Ref<ImageView> buildingIcon;
  Ref<Button> closeButton, upgradeButton;
  Ref<Node> levelUpGroup, infoGroup, arrow;
  Ref<Label> goldCost, woodCost, txtBuildingPower, spacePointsText, hpText, spawnInfoText;
  Ref<UITextFloatEffect> statEffectPrefab;
  float statSpawnDelay = 0.35f;  // seconds
  Ref<Node> statEffectSpawnerRect;
  Ref<Particles> fireworks;  // over the castle
  Ref<Particles> glory;      // around its picture
  FIELDS(BuildingInfoUI, buildingName, buildingLevel, currentLevel, nextLevel, buildingIcon, closeButton, upgradeButton,
         levelUpGroup, infoGroup, arrow, goldCost, woodCost, txtBuildingPower, spacePointsText, hpText, spawnInfoText,
         statEffectPrefab, statSpawnDelay, statEffectSpawnerRect, fireworks, glory)

  RoutineHandle statEffects;
};

}  // namespace Varnholt
