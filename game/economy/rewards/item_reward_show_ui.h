#pragma once
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class Graphic;
class ImageView;
class Label;
class Panel;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

class RarityColor;

/// One large cell with something received. It begins unseen, so that a panel can show cell after cell.
class ItemRewardShowUI : public Component {
public:
  /// Only the picture may come later.
  void SetData(const GameResource& resource, const Ref<PanelLook>& bgSprite = nullptr);
  /// A feature that is open now.
  void SetData(const std::string& feature, const Ref<PanelLook>& bgSprite);
  void SetVisual(bool isShow);
  /// A cell for each, in place of whatever was there; all can be seen.
  static void ShowList(const Ref<Node>& parent, const Ref<ItemRewardShowUI>& model,
                       const std::vector<GameResource>& rewards);
  void SetBGColor(Color color);
  /// Worth a glow.
  bool IsPrecious() const { return isPrecious; }

private:
  void ShowRarity(GameRarity rarity);
  Task<> LoadIcon(GameResource resource);

  Ref<ImageView> icon;
  Ref<Label> txtValue;
  Ref<Panel> background;
  Ref<Node> visual;
  std::vector<Ref<Graphic>> lights;  // in the colour of its rarity, where it is precious
  Ref<RarityColor> rarityColor;
  FIELDS(ItemRewardShowUI, icon, txtValue, background, visual, lights, rarityColor)

  bool isPrecious = false;
  int timesFilled = 0;
};

}  // namespace Varnholt
