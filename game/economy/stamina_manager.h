#pragma once
#include "engine/events/callback.h"
#include "engine/format/date_time.h"
#include "game/core/singleton.h"

namespace Varnholt {

class PopupStamina;

/// Energy to play with: grows back by the game's clock, up to a maximum, while the game is open or closed. It lies in
/// the wallet, but whoever spends or gives it comes here, so that the clock knows.
class StaminaManager : public Singleton<StaminaManager> {
public:
  /// What grows meanwhile comes with the next call of `CalculateStamina`, or when somebody asks whether there is
  /// enough.
  bool Pause = false;

  /// With the profile and the wallet of the player who signed in. A new player gets all of it.
  void SetupStamina();
  void OnUserSignOut();
  /// What has grown back by now.
  void CalculateStamina();

  bool EnoughStamina(int requiredStamina);
  bool EnoughStaminaToPlay();
  /// Nothing changes when there is not enough.
  void MinusStamina(int amount, const std::string& location, const std::string& eventOc);
  /// Beyond the maximum, too.
  void AddStamina(int amount, const std::string& location = "", const std::string& eventOc = "");
  /// Sells some. `onClose` is for whoever has to make way when that leads to the shop.
  void ShowStaminaPopup(Callback<> onClose = nullptr);
  /// Seconds until the next point.
  float CooldownTime() const { return cooldownTime; }

  void OnFrame() override;

private:
  void UpdateStaminaChange(int change, const std::string& location, const std::string& eventOc, bool onClock);
  bool Grow();
  TimeSpan TimeGrown();
  const DateTime& GrowsSince();
  void SetGrowsSince(const DateTime& utc);

  Ref<PopupStamina> staminaPopup;
  FIELDS(StaminaManager, staminaPopup)

  bool isInitialized = false;
  float cooldownTime = 0;
  DateTime growsSince;                       // UTC, as the profile has it,
  std::optional<std::string> timeInProfile;  // where it stands as this text
  DateTime fullUntil;                        // nothing grew before
};

}  // namespace Varnholt
