#pragma once
#include "engine/events/callback.h"
#include "engine/figures/figure_model.h"
#include "engine/routines/routine.h"
#include "game/core/singleton.h"
#include "game/progression/adventure/adventure_log_screen.h"

namespace Engine {
class Bar;
class Label;
class PanelLook;
class Rectangle;
class ScrollView;
}  // namespace Engine

namespace Varnholt {

class ChartIslands;
class ItemLevelAdventureLogUI;

/// The way through the campaign, island by island from below, with a reward for each chapter. What the player has
/// reached since the last visit opens before their eyes.
class UIAdventureLogManager : public FastSingleton<UIAdventureLogManager, AdventureLogScreen> {
public:
  static inline int levelToShow = 0;  // when it opens next, in place of where the player has come to

  Task<> InitListLevel() override;
  void SetScrollRectToPrev(const Rectangle& target);
  Routine IEScrollTo(Ref<Rectangle> prevTarget, Ref<Rectangle> target, Callback<> cb);
  void ShowAnim();

  // For what a row shows.
  const Ref<PanelLook>& BgGem() const { return bgGem; }
  const Ref<FigureModel>& FigureOf(int heroId) const;
  /// Behind the mist and all rows.
  Node* DrawIsland(int chapter, Vec3 place);

private:
  struct Visit;
  void AddRow(const AdventureLogLevelData& level, const std::vector<int>& claimed, Visit& visit);
  void ShowProgress(const Visit& visit);
  void ShowReach(float units);
  void ScrollToPassed(const Visit& visit);
  Rectangle* RowOf(int passed) const;
  float PlaceOf(const Rectangle& row) const;
  void ShowWhatIsInSight();

  Ref<Node> parentListLevel, islands;
  Ref<ItemLevelAdventureLogUI> itemLevel;  // a template
  Ref<Bar> sliderLevel;
  Ref<Rectangle> bgWt;  // behind the rows that are passed
  Ref<Label> txtCurrentPoint;
  Ref<ScrollView> scrollRect;
  Ref<Node> overlay;     // between the rows that are passed and those to come
  Ref<PanelLook> bgGem;  // of heroes and features
  Ref<FigureModel> iconIceBeast, iconGunMaster, iconBladeDancer;
  Ref<ChartIslands> chart;
  FIELDS(UIAdventureLogManager, parentListLevel, islands, itemLevel, sliderLevel, bgWt, txtCurrentPoint, scrollRect,
         overlay, bgGem, iconIceBeast, iconGunMaster, iconBladeDancer, chart)
  METHODS(UIAdventureLogManager, ShowAnim)

  std::vector<Ref<ItemLevelAdventureLogUI>> listAllItem;  // the highest level first
  std::vector<Ref<ItemLevelAdventureLogUI>> listCache;    // those passed since the last visit
  float reach = 0;                                        // units from the foot of the bar
};

}  // namespace Varnholt
