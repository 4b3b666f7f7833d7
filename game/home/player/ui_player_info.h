#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

struct PlayerProfileOverview;

/// A player wherever one is listed: name, power and avatar, as far as there is room for them.
class UIPlayerInfo : public Component {
public:
  void LoadDataPlayer(const std::string& playerName, int avatarId, int power);
  void LoadDataPlayer(const PlayerProfileOverview& player, int power);

private:
  Ref<Label> txtPlayerName, txtPower;
  Ref<ImageView> imgAvatar;
  FIELDS(UIPlayerInfo, txtPlayerName, txtPower, imgAvatar)
};

/// Whoever plays here.
class UIMyPlayerInfo : public UIPlayerInfo {
public:
  void OnStart() override;
  void OnEnable() override { ShowMe(); }

private:
  void ShowMe();
  FIELDS(UIMyPlayerInfo)
};

}  // namespace Varnholt
