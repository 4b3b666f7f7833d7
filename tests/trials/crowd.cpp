/*
 * Runs an endless battle between two crowds. CrowdShow places fighters on both sides and lends out
 * pooled sparks, numbers and puffs; each CrowdFighter walks to the other side until its collider
 * meets an opponent, then runs up and strikes. Damage goes from OnAttackFrame to the enemy's
 * TakeHit, and whoever falls returns on his own side with full health. Join must come before a
 * fighter's first frame, since he asks the show for places.
 */
#include "tests/trials/crowd.h"

#include "engine/audio/sounds.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "engine/tweens/tween.h"

namespace Engine {

constexpr float turnSpeed = 540;    // degrees a second
constexpr float thinkEvery = 0.7f;  // seconds between looks at the way
constexpr float secondsOnGround = 1.2f;
constexpr float room = 0.9f, sideStep = 2;  // metres between two, and how fast they make it

// ---- fighters

void CrowdFighter::Join(CrowdShow& crowd, int joinedSide) {
  show = &crowd;
  side = joinedSide;
  health = fullHealth;
  // Sides are 0 and 1, so 1 - side is the opposite one.
  goal = crowd.PlaceFor(1 - side);
}

void CrowdFighter::OnStart() {
  figure = Get<Figure>();
  agent = Get<NavAgent>();
  thinkIn = engineRandom.Float(0, thinkEvery);  // not all in one frame
}

void CrowdFighter::OnFrame() {
  if (health <= 0) return;
  // Comes before the busy check, so fighters make room even in the middle of a blow.
  KeepApart();
  if ((busyFor -= Time::Frame()) > 0) return;
  if (enemy && !enemy->IsFighting()) LookForAnother();
  if (!enemy) return Walk(goal, "Walk", walkSpeed);
  Vec3 place = enemy->node->Position();
  if (LengthSquared(place - node->Position()) > reach * reach) return Walk(place, "Run", runSpeed);
  node->SetForward(Flat(place - node->Position()));
  Strike();
}

void CrowdFighter::Walk(Vec3 to, const char* clip, float speed) {
  if (figure->CurrentClip() != clip) figure->Play(clip);
  if ((thinkIn -= Time::Frame()) <= 0) {
    thinkIn = thinkEvery;
    // The distance is squared: within 2 metres of the target he picks a new spot to walk to.
    if (LengthSquared(to - node->Position()) < 4) goal = show->PlaceFor(1 - side);
    agent->SetDestination(to);
  }
  std::span<const Vec3> corners = agent->Corners();
  // The way is taken toward the second corner, so a path with fewer has no direction yet.
  if (corners.size() < 2) return;
  Vec3 way = Normalized(Flat(corners[1] - node->Position()));
  if (way == Vec3(0)) return;
  node->SetRotation(TurnToward(node->Rotation(), LookRotation(way), turnSpeed * Time::Frame()));
  agent->Move(way * speed * Time::Frame());
}

void CrowdFighter::KeepApart() {
  // Closer neighbours push harder: at 0.5 metres the push is 0.4, which sideStep turns into 0.8
  // metres a second. The lower limit of 0.01 leaves out the fighter himself and avoids a division
  // by zero.
  Vec3 here = node->Position(), aside{0};
  for (Collider* near : OverlapSphere(here, 0.1f, LayerMask{"Player", "Enemy"})) {
    Vec3 between = Flat(here - near->node->Position());
    float distance = glm::length(between);
    if (distance > 0.01f && distance < room) aside += between / distance * (room - distance);
  }
  if (aside != Vec3(0)) agent->Move(aside * sideStep * Time::Frame());
}

void CrowdFighter::Strike() {
  busyFor = figure->Play(engineRandom.Below(2) ? "Attack" : "Attack2");
  // A length of 0 means that the chosen clip gave no time to wait for, so the plain attack is
  // played instead.
  if (busyFor == 0) busyFor = figure->Play("Attack");
}

void CrowdFighter::OnAttackFrame() {
  // A fighter who fell during his own swing deals no damage.
  if (enemy && health > 0) enemy->TakeHit(strength);
}

void CrowdFighter::OnContactEnter(Collider& other) {
  if (enemy) return;
  auto* met = other.Get<CrowdFighter>();
  if (met && met->side != side && met->IsFighting()) enemy = met;
}

void CrowdFighter::LookForAnother() {
  enemy = nullptr;
  if (auto* sense = Get<SphereCollider>()) {  // whoever is near already enters anew
    sense->SetEnabled(false);
    sense->SetEnabled(true);
  }
}

void CrowdFighter::TakeHit(float damage) {
  // Further blows on a fallen fighter are ignored, so Fall starts only once for each death.
  if (health <= 0) return;
  health -= damage;
  Tween::Value(figure.Get(), 1.0f, 0.0f, 0.2f, [shown = figure](float hit) { shown->hit = hit; });
  show->ShowHit(node->Position(), damage);
  if (health <= 0) StartRoutine(Fall());
}

Routine CrowdFighter::Fall() {
  co_await Seconds(figure->Play("Die"));
  co_await Seconds(secondsOnGround);
  show->ShowFall(node->Position());
  node->SetPosition(show->PlaceFor(side));
  // Restored only after the move, so OnFrame leaves him alone while he lies on the ground.
  health = fullHealth;
  figure->Play("Idle");
  LookForAnother();
}

// ---- the island

void CrowdShow::OnStart() {
  // Comes before the fighters, because PlaceFor looks for the nearest ground.
  if (auto* ground = Find<NavSurface>()) ground->Build();
  for (int i = 0; i < count; ++i) {
    // Sides alternate and each side goes through its kinds in turn: with three kinds, i = 7 is red
    // and 7 / 2 % 3 = 0 picks the first. Neither list may be empty once its side is used.
    const std::vector<Ref<Node>>& kinds = i % 2 ? red : blue;
    Copy(*kinds[i / 2 % kinds.size()], PlaceFor(i % 2), Quat(1, 0, 0, 0), node)
        ->Get<CrowdFighter>()
        ->Join(*this, i % 2);
  }
}

Vec3 CrowdShow::PlaceFor(int side) const {
  Vec2 spot = engineRandom.InDisc() * radius;
  // Folds the disc onto one half: a spot with y = -4 gives z = 4 for side 1 and z = -4 for side 0.
  Vec3 place(spot.x, 0, (side ? 1 : -1) * std::abs(spot.y));
  return NearestGround(place, 4).value_or(place);
}

Node* CrowdShow::Take(const Ref<Node>& model, Vec3 place) {
  std::vector<Ref<Node>>& pool = pools[model];
  for (Ref<Node>& copy : pool)
    if (!copy->ActiveSelf()) {
      // The place is set before the copy is switched on, because OnEnable may start from it, as
      // RisingNumber does.
      copy->SetPosition(place);
      copy->SetActive(true);
      return copy.Get();
    }
  return pool.emplace_back(Copy(*model, place, Quat(1, 0, 0, 0), node)).Get();
}

void CrowdShow::ShowHit(Vec3 place, float damage) {
  Take(spark, place + Vec3(0, 0.8f, 0));
  Vec2 aside = engineRandom.InDisc() * 0.7f;
  Node* text = Take(number, place + Vec3(aside.x, 1.6f, aside.y));
  // The fraction is cut off, so 7.9 shows as 7.
  text->Get<WorldText>()->SetText(std::to_string(int(damage)));
  PlaySound("SFX_Battle_SwordImpact_01", 0.4f, engineRandom.Float(0.9f, 1.2f));
}

void CrowdShow::ShowFall(Vec3 place) { Take(poof, place); }

// ---- helpers

void RisingNumber::OnEnable() {
  auto* text = Get<WorldText>();
  // Starts small at each showing, since a pooled copy still has the size its last tween left.
  node->SetLocalScale(0.4f);
  Tween::Scale(node, 1, 0.18f).With(Ease::OutBack);
  Tween::Move(node, node->Position() + Vec3(0, height, 0), seconds).With(Ease::OutQuad);
  Tween::Value(this, 1.0f, 0.0f, seconds, [text](float alpha) { text->alpha = alpha; }).With(Ease::InCubic);
}

void ShortLived::OnEnable() {
  // A call left from an earlier showing would otherwise end this one too soon.
  CancelCalls("End");
  After("End", seconds);
}

}  // namespace Engine
