#pragma once
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/popup_ui.h"

namespace Engine {
class Animator;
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
  /// Kept in one stretch with its price, to which the caller has seen.
  void Revive();
  /// Nobody needs to ask any more: a hero lives again.
  void FightOn();

  /// Of their health that heroes get back: `shares` lists it for one hero, for two, and so on.
  static float HealthShare(std::string_view shares, int numHeroes);
  /// For reports: where the squad fights, as each mode counts it.
  static void AddChapterStageParams(CoreAnalytic::Parameters& params);

  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  Routine IECountdown();
  Routine OpenToFingers();
  /// While something else wants an answer, no second passes.
  bool IsResting() const;
  bool IsOffered() const;
  bool IsAskingForVideo() const { return videoPatience > 0; }
  void SetAskingForVideo(bool on);
  void OnVideoEnd(bool isWatched);
  void LogConfirm(const char* reviveType) const;
  void Hide();

  Ref<Label> txtCountdown, txtAmount;
  Ref<Animator> textAnimator;  // pulses at every second
  Ref<Button> btnClose, btnBuy, btnAds;
  Ref<Node> blockRay;  // over all three
  FIELDS(PopupRevive, txtCountdown, txtAmount, textAnimator, btnClose, btnBuy, btnAds, blockRay)

  int _curTime = 0;         // seconds left
  int price = 0;            // as it is shown
  float videoPatience = 0;  // seconds for which the countdown still waits for the answer of a video
};

}  // namespace Varnholt
