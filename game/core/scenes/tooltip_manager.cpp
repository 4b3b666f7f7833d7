/*
 * Picks a tip at random for the player's chapter each time the panel opens or an arrow is pressed.
 * OnWake copies the table and sets hasTips; without the table the buttons stay unwired and
 * OnEnable shows nothing.
 */
#include "game/core/scenes/tooltip_manager.h"

#include "engine/base/log.h"
#include "engine/random/random.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

void TooltipManager::OnWake() {
  const std::vector<TooltipConfigDTO>* all = TooltipLoader::Load();
  if (!all) return LogError("Tooltip not found!");
  tooltips = *all;
  hasTips = true;
  leftBtn->clicked.Add(this, &TooltipManager::OnLeftBtnClick);
  rightBtn->clicked.Add(this, &TooltipManager::OnRightBtnClick);
}

void TooltipManager::OnEnable() {
  if (hasTips) ShowAnother();
}

void TooltipManager::ShowAnother() {
  const auto& profile = Qov::QovApp::Instance().profile;
  // Levels count from 0, chapters from 1: level 2 gives chapter "3", and no profile gives "1".
  int chapter = profile ? profile->currentRpgLevel : 0;
  shown = GetTooltipToShow(std::to_string(chapter + 1));
  if (shown) txtTooltip->SetText(Localized(shown->text));
}

const TooltipConfigDTO* TooltipManager::GetTooltipToShow(std::string_view chapterId) const {
  if (tooltips.empty()) return LogError("Tooltip list is empty!"), nullptr;
  std::vector<const TooltipConfigDTO*> ofChapter, ofAny, all;
  for (const TooltipConfigDTO& tip : tooltips) {
    all.push_back(&tip);
    if (!tip.HasChapter()) ofAny.push_back(&tip);
    if (tip.HasChapter() && tip.ContainsChapter(chapterId)) ofChapter.push_back(&tip);
  }
  auto& candidates = !ofChapter.empty() ? ofChapter : !ofAny.empty() ? ofAny : all;
  // The shown tip is a pointer into tooltips, so this removes at most one entry. Of two candidates
  // one is left; a lone one is kept and may repeat.
  if (candidates.size() > 1) std::erase(candidates, shown);
  return candidates[size_t(engineRandom.Int(0, int(candidates.size())))];
}

}  // namespace Varnholt
