/*
 * Shows the player's tier, the progress through it and the time left in the season. SetDataLeague
 * works from milestones, the ranks of the tier and the first of the next, and derives the star
 * range, the bar and the places of the reward points from them. It also stores the season's end,
 * from which OnFrame renews the countdown; until there is one, that label is left alone.
 */
#include "game/pvp/league/info_league_manager.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/time/world_time_api.h"
#include "game/data/sprite_data_manager.h"
#include "game/pvp/defence/item_ui_defense_battle_log.h"
#include "game/pvp/league/item_ui_reward_league_point.h"
#include "game/pvp/league/ui_league_manager.h"
#include "game/pvp/league_helper.h"

namespace Varnholt {

constexpr float barBegins = 0.02f;  // so that there is always something to see

void InfoLeagueManager::OnStart() { btnInfo->clicked.Add(this, &InfoLeagueManager::ShowTable); }

void InfoLeagueManager::OnFrame() {
  if (endOfCurrentLeague)
    txtTimeEnd->SetText(
        ItemUIDefenseBattleLog::GetDiffTime(WorldTimeAPI::GetCurrentUtcDateTime(), *endOfCurrentLeague));
}

void InfoLeagueManager::ShowTable() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_league_info);
  UILeagueManager::Instance()->ShowAllTableLeague();
}

/// The ranks of the tier, and the first of the next one.
static std::vector<GameLeagueRank> MilestonesOf(GameLeagueTier tier) {
  std::vector<GameLeagueRank> milestones = LeagueHelper::GetTierRank(tier);
  // Legend is the last tier and has no next one to take a rank from.
  if (tier < GameLeagueTier::Legend)
    milestones.push_back(LeagueHelper::GetTierRank(GameLeagueTier(int(tier) + 1)).front());
  return milestones;
}

static float PartOf(int stars, int least, int most) {
  // With 150 stars between 100 and 300 the part is 50 / 200 = 0.25, and the bar shows 0.27. At 300
  // the sum of 1.02 is cut to 1. An empty range gives 0 instead of a division by zero.
  const float part = most > least ? float(std::clamp(stars, least, most) - least) / float(most - least) : 0;
  return std::min(part + barBegins, 1.0f);
}

void InfoLeagueManager::SetDataLeague(const LeagueSeasonViewModel& dataSeason,
                                      const LeagueSeasonRankViewModel& dataTable, int currentStar,
                                      const std::vector<GameLeagueRank>& claimableRanks,
                                      const std::vector<GameLeagueRank>& claimedRanks) {
  const GameLeagueTier tier = LeagueHelper::GetTier(dataTable.rank);
  txtNameLeague->SetText(LeagueHelper::NameOf(tier));
  iconLeague->SetSprite(SpriteDataManager::Instance()->GetIconRank(int(tier)));
  // A season without ranks leaves the earlier end in place.
  if (!dataSeason.ranks.empty()) endOfCurrentLeague = dataSeason.endedAt;

  const std::vector<GameLeagueRank> milestones = MilestonesOf(tier);
  const LeagueSeasonRankViewModel lower = LeagueHelper::BandOf(dataSeason, milestones.front()),
                                  upper = LeagueHelper::BandOf(dataSeason, milestones.back());
  // Other tiers end where the next begins. Legend ends at its own maximum; if that is absent or
  // -1, the start of its last band is used.
  const int end = tier == GameLeagueTier::Legend && upper.maxStar.value_or(-1) != -1 ? *upper.maxStar : upper.minStar;
  txtRequestStar->SetText(std::to_string(lower.minStar) + "-" + std::to_string(upper.minStar));
  imgSlider->SetValue(PartOf(currentStar, lower.minStar, end));

  const auto isIn = [](const auto& ranks, GameLeagueRank rank) { return std::ranges::count(ranks, rank) > 0; };
  // Needs at least two milestones. A width of 600 with four of them gives a gap of 200, so the
  // points lie at 0, 200, 400 and 600.
  const float gap = rectListPoint->Width() / float(milestones.size() - 1);
  for (size_t i = 0; i < itemUiRewardLeaguePoints.size(); ++i) {
    // Tiers differ in their number of ranks, so points left over are hidden.
    if (i >= milestones.size()) {
      itemUiRewardLeaguePoints[i]->Hide();
      continue;
    }
    const LeagueSeasonRankViewModel band = LeagueHelper::BandOf(dataSeason, milestones[i]);
    itemUiRewardLeaguePoints[i]->SetData(band.rank, LeagueHelper::GetTier(band.rank), band.minStar,
                                         isIn(claimedRanks, band.rank), gap * float(i), band.rewards,
                                         isIn(claimableRanks, band.rank));
  }
}

}  // namespace Varnholt
