#pragma once
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class Button;
class InputField;
}  // namespace Engine

namespace Varnholt {

/// Takes a code and hands over what it is worth.
class GiftCodePopup : public Component {
public:
  /// For codes that an earlier run of the game had handed in when it ended.
  static Task<> PayEarlierCodes();

  void OnStart() override;
  void OnEnable() override;

private:
  Task<> OnClickClaim();
  /// What the player got for it: nothing when it is no good, none while nobody can say. Each code pays once, whatever
  /// happens on the way.
  static Task<std::optional<std::vector<GameResource>>> Redeem(std::string code);
  static std::vector<GameResource> Pay(const std::string& claim);
  static void Forget(const std::string& code);
  void ClearCode();

  Ref<Button> btnClaim;
  Ref<InputField> inputCode;
  FIELDS(GiftCodePopup, btnClaim, inputCode)
};

}  // namespace Varnholt
