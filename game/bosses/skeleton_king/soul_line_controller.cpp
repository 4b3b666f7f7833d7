/*
 * Draws a soul's path as swaying lines between two nodes, with a head effect at the start and a
 * tail effect at the end. Show stores the nodes and activates the object; OnLate then lays the
 * lines afresh, and hides the object when either node is missing.
 */
#include "game/bosses/skeleton_king/soul_line_controller.h"

#include "engine/time/clock.h"

namespace Varnholt {

constexpr float soulHeight = 0.6f;
constexpr int soulLinePoints = 16;
constexpr float soulSway = 0.28f, soulWaves = 1.5f, soulWavesPerSecond = 2;

void SoulLineController::Show(Node& from, Node& target) {
  point = &from;
  targettrTransform = &target;
  node->SetActive(true);
}

/// Its lines wind around each other.
void SoulLineController::OnLate() {
  if (!point || !targettrTransform) return Hide();
  const Vec3 start = point->Position(), end = targettrTransform->Position() + up * soulHeight;
  vfxSoulSiphonHead->SetPlace(start, LookRotation(end - start));
  vfxSoulSiphonTail->SetPlace(end, LookRotation(start - end));
  const Vec3 side = Normalized(glm::cross(up, end - start)) * soulSway;
  float turns = float(Time::Game()) * soulWavesPerSecond;
  for (const Ref<Line>& line : vfxSoulSiphonLines) {
    for (int i = 0; i < soulLinePoints; ++i) {
      const float along = float(i) / (soulLinePoints - 1);
      line->SetPoint(
          i, Lerp(start, end, along) + side * std::sin(along * pi) * std::sin(2 * pi * (along * soulWaves + turns)));
    }
    // Spreads the lines evenly over one turn, so that they don't coincide: four lines start 0,
    // 0.25, 0.5 and 0.75 turns apart.
    turns += 1 / float(vfxSoulSiphonLines.size());
  }
}

}  // namespace Varnholt
