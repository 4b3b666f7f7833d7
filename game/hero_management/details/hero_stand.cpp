/*
 * Puts the figure of a hero on the pedestal, lets a finger spin it and has it glow after a limit
 * break. Figures and glow material load in the background; the counter loads tells a late arrival
 * that it is no longer wanted. For the glow the renderers get another material, and skins
 * remembers the usual ones to give back.
 */
#include "game/hero_management/details/hero_stand.h"

#include "engine/animation/animator.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/services/failure.h"
#include "engine/time/clock.h"
#include "game/core/widgets/model_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/heroes/hero_skin_chooser.h"

namespace Varnholt {

constexpr float turnOfSwipe = 300;  // degrees, for a swipe from edge to edge
constexpr float spinKept = 0.05f;   // part of the spin that is left after a second

// ---- who stands there

Task<> HeroStand::LoadHero(int heroId) {
  Clear();
  const int load = ++loads;
  Ref<Node> model;
  try {
    model = co_await HeroCollectionDB::instance->GetHeroManagementRef(heroId);
  } catch (...) {
    LogFailure("loading the figure of a hero", std::current_exception());
  }
  // After a failed load the pedestal stays empty. A changed counter means that Clear or a newer
  // load came in between.
  if (!model || !IsAlive() || load != loads) co_return;
  shownId = heroId;
  hero = view->Put(*model, *pedestal)->Get<HeroSkinChooser>();
  for (Renderer* renderer : hero->node->GetAllInChildren<Renderer>(true))
    skins.push_back({renderer, &renderer->GetMaterial()});
  ShowOff();
}

void HeroStand::Clear() {
  ++loads;
  // Has to come before skins is cleared, since the usual materials are handed back from there.
  EndGlow();
  skins.clear();
  if (hero) Destroy(hero->node);
  hero = {};
  spin = 0;
  // Undoes the sum of turns so far: after 90 degrees it turns by -90, and turned is 0 again.
  Turn(-turned);
}

void HeroStand::RefreshVisual() {
  if (hero) hero->UpdateVisual();
}

void HeroStand::PreviewLimitBreak() {
  if (hero) hero->PreviewNextLevel();
}

void HeroStand::ShowOff() {
  if (auto* animator = hero ? hero->Get<Animator>() : nullptr) animator->SetTrigger("HomeAnim");
}

// ---- a finger turns him

void HeroStand::OnDrag(const Pointer& finger) {
  // On a window 1200 wide, a move of 120 to the right gives -120 * 300 / 1200 = -30 degrees.
  const float degrees = -finger.delta.x * turnOfSwipe / float(Window::Size().x);
  Turn(degrees);
  spin = degrees / std::max(Time::FrameUnscaled(), 0.001f);
}

void HeroStand::OnFrame() {
  if (isHeld || spin == 0) return;
  Turn(spin * Time::FrameUnscaled());
  // The power of the frame time makes the slowing independent of the frame rate: 200 degrees a
  // second become 10 after one second.
  spin *= std::pow(spinKept, Time::FrameUnscaled());
  if (std::abs(spin) < 1) spin = 0;
}

void HeroStand::Turn(float degrees) {
  pedestal->TurnAround(pedestal->Position(), up, degrees);
  turned += degrees;
}

// ---- after a limit break

void HeroStand::Glow() {
  EndGlow();
  if (hero) glowing = StartRoutine(GlowUp(shownId));
}

Routine HeroStand::GlowUp(int heroId) {
  const int load = loads;
  const Ref<Material> kind = co_await HeroCollectionDB::instance->GetGlowingMaterialRef(heroId);
  if (load != loads) co_return;
  // The curves write into a copy, so the loaded material keeps its values.
  const Ref<Material> glow = Clone(*kind);
  if (Texture* look = hero->GetCurrentRarityTexture()) glow->SetTexture("_TextureSample0", look);
  for (const Skin& skin : skins) skin.renderer->SetMaterial(*glow);
  for (float time = 0; time < upgradeVfxDuration; time += Time::FrameUnscaled()) {
    const float part = time / upgradeVfxDuration;
    glow->SetFloat("_Bias", biasCurve.At(part));
    glow->SetFloat("_Power", powerCurve.At(part));
    glow->SetFloat("_Scale", scaleCurve.At(part));
    co_await NextFrame();
  }
  EndGlow();
}

void HeroStand::EndGlow() {
  glowing.Stop();
  for (const Skin& skin : skins)
    if (skin.renderer) skin.renderer->SetMaterial(*skin.usual);
}

}  // namespace Varnholt
