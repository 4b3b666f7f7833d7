/*
 * Runs effects from one frame to the next. Enabled components stand in a shared list; in the
 * particle phase MoveAll steps those that play, and at collecting time ShowAll hands their clouds
 * to the quads and the solid parts. Prepare builds the clouds from the effect when first needed,
 * and setters such as SetRate write to the clouds, not to the asset. In a step, Move first lets
 * the clouds emit, then moves them, then reports what they hit.
 */
#include "engine/particles/particles.h"

#include "engine/base/log.h"
#include "engine/graphics/picture.h"
#include "engine/loop/loop.h"
#include "engine/particles/particle_hit.h"
#include "engine/scenes/scenes.h"

namespace Engine {

constexpr float mostRounds = 10;  // of a loop in one frame, however short it is

static std::vector<Particles*>& ActiveParticles() {
  // Never destroyed, so a component that goes at shutdown can still take itself out.
  static auto& list = *new std::vector<Particles*>;
  return list;
}

Affine Particles::Place() const {
  return isOnCanvas ? Affine() : Affine(node->Position(), node->Rotation(), node->Scale());
}

// ---- playing

void Particles::ForAll(void (Particles::*action)()) {
  (this->*action)();
  for (Particles* other : node->GetAllInChildren<Particles>())
    if (other != this) (other->*action)();
}

void Particles::Play() { ForAll(&Particles::PlayOwn); }
void Particles::Stop() { ForAll(&Particles::StopOwn); }
void Particles::Clear() { ForAll(&Particles::ClearOwn); }

void Particles::PlayOwn() {
  Prepare();
  time = 0;
  isEmitting = true;
  // Way covered while nothing played must not count for the emission per metre.
  lastPlace = Place().at;
}

void Particles::ClearOwn() {
  for (Cloud& cloud : clouds) cloud.Clear();
}

bool Particles::IsPlaying() const {
  return isEmitting ||
         std::any_of(clouds.begin(), clouds.end(), [](const Cloud& one) { return !one.particles.empty(); });
}

// ---- what differs from the content

void Particles::SetEffect(const Ref<ParticleEffect>& other) {
  effect = other;
  clouds.clear();
  Prepare();
}

void Particles::Prepare() {
  // Clouds that exist are kept, and with them what game code has set, so Play can call this each
  // time; SetEffect clears them to have them built anew.
  if (!effect || !clouds.empty()) return;
  duration = effect->duration, loops = effect->loop;
  for (auto& [name, emitter] : effect->emitters) clouds.emplace_back(emitter);
}

Cloud* Particles::Main() {
  Prepare();
  return clouds.empty() ? nullptr : &clouds[0];
}

/// All ranges times what the first one grows by.
static void Rescale(std::vector<Cloud>& clouds, Range Cloud::* range, Range wanted) {
  if (clouds.empty()) return;
  // If the first reaches up to 0.2 and is to reach 0.4, another of 0.5 goes to 1. From 0 there is
  // no proportion, so the others stay as they are.
  float before = (clouds[0].*range).most, factor = before > 0 ? wanted.most / before : 1;
  for (Cloud& cloud : clouds) cloud.*range = cloud.*range * factor;
  clouds[0].*range = wanted;
}

Range Particles::StartSize() { return Main() ? Main()->size : Range(); }
Range Particles::Lifetime() { return Main() ? Main()->life : Range(); }
int Particles::BurstCount() { return Main() ? Main()->burst : 0; }

void Particles::SetStartSize(Range size) { Prepare(), Rescale(clouds, &Cloud::size, size); }
void Particles::SetLifetime(Range seconds) { Prepare(), Rescale(clouds, &Cloud::life, seconds); }
void Particles::SetBurstCount(int count) {
  if (Main()) Main()->burst = count;
}
void Particles::SetRate(float perSecond) {
  if (Main()) Main()->rate = perSecond;
}
void Particles::SetRatePerMetre(float count) {
  if (Main()) Main()->perMetre = count;
}
void Particles::SetOriginSize(Vec3 size) {
  if (Main()) Main()->originSize = size;
}
void Particles::SetSprite(const Ref<Sprite>& sprite) {
  if (Main()) Main()->sprite = sprite;
}
std::span<Particle> Particles::Live() { return Main() ? std::span(Main()->particles) : std::span<Particle>(); }

// ---- each frame

/// One call for each thing that was hit, with all places on it.
static void TellHits(Node& node, std::vector<ParticleTouch>& touches) {
  static std::vector<ParticleHit::Place> places;
  while (!touches.empty()) {
    Ref<Collider> collider = touches.front().collider;
    places.clear();
    std::erase_if(touches, [&](const ParticleTouch& touch) {
      if (touch.collider != collider) return false;
      places.push_back({touch.point, touch.normal});
      return true;
    });
    // By index, with the size read anew, since a handler may add or remove components.
    for (size_t i = 0; collider && i < node.Components().size(); ++i) {
      Component* component = node.Components()[i];
      if (!component->IsAlive()) continue;
      try {
        component->OnParticleHit({*collider, places});
      } catch (...) {
        LogError("when particles hit " + collider->node->name, std::current_exception());
      }
    }
  }
}

void Particles::Move(float step) {
  Affine place = Place();
  if (isEmitting) {
    float next = time + step;
    // For the emission per metre: at time 0.9 with step 0.3 and duration 1, only a third of the
    // way counts. A loop goes on emitting, so there the whole way counts, and the further rounds
    // below get none.
    const float end = std::min(next, duration), share = loops ? 1 : (end - time) / step;
    for (Cloud& cloud : clouds) cloud.Emit(time, end, place, (place.at - lastPlace) * share);
    if (loops && duration > 0) {
      // With duration 1, a next of 2.3 emits a whole round, then 0 to 0.3, and leaves 0.3 as the
      // new time.
      for (next = std::min(next, mostRounds * duration); next >= duration; next -= duration)
        for (Cloud& cloud : clouds) cloud.Emit(0, std::min(next - duration, duration), place, Vec3(0));
    } else if (next >= duration) {
      isEmitting = false;
    }
    time = next;
  }
  lastPlace = place.at;
  static std::vector<ParticleTouch> touches;
  touches.clear();
  for (Cloud& cloud : clouds) cloud.Move(step, place.at, touches);
  // Last, because handlers may call Clear or SetEffect, which would upset a walk over the clouds.
  if (!touches.empty()) TellHits(*node, touches);
}

void Particles::MoveAll(float gameTime, float realTime) {
  std::vector<Particles*>& all = ActiveParticles();
  // By index, since handlers called from Move may enable or disable effects and so change this
  // list. A step of 0 is left out, as Move divides by it.
  for (size_t i = 0; i < all.size(); ++i)
    if (float step = all[i]->inRealTime ? realTime : gameTime; step > 0 && all[i]->IsPlaying()) all[i]->Move(step);
}

static const AtPhase particlesMove(Phase::Particles, [] { Particles::MoveAll(Time::Frame(), Time::FrameUnscaled()); });

template <class Batch>
void Particles::ShowAll(Batch& batch) {
  for (const Particles* one : ActiveParticles()) {
    if (one->isOnCanvas) continue;
    for (const Cloud& cloud : one->clouds) cloud.Show(one->Place(), one->node->GetLayer(), batch);
  }
}
static const AtCollect quadsShow([](Quads& quads) { Particles::ShowAll(quads); });
static const AtCollect solidsShow([](Parts& parts) { Particles::ShowAll(parts); });

void Particles::Show(DrawList& list, Color tint) const {
  for (const Cloud& cloud : clouds) cloud.Show(list, tint);
}

// ---- its life

void Particles::OnEnable() {
  ActiveParticles().push_back(this);
  lastPlace = Place().at;
  if (playsByItself) PlayOwn();
}

void Particles::OnDisable() {
  std::erase(ActiveParticles(), this);
  StopOwn();
  ClearOwn();
}

/// Lists that were handed on from scene to scene would all grow as long as the largest effect's.
static const AtPhase spareListsGo(Phase::Input, [] {
  static const Scene* last = nullptr;
  // Goes on only when the scene has changed; last is compared but never followed, so it may
  // outlive its scene.
  if (std::exchange(last, ActiveScene()) == ActiveScene()) return;
  bool isAnyLeft = true;
  while (isAnyLeft) {
    Found<Particle> spare;
    isAnyLeft = spare.capacity() > 0;
    // The temporary takes the memory and frees it at once, or the same list could be handed out
    // again and the loop would not end.
    std::vector<Particle>().swap(spare);
  }
});

}  // namespace Engine
