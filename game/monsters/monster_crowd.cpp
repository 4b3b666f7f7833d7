#include "game/monsters/monster_crowd.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr float longestRound = 0.035f;  // seconds; longer ones would overshoot
constexpr int mostRounds = 4;
constexpr float firmness = 14;    // how fast an overlap goes, per second
constexpr float fastestPush = 6;  // metres a second
constexpr float slack = 0.02f;    // an overlap that is nobody's concern
constexpr float sidestep = 0.8f;  // how much who is held up goes sideways instead,
constexpr float courtesy = 0.6f;  // and how much who is in the way
constexpr float sizeSpread = 0.08f;
constexpr float roomOfTarget = 0.65f;
constexpr float insideReach = 0.2f;      // the room that it keeps ends so much before its reach does
constexpr float overhead = 1;            // metres; who is so much higher or lower is not in the way
constexpr Vec2 apart{0.0008f, 0.0006f};  // for two on the very same spot

void CrowdMember::OnWake() { monster = Get<BaseMonster>(); }

void CrowdMember::OnEnable() {
  if (model) model->SetLocalScale(1 + sharedRandom.Float(-sizeSpread, sizeSpread));
  if (!std::exchange(isListed, true)) MonsterCrowd::InstanceSafe()->Join(*this);
}

void MonsterCrowd::Join(CrowdMember& member) { bodies.push_back({&member}); }

/// False for one that has left. The dead take no room.
bool MonsterCrowd::Look(Body& body) {
  if (!body.member) return false;
  if (!body.member->IsActive()) return body.member->isListed = false;
  BaseMonster& monster = *body.member->monster;
  Vec3 place = monster.node->Position();
  body.place = {place.x, place.z};
  body.height = place.y;
  body.radius = monster.IsDead() ? 0 : body.member->radius * monster.node->LocalScale().x;
  body.push = body.ahead = Vec2(0);
  const bool isPlaced = monster.IsPlaced();
  body.isFirm = isPlaced || !monster.CanBePushed();
  bool stays = isPlaced || (body.isFirm && !(monster.IsInFollowTargetState() && monster.CanThink()));
  body.wayLeft = stays || monster.IsStunned || !monster.characterMovementController->IsControllerEnabled() ? held : 0;
  IDamageable* target = monster.characterAttackLogic->targetAttack.Get();
  if (!target || body.radius == 0 || body.wayLeft == held) return true;
  Vec3 away = place - target->Position();
  if (Flat(away) == Vec3(0)) away -= monster.node->Forward() * slack;  // over its head, after a dive
  float distance = glm::length(Flat(away));
  body.ahead = Vec2(away.x, away.z) / -distance;
  if (monster.IsInFollowTargetState()) body.wayLeft = distance;
  if (!body.isFirm && std::abs(away.y) < overhead) KeepOffTarget(body, monster, distance);
  return true;
}

void MonsterCrowd::KeepOffTarget(Body& body, BaseMonster& monster, float distance) {
  float room = body.radius + roomOfTarget;
  if (distance >= room) return;
  room = std::min(room, monster.GetAttackRange() - insideReach);
  if (distance < room) body.push = body.ahead * (distance - room);
}

/// From one frame to the next they are nearly in order.
void MonsterCrowd::SortFromLeftToRight() {
  for (size_t i = 1; i < bodies.size(); ++i)
    for (size_t k = i; k > 0 && bodies[k].place.x < bodies[k - 1].place.x; --k) std::swap(bodies[k], bodies[k - 1]);
}

/// `push` would end the overlap.
void MonsterCrowd::MakeWay(Body& body, Vec2 push, const Body& other) {
  if (body.isFirm && (body.wayLeft < other.wayLeft || (!other.isFirm && other.wayLeft != held))) return;
  float wayLeftOfOther = other.isFirm && !body.isFirm ? held : other.wayLeft;
  Vec2 side{body.ahead.y, -body.ahead.x};
  float aside = glm::dot(push, side), back = std::max(-glm::dot(push, body.ahead), 0.0f);
  if (body.wayLeft > wayLeftOfOther)
    body.push += push + side * std::copysign(back * sidestep, aside);
  else if (body.wayLeft == wayLeftOfOther)
    body.push += push * 0.5f;
  else
    body.push += side * (aside * courtesy);
}

void MonsterCrowd::Part(Body& a, Body& b) {
  Vec2 between = b.place - a.place;
  float room = a.radius + b.radius - slack;
  if (glm::dot(between, between) >= room * room || a.radius == 0 || b.radius == 0) return;
  if (std::abs(a.height - b.height) >= overhead) return;
  if (between == Vec2(0)) between = apart;
  float distance = glm::length(between);
  Vec2 overlap = between * ((room + slack - distance) / distance);
  MakeWay(a, -overlap, b);
  MakeWay(b, overlap, a);
}

void MonsterCrowd::OnLate() {
  int rounds = std::min(int(std::ceil(Time::Frame() / longestRound)), mostRounds);
  for (int i = 0; i < rounds; ++i) Spread(std::min(Time::Frame() / float(rounds), longestRound));
}

void MonsterCrowd::Spread(float seconds) {
  std::erase_if(bodies, [](Body& body) { return !Look(body); });
  SortFromLeftToRight();
  float widest = 0;
  for (const Body& body : bodies) widest = std::max(widest, body.radius);
  for (auto a = bodies.begin(); a != bodies.end(); ++a)
    for (auto b = a + 1; b != bodies.end() && b->place.x - a->place.x < a->radius + widest; ++b) Part(*a, *b);

  for (const Body& body : bodies) {
    if (body.push == Vec2(0) || body.wayLeft == held) continue;
    Vec3 step = MoveToward(Vec3(0), Vec3(body.push.x, 0, body.push.y) * firmness, fastestPush) * seconds;
    body.member->monster->characterMovementController->ControllerMove(step);
  }
}

}  // namespace Varnholt
