#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/profile/league_records.h"

namespace Engine {
class Bar;
class Button;
class ImageView;
class Label;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

class ItemUiRewardLeaguePoint;

/// The player's tier, the way through it to the next one, and how long the season lasts.
class InfoLeagueManager : public Component {
public:
  /// `dataTable` is the band in which the player's stars lie.
  void SetDataLeague(const LeagueSeasonViewModel& dataSeason, const LeagueSeasonRankViewModel& dataTable,
                     int currentStar, const std::vector<GameLeagueRank>& claimableRanks,
                     const std::vector<GameLeagueRank>& claimedRanks);

  void OnStart() override;
  void OnFrame() override;

private:
  void ShowTable();

  Ref<Label> txtTimeEnd, txtNameLeague, txtRequestStar;
  Ref<ImageView> iconLeague;
  Ref<Button> btnInfo;
  Ref<Bar> imgSlider;
  std::vector<Ref<ItemUiRewardLeaguePoint>> itemUiRewardLeaguePoints;
  Ref<Rectangle> rectListPoint;
  FIELDS(InfoLeagueManager, txtTimeEnd, txtNameLeague, txtRequestStar, iconLeague, btnInfo, imgSlider,
         itemUiRewardLeaguePoints, rectListPoint)

  std::optional<DateTime> endOfCurrentLeague;
};

}  // namespace Varnholt
