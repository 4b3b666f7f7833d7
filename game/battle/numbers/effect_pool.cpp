/*
 * Hands out floating texts and, once a frame, ages them and finds each a place. OnLate first notes
 * the camera and the rectangles of the living heroes, then goes through the active texts; one that
 * finds room adds its own rectangle, so that those after it have to avoid it. The geometry is
 * flat, measured along the camera's right and up axes. Texts that run out of time or room go back
 * to the inactive list.
 */
#include "game/battle/numbers/effect_pool.h"

#include "engine/graphics/camera.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/numbers/damage_text_effect.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

// Metres along the picture.
constexpr float heroHalfWidth = 0.72f;  // with his bar
constexpr float belowFeet = 0.2f, aboveBar = 0.2f;
constexpr float longestSidestep = 0.7f, longestSidestepOfOthers = 2.5f;  // of a plain text, and of others
constexpr float textGap = 0.02f;
constexpr float rim = 0.15f;  // at the edge of the picture, which moves on after the texts
constexpr float endless = 1e6f;

constexpr float rise = 0.6f;  // how much a text prefers upward to outward

void EffectPool::OnStart() {
  // Texts already in use count too, so a Spawn before the start doesn't lead to more copies than
  // wanted.
  while (std::ssize(active) + std::ssize(inactive) < std::min(numPreload, maxPoolSize))
    inactive.push_back(Copy(prefab, node));
}

DamageTextEffect& EffectPool::Spawn(Vec3 pos, float objectSize) {
  DamageTextEffect& text = *active.emplace_back(Take());
  text.Begin(pos + Normalized(scatter->InBall()) * (standardObjectOffset * objectSize));
  return text;
}

Ref<DamageTextEffect> EffectPool::Take() {
  // A full pool gives up its oldest active text, which stands at the front; otherwise the last
  // idle one is taken, or a new copy made.
  bool isFull = std::ssize(active) >= maxPoolSize;
  if (!isFull && inactive.empty()) return Copy(prefab, node);
  std::vector<Ref<DamageTextEffect>>& from = isFull ? active : inactive;
  auto place = isFull ? from.begin() : from.end() - 1;
  Ref<DamageTextEffect> text = *place;
  from.erase(place);
  return text;
}

void EffectPool::Despawn(const Ref<DamageTextEffect>& text) {
  text->Hide();
  inactive.push_back(text);
}

void EffectPool::OnLate() {
  if (active.empty()) return;
  LookAtPicture();
  // Two passes, each from the newest to the oldest: whoever comes first claims room first, so
  // plain texts get what the others leave.
  for (bool isPlain : {false, true})
    for (auto text = active.rbegin(); text != active.rend(); ++text) {
      if ((*text)->isPlain != isPlain) continue;
      if ((*text)->Advance(Time::Frame()) && FindRoom(**text))
        (*text)->Show(view);
      else
        Despawn(*text);
    }
  // Despawn only hides a text and lists it as idle, since erasing inside the loop would upset its
  // iterators.
  std::erase_if(active, [](const Ref<DamageTextEffect>& text) { return !text->node->ActiveSelf(); });
}

// ---- room

void EffectPool::LookAtPicture() {
  const Camera* camera = MainCamera();
  if (camera) view = camera->node->Rotation();
  seen.reset();
  if (camera) seen = camera->GetView();
  taken.clear();
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll()) {
    if (!hero || hero->IsDead()) continue;
    const Vec2 feet = Along(hero->Position()), bar = Along(hero->characterHeath->node->Position());
    const float halfWidth = heroHalfWidth * std::max(hero->characterVisual->renderer->LocalScale().x, 1.0f);
    taken.push_back({feet - Vec2(halfWidth, belowFeet), {2 * halfWidth, bar.y - feet.y + belowFeet + aboveBar}});
  }
  numHeroes = taken.size();
}

/// What can be seen as far away as that point; everything when there is no camera.
Rect EffectPool::PictureAt(Vec3 point) const {
  if (!seen) return {Vec2(-endless), Vec2(2 * endless)};
  const float depth = seen->ToScreen(point).z;
  const Vec2 corner = Along(seen->ToWorld(Vec2(0), depth)) + rim;
  return {corner, Along(seen->ToWorld(seen->pixels, depth)) - rim - corner};
}

static bool Overlap(const Rect& one, const Rect& other) {
  return glm::all(glm::lessThan(one.min, other.Max())) && glm::all(glm::lessThan(other.min, one.Max()));
}

/// How far `area` has to go that way to be clear of the first `obstacles` of all that is taken.
float EffectPool::WayOut(const Rect& area, Vec2 direction, size_t obstacles) const {
  float way = 0;
  for (size_t i = 0; i < obstacles;) {
    const Rect moved{area.min + direction * way, area.size};
    const Rect& other = taken[i++];
    if (!Overlap(moved, other)) continue;
    float step = std::numeric_limits<float>::max();
    for (int axis : {0, 1}) {
      if (direction[axis] > 0) step = std::min(step, (other.Max()[axis] - moved.min[axis]) / direction[axis]);
      if (direction[axis] < 0) step = std::min(step, (other.min[axis] - moved.Max()[axis]) / direction[axis]);
    }
    // The shorter way out of the two axes is enough. With 0.3 to clear sideways at a direction of
    // 0.6, and 0.2 upward at 0.8, the steps are 0.5 and 0.25, so it goes 0.25 and the gap.
    way += step + textGap;
    // The move may have led into an obstacle that was passed before, so the check starts over.
    i = 0;
  }
  return way;
}

bool EffectPool::FindRoom(DamageTextEffect& text) {
  // Chosen once and then kept, so a text doesn't change course as the heroes move.
  if (text.away == Vec2(0)) {
    Vec2 outward(0);
    for (size_t i = 0; i < numHeroes; ++i) outward += text.Area(view).Center() - taken[i].Center();
    text.away = glm::normalize(Vec2(Normalized(Vec3(outward, 0))) + Vec2(0, rise));
  }
  // Getting clear of the heroes is free; only the way beyond that is limited.
  const float longest =
      WayOut(text.Area(view), text.away, numHeroes) + (text.isPlain ? longestSidestep : longestSidestepOfOthers);
  const float way = WayOut(text.Area(view), text.away, taken.size());
  if (way > longest) return false;
  text.shift += text.away * way;

  Rect area = text.Area(view);
  // One that the rim of the picture would cut slides along it.
  if (const Rect picture = PictureAt(text.node->Position()); Overlap(area, picture)) {
    // With the picture starting at -3 and the text at -3.2, the cut is 0.2 to the right; past the
    // right edge it is negative.
    const float cut = std::max(picture.min.x - area.min.x, 0.0f) + std::min(picture.Max().x - area.Max().x, 0.0f);
    text.shift.x += cut, area.min.x += cut;
    if (cut != 0 && WayOut(area, text.away, taken.size()) > 0) return false;
  }
  taken.push_back(area);
  return true;
}

}  // namespace Varnholt
