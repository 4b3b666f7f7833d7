/*
 * Draws one chapter on the chart, with its island, its obstacle and the dotted route to it, and
 * moves the ship along that route. SetData must run first, as it lays the dots and stores the
 * manager and the chapter that the other methods use. IEMoveThroughPoints sails point by point
 * over several frames, then unlocks the island and reports to the manager.
 */
#include "game/pve/chapter_map/pve_milestone_ui.h"

#include "engine/files/preferences.h"
#include "engine/time/clock.h"
#include "game/data/service_container.h"
#include "game/pve/campaign_data.h"
#include "game/pve/chapter_map/chart_picture.h"
#include "game/pve/chapter_map/pve_ui_manager.h"

namespace Varnholt {

constexpr float pulseScale = 1.2f, pulseTime = 0.15f;  // seconds each way
constexpr float castOffTime = 0.5f;                    // seconds before the ship sails

void PVEMilestoneUI::SetData(PVEUIManager& manager, int number, Node& island, bool isWon, const std::string& label,
                             bool isFirst, Node& obstacle) {
  pveUiManager = &manager;
  chapter = number;
  isPass = firstPass = isWon;
  const std::vector<PVELevel>& chapters = ServiceContainer::instance->campaignData->levelData;
  // Searched by level number, because a position would be off after a chapter that was left out. A
  // chapter that isn't found can't be replayed.
  const auto own = std::ranges::find(chapters, chapter, &PVELevel::level);
  isReplayable = chapter > 0 && own != chapters.end() && own->replayable;

  Copy(island, imgIsland.Get())->Get<ChartPicture>()->ShapeCoast(chapter);
  Copy(obstacle, imgObstacle.Get());
  lockObj->SetActive(!isPass);
  txtClearObj->SetActive(isPass && isReplayable);
  txtName->SetText(label);
  line->SetActive(!isFirst);
  LayRoute();
  btnInsland->clicked.Add(this, &PVEMilestoneUI::OnBtnInslandClick);
}

void PVEMilestoneUI::LayRoute() {
  // One dot for each point in the same order, so route[i] lies on movePoints[i]; the voyage relies
  // on that.
  for (Vec2 place : movePoints) {
    PVEPointUI& dot = *route.emplace_back(Copy(point, line.Get()));
    AreaOf(*dot.node).SetAnchoredPosition(place);
    isPass ? dot.SetPassIcon() : dot.SetNotPassIcon();
  }
}

void PVEMilestoneUI::SetEmpty() { node->SetActive(false); }

void PVEMilestoneUI::SetInSight(bool isInSight) {
  for (const Ref<Node>& part : {icon, imgObstacle}) part->SetActive(isInSight);
}

void PVEMilestoneUI::SetRibbon(bool ready) { imgRibbon->SetLook(ready ? sprRibbonActive : sprRibbonNormal); }

void PVEMilestoneUI::SetReadyState(bool ready, bool eff) {
  swordVfx->SetActive(ready && CanBeStarted());
  SetRibbon(ready);
  if (!eff) return;
  // Both halves of the pulse, up to 1.2 and back to 1, are kept in the same variable, so this
  // stops whichever one is running before a new pulse starts.
  pulse.Stop();
  pulse = Tween::Scale(targetScaleOnSelect, pulseScale, pulseTime).With(Ease::InQuad).OnEnd([this] {
    pulse = Tween::Scale(targetScaleOnSelect, 1, pulseTime).With(Ease::OutQuad);
  });
}

void PVEMilestoneUI::OnBtnInslandClick() {
  if (isPass && !pveUiManager->StartsByItself()) pveUiManager->SetMilestoneFocus(*this);
}

void PVEMilestoneUI::Moor(Node& ship, bool isFirst) {
  ship.SetParent(shipParent.Get(), false);
  ship.SetLocalScale({isReverseShip ? -1 : 1, 1, 1});
  // At the first milestone the ship lies at the end of the route at once; elsewhere it waits at
  // the start for its voyage.
  AreaOf(ship).SetAnchoredPosition(isFirst ? movePoints.back() : movePoints.front());
}

Routine PVEMilestoneUI::IEMoveThroughPoints(Ref<Node> ship, float speed, bool isFirst) {
  // The first milestone has no voyage and goes straight to the unlocking below.
  if (!isFirst) {
    route.front()->SetPassIcon();
    co_await Seconds(castOffTime);
    float way = 0;  // what a frame leaves over at one point goes into the next leg
    for (size_t next = 1; next < movePoints.size(); ++next) {
      const Vec2 from = movePoints[next - 1], to = movePoints[next];
      const float leg = glm::distance(from, to);
      // At 30 units a frame, a leg of 100 is drawn at 0, 30, 60 and 90; the step to 120 ends it
      // and leaves 20 for the next. A leg no longer than the rest is skipped without a frame, so a
      // length of zero is never divided by.
      for (; way < leg; way += speed * Time::Frame()) {
        AreaOf(*ship).SetAnchoredPosition(glm::mix(from, to, way / leg));
        co_await NextFrame();
      }
      way -= leg;
      route[next]->SetPassIcon();
    }
    // The last frame drawn was still short of the end, so the ship is set exactly on it.
    AreaOf(*ship).SetAnchoredPosition(movePoints.back());
    Preferences::SetInt("ship_complete_chapter" + std::to_string(chapter), 1);
  }
  lockObj->SetActive(false);
  SetReadyState(true, false);
  pveUiManager->SetShipCompleteMovement();
  // Until this is set, a tap on an island that wasn't passed before does nothing.
  isPass = true;
}

}  // namespace Varnholt
