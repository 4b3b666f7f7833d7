#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// One of the two who meet in a raid: name, avatar, and how strong they are.
class LoadPlayerInfo : public Component {
public:
  void LoadDataPlayer(const std::string& playerName, int avatarId, int power);

private:
  Ref<Label> txtPlayerName, txtPower;
  Ref<ImageView> imgAvatar;
  FIELDS(LoadPlayerInfo, txtPlayerName, txtPower, imgAvatar)
};

}  // namespace Varnholt
