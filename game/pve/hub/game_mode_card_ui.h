#pragma once
#include "engine/format/date_time.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

/// The card of one mode: how far the player is, what a game costs, and when the next ticket comes.
class GameModeCardUI : public Component {
public:
  Engine::Button& Button() const { return *_btn; }

  /// Without a stage that counts from 1 it shows none. The price is a ticket, or a video.
  void SetUI(int stage, std::function<void()> onClick, bool showAds);
  /// Chapters count from 0.
  void SetStats(bool isLocked, int round);
  void SetStats(bool isLocked);
  /// `time` is UTC.
  void SetTextCountdown(const DateTime& time, std::function<void()> onTimeEnd);

  void OnWake() override;

private:
  Ref<Node> countdownObj;
  Ref<Label> txtStage, txtCountdown;
  Ref<Node> currencyCost, adsCost, locked, normal;
  Ref<Label> txtStageLocked;
  std::string stageTxt = "STAGE";  // a key of the text table
  FIELDS(GameModeCardUI, countdownObj, txtStage, txtCountdown, currencyCost, adsCost, locked, normal, txtStageLocked,
         stageTxt)

  Ref<Engine::Button> _btn;
  RoutineHandle countdown;
};

}  // namespace Varnholt
