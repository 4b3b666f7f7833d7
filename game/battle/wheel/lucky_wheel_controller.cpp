/*
 * Brings the wheel onto the map after a stage and turns the first touch into the spin screen. Show
 * waits, picks a place near the squad, scales the wheel in and turns the collider on later; a
 * contact then hides it again and asks the popup canvas for the screen. The node's active flag and
 * the collider's enabled flag are the state they share, and both must be set before a touch
 * counts.
 */
#include "game/battle/wheel/lucky_wheel_controller.h"

#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/tweens/tween.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/popup_canvas.h"
#include "game/core/sound/sound_manager.h"
#include "game/pve/stages/pieces/campaign_gate.h"

namespace Varnholt {

constexpr int riseDelay = 1000;                   // milliseconds
constexpr float riseTime = 0.4f, touchDelay = 1;  // seconds
// Metres.
constexpr float roomAround = 2, roomBesideGate = 5, besideGoal = 0.5f;
/// From the middle of the squad, the best first: all lie in its view.
constexpr Vec3 placesInSight[] = {{0, 0, 5},     {2.4f, 0, 4.4f}, {-2.4f, 0, 4.4f}, {2.8f, 0, 3},
                                  {-2.8f, 0, 3}, {0, 0, 7},       {2.6f, 0, -4.3f}, {-2.6f, 0, -4.3f},
                                  {0, 0, -5},    {2.8f, 0, 0},    {-2.8f, 0, 0},    {0, 0, 3}};

void LuckyWheelController::OnStart() { Hide(); }

void LuckyWheelController::Hide() {
  Get<Collider>()->SetEnabled(false);
  renderer->SetLocalScale(0);
  node->SetActive(false);
}

Task<> LuckyWheelController::Show() {
  co_await Delay(riseDelay);
  // The object may be gone or the battle decided after the wait, so this has to come before any
  // use of the node.
  if (!IsAlive() || BattleController::IsDecided()) co_return;
  StandBesideSquad();
  node->SetActive(true);
  Tween::Scale(renderer, 1, riseTime).With(Ease::OutBack);
  // Counted from the start of the rise: at 0.4 s the wheel has its full size, at 1 s it can be
  // touched.
  After("EnableCollider", touchDelay);
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Wheel_Rises.ogg");
}

static bool HasRoom(Vec3 place) {
  if (CampaignGate::instance && glm::distance(CampaignGate::instance->node->Position(), place) < roomBesideGate)
    return false;
  // Probes eight points, 45 degrees apart, on a circle of 2 m.
  for (float side = 0; side < 360; side += 45)
    if (!IsOnGround(place + TurnAbout(up, side) * forward * roomAround)) return false;
  return true;
}

/// Where there is no room anywhere, it rises under the squad's feet.
void LuckyWheelController::StandBesideSquad() {
  const Vec3 squad = BattleController::instance->GetHeroesCenterPoint();
  const Vec3 start = NearestGround(squad, roomAround).value_or(squad);
  // Set before the search, so that this place remains if every step is refused.
  node->SetPosition(start);
  for (const Vec3 step : placesInSight) {
    const Found<Vec3> way = FindPath(start, start + step);
    // A path may end up to 0.5 m short of the wanted place; the wheel then stands at the path's
    // end, which can be reached.
    if (!HasRoom(start + step) || way.empty() || glm::distance(way.back(), start + step) > besideGoal) continue;
    return node->SetPosition(way.back());
  }
}

void LuckyWheelController::EnableCollider() { Get<Collider>()->SetEnabled(true); }

bool LuckyWheelController::IsTouchable() const { return node->IsActive() && Get<Collider>()->IsEnabled(); }

void LuckyWheelController::OnContactStay(Collider&) {
  if (!IsTouchable() || !BattleController::IsGamePlaying()) return;
  // Hiding comes first: contact is reported again while it lasts, and the disabled collider stops
  // a second opening.
  Hide();
  if (PopupCanvas::instance) PopupCanvas::instance->ShowLuckyWheelUI();
}

}  // namespace Varnholt
