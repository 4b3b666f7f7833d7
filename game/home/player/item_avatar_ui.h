#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
}

namespace Varnholt {

class ProfilePopup;

/// A picture that the player can take.
class ItemAvatarUI : public Component {
public:
  int Id() const { return id; }
  void SetData(int id, ProfilePopup* popup);
  /// Marked when it is the player's.
  void ReloadData();

  void OnStart() override;

private:
  void OnClicked();

  Ref<ImageView> avatar;
  Ref<Node> tagSelected;
  FIELDS(ItemAvatarUI, avatar, tagSelected)

  Ref<ProfilePopup> popup;
  int id = 0;
};

}  // namespace Varnholt
