#pragma once
#include "game/core/analytics/core_analytic.h"

namespace Varnholt {

class BaseHeroController;
class BattleController;

/// Reports what happens in a battle; sits beside its controller.
class BattleEventLogging : public Component {
public:
  void LogChapterStartEvent() const;
  void LogChapterRetryRematchEvent() const;
  void LogEventCountFistTimeEventGamePlayStart() const;
  void LogBattleStartEvent();
  /// In every frame; it reports every 15 seconds of play.
  void LogTeamInBattleEvent();
  void LogGameApmEvent() const;
  /// Cards by their slugs; `timeShowUp` in seconds.
  void LogLevelUpEvent(int level, const std::vector<std::string>& offered, const std::string& abilityChosenId,
                       float timeShowUp) const;
  void LogCharacterDiedEvent(const BaseHeroController& hero, int numHeroLeft) const;
  void LogUltimateCastEvent(int currHeroShowingIndex) const;
  /// At the end of each stage.
  void LogEventBattleOnEndGame(bool isWin) const;
  void LogChapterWinEvent() const { LogChapterEndEvent(EventName::chapter_win); }
  void LogChapterFailEvent() const { LogChapterEndEvent(EventName::chapter_fail); }

private:
  using Parameters = CoreAnalytic::Parameters;

  BattleController& Battle() const;
  /// What tells one fight from another.
  Parameters BattleParams() const;
  void AddParamsBaseOnMapType(Parameters& params) const;
  float BaseHealthLeft() const;
  void LogBaseHealth() const;
  void LogTeamHealth() const;
  void LogEventCountFistTimeEventGamePlayEnd() const;
  void LogChapterEndEvent(const char* eventName) const;
  FIELDS(BattleEventLogging)

  int timeCheck = 0;  // the second of play that was reported last
};

}  // namespace Varnholt
