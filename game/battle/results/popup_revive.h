#pragma once
#include "game/core/popups/popup_ui.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

/// Offers a fallen squad to get up again, for gems or a video. The game stands while it counts down; without an answer
/// the battle is lost.
class PopupRevive : public PopupUI<PopupRevive> {
public:
  void OnBuy();
  /// The countdown waits for the video.
  void OnWatchAds();
  void OnClose();
  /// Whoever calls it has seen to the price.
  void Revive();

  /// Of their health that heroes get back: `shares` lists it for one hero, for two, and so on.
  static float HealthShare(std::string_view shares, int numHeroes);

  void OnEnable() override;
  void OnDisable() override;

private:
  Routine IECountdown();
  bool IsOffered() const;
  bool IsAskingForVideo() const { return blockRay->ActiveSelf(); }
  void SetAskingForVideo(bool on);
  void OnVideoEnd(bool isWatched);
  void LogConfirm(const char* reviveType) const;
  void Hide();

  Ref<Label> txtCountdown, txtAmount;
  Ref<Button> btnBuy, btnAds;
  Ref<Node> blockRay;
  FIELDS(PopupRevive, txtCountdown, txtAmount, btnBuy, btnAds, blockRay)
  METHODS(PopupRevive, OnBuy, OnWatchAds, OnClose)

  int _curTime = 0;  // seconds left
  int price = 0;     // as it is shown
};

}  // namespace Varnholt
