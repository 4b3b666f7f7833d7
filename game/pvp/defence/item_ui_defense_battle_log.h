#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/profile/battle_records.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Panel;
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class ItemUIHeroDefenseBattleLog;
class UIPlayerInfo;

/// How an entry looks, by how the raid ended.
struct ResultUIData {
  Ref<PanelLook> backgroundSprite;
  Ref<Sprite> resultSprite, towerSprite;
  FIELDS(ResultUIData, backgroundSprite, resultSprite, towerSprite)
};

/// One raid on the player's island.
class ItemUIDefenseBattleLog : public Component {
public:
  void Setup(const PlayerDefenseBattleResponse& record);
  void HandleClickRevenge();
  void DisableRevenge();
  /// Where there is one to take.
  void EnableRevenge();

  /// "2h5m"; "--:--" for what lies ahead.
  static std::string GetDiffTime(const DateTime& from);
  static std::string GetDiffTime(const DateTime& from, const DateTime& to);

  void OnStart() override;

private:
  Ref<UIPlayerInfo> defenderInfo;
  Ref<Label> timeLabel, txtResult;
  Ref<Panel> imgBackground;
  Ref<ImageView> imgResult, imgTower;
  Ref<Button> btnReplay, btnRevenge;
  Ref<Node> heroRow;
  Ref<ItemUIHeroDefenseBattleLog> heroPrefab;
  ResultUIData winUIData, loseUIData;  // the base held, or fell
  FIELDS(ItemUIDefenseBattleLog, defenderInfo, timeLabel, txtResult, imgBackground, imgResult, imgTower, btnReplay,
         btnRevenge, heroRow, heroPrefab, winUIData, loseUIData)

  PlayerDefenseBattleResponse _record;
};

}  // namespace Varnholt
