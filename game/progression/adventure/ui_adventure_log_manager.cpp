/*
 * Builds the log as a column of rows and shows how far the player has come since the last visit.
 * InitListLevel waits for the claimed levels, makes the rows from the highest level down, lays
 * them out, and only then sets the bar and scrolls, as both measure the finished layout. AddRow
 * counts the passed levels in a Visit, which ShowProgress and ScrollToPassed read afterwards. Rows
 * passed since the last visit are locked at first, and ShowAnim opens them when the bar has grown
 * up to its place.
 */
#include "game/progression/adventure/ui_adventure_log_manager.h"

#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/adventure/adventure_log_manager.h"
#include "game/progression/adventure/item_level_adventure_log_ui.h"
#include "game/pve/chapter_map/chart_islands.h"
#include "game/pve/chapter_map/chart_picture.h"

namespace Varnholt {

constexpr float rowHeight = 450;
constexpr float belowFirstRow = 103;                     // where the bar begins
constexpr float beforeFirstLevel = -320;                 // no bar shows on the way there
constexpr float growthDelay = 0.3f, growthTime = 0.75f;  // seconds
constexpr float scrollDelay = 0.25f, scrollTime = 0.5f;
constexpr int gunMaster = 12, bladeDancer = 11;

// Both places are read once, before the rows are made, so that rows, bar and scrolling go by the
// same numbers.
struct UIAdventureLogManager::Visit {
  RpgIndex now = AdventureLogManager::GetMedal(), before = CacheGameConfigs::Get().OldAdvRpgIndex();
  bool isFirstChapterNew = CacheGameConfigs::Get().oldAdvRpgLevel == 0;
  int passed = 0, passedBefore = 0;
};

// ---- opening

Task<> UIAdventureLogManager::InitListLevel() {
  const std::vector<int> claimed = co_await AdventureLogManager::GetListClaimedAsync();
  if (!IsAlive()) co_return;
  for (const auto& row : listAllItem) Destroy(row->node);
  listAllItem.clear();
  listCache.clear();

  Visit visit;
  txtCurrentPoint->SetText(visit.now.ToString());
  std::vector<AdventureLogLevelData> levels = Levels();
  std::ranges::sort(levels, std::greater(), &AdventureLogLevelData::level);
  for (const AdventureLogLevelData& level : levels) AddRow(level, claimed, visit);
  // With ten levels and three passed it gets index 7, right after the seven rows still to come.
  overlay->SetChildIndex(int(levels.size()) - visit.passed);
  Layout::Rebuild(*scrollRect->Content());

  ShowProgress(visit);
  FinishOpening();
  ScrollToPassed(visit);
}

void UIAdventureLogManager::AddRow(const AdventureLogLevelData& level, const std::vector<int>& claimed, Visit& visit) {
  ItemLevelAdventureLogUI& row = *listAllItem.emplace_back(Copy(itemLevel, parentListLevel.Get()));
  row.SetData(claimed, level);
  const RpgIndex opens = level.UnlockIndex();
  // Reaching the index exactly is enough. A level that is passed now but wasn't before goes into
  // listCache.
  if (visit.before.CompareTo(opens) >= 0) ++visit.passedBefore;
  if (visit.now.CompareTo(opens) < 0) return;
  ReportPassed(level);
  ++visit.passed;
  if (visit.before.CompareTo(opens) < 0) listCache.push_back(&row);
}

// ---- how far the player has come

void UIAdventureLogManager::ShowProgress(const Visit& visit) {
  // The count of passed levels serves as a level's number here, so levels have to be numbered from
  // 1 without gaps.
  auto opensAt = [](int number) -> std::optional<int> {
    const auto level = std::ranges::find(Levels(), number, &AdventureLogLevelData::level);
    return level == Levels().end() ? std::nullopt : std::optional(level->UnlockIndex().index);
  };
  const std::optional<int> last = opensAt(visit.passed), next = opensAt(visit.passed + 1);
  reach = visit.passed > 0 ? rowHeight * float(visit.passed) + belowFirstRow : beforeFirstLevel;
  if (!next) {
    ShowReach(reach);
    sliderLevel->SetValue(1);
    return TutorialCanvas::SetRayCastBlock(false);
  }
  // A row's height is shared out among the stages between two levels. With two levels passed, the
  // second at index 20, the third at 30 and the player at 24, a stage is 45 units, and the bar
  // reaches 2 * 450 + 103 + 4 * 45 = 1183. At least one stage is assumed, so nothing is divided by
  // zero.
  const float stage = rowHeight / float(std::max(*next - last.value_or(0), 1));
  reach += stage * float(visit.now.index - last.value_or(0));
  const int isNew = visit.now.index - visit.before.index;
  const bool grows = isNew > 0 && last && !visit.isFirstChapterNew;
  // Growth starts lower by the new stages: two of them at 45 units each let it begin at 1093 in
  // place of 1183. Without growth the block on taps ends here, otherwise at the end of ShowAnim.
  ShowReach(grows ? reach - stage * float(isNew) : reach);
  if (!grows) return TutorialCanvas::SetRayCastBlock(false);
  for (const auto& row : listCache) row->ShowBlock();
  After("ShowAnim", growthDelay);
}

void UIAdventureLogManager::ShowReach(float units) {
  bgWt->SetHeight(std::max(units, 0.0f));
  sliderLevel->SetValue(units / AreaOf(*sliderLevel->node).Height());
}

void UIAdventureLogManager::ShowAnim() {
  Tween::Value(this, bgWt->Height(), reach, growthTime, [this](float units) { ShowReach(units); }).OnEnd([this] {
    TutorialCanvas::SetRayCastBlock(false);
    for (const auto& row : listCache) row->ShowTut();
  });
}

// ---- scrolling

/// Of the last level that is passed; none before the first.
Rectangle* UIAdventureLogManager::RowOf(int passed) const {
  // The list begins with the highest level, so passed ones are counted from its end: the third of
  // ten is at index 7. The count must not exceed the number of rows.
  return passed > 0 ? &AreaOf(*listAllItem[listAllItem.size() - size_t(passed)]->node) : nullptr;
}

void UIAdventureLogManager::ScrollToPassed(const Visit& visit) {
  const bool isAtEnd = visit.passed == int(listAllItem.size());
  // When every level is passed there is nothing to scroll towards, and the view starts at the top
  // level at once.
  Rectangle *from = RowOf(isAtEnd ? visit.passed : visit.passedBefore), *to = RowOf(visit.passed);
  // A level that was asked for counts for one opening only, so it is reset while it is read.
  if (const int level = std::exchange(levelToShow, 0)) from = to = RowOf(std::min(level, int(listAllItem.size())));
  if (from) SetScrollRectToPrev(*from);
  ShowWhatIsInSight();
  // The list can be built more than once, and handlers would pile up.
  scrollRect->moved.RemoveAll();
  scrollRect->moved.Add(this, [this](Vec2) { ShowWhatIsInSight(); });
  if (to && !isAtEnd) StartRoutine(IEScrollTo(from, to, nullptr));
}

/// As the scroll view counts, with the row in the middle of the screen as far as there is something to show.
float UIAdventureLogManager::PlaceOf(const Rectangle& row) const {
  const Rectangle& content = *scrollRect->Content();
  // A row whose middle is at 2475 in a content of 4500 units, seen through 1500, gives (2475 -
  // 750) / 3000 = 0.575. Content that fits the screen hides nothing, and the 1 keeps the division
  // valid.
  const float middle = content.node->ToLocal(row.WorldPoint(Vec2(0.5f))).y - content.Box().min.y;
  const float seen = scrollRect->ViewportSize().y, hidden = std::max(content.Height() - seen, 1.0f);
  return std::clamp((middle - seen / 2) / hidden, 0.0f, 1.0f);
}

void UIAdventureLogManager::SetScrollRectToPrev(const Rectangle& target) {
  scrollRect->SetNormalizedPosition({0, PlaceOf(target)});
}

Routine UIAdventureLogManager::IEScrollTo(Ref<Rectangle> prevTarget, Ref<Rectangle> target, Callback<> cb) {
  co_await EndOfFrame();
  // The start may be missing, but the target has to exist.
  if (prevTarget) SetScrollRectToPrev(*prevTarget);
  co_await Seconds(scrollDelay);
  const float from = scrollRect->NormalizedPosition().y, to = PlaceOf(*target);
  // A drag by the player ends the movement where it is, and the callback still runs.
  for (float time = 0; time < scrollTime && !scrollRect->IsDragged();) {
    co_await NextFrame();
    time += Time::Frame();
    scrollRect->SetNormalizedPosition({0, glm::mix(from, to, std::min(time / scrollTime, 1.0f))});
  }
  cb();
}

/// Whatever is out of sight costs nothing.
void UIAdventureLogManager::ShowWhatIsInSight() {
  const Node& view = *scrollRect->node;
  // A row counts as in sight up to one row's height beyond the edge: with a view of 1500 units, up
  // to 1200 from its middle.
  const float most = scrollRect->ViewportSize().y / 2 + rowHeight;
  const float middle = AreaOf(view).Box().Center().y;
  for (const auto& row : listAllItem) row->SetInSight(std::abs(view.ToLocal(row->node->Position()).y - middle) < most);
}

// ---- what rows show

const Ref<FigureModel>& UIAdventureLogManager::FigureOf(int heroId) const {
  return heroId == gunMaster ? iconGunMaster : heroId == bladeDancer ? iconBladeDancer : iconIceBeast;
}

Node* UIAdventureLogManager::DrawIsland(int chapter, Vec3 place) {
  Node* island = Copy(chart->Of(chapter), islands.Get());
  island->Get<ChartPicture>()->ShapeCoast(chapter);
  island->SetPosition(place);
  return island;
}

}  // namespace Varnholt
