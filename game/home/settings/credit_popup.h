#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// Somebody whose work is in the game.
struct CreditCardConfig {
  std::string name;
  std::string description;
  Ref<Sprite> avatar;  // none: the card's own
  FIELDS(CreditCardConfig, name, description, avatar)
};

class CreditsTeamConfig : public Asset {
public:
  std::vector<CreditCardConfig> creditCardConfigs;
  FIELDS(CreditsTeamConfig, creditCardConfigs)
};

class CreditCardUI : public Component {
public:
  void SetData(const CreditCardConfig& config);

private:
  Ref<ImageView> imgAvatar;
  Ref<Label> txtName, txtDescription;
  FIELDS(CreditCardUI, imgAvatar, txtName, txtDescription)
};

/// Whose work is in the game: a card for each.
class CreditPopup : public Component {
public:
  void Close();

  void OnStart() override;

private:
  Ref<Button> btnClose;
  Ref<CreditCardUI> creditCard;  // the template
  Ref<Node> content;
  Ref<CreditsTeamConfig> creditsTeamConfig;
  FIELDS(CreditPopup, btnClose, creditCard, content, creditsTeamConfig)
};

}  // namespace Varnholt
